#pragma once
#include "views/enhance/EnhancePanel.h"

// A page on which things are improved: the window asks the one that shows.
class TryingPage {
public:
    virtual void Show() = 0;
    virtual bool MayTry() = 0;  // says why not
    virtual platform::Task<bool> Attempt() = 0;
    virtual void Ended() {}  // a run is over

protected:
    ~TryingPage() = default;
    static bool Refuse(const char* textKey);  // answers false
};

// A window of such pages. They begin and end its runs.
class EnhanceWindow : public EnhancePanel {
public:
    void Try(bool again);
    void StopTrying();  // after the attempt that runs
    bool IsTrying() const { return IsBusy(); }
    bool TriesAgain() const { return Repeats(); }

protected:
    using EnhancePanel::EnhancePanel;
    virtual TryingPage& ShownPage() = 0;
    bool MayTry() override;
    platform::Task<bool> Attempt() override { return ShownPage().Attempt(); }
    void BatchEnded() override;
    virtual void CantAct() {}  // it was said
};
