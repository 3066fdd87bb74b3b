#include "features/quest/tutorial/Steps.h"

#include "client/model/items/Items.h"
#include "gamedata/lookups/Contents.h"
#include "platform/base/Log.h"
#include "platform/ui/Button.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"

namespace tutorial {

bool IsOpen(gamedata::Number contentsType) {
    return GameCoreGroupLowData::GetContentsIsOpenByContentsType(contentsType);
}

bool OwnsItem(const TutorialRun& run) {
    if (NetData::GetStackableItemCount(uint32_t(run.item))) return true;
    platform::Log::Debug("Tutorial", "[ERROR] Not Item {}", run.item);
    return false;
}

Routine ShowItem(TutorialRun& run) {
    if (!UIMgr::isOpenPanel<InventoryPanelNew>()) UIMgr::OpenPanel<InventoryPanelNew>();
    co_await platform::NextFrame();
    run.isLost = !OwnsItem(run);
    EventListner::TriggerEvent(events::ShowFirstForTutorial, run.item);
    co_await platform::EndOfFrame();
}

Routine ShowSecond(TutorialRun& run) {
    EventListner::TriggerEvent(events::ShowFirstForTutorial, run.second);
    co_await platform::EndOfFrame();
}

Routine ShowSources(TutorialRun&) {
    if (auto* button = dynamic_cast<ui::Button*>(ui::FindForTutorial("iteminfopanel_btn_source"))) button->Click();
    co_await platform::EndOfFrame();
}

Routine CloseWindows(TutorialRun&) {
    UIMgr::PanelsAllCloseExceptionMutePrev();
    co_return;
}

}  // namespace tutorial
