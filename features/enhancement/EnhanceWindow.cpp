/*
 * Guards the start and stop of improvement runs and leaves the rest to the page that shows.
 * Presses that don't fit the current state are dropped before any sound.
 */
#include "features/enhancement/EnhanceWindow.h"

#include "client/requests/Ports.h"
#include "gamedata/lookups/Said.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

bool TryingPage::Refuse(const char* textKey) {
    UIMgr::Refuse(textKey);
    // Lets a page refuse and answer in one return statement.
    return false;
}

void EnhanceWindow::Try(bool again) {
    if (IsBusy()) return;
    ui::PlaySound(ui::Sound::Press);
    UIMgr::Close<UIItemInfoPanel>();
    Enhance(again);
}

void EnhanceWindow::StopTrying() {
    if (!IsBusy()) return;
    ui::PlaySound(ui::Sound::Press);
    EnhanceNoMore();
    // The page is drawn again at once, without waiting for BatchEnded.
    ShownPage().Show();
}

// Who lies on the ground, or isn't there, improves nothing.
bool EnhanceWindow::MayTry() {
    if (ports::GetMainPlayer().isUsable) return ShownPage().MayTry();
    UIMgr::Refuse(said::NothingToEnhance);
    CantAct();
    return false;
}

void EnhanceWindow::BatchEnded() {
    ShownPage().Ended();
    Refresh();
}
