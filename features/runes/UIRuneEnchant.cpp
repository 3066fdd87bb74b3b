/*
 * Runs the rune enchanting window: it fills and sorts the bag, lets the player choose a rune in
 * two presses and supplies the steps of an attempt. The serials target and explained drive both
 * the cell highlights and the meaning of the next press. Enhance starts a single or a repeated
 * run; MayTry holds the conditions for an attempt and Attempt sends it and plays the result. Most
 * input is ignored while IsBusy, so that the target stays the same during a run.
 */
#include "features/runes/UIRuneEnchant.h"

#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/RuneEnchant.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Runes.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/tutorial/TutorialMgr.h"
#include "views/enhance/Attempted.h"
#include "views/enhance/Staging.h"
#include "views/items/BagSlots.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

PanelFactory<UIRuneEnchant> factory;

constexpr Staging kStagings[] = {{Outcome::Success, Shine, 50201, 1.5}, {Outcome::Failure, Shake, 50204, 1.5}};

uint32_t SlotOf(const InvenSlotData& rune) {
    const Rune_InfoTable* row = GetRuneInfoByTid(rune.tid);
    // The largest value puts runes without a table row behind those with a known place when
    // UpdateList sorts.
    return row ? row->RuneSlotType : ~0u;
}
bool IsWorn(const InvenSlotData& rune, uint32_t preset) {
    return NetData::HasMatchedPresetByTidNGsn(preset, rune.tid, rune.gsn);
}

// The one that the tutorial about wearing runes has given to this class, while it runs.
uint32_t RuneOfTutorial() {
    constexpr uint32_t kGroup = 209010, kGift = 231;
    const TutorialMgr* tutorial = TutorialMgr::Existing();
    // Returning 0 means there is no rune to bring forward, and UpdateList then skips that step.
    if (!tutorial || tutorial->CurrentGroup() != kGroup) return 0;
    for (const Quest_TutorialTable* row : GetQuest_TutorialTable(kGroup))
        if (row->ActionType == kGift) return TutorialRun::GetItemTidByClassType(row);
    return 0;
}

}  // namespace

UIRuneEnchant::UIRuneEnchant() : EnhancePanel({.form = Form::Window, .width = 900, .dock = ui::Dock::Right}) {}

void UIRuneEnchant::AwakeInit() {
    EnhancePanel::AwakeInit();
    for (ui::Node* part : {(ui::Node*)&costText, (ui::Node*)&enchantBtn}) part->SetRole(ui::Role::Foot);
    helpBtn.OnClick([this] {
        if (IsBusy()) return;
        ui::PlaySound(ui::Sound::Press);
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("Rune_Help_001"), GetLocaleByTid("Rune_Help_002"));
    });
    targetSlot.OnClick([this] { TapTarget(); });
    enchantBtn.OnClick([this] {
        // CanEnchant comes last because with true it may open a panel for the missing item, which
        // makes sense only with a target and no run under way.
        if (!target || IsBusy() || !CanEnchant(true)) return;
        ui::PlaySound(ui::Sound::Press);
        Enhance(false);
    });
    ui::MarkForTutorial(enchantBtn,
                        {.button = "RuneEnchantPanel_Btn_RuneEnchant", .tag = "runeenchantpanel_btnenchant"});
    ui::MarkForTutorial(costGroup, {.tag = "runeenchantpanel_infoprice"});
    ui::MarkForTutorial(mainStatList, {.tag = "runeenchantpanel_infooption", .last = &subStatList});
    autoEnchantBtn.OnClick([this] { OnAutoEnchant(); });
    autoStopBtn.OnClick(ui::Sound::Press, [this] {
        // EnhanceNoMore has to come before ShowButtons, which picks between the start and stop
        // buttons by Repeats().
        EnhanceNoMore();
        ShowButtons();
    });
    mainInfoBtn.OnClick([this] { ShowOptions(true); });
    subInfoBtn.OnClick([this] { ShowOptions(false); });
    sortBtn.OnClick(ui::Sound::Press, [this] { Sort(); });

    Listen(events::EquipmentUpdate, [this](uint64_t gsn, uint32_t) { RuneChanged(gsn); });
    Listen(events::RuneUpdateByRedDot, [this] { invenScrollRect.RefreshCells(); });
    // Item counts feed the price display. During a run the target side is left as it is, so the
    // result isn't shown ahead of its staging.
    Listen(events::ItemUpdate, [this] {
        if (!IsBusy()) ShowTarget();
    });
    Listen(events::ShowFirstForTutorial, [this](uint64_t tid) {
        const auto first = std::ranges::find(runes, uint32_t(tid), &InvenSlotData::tid);
        // Rotating just this range moves one rune to the front and keeps the order of the others:
        // A, B, C with C wanted becomes C, A, B.
        if (first != runes.end()) std::rotate(runes.begin(), first, first + 1);
        invenScrollRect.RefreshCells();
    });
    Listen(events::TakePickedForTutorial, [this] {
        if (explained && !IsBusy()) Take(explained);
    });
}

void UIRuneEnchant::LateInit(uint64_t gsn) {
    if (RefuseWhileBusy()) return;
    // A serial that is no longer owned becomes 0, so the window opens without a target.
    target = NetData::GetRuneInfo(gsn) ? gsn : 0;
    explained = 0;
    goal = 0;
    runeSlot = 0;
    runeSetFilter.Init([this](uint32_t) { UpdateList(); });
    // The first tab has a text label and the next six are 1 to 6, so the tab index can be stored
    // directly as runeSlot.
    std::vector<std::string> slots{std::string(GetLocaleByTid("CommonUI_0085"))};
    for (int slot = 1; slot <= 6; ++slot) slots.push_back(std::to_string(slot));
    runeSubMenu.OnInit(UIDynamicTab::CreateDynamicTapInfoList(slots), [this](int slot) {
        // exchange stores the new slot and returns the old one, so pressing the current tab again
        // doesn't rebuild the list. Going from 0 to 3 returns 0, which differs from 3, and the
        // list is rebuilt.
        if (std::exchange(runeSlot, uint8_t(slot)) != slot) UpdateList();
    });
    // Called outright because runeSlot is already 0, and the tab callback does nothing for an
    // unchanged slot.
    UpdateList();
}

void UIRuneEnchant::Refresh() {
    ShowTarget();
    invenScrollRect.RefreshCells();
}

// ---- the bag

void UIRuneEnchant::UpdateList() {
    runes = ItemHelper::GetBagItems(Filter());
    std::ranges::stable_sort(runes, [](const InvenSlotData& a, const InvenSlotData& b) {
        const auto key = [](const InvenSlotData& rune) {
            // Tuples compare from left to right and false sorts before true, hence the negated
            // IsWorn to get worn runes first. Negative values turn the order around, so grade 5 as
            // -5 comes before grade 3 as -3. The casts to int64_t come first because negating an
            // unsigned value would wrap.
            return std::tuple(!IsWorn(rune, 0), SlotOf(rune), -int64_t(rune.GetItemGrade()), -int64_t(rune.tid),
                              -int64_t(rune.enchant));
        };
        return key(a) < key(b);
    });
    if (const uint32_t tid = RuneOfTutorial()) {
        const auto first = std::ranges::find_if(runes, [=](const InvenSlotData& rune) {
            // The tutorial needs the rune that is still at +0 and worn in the current preset, as
            // the same tid may occur several times in the bag.
            return rune.tid == tid && !rune.enchant && IsWorn(rune, NetData::GetPresetIndex());
        });
        if (first != runes.end()) std::rotate(runes.begin(), first, first + 1);
    }
    ShowCells();
    invenScrollRect.ScrollToStart();
}

void UIRuneEnchant::Sort() {
    // Reorders the runes already held, without reading the bag again or scrolling back. Unlike in
    // UpdateList, the enchant grade counts before the tid. The order lasts until the next
    // UpdateList, as RuneChanged replaces known runes in place.
    std::ranges::stable_sort(runes, [](const InvenSlotData& a, const InvenSlotData& b) {
        const auto key = [](const InvenSlotData& rune) {
            return std::tuple(!IsWorn(rune, NetData::GetPresetIndex()), rune.GetInventorySortOrder(),
                              -int64_t(rune.GetItemGrade()), -int64_t(rune.enchant), rune.tid);
        };
        return key(a) < key(b);
    });
    invenScrollRect.RefreshCells();
}

void UIRuneEnchant::ShowCells() {
    const BagSlots slots = BagSlots::Of(eInvenMenuType::Rune);
    invenScrollRect.SetScrollItems(
        std::max(slots.most, int(runes.size())), [this](int index, InvenObject& cell) { ShowCell(index, cell); },
        false);
}

void UIRuneEnchant::ShowCell(int index, InvenObject& cell) {
    if (index >= int(runes.size())) {
        cell.Clear();
        cell.SetLock(index > BagSlots::Of(eInvenMenuType::Rune).open);
        return;
    }
    const InvenSlotData& rune = runes[size_t(index)];
    const bool isTarget = rune.gsn == target, isExplained = rune.gsn == explained;
    // The label announces what the next press in Tap will do: an explained target can be let go,
    // another explained rune can be taken. A target that isn't explained is only highlighted.
    cell.Init(rune, eInvenViewType::MyItem, isTarget || isExplained,
              isTarget && isExplained ? eSelectTextType::UnRegist
              : isTarget              ? eSelectTextType::OnlySelectAndNotText
              : isExplained           ? eSelectTextType::Regist
                                      : eSelectTextType::Default);
    // The rune is captured by value because sorting or erasing may change what lies at this index
    // before the press comes.
    cell.OnClick([this, rune] { Tap(rune); });
    // Only the first cell carries the mark, which is why the tutorial's rune is rotated to the
    // front of the list.
    if (!index) ui::MarkForTutorial(cell, {.tag = "runeenchantpanel_invenlist"});
    UIMgr::CreateReddotObject(&cell, {eReddotContentsType::RuneEnchant}, {rune.gsn});
}

void UIRuneEnchant::RuneChanged(uint64_t gsn) {
    // Compares the list with what the filter finds now. A rune in both is updated in place, one
    // only in the list is erased, one only in the bag is added at the end, and one in neither
    // leaves the list alone.
    const auto known = std::ranges::find(runes, gsn, &InvenSlotData::gsn);
    const auto now = ItemHelper::GetBagItem(Filter(), 0, gsn);
    // The selection is dropped only when the rune no longer exists. One that merely fails the
    // filter can remain the target.
    if (!NetData::GetRuneInfo(gsn)) {
        if (explained == gsn) explained = 0;
        if (target == gsn) target = 0;
    }
    if (known != runes.end() && now)
        *known = *now;
    else if (known != runes.end())
        runes.erase(known);
    else if (now)
        runes.push_back(*now);
    else
        return;
    ShowCells();
    if (!IsBusy()) ShowTarget();
}

// ---- choosing

void UIRuneEnchant::Take(uint64_t gsn) {
    ui::PlaySound(ui::Sound::Press);
    target = gsn;
    // Clearing explained makes the next press on any rune explain it first, even on the one just
    // taken.
    explained = 0;
    UIMgr::Close<UIItemInfoPanel>();
    Refresh();
}

void UIRuneEnchant::Explain(uint64_t gsn) {
    const auto rune = NetData::GetRuneInfoByInvenSlotData(gsn);
    if (!rune) return;
    ui::PlaySound(ui::Sound::Item);
    explained = gsn;
    ItemView view = ItemView::Owned(*rune, OpenInfoPanelType::ENCHANT, PanelOpenPosition::LEFT_MAIN);
    view.buttonText = GetLocaleByTid(gsn == target ? "CommonUI_1179" : "CommonUI_1339");
    // next is fixed when the panel opens: 0 for the current target, which lets it go, otherwise
    // this rune. The busy check has to wait for the press, since a run may have begun by then.
    view.button = {this, [this, next = gsn == target ? 0 : gsn] {
                       if (!IsBusy()) Take(next);
                   }};
    UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
    Refresh();
}

// Once to look at it, once more to take it or to let it go.
void UIRuneEnchant::Tap(const InvenSlotData& rune) {
    if (IsBusy()) return;
    // For a rune with serial 7, the first press sets explained to 7 and the second takes it as
    // target, which resets explained. A third press explains it again and a fourth lets it go with
    // Take(0).
    if (explained == rune.gsn)
        Take(target == rune.gsn ? 0 : rune.gsn);
    else
        Explain(rune.gsn);
    ui::PickedForTutorial(rune.tid);
}

void UIRuneEnchant::TapTarget() {
    if (IsBusy() || !target) return;
    // Follows the same two presses as Tap, but the rune here is the target already, so the second
    // one can only let it go.
    explained == target ? Take(0) : Explain(target);
}

// ---- enchanting

bool UIRuneEnchant::CanEnchant(bool isPopup) const {
    const NetData::RuneInfoData* rune = NetData::GetRuneInfo(target);
    const Price price = rune ? ItemHelper::GetRuneEnchantPrice(rune->Tid, rune->EnchantGrade) : Price();
    // An empty price means no rune or no further step to pay for. It returns false before the
    // search for missing items, so no panel opens in that case.
    if (price.empty()) return false;
    const auto missing = ItemHelper::FirstMissing(price);
    if (missing && isPopup) ports::ShowGetItemContentsLinkPanel(missing->tid);
    return !missing;
}

void UIRuneEnchant::OnAutoEnchant() {
    if (IsBusy()) return;
    // An unaffordable target ends here, perhaps with the panel for the missing item. Without any
    // target the method goes on to the refusal message below.
    if (target && !CanEnchant(true)) return;
    ui::PlaySound(ui::Sound::Press);
    if (!target) return UIMgr::Refuse("CommonUI_1606");
    UIMgr::OpenPanel<UIPopRuneEnchantSelect>(
        target, platform::Bound<void(uint32_t)>{this, [this](uint32_t grade) {
                                                    goal = grade;
                                                    // Everything is checked again because the dialog was
                                                    // open in between and items or the run state may
                                                    // have changed.
                                                    if (goal && !IsBusy() && CanEnchant(true)) Enhance(true);
                                                }});
}

bool UIRuneEnchant::MayTry() {
    const NetData::RuneInfoData* rune = NetData::GetRuneInfo(target);
    if (!rune) return false;
    UIMgr::Close<UIItemInfoPanel>();
    // The goal counts only for a repeated run: with a goal of 8, a rune at +7 is tried again and
    // one at +8 ends the run with a message. The comma operator shows the message and then yields
    // false.
    if (Repeats() && rune->EnchantGrade >= goal) return UIMgr::Say(said::EnhancedAsWanted), false;
    if (!CanEnchant(false)) return UIMgr::Refuse(said::NotEnhancedFurther), false;
    if (ports::GetMainPlayer().isUsable) return true;
    UIMgr::Say(said::NothingToEnhance);
    After(0, "Leave", [this] { Close(); });  // once the run is over
    return false;
}

platform::Task<bool> UIRuneEnchant::Attempt() {
    // Serial and grade are copied before the co_await, since target or the stored rune may change
    // while the reply is on its way.
    const uint64_t gsn = target;
    const NetData::RuneInfoData* rune = NetData::GetRuneInfo(gsn);
    const uint32_t before = rune->EnchantGrade;
    // Reads the first price entry without a check, so it relies on the conditions of MayTry: an
    // existing rune and a price that isn't empty.
    const Attempted isMade(ItemHelper::GetRuneEnchantPrice(rune->Tid, before)[0].tid);
    // Must exist before the request goes out and last until the staging has played, because the
    // answer's handler passes the rune to RuneShownFirst::Take.
    RuneShownFirst shown;
    const auto reply = co_await MClient::OnReqEnchantRune(gsn).Soon();
    // The earlier pointer isn't used again after the wait; the rune comes from the reply or,
    // without one, from a new lookup.
    rune = reply ? reply->Rune.Get() : NetData::GetRuneInfo(gsn);
    if (!isMade(reply) || !rune || !rune->Gsn) co_return false;
    // Success is read from the grade alone: +7 to +8 is a success, +7 to +7 a failure. Either way
    // the attempt was made, so the method returns true.
    co_await Play(kStagings, rune->EnchantGrade > before ? Outcome::Success : Outcome::Failure, targetSlot);
    co_return true;
}
