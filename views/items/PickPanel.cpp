/*
 * Lets the player gather things from a list of candidates and then runs one batch over all that
 * were chosen. TakeStock reads the candidates, presses on the cells change the chosen ones, and
 * ShowAll redraws both sides from these two lists. Confirm hands the chosen things to DoAll, and
 * BatchEnded begins anew. Presses and events are mostly ignored while the batch is busy, since the
 * lists are read again afterwards. Things are matched with SameCheck instead of by position,
 * because either list may change between two presses.
 */
#include "views/items/PickPanel.h"

#include <algorithm>
#include <utility>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Locale.h"
#include "startup/reconnect/Events.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using GameCoreGroupLowData::GetLocaleByTid;

PickPanel::PickPanel(const char* titleKey, const char* chosenKey, const char* countKey)
    : BatchPanel({.form = Form::Window, .width = 860, .dock = ui::Dock::Right}),
      title(this, "title", titleKey),
      chosenSide(this, "chosenSide", chosenKey),
      countKey(countKey) {
    clearBtn.SetRole(Role::Secondary);
}

void PickPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    clearBtn.OnClick(ui::Sound::Press, [this] {
        if (!IsBusy()) UpdateData();
    });
    sortBtn.OnClick(ui::Sound::Press, [this] {
        if (IsBusy()) return;
        // The new order is in force before UpdateData reads the things again; this also drops what
        // was chosen.
        NetData::InventorySortDataSet::NewSort(filter.menu);
        UpdateData();
    });
    FollowThings();
}

void PickPanel::FollowThings() {
    Listen(events::ItemUpdate, [this](uint32_t tid) {
        // A stack has no gsn. Single things are skipped here, and their removal is handled by the
        // delete event below.
        const auto stack =
            std::ranges::find_if(candidates, [=](const auto& item) { return item.tid == tid && !item.gsn; });
        if (stack == candidates.end()) return;
        stack->cnt = NetData::GetStackableItemCount(tid);
        const auto taken = std::ranges::find_if(chosen, [&](const auto& item) { return item.SameCheck(*stack); });
        // The chosen amount is lowered but not raised: with 10 chosen and 7 left it becomes 7,
        // while a stack that grows leaves it at 10. During a batch the candidate's count is still
        // kept up to date, but nothing is redrawn.
        if (IsBusy() || taken == chosen.end() || taken->cnt <= stack->cnt) return;
        taken->cnt = stack->cnt;  // no more can go than are left
        ShowAll();
    });
    Listen(events::ReConnectionSuccess, [this] {
        if (!IsBusy()) UpdateData();
    });
    AddDeleteItemEventCB([this](const InvenSlotData& gone) {
        const auto isIt = [&](const InvenSlotData& item) { return item.SameCheck(gone); };
        // The busy check comes first, so a running batch that uses things up doesn't alter the
        // lists. A thing that wasn't on offer needs no redraw.
        if (IsBusy() || !std::erase_if(candidates, isIt)) return;
        std::erase_if(chosen, isIt);
        ShowAll();
    });
}

// Empties the choice before TakeStock, which would otherwise carry it over to the new candidates.
void PickPanel::UpdateData() {
    chosen.clear();
    explained.reset();
    UIMgr::Close<UIItemInfoPanel>();
    TakeStock();
}

std::vector<InvenSlotData> PickPanel::Things() const { return ItemHelper::GetBagItems(filter); }
BagSlots PickPanel::Slots() const { return BagSlots::Of(filter.menu); }
void PickPanel::BuySlots() {
    BagSlots::Buy(filter.menu, {this, [this] { ShowAll(); }});
}
ItemView PickPanel::ViewOf(const InvenSlotData& item) const {
    return ItemView::Owned(item, OpenInfoPanelType::DISASSEMBLE, PanelOpenPosition::LEFT_MAIN);
}

// Reads the candidates again and keeps the choice as far as it still holds. The old choice is
// moved out first, so that Choose fills an empty list in the same order: 5 chosen of a stack that
// now has 3 become 3, and things that are gone or no longer offered drop out.
void PickPanel::TakeStock() {
    const std::vector<InvenSlotData> before = std::exchange(chosen, {});
    candidates = Things();
    std::erase_if(candidates, [this](const InvenSlotData& item) { return !Offers(item); });
    for (const InvenSlotData& item : before)
        for (const InvenSlotData& left : candidates)
            if (left.SameCheck(item)) Choose(left, std::min(left.cnt, item.cnt));
    ShowAll();
}

void PickPanel::ShowAll() {
    // The chosen side has all kMost cells even when few are filled, so the player sees how much
    // room is left.
    selectList.SetScrollItems(
        int(kMost), [this](int at, InvenObject& cell) { ShowChosen(at, cell); }, false);
    const BagSlots slots = Slots();
    // Candidates may outnumber the slots, and then each still gets a cell.
    invenScrollRect.SetScrollItems(
        std::max(slots.most, int(candidates.size())), [this](int at, InvenObject& cell) { ShowCandidate(at, cell); },
        false);
    clearBtn.SetInteractable(!chosen.empty());
    ChosenChanged();
}

void PickPanel::ShowCandidate(int index, InvenObject& cell) {
    // Cells after the last candidate are empty up to the number of open slots and locked from
    // there on. With 30 candidates and 40 open slots, cells 30 to 39 are empty, and a press on
    // cell 40 offers to buy slots.
    if (index >= int(candidates.size())) {
        cell.Clear();
        if (index < Slots().open) return;
        cell.SetLock(true);
        cell.OnClick(ui::Sound::Press, [this] { BuySlots(); });
        return;
    }
    const InvenSlotData& item = candidates[size_t(index)];
    const auto taken = std::ranges::find_if(chosen, [&](const auto& one) { return one.SameCheck(item); });
    const bool isExplained = explained && explained->SameCheck(item);
    cell.Init(item, look, taken != chosen.end() || isExplained,
              isExplained ? eSelectTextType::OnlySelect : eSelectTextType::OnlySelectAndNotText);
    if (taken != chosen.end() && !item.gsn) cell.AddMinusCnt(taken->cnt);
    // The handler keeps its own copy, because `item` refers into `candidates`, which TakeStock
    // replaces.
    cell.OnClick([this, item] { OnCandidate(item); });
}

void PickPanel::ShowChosen(int index, InvenObject& cell) {
    if (index >= int(chosen.size())) return cell.Clear();
    const InvenSlotData& item = chosen[size_t(index)];
    cell.Init_View(item);
    cell.SetSelect(explained && explained->SameCheck(item), eSelectTextType::UnRegist);
    // A copy is needed here too: OnChosen erases from `chosen` while comparing with this item, and
    // a reference into that vector would change under the comparison.
    cell.OnClick([this, item] { OnChosen(item); });
}

bool PickPanel::IsChosen(const InvenSlotData& item) const {
    return std::ranges::any_of(chosen, [&](const auto& one) { return one.SameCheck(item); });
}

void PickPanel::Explain(const InvenSlotData& item) {
    ui::PlaySound(ui::Sound::Item);
    explained = item;
    UIMgr::OpenPanel<UIItemInfoPanel>(ViewOf(item));
    ShowAll();
}

// Pressing another thing moves the explanation to it, so taking needs two presses in a row on the
// same one. The second press does nothing if the thing is chosen already or all places are taken.
// A single piece is taken at once, a larger stack asks for the count first.
void PickPanel::OnCandidate(const InvenSlotData& item) {
    if (IsBusy()) return;
    if (!explained || !explained->SameCheck(item)) return Explain(item);
    if (IsFull() || IsChosen(item)) return;
    ui::PlaySound(ui::Sound::Press);
    if (item.cnt < 2) return Take(item, 1);
    UIPopUp::SetCountPopup(GetLocaleByTid(countKey), item.cnt, 1,
                           {this, [this, item](uint64_t count) { Take(item, count); }});
}

// Works like OnCandidate, but the second press puts the whole amount back.
void PickPanel::OnChosen(const InvenSlotData& item) {
    if (IsBusy()) return;
    if (!explained || !explained->SameCheck(item)) return Explain(item);
    ui::PlaySound(ui::Sound::Press);
    std::erase_if(chosen, [&](const InvenSlotData& one) { return one.SameCheck(item); });
    explained.reset();
    UIMgr::Close<UIItemInfoPanel>();
    ShowAll();
}

void PickPanel::Take(const InvenSlotData& item, uint64_t count) {
    // Some may have gone while the player was asked.
    const auto left = std::ranges::find_if(candidates, [&](const auto& one) { return one.SameCheck(item); });
    // Asked for 8 with 5 left, it takes 5; with none left it takes nothing, and the explanation
    // still closes.
    if (left != candidates.end() && left->cnt) Choose(*left, std::min(count, left->cnt));
    Chose();
}

// Sets the amount instead of adding to it, so choosing the same stack twice can't exceed what is
// there. A new thing is silently left out when the list is full, which lets TakeAll offer
// everything it finds.
void PickPanel::Choose(const InvenSlotData& item, uint64_t count) {
    const auto known = std::ranges::find_if(chosen, [&](const auto& one) { return one.SameCheck(item); });
    if (known != chosen.end()) {
        known->cnt = count;
    } else if (!IsFull()) {
        chosen.push_back(item);
        chosen.back().cnt = count;
    }
}

void PickPanel::Chose() {
    // With the explanation forgotten, the next press on the same thing explains it again.
    explained.reset();
    UIMgr::Close<UIItemInfoPanel>();
    ShowAll();
}

bool PickPanel::IsPrecious(const InvenSlotData& item) const {
    constexpr uint32_t kRare = 3;
    // Grade 3 without enchantment goes unasked; grade 4, or any grade at +1, brings up the
    // question.
    return item.enchant > 0 || item.GetItemGrade() > kRare;
}

void PickPanel::Confirm() {
    if (chosen.empty() || IsBusy()) return;
    const bool isValuable = std::ranges::any_of(chosen, [this](const InvenSlotData& item) { return IsPrecious(item); });
    // Reads `chosen` when it runs, which may be after the question was answered, so changes made
    // in between count. DoAll receives its own copy of the list.
    const auto begin = [this] {
        UIMgr::Close<UIItemInfoPanel>();
        RunToTheEnd(DoAll(chosen));
    };
    if (isValuable)
        UIPopUp::SetPopup(GetLocaleByTid(preciousKey), PopUpBtnStyle::YESNO, {this, begin});
    else
        begin();
}

uint64_t PickPanel::CountNow(const InvenSlotData& item) {
    const eInvenMenuType menu = item.item_type == eInvenItemType::Rune ? eInvenMenuType::Rune : eInvenMenuType::Normal;
    // For a single thing the answer is 1 or 0, from whether its bag still holds that gsn; for a
    // stack it is the amount.
    return item.gsn ? ItemHelper::GetBagItem({.menu = menu}, item.tid, item.gsn).has_value()
                    : NetData::GetStackableItemCount(item.tid);
}
