#pragma once
#include "ui/framework/panel/UIBasePanel.h"

// A panel that works through several requests, one after the other. Until they are done nobody closes it.
//
//     okBtn.OnClick(40003, [this] { RunBatch(DeleteAll(chosen)); });
class BatchPanel : public UIBasePanel {
public:
    using UIBasePanel::UIBasePanel;
    void Close(float delayTime = 0) override;

protected:
    void RunBatch(Routine work);  // none begins beside another
    void StopBatch() { StopRoutine("batch"); }
    bool IsBusy() const { return isBusy; }
    bool RefuseWhileBusy() const;  // and says so
    virtual void BatchEnded() {}
    const char* busyKey = "CommonSMG_0044";
    bool coversWhileBusy = true;  // nothing can be pressed meanwhile, not even what would end it

private:
    Routine Guard(Routine work);
    bool isBusy = false;
};
