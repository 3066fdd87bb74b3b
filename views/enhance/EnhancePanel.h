#pragma once
#include "views/items/BatchPanel.h"

// A window in which a thing is improved: once, or again and again. Derived panels say what an attempt is:
//
//     bool MayTry() override { return !TellWhatIsMissing(); }
//     platform::Task<bool> Attempt() override {
//         const auto reply = co_await MClient::OnReqEnchantRune(gsn).Soon();
//         if (reply) co_await Play(kStagings, OutcomeOf(*reply), targetCell);
//         co_return bool(reply);
//     }
//
// While it runs the window stays open. All that is known of a run ends with it, however that is.
class EnhancePanel : public BatchPanel {
public:
    void OnPanelDisable() override;

protected:
    explicit EnhancePanel(ui::Frame frame) : BatchPanel(frame) {
        busyKey = "CommonUI_1337";
        coversWhileBusy = false;  // it can be stopped
    }

    void Enhance(bool again);
    void EnhanceNoMore() { repeats = false; }  // after the attempt that runs
    bool Repeats() const { return repeats; }

    virtual bool MayTry() = 0;                   // says why not
    virtual platform::Task<bool> Attempt() = 0;  // false: there was no answer
    void BatchEnded() override { Refresh(); }

private:
    Routine Run(bool again);
    bool repeats = false;
};
