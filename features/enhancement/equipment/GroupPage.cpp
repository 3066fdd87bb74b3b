/*
 * Enchants up to 24 pieces with one kind of scroll, a scroll for each piece of a pass. The choice
 * is kept as gsns in pieces, and Items looks the equipment up anew, so no pointer to it is held
 * between calls. NextPass decides who gets a scroll now; Show, MayTry and Attempt all ask it, so
 * the price shown, the price checked and the requests sent follow one rule. Attempt makes one pass
 * and answers whether another should follow. hasBegun spans the passes of a run until Ended clears
 * it.
 */
#include "features/enhancement/equipment/GroupPage.h"

#include <algorithm>

#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/items/MultiEnchant.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Items.h"
#include "features/enhancement/equipment/EquipAnswers.h"
#include "features/enhancement/equipment/EquipEnchantPanelNew.h"
#include "features/enhancement/equipment/UIEnchantAutoSetPopUp.h"
#include "features/enhancement/results/EnchantResults.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/items/EquipEnchant.h"
#include "startup/core/Popup.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "views/enhance/Attempted.h"

using namespace GameCoreGroupLowData;
using ItemHelper::Scroll;

// Both the number of slots drawn and the limit for pieces. Every place that adds to pieces has to
// keep to it, or a piece would have no slot.
static constexpr size_t kMost = 24;

static uint32_t MostGrade(uint32_t tid) {
    const Item_EquipTable* row = GetItemEquipByTid(tid);
    // An unknown tid gives 0, so any grade then counts as the highest.
    return row ? row->MaxEnchantGrade : 0;
}

GroupPage::GroupPage(EquipEnchantPanelNew* window, const char* name, const char* titleKey)
    : EnchantPage(window, name, titleKey) {
    slots.SetCell({44, 44});
    slots.SetColumns(8);
    enchantBtn.OnClick([this] { this->window.Try(false); });
    autoEnchantBtn.OnClick([this] {
        if (!goal) return void(Refuse(said::ChooseTarget));
        this->window.Try(true);
    });
    autoStopBtn.OnClick([this] { this->window.StopTrying(); });
    autoGroupBtn.OnClick(ui::Sound::Select, [this] { AutoSelect(); });
    settingBtn.OnClick(ui::Sound::Select, [this] {
        // The settings decide whether autoGroupBtn can be pressed, so the page is redrawn through
        // the callback handed to the popup.
        if (!this->window.IsTrying())
            UIMgr::OpenPanel<UIEnchantAutoSetPopUp>(platform::Bound<void()>{&this->window, [this] { Show(); }});
    });
}

// Gsns that can't be found are skipped. The result can be shorter than pieces, so an index into
// one doesn't fit the other.
std::vector<const NetData::EquipmentData*> GroupPage::Items() const {
    std::vector<const NetData::EquipmentData*> items;
    for (const uint64_t gsn : pieces)
        if (const auto* item = NetData::GetEquipmentInfo(gsn)) items.push_back(item);
    return items;
}

// ---- what fits

bool GroupPage::IsForCurse() const {
    if (material) return ItemHelper::ScrollOf(material) == Scroll::Curse;
    // Without a scroll the first piece speaks for the group: at its highest grade it can only be
    // lowered, so the group is one for a curse scroll.
    const auto items = Items();
    return !items.empty() && items[0]->EnchantGrade >= MostGrade(items[0]->Tid);
}

bool GroupPage::Offers(const NetData::EquipmentData& item) const {
    if (ItemHelper::IsArtefact(item.Tid) || !ItemHelper::GetEquipEnchantStep(item.Tid, item.EnchantGrade)) return false;
    if (material) return ItemHelper::FitsEquipment(material, item.Tid, item.EnchantGrade);
    // Until a scroll is chosen, the first piece sets the item type for the rest. An empty group
    // takes any.
    const auto items = Items();
    return items.empty() || ItemTypeOf(items[0]->Tid) == ItemTypeOf(item.Tid);
}

bool GroupPage::OffersMaterial(uint32_t itemTid) const {
    // For an empty group all_of is true, so any enchant scroll is offered then. Otherwise it has
    // to fit each piece at its own grade.
    return ItemHelper::ScrollOf(itemTid) != Scroll::None && std::ranges::all_of(Items(), [=](const auto* item) {
               return ItemHelper::FitsEquipment(itemTid, item->Tid, item->EnchantGrade);
           });
}

bool GroupPage::IsChosen(const InvenSlotData& thing) const {
    // Equipment is told apart by gsn. A scroll has none and is compared by tid.
    return thing.gsn ? std::ranges::count(pieces, thing.gsn) : thing.tid == material;
}

bool GroupPage::Toggle(const InvenSlotData& thing) {
    if (!thing.gsn) {
        EnchantPage::Toggle(thing);
        return material && pieces.empty();
    }
    // A second tap takes the piece out again: erase returns how many it removed, and anything but
    // 0 means that it was chosen.
    if (std::erase(pieces, thing.gsn)) return false;
    const auto* item = NetData::GetEquipmentInfo(thing.gsn);
    if (!item || pieces.size() >= kMost) return false;
    // The first piece isn't in pieces yet, so without a scroll its own grade decides: at +10 of at
    // most 10 it begins a curse group. Later pieces follow what the scroll or the group already
    // is.
    const bool isCurse = !pieces.empty() || material ? IsForCurse() : item->EnchantGrade >= MostGrade(item->Tid);
    if (const char* why =
            ItemHelper::WhyNotEnchant(item->Tid, item->EnchantGrade, isCurse ? Scroll::Curse : Scroll::Normal))
        return Refuse(why);
    // Has to come before OfferOthers, which leaves out what is already chosen and lets IsForCurse
    // judge by the group including this piece.
    pieces.push_back(thing.gsn);
    OfferOthers(thing.tid);
    return false;
}

// Those that lie in the bag beside it, too?
void GroupPage::OfferOthers(uint32_t tid) {
    std::vector<uint64_t> others;
    const Scroll scroll = IsForCurse() ? Scroll::Curse : Scroll::Normal;
    for (const auto& item : NetData::GetEquipmentInfos())
        if (item->Tid == tid && !item->IsLock && !std::ranges::count(pieces, item->Gsn) &&
            NetData::eItemPosition(item->ItemPosition) == NetData::eItemPosition::ItemPosition_Inventory &&
            Offers(*item) && !ItemHelper::WhyNotEnchant(tid, item->EnchantGrade, scroll))
            others.push_back(item->Gsn);
    if (others.empty() || pieces.size() >= kMost) return;
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1349"), PopUpBtnStyle::YESNO,
                      {&window, [this, others] {
                           // The player may answer much later, so the state is tested again: a run
                           // may have begun, the group may be full, or a piece may have been
                           // chosen by hand.
                           if (window.IsTrying()) return;
                           for (const uint64_t gsn : others)
                               if (pieces.size() < kMost && !std::ranges::count(pieces, gsn)) pieces.push_back(gsn);
                           window.UpdateList();
                       }});
}

void GroupPage::Clear() {
    EnchantPage::Clear();
    pieces.clear();
    goal = 0;
}

void GroupPage::Prune() {
    EnchantPage::Prune();
    // Owning a piece isn't enough to stay in the group: one that was locked or has left the bag
    // since is dropped as well.
    std::erase_if(pieces, [](uint64_t gsn) {
        const auto* item = NetData::GetEquipmentInfo(gsn);
        return !item || item->IsLock ||
               NetData::eItemPosition(item->ItemPosition) != NetData::eItemPosition::ItemPosition_Inventory;
    });
}

// The lowest of those that the settings name and nobody wears, and a scroll for them.
void GroupPage::AutoSelect() {
    const MultiEnchantAutoSettingData setting = MultiEnchantDataSet::GetSettingData();
    // Returns before Clear, so that the present choice survives when there is nothing to select by
    // or a run is under way.
    if (window.IsTrying() || setting.itemType == ItemType::NONE) return;
    // Comes before the search, because Offers would otherwise narrow the candidates to the old
    // scroll or the old group's item type.
    Clear();
    struct Candidate {
        uint32_t itemGrade, grade;
        uint64_t gsn;
    };
    std::vector<Candidate> candidates;
    uint64_t listed = 0;
    for (const auto& item : NetData::GetEquipmentInfos()) {
        const Item_InfoTable* row = GetItemInfoByTid(item->Tid);
        const uint32_t grade = item->EnchantGrade;
        if (!row || item->IsLock || !Offers(*item) ||
            NetData::eItemPosition(item->ItemPosition) != NetData::eItemPosition::ItemPosition_Inventory)
            continue;
        // Counted before the settings narrow the choice: if 30 pieces fit and 10 of them match the
        // settings, listed is 30, and a stack needs 30 scrolls to be enough.
        ++listed;
        // Both grade settings are bit masks. Item grade 3 is read from bit 2, since item grades
        // count from 1, and enchant grade 3 from bit 3, since those count from 0. Pieces above +7
        // are left out before their bit is asked for.
        if (int32_t(uint32_t(row->ItemType)) != int32_t(setting.itemType) || grade > 7 ||
            !(setting.itemGrade >> (row->ItemGrade - 1) & 1) || !(setting.enchantGrade >> grade & 1) ||
            NetData::HasMatchedPresetByTidNGsn(NetData::kAnyPreset, item->Tid, item->Gsn))
            continue;
        candidates.push_back({row->ItemGrade, grade, item->Gsn});
    }
    // Sorts by item grade first and enchant grade second, so item grade 1 at +5 comes before item
    // grade 2 at +0. Being stable, it leaves equals in the order of the inventory.
    std::ranges::stable_sort(candidates, {}, [](const auto& each) { return std::pair(each.itemGrade, each.grade); });
    for (const Candidate& each : candidates)
        if (pieces.size() < kMost) pieces.push_back(each.gsn);

    // What can't be traded goes first, as long as there is enough of it for all that could be chosen.
    enum { Free, Bound };
    // Returns the first unlocked normal scroll that passes the test, or 0. OffersMaterial compares
    // with pieces, so they have to be filled in before this is called.
    const auto find = [&](auto isWanted) {
        for (const auto& stack : NetData::GetItemDatas())
            if (stack->Cnt && ItemHelper::ScrollOf(stack->Tid) == Scroll::Normal &&
                !ItemHelper::GetLock(stack->Tid, 0) && OffersMaterial(stack->Tid) &&
                isWanted(GetItemInfoByTid(stack->Tid)->BindType, stack->Cnt >= listed))
                return uint32_t(stack->Tid);
        return 0u;
    };
    if (!pieces.empty()) {
        // Three tries, each used only if the one before found nothing. With listed at 30, a Bound
        // stack of 12 loses to a Free stack of 40, because the first two tries insist on enough.
        // The last takes whatever fits.
        material = find([](uint32_t bind, bool isEnough) { return bind != Free && isEnough; });
        if (!material) material = find([](uint32_t bind, bool isEnough) { return bind != Bound && isEnough; });
        if (!material) material = find([](uint32_t, bool) { return true; });
    }
    window.UpdateList();
}

// ---- what it would make

std::vector<uint64_t> GroupPage::NextPass() const {
    const bool isCurse = ItemHelper::ScrollOf(material) == Scroll::Curse;
    const auto items = Items();
    uint32_t lowest = ~0u;
    // Stays at the largest number when there are no pieces, and then the loop below has nothing to
    // compare with it.
    for (const auto* item : items) lowest = std::min(lowest, uint32_t(item->EnchantGrade));
    std::vector<uint64_t> pass;
    for (const auto* item : items) {
        const uint32_t grade = item->EnchantGrade;
        if (ItemHelper::WhyNotEnchant(item->Tid, grade, ItemHelper::ScrollOf(material))) continue;
        // With a normal scroll, pieces at +3, +3 and +5 give a pass of the two at +3, and the
        // third waits until they have caught up. In a series those at the goal stay out too. A
        // curse pass skips this test and takes all that can be lowered.
        if (!isCurse && (grade > lowest || (window.TriesAgain() && goal && grade >= goal))) continue;
        pass.push_back(item->Gsn);
    }
    return pass;
}

Price GroupPage::PriceOf(std::span<const uint64_t> pass) const {
    // The scrolls stand in the price as its first entry, one for each piece of the pass.
    Price price{{material, pass.size()}};
    for (const uint64_t gsn : pass) {
        const auto* item = NetData::GetEquipmentInfo(gsn);
        for (const Cost& cost : ItemHelper::GetEquipEnchantPrice(item->Tid, item->EnchantGrade)) {
            const auto known = std::ranges::find(price, cost.tid, &Cost::tid);
            // Costs of the same thing are added up: two pieces at 100 each make one entry of 200.
            // The cast to void gives both branches the same type.
            known == price.end() ? price.push_back(cost) : void(known->count += cost.count);
        }
    }
    return price;
}

bool GroupPage::IsSafe(uint32_t grade) const {
    return std::ranges::all_of(Items(), [=](const auto* item) {
        // The highest step the piece will take. At +3 with goal 6 that is 5, the step from 5 to 6;
        // with grade 0 it is 3, the next step. Testing for 0 first keeps the unsigned subtraction
        // from wrapping round to a huge grade.
        const uint32_t last = std::max(uint32_t(item->EnchantGrade), grade ? grade - 1 : 0);
        return ItemHelper::IsSafeToEnchant(item->Tid, last);
    });
}

void GroupPage::ShowSlots() {
    slots.SetScrollItems(
        int(kMost),
        [this](int at, InvenObject& cell) {
            // Looked up when the cell is drawn. A piece that can't be found leaves its slot as
            // empty as one past the end.
            const auto item =
                at < int(pieces.size()) ? NetData::GetEquipmentInfoByInvenSlotData(pieces[size_t(at)]) : std::nullopt;
            if (!item) {
                cell.Clear();
                return cell.OnClick([this] { window.ShowMenu(false); });
            }
            cell.Init(*item, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
            // Copies the thing into the handler, because item ends with this call and the tap
            // comes later.
            cell.OnClick([this, item = *item] { window.Tap(item); });
        },
        false);
}

void GroupPage::Show() {
    ShowSlots();
    const uint64_t owned = material ? NetData::GetStackableItemCount(material) : 0;
    if (material) {
        const InvenSlotData scroll(eInvenItemType::Item, material, owned);
        scrollSlot.Init(scroll, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
        scrollSlot.OnClick([this, scroll] { window.Tap(scroll); });
    } else {
        scrollSlot.Clear();
        scrollSlot.Set({.sprite = "scroll", .closed = true});
        scrollSlot.OnClick([this] { window.ShowMenu(true); });
    }
    const Item_InfoTable* row = GetItemInfoByTid(material);
    scrollNameText.Set(
        GetLocaleByTid(row ? std::string_view(row->ItemName) : std::string_view(said::ChooseEquipmentAndScroll)));

    const bool isPair = material && !pieces.empty(), isCurse = IsForCurse();
    cautionText.SetActive(isPair);
    if (isPair) {
        // Counting the curse scroll in here only keeps its text in colour 0. Colour 1 is left for
        // a normal scroll that could cost a piece on the way to the goal.
        const bool isSafe = isCurse || IsSafe(goal);
        cautionText.Set(GetLocaleByTid(isCurse   ? "CommonUI_0459"
                                       : !isSafe ? "EquipMultiEnchantText_0002"
                                       : goal    ? "EquipEnchantText_0002"
                                                 : "EquipMultiEnchantText_0001"));
        cautionText.OnColorChanger(isSafe ? 0 : 1);
    }
    uint32_t lowest = ~0u, most = 0;
    for (const auto* item : Items()) {
        lowest = std::min(lowest, uint32_t(item->EnchantGrade));
        // The first piece with a known highest grade sets the end of the goals, and the lowest
        // piece sets their beginning.
        if (!most) most = MostGrade(item->Tid);
    }
    targets.SetActive(isPair && !isCurse && lowest < most);
    if (targets.IsSwitchedOn()) ShowGoals(targets, lowest, most);
    const std::vector<uint64_t> pass = isPair ? NextPass() : std::vector<uint64_t>();
    costText.SetActive(isPair);
    costGroup.SetActive(isPair);
    if (isPair) ShowPrice(costGroup, PriceOf(pass), material);
    const bool isPossible = isPair && !pass.empty() && !window.IsTrying();
    ShowTryButton(enchantBtn, isPossible);
    // The goal counts upwards, so a curse group gets no series.
    autoEnchantBtn.SetInteractable(isPossible && !isCurse);
    autoEnchantBtn.SetActive(!window.TriesAgain());
    autoStopBtn.SetActive(window.TriesAgain());
    autoGroupBtn.SetInteractable(!window.IsTrying() &&
                                 MultiEnchantDataSet::GetSettingData().itemType != ItemType::NONE);
}

// ---- attempts

bool GroupPage::MayTry() {
    Prune();
    if (pieces.empty() || !material) {
        // Only a series can have used its scrolls up, so only then is the player shown where to
        // get more.
        if (window.TriesAgain() && !material) ports::ShowGetItemContentsLinkPanel(ranOut);
        return Refuse(said::ChooseEquipmentAndScroll);
    }
    const std::vector<uint64_t> pass = NextPass();
    if (pass.empty()) return Refuse("CommonUI_1344");
    // Only gives the message. The decision is left to CanPay, whose price has the scrolls in it
    // too.
    if (NetData::GetStackableItemCount(material) < pass.size()) Refuse("CommonUI_1343");
    return CanPay(PriceOf(pass));
}

void GroupPage::Stage(const EnchantResult& result) {
    // Slots are drawn in the order of pieces, so the place in pieces is also the cell's index.
    // This has to run before Prune takes a lost piece out and the others move up.
    const auto place = std::ranges::find(pieces, result.item.gsn);
    InvenObject* cell = slots.At(int(place - pieces.begin()));
    const bool isRaised = result.after > result.item.enchant;
    if (cell) (isRaised ? Shine : Shake)(*cell, 0.8);
}

platform::Task<bool> GroupPage::Attempt() {
    const bool isCurse = ItemHelper::ScrollOf(material) == Scroll::Curse, isSeries = window.TriesAgain();
    // True once for each run, as Ended sets hasBegun back. In a series the question covers every
    // step up to the goal, so the later passes needn't ask again.
    const bool isFirst = !std::exchange(hasBegun, true);
    if (isFirst && !isCurse && !IsSafe(isSeries ? goal : 0) && !co_await AskPlayer(GetLocaleByTid("CommonUI_1345")))
        co_return false;
    const uint32_t scroll = material;
    std::optional<QuietPower> quiet;
    EquipShownFirst shown;
    std::vector<EnchantResult> results;
    bool isTried = false;
    // The pass is worked out once, before the first request. A piece that rises meanwhile can't
    // get a second scroll in the same pass.
    for (const uint64_t gsn : NextPass()) {
        EnchantResult result = EnchantResult::Before(gsn);
        // Set up at the first piece that could fail, and then kept until the coroutine ends. A
        // pass without such a piece does without it.
        if (!isCurse && !result.isSafe && !quiet) quiet.emplace();
        const Attempted isMade(scroll);
        const auto reply = co_await MClient::ReqEnchantEquipMent(gsn, scroll).Soon();
        isTried = isMade(reply);
        if (!isTried) continue;
        result.Take(reply);
        SendEnchantMilestone(result, true);
        results.push_back(std::move(result));
    }
    if (results.empty()) co_return false;
    uint32_t lowest = ~0u;  // of those that rose
    for (const EnchantResult& result : results) {
        if (isCurse || isSeries || result.isSafe) Stage(result);  // the others wait for a touch
        if (result.after > result.item.enchant) lowest = std::min(lowest, result.after);
    }
    // With goal 6, pieces that rose to 5 ask for another pass, and those at 6 don't. If nothing
    // rose, lowest is still the largest number and the run ends as well. Goal 0 counts as reached
    // after a single pass.
    const bool isReached = lowest >= goal;  // or nothing rose
    // Counted before results is thinned out and perhaps moved away below.
    const bool isLost = std::ranges::count(results, Outcome::Destroyed, &EnchantResult::outcome);
    // Those that couldn't fail were staged on the page already, so the results window is left with
    // the uncertain ones. If none remain, it isn't opened.
    std::erase_if(results, [](const EnchantResult& result) { return result.isSafe; });
    if (isCurse || isSeries || results.empty()) {
        ui::PlaySound(isCurse || lowest != ~0u ? 50211 : 50204);
        if (isLost) Refuse(said::ItemDestroyed);
    } else
        co_await ShowEnchantResults(std::move(results), true);
    shown.Apply();
    co_await platform::Seconds(0.8);
    if (isSeries && lowest == ~0u) Refuse("EnchantSeries_Nothing");
    co_return isTried && !isReached;
}

// The next grade is offered when all have reached the goal.
void GroupPage::Ended() {
    hasBegun = false;
    const auto items = Items();
    if (!goal || items.empty()) return;
    const auto* lowest =
        *std::ranges::min_element(items, {}, [](const auto* item) { return uint32_t(item->EnchantGrade); });
    // With pieces at 6, 6 and 7 and goal 6, the goal becomes 7. It stays as it is when the lowest
    // piece is elsewhere or already at its highest grade.
    if (lowest->EnchantGrade == goal && goal < MostGrade(lowest->Tid)) ++goal;
}
