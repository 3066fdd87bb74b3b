/*
 * Lists the experience and gear that can be had back, and restores the selected loss for free or
 * for a price. Refresh is the centre: it drops a selection that is gone, then redraws tabs, list
 * and buttons from RestorationData, and events, tab changes and FollowTime all lead to it. The
 * selection is a slot number, with 0 for none, and has a meaning only together with currentTab.
 * Restoring goes from a button through a popup to Ask, which sends the request and clears the
 * selection on success. Badges of a tab go out when one leaves it or the panel is disabled.
 */
#include "features/restoration/UIRestorationPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/RestoreUse.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Growth.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "features/restoration/RestoreValues.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Restore.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/RestoreEXPTable.h"
#include "gamedata/rows/RestoreEquipTable.h"
#include "rules/quest/QuestEvents.h"
#include "rules/texts/TimeTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Restoration.h"
#include "ui/kit/ReddotObject.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIRestorationPanel> factory;

static constexpr auto kBadges = eReddotContentsType::Restore;

// ---- a row

std::string UIRestorationSlot::Wording(platform::TimeSpan rest) {
    return rest.TotalSeconds() < 1 ? std::string(GetLocaleByTid("CommonUI_1120"))
                                   : StringHelper::GetSkillDurationTimeText(rest.TotalSeconds(), false);
}

// Takes seconds counted from the default DateTime. Both callers pass deathDT, which therefore
// serves here as the moment the loss runs out.
void UIRestorationSlot::ShowTime(int64_t until) {
    const platform::DateTime end = platform::DateTime() + platform::TimeSpan::FromSeconds(double(until));
    rest.Run(ServerTime::Now(), end);
}

void UIRestorationSlot::SetExpData(const RestoreExpSlotInfo& loss) {
    const LevelTable* level = GetLevelByLevel(NetData::GetCharInfoCurrentLevel());
    invenObject.Clear();
    invenObject.Set({.sprite = "icon_exp"});
    slotTextName.Set(GetLocaleByTid("CommonUI_1320"));
    // The loss is compared with the need of the current level, not of the level at death; 50 lost
    // of 2000 reads "50 (2.50%)".
    const float share = level && level->NeedExp ? float(loss.loseExp) / float(level->NeedExp) * 100 : 0;
    slotTextNum.Set(Format("{0:N0} ({1:N2}%)", loss.loseExp, share));
    ShowTime(loss.deathDT);
}

void UIRestorationSlot::SetItmeData(const RestoreEquipItemSlotInfo& loss) {
    invenObject.Init(loss.equip);
    const Item_InfoTable* row = loss.equip.GetItemTableData();
    slotTextName.Set(row ? GetLocaleByTid(row->ItemName) : std::string_view());
    // An enchantment of 7 reads "+7", one of 0 shows nothing.
    slotTextNum.Set(loss.equip.enchant ? Format("+{0}", loss.equip.enchant) : std::string());
    ShowTime(loss.deathDT);
}

// ---- the window

void UIRestorationPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    restoreBtn_Free.OnClick(ui::Sound::Press, [this] { RestoreFree(); });
    restoreBtn_Gold.OnClick(ui::Sound::Press, [this] { RestoreForPrice(); });
    // Tab 0 is experience and tab 1 gear, an order that ShowTabs and the badge below rely on. The
    // names stay blank here because ShowTabs writes them together with the counts.
    tabGroup.SetNames({"", ""}, [this](int tab) { ShowTab(tab ? RestoreType::ITEM : RestoreType::EXP); });
    UIMgr::CreateReddotObject(&tabGroup[0], {kBadges}, {kFreeRestore});
    RefreshOn(events::RestoreUpdateByRedDot, events::UpdateExp, events::NewDay);  // some are free each day
}

// Starts without a selection, and on the gear tab when experience cannot be restored, since the
// tabs are then hidden and could not be switched.
void UIRestorationPanel::LateInit() {
    selected = 0;
    currentTab = RestoreUse::Exp() ? RestoreType::EXP : RestoreType::ITEM;
}

void UIRestorationPanel::Refresh() {
    const RestorationData& data = NetData::GetRestorationData();
    // The selected loss may have run out or been restored since the last drawing. This comes first
    // because the list marks the selection and the buttons take their price from it; ShowList must
    // also precede ShowButtons, which searches the items it fills.
    if (currentTab == RestoreType::ITEM ? !data.GetRestoreItemBySlotID(selected)
                                        : !data.GetRestoreExpBySlotID(selected))
        selected = 0;
    ShowTabs();
    ShowList();
    ShowButtons();
}

void UIRestorationPanel::ShowTab(RestoreType tab) {
    // exchange hands back the old tab, so the badges that go out are those of the tab being left.
    LookedAt(std::exchange(currentTab, tab));
    selected = 0;
    Refresh();
}

void UIRestorationPanel::ShowTabs() {
    const bool both = RestoreUse::Exp() && RestoreUse::Equipment();
    titleText.SetKey(both ? "CommonUI_1109" : RestoreUse::Exp() ? "CommonUI_1110" : "CommonUI_1111");
    tabGroup.SetActive(both);
    const RestorationData& data = NetData::GetRestorationData();
    const auto name = [](const char* key, size_t count, uint32_t most) {
        return Format("{0} ({1}/{2})", GetLocaleByTid(key), count, GetConfigValue1_Tid(most));
    };
    tabGroup[0].Set(name("CommonUI_1747", data.GetRestoreExpList().size(), config::LossesOfExp));
    tabGroup[1].Set(name("CommonUI_1748", data.GetRestoreItemList().size(), config::LossesOfEquipment));
    // Selecting must not run the tab callback: ShowTab calls Refresh, which would lead back here
    // without end.
    tabGroup.SelectSilent(currentTab == RestoreType::ITEM);
}

// What runs out first stands first.
void UIRestorationPanel::ShowList() {
    const RestorationData& data = NetData::GetRestorationData();
    exp = data.GetRestoreExpList();
    items.clear();
    for (RestoreEquipItemSlotInfo& loss : data.GetRestoreItemList())
        if (const auto item = NetData::GetEquipmentInfoByInvenSlotData(loss.gsn)) {
            // The loss gets the item's present state, which the row, the price and the weight
            // check read later. A loss whose item is not found is skipped, so the list can be
            // shorter than the count on the tab.
            loss.equip = *item;
            items.push_back(std::move(loss));
        }
    // Both lists are sorted whichever tab is open, and stable sorting keeps losses with the same
    // time in their order.
    std::ranges::stable_sort(exp, {}, &RestoreInfo::deathDT);
    std::ranges::stable_sort(items, {}, &RestoreInfo::deathDT);

    const bool isItem = currentTab == RestoreType::ITEM;
    const size_t count = isItem ? items.size() : exp.size();
    txtEmpty.SetActive(!count);
    slots.SetScrollItems(
        int(count),
        [this, isItem](int at, UIRestorationSlot& slot) {
            const RestoreInfo& loss = isItem ? static_cast<const RestoreInfo&>(items[size_t(at)]) : exp[size_t(at)];
            isItem ? slot.SetItmeData(items[size_t(at)]) : slot.SetExpData(exp[size_t(at)]);
            slot.SlotSelect.SetActive(loss.slotNum == selected);
            // The row and its icon select alike. The slot number is copied into the handler
            // because the next ShowList refills the vectors that loss refers to.
            for (ui::Button* button : {&slot.slotSelectBtn, static_cast<ui::Button*>(&slot.invenObject)})
                button->OnClick(ui::Sound::Select, [this, id = loss.slotNum] { Select(id); });
            UIMgr::CreateReddotObject(&slot.invenObject, {kBadges}, {RestoreValue(loss.type, loss.slotNum)});
        },
        false);
}

void UIRestorationPanel::Select(int32_t slot) {
    // A second press on the same slot takes the selection back. The badge goes out in both cases,
    // as the loss has been looked at.
    selected = selected == slot ? 0 : slot;
    ReddotMgr::RemoveReddotContentsValue(kBadges, RestoreValue(currentTab, slot));
    UIMgr::Close<UIItemInfoPanel>();
    // Slot numbers of experience and gear can coincide, so a hit among the items counts only on
    // the gear tab.
    const auto item = std::ranges::find(items, selected, &RestoreInfo::slotNum);
    if (currentTab == RestoreType::ITEM && item != items.end())
        UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item->equip, OpenInfoPanelType::NONE));
    slots.RefreshCells();
    ShowButtons();
}

void UIRestorationPanel::LookedAt(RestoreType tab) {
    // A copy, because removing a value changes the list that ReddotMgr holds while the loop is
    // still running.
    const ReddotMgr::Ids values = ReddotMgr::GetContenstUpdateValue(kBadges);
    // Values above kItems belong to gear: 103 goes out with the gear tab, 3 with the experience
    // tab.
    for (const uint64_t value : values)
        if ((value > kItems) == (tab == RestoreType::ITEM)) ReddotMgr::RemoveReddotContentsValue(kBadges, value);
}

// ---- what it costs

uint32_t UIRestorationPanel::FreeLeft() const { return currentTab == RestoreType::EXP ? FreeRestoresLeft() : 0; }

// Empty when the selected loss is gone or no table row matches, and callers treat both as not
// restorable.
std::optional<UIRestorationPanel::Price> UIRestorationPanel::PriceOfSelected() const {
    RestorationData& data = NetData::GetRestorationData();
    if (currentTab == RestoreType::EXP) {
        const auto loss = data.GetRestoreExpBySlotID(selected);
        // The price depends on the level at death and on all restorations used so far, free and
        // paid together: 1 free and 2 paid look up the row for 3.
        const auto* row =
            loss ? GetRestoreEXPByLevelNCashCnt(loss->deathLevel, data.freeUsedExpCount + data.cashUsedExpCount)
                 : nullptr;
        return row ? std::optional(Price{row->RestoreCostItem, row->RestoreCostCount}) : std::nullopt;
    }
    const auto loss = std::ranges::find(items, selected, &RestoreInfo::slotNum);
    const Item_InfoTable* item = loss == items.end() ? nullptr : loss->equip.GetItemTableData();
    // Gear is priced by type, grade and enchantment; earlier restorations play no part.
    const auto* row =
        item ? GetRestoreEquipByItemTypeNItemGradeNEnchantGrade(item->ItemType, item->ItemGrade, loss->equip.enchant)
             : nullptr;
    return row ? std::optional(Price{row->RestoreCostItem, row->RestoreCostCount}) : std::nullopt;
}

void UIRestorationPanel::ShowButtons() {
    // While free restorations are left, their button takes the place of the paid one and the cost
    // is hidden. Asking for the number first also updates the used counts from which the price is
    // found.
    const uint32_t free = FreeLeft();
    restoreBtn_Free.SetActive(free);
    restoreBtn_Gold.SetActive(!free);
    restoreBtn_Free.Set(Format("{0} x {1}", GetLocaleByTid("CommonUI_1941"), free));
    restoreBtn_Free.SetInteractable(selected && !asking);
    const auto price = selected ? PriceOfSelected() : std::nullopt;
    restoreBtn_Gold.SetInteractable(price && !asking);
    restoreCost.SetActive(price && !free);
    if (price)
        restoreCost.Init(
            {.costItemTid = price->tid, .cost = price->count, .haveCnt = NetData::GetStackableItemCount(price->tid)});
    // A selection that is neither free nor priced leaves the paid button dead, so the player is
    // told why.
    if (selected && !free && !price) UIMgr::Refuse("CommonUI_1112");
}

// ---- restoring

void UIRestorationPanel::RestoreFree() {
    // The loss can run out between the drawing and the press. Drawing anew then replaces a
    // question about something that is gone.
    if (!selected || !NetData::GetRestorationData().GetRestoreExpBySlotID(selected)) return Refresh();
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1113"), PopUpBtnStyle::YESNO, {this, [this] { Ask(false, false); }});
}

void UIRestorationPanel::Ask(bool isItem, bool useCP) {
    // Checked again because the popup stays open for a while, and a Refresh in that time may have
    // dropped the selection.
    if (!selected) return;
    const auto done = [this](const auto& reply) {
        // A failed request keeps the selection, so the player can try again.
        if (reply) selected = 0;
    };
    if (isItem)
        asking.Run([this] { return MClient::OnReqRestoreEquipment(selected); }, done);
    else
        asking.Run([&] { return MClient::OnReqRestoreExp(selected, useCP); }, done);
}

// Returns the key of the first thing that stands in the way, or null when the item can come back.
// It is looked for both in the panel's list and in the model, which may have dropped it since the
// last drawing.
const char* UIRestorationPanel::ObstacleToItem() const {
    const auto loss = std::ranges::find(items, selected, &RestoreInfo::slotNum);
    const Item_InfoTable* row = loss == items.end() ? nullptr : loss->equip.GetItemTableData();
    if (!row || !NetData::GetRestorationData().GetRestoreItemBySlotID(selected)) return "CommonUI_1116";
    // Asks what would be left after taking the item: exactly 0 still fits, below 0 is refused.
    if (NetData::GetRemainInventoryWeight(row->ItemWeight) < 0) return said::BagWouldBeTooHeavy;
    return NetData::GetRemainItemSlotCnt() ? nullptr : said::BagFull;
}

void UIRestorationPanel::RestoreForPrice() {
    // The price is worked out anew at the press, since it shifts with the number of restorations
    // used.
    const auto price = selected ? PriceOfSelected() : std::nullopt;
    if (!price) return Refresh();
    const bool isItem = currentTab == RestoreType::ITEM;
    // The price is checked first, then the room for an item; holding exactly the cost is enough.
    // Experience takes no room and skips the second check.
    const char* refusal = NetData::GetStackableItemCount(price->tid) < price->count ? "CommonUI_1114"
                          : isItem                                                  ? ObstacleToItem()
                                                                                    : nullptr;
    if (refusal) return UIMgr::Refuse(refusal);
    UIPopUp::SetCostPopup(GetLocaleByTid(isItem ? "CommonUI_1119" : "CommonUI_1115"),
                          {.itemTid = price->tid, .itemCnt = price->count}, {this, [this, isItem](bool isEnough) {
                                                                                 if (!isEnough) return;
                                                                                 UIMgr::Close<UIItemInfoPanel>();
                                                                                 // The second argument matters for experience alone,
                                                                                 // as the branch for gear in Ask does not read it.
                                                                                 Ask(isItem, true);
                                                                             }});
}

// ---- its life

size_t UIRestorationPanel::Alive() const {
    const RestorationData& data = NetData::GetRestorationData();
    return data.GetRestoreExpList().size() + data.GetRestoreItemList().size();
}

// What runs out while one looks leaves the list.
Routine UIRestorationPanel::FollowTime() {
    for (size_t shown = Alive();;) {
        co_await platform::Seconds(0.1);
        // exchange stores the new count and returns the old one, so each change redraws once. Only
        // the number is compared: one loss gone and another come within the same 0.1 seconds go
        // unnoticed here.
        if (const size_t now = Alive(); std::exchange(shown, now) != now) Refresh();
    }
}

void UIRestorationPanel::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    // Started at each enabling, so the count it compares with is taken anew when the panel comes
    // back.
    Run(FollowTime(), "FollowTime");
}
void UIRestorationPanel::OnPanelDisable() {
    // The tab that is open at the end was never left through ShowTab, so its badges have to go out
    // here.
    LookedAt(currentTab);
    UIBasePanel::OnPanelDisable();
}
void UIRestorationPanel::Close(float delayTime) {
    EventListner::TriggerEvent(events::CheckHudIcons);  // what ran out meanwhile told nobody
    UIBasePanel::Close(delayTime);
}
