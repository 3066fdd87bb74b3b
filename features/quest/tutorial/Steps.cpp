/*
 * Decides whether a tutorial may start and carries out the steps it takes by itself, all on the
 * TutorialRun handed in. The checks look for `run.item` among what the player owns. The Show steps
 * send an event with that item or `run.second` and then let the frame end, so that the next mark
 * finds the list rearranged. The Press steps click what the step before them marked, at once or
 * after the tutorial.
 */
#include "features/quest/tutorial/Steps.h"

#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Contents.h"
#include "platform/base/Log.h"
#include "platform/ui/Button.h"
#include "rules/items/BagItems.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/Ports.h"
#include "ui/tutorial/TutorialPanel.h"

namespace tutorial {

bool IsOpen(gamedata::Number contentsType) {
    return GameCoreGroupLowData::GetContentsIsOpenByContentsType(contentsType);
}

bool OwnsItem(const TutorialRun& run) {
    if (NetData::GetStackableItemCount(uint32_t(run.item))) return true;
    // Of runes the bag shows one first that isn't worn.
    const auto hasIt = [&](const BagFilter& filter) {
        return std::ranges::count(ItemHelper::GetBagItems(filter), uint32_t(run.item), &InvenSlotData::tid);
    };
    if (hasIt({}) || hasIt({.menu = eInvenMenuType::Rune, .withWorn = false})) return true;
    platform::Log::Debug("Tutorial", "[ERROR] Not Item {}", run.item);
    return false;
}

bool HasSpareCrest(const TutorialRun& run) {
    return std::ranges::any_of(NetData::GetCrestInfos(), [&](const auto& crest) {
        return crest->Tid == run.item && NetData::GetPresetInfosByGsn(crest->Gsn).empty();
    });
}

Routine ShowItem(TutorialRun& run) {
    if (!UIMgr::isOpenPanel<InventoryPanelNew>()) UIMgr::OpenPanel<InventoryPanelNew>();
    co_await platform::NextFrame();
    // Asked again, because the item may have gone since the start condition was checked.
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

static ui::NodeRef LastPointedAt(const TutorialRun& run) {
    // Only for a step that directly follows one with a mark: as the third step runs, 3 - 2 gives
    // index 1, the second. In a first step the subtraction would wrap around.
    const TutorialStep& last = run.script.steps[size_t(run.stepNumber) - 2];
    return ui::NodeRef(ui::FindForTutorial(last.tag, last.target));
}
static void Click(const ui::NodeRef& node) {
    if (auto* button = dynamic_cast<ui::Button*>(node.Get())) button->Click();
}
Routine PressLast(TutorialRun& run) {
    Click(LastPointedAt(run));
    co_return;
}
Routine PressAtEnd(TutorialRun& run) {
    const auto panel = UIMgr::GetPanel<TutorialPanel>();
    if (!panel || !panel->WasMarkTapped()) co_return;
    // The node is looked up now, while its step is still known, and passed as a parameter because
    // a coroutine keeps its parameters, whereas captures would die with the temporary lambda.
    platform::Routines::Start([](ui::NodeRef node) -> Routine {
        co_await platform::Until([] { return !ports::IsTutorialActive(); });
        Click(node);
    }(LastPointedAt(run)));
    co_return;
}

Routine CloseWindows(TutorialRun&) {
    UIMgr::PanelsAllCloseExceptionMutePrev();
    co_return;
}

}  // namespace tutorial
