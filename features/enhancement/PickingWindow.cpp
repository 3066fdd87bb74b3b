/*
 * Fills a bag with things and turns taps on them into a choice. ShowThings lays out the cells and
 * Tap decides: a thing not yet explained opens an info panel, the explained one goes to Take,
 * which a derived window supplies. The member explained links both taps with the panel and the
 * tutorial events, and Forget clears it.
 */
#include "features/enhancement/PickingWindow.h"

#include <algorithm>

#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/UIMgr.h"
#include "views/items/BagSlots.h"

void PickingWindow::AwakeInit() {
    EnhanceWindow::AwakeInit();
    Listen(events::ShowFirstForTutorial, [this](uint64_t id) {
        // Matched later against both gsn and tid, and kept until the panel is disabled.
        firstId = id;
        RefreshLater();
    });
    Listen(events::TakePickedForTutorial, [this] {
        // Passes a copy, since a Take that calls Forget would destroy explained while still
        // reading it.
        if (explained && !IsBusy()) Take(InvenSlotData(*explained));
    });
}

void PickingWindow::OnPanelDisable() {
    Forget();
    firstId = 0;
    EnhanceWindow::OnPanelDisable();
}

void PickingWindow::Forget() {
    explained.reset();
    UIMgr::Close<UIItemInfoPanel>();
}

// ---- the bag

void PickingWindow::ShowThings() {
    const auto first = std::ranges::find_if(
        things, [this](const InvenSlotData& thing) { return thing.gsn == firstId || thing.tid == firstId; });
    // Moves the match to the front and keeps the order of the rest: a b c d with c wanted becomes
    // c a b d.
    if (firstId && first != things.end()) std::rotate(things.begin(), first, first + 1);
    Bag().SetScrollItems(
        std::max(BagSlots::Of(eInvenMenuType::Normal).most, int(things.size())),
        [this](int index, InvenObject& cell) { ShowCell(index, cell); }, false);
}

void PickingWindow::ShowCell(int index, InvenObject& cell) {
    if (!index) ui::MarkForTutorial(cell, {.tag = "pickingwindow_invenslot1"});
    if (index < int(things.size())) {
        const InvenSlotData& thing = things[size_t(index)];
        ShowThing(thing, cell);
        // The handler holds its own copy, so it survives a change of things.
        return cell.OnClick([this, thing] { Tap(thing); });
    }
    cell.Clear();
    if (index < BagSlots::Of(eInvenMenuType::Normal).open) return;
    cell.SetLock(true);
    cell.OnClick(ui::Sound::Press, [this] {
        if (!IsBusy()) BagSlots::Buy(eInvenMenuType::Normal, {this, [this] { ShowThings(); }});
    });
}

// ---- choosing

void PickingWindow::Tap(const InvenSlotData& thing) {
    if (RefuseWhileBusy()) return;
    ui::PickedForTutorial(thing.tid);
    IsExplained(thing) ? Take(InvenSlotData(thing)) : Explain(thing);
}

void PickingWindow::Explain(const InvenSlotData& thing) {
    ui::PlaySound(ui::Sound::Item);
    // Set before RefreshCells, so that cells drawn again already find it through IsExplained.
    explained = thing;
    ItemView view = ItemView::Owned(thing, OpenInfoPanelType::ENCHANT, PanelOpenPosition::LEFT_MAIN);
    view.buttonText = TakeText(thing);
    view.button = {this, [this, thing] {
                       if (!IsBusy()) Take(thing);
                   }};
    UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
    Bag().RefreshCells();
}
