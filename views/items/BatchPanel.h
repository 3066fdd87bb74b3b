#pragma once
#include "gamedata/lookups/Said.h"
#include "ui/panel/UIBasePanel.h"

// A panel that works through several requests, one after the other. Until they are done nobody closes it.
//
//     okBtn.OnClick(ui::Sound::Press, [this] { RunToTheEnd(DeleteAll(chosen)); });
class BatchPanel : public UIBasePanel {
public:
    using UIBasePanel::UIBasePanel;
    void Close(float delayTime = 0) override;
    bool OnBackKey() override { return RefuseWhileBusy(); }

protected:
    // None begins beside another. The first ends with the panel; the second goes on without it, because a lost
    // connection closes all panels, and only ends when the player leaves the world: it must not touch the panel.
    void RunBatch(Routine work);
    void RunToTheEnd(Routine work);
    void StopBatch() { StopRoutine("batch"); }
    bool IsBusy() const { return isBusy; }
    bool RefuseWhileBusy() const;  // and says so
    virtual void BatchEnded() {}
    const char* busyKey = said::WaitAMoment;
    bool coversWhileBusy = true;  // nothing can be pressed meanwhile, not even what would end it

private:
    static Routine Guard(platform::Ref<BatchPanel> panel, Routine work);
    void TellBusy() const;
    bool isBusy = false;
};
