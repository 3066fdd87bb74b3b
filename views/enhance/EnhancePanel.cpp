/*
 * Runs attempts one after another as a batch until one can't be made, gets no answer, or repeating
 * is switched off, and stops the batch if the window is disabled meanwhile.
 */
#include "views/enhance/EnhancePanel.h"

#include "ui/message/Messages.h"

void EnhancePanel::Enhance(bool again) { RunBatch(Run(again)); }

Routine EnhancePanel::Run(bool again) {
    // The destructor clears the flag however the run ends, even when the coroutine is destroyed in
    // the middle of an attempt.
    struct Repeating {
        Repeating(bool& flag, bool on) : flag(flag) { flag = on; }
        ~Repeating() { flag = false; }
        bool& flag;
    } repeating(repeats, again);
    do {
        if (!MayTry()) break;
        Refresh();
        // The flag is read again after each attempt, so EnhanceNoMore lets the running one finish.
        if (!co_await Attempt()) break;
    } while (repeats);
}

void EnhancePanel::OnPanelDisable() {
    if (IsBusy()) {
        StopBatch();
        UIMgr::Refuse("CommonUI_1604");
    }
    BatchPanel::OnPanelDisable();
}
