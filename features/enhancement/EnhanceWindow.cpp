#include "features/enhancement/EnhanceWindow.h"

#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

bool TryingPage::Refuse(const char* textKey) {
    UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid(textKey));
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
    ShownPage().Show();
}

// Who lies on the ground, or isn't there, improves nothing.
bool EnhanceWindow::MayTry() {
    if (ports::GetMainPlayer().isUsable) return ShownPage().MayTry();
    UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("CommonUI_1192"));
    CantAct();
    return false;
}

void EnhanceWindow::BatchEnded() {
    ShownPage().Ended();
    Refresh();
}
