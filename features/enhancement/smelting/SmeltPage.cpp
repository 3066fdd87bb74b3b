/*
 * Runs the page on which a chosen thing gets new sub-options, and on which the drawn result is
 * then kept or dropped. Show, MayTry and the keep and drop buttons read the thing anew through
 * Read(chosen), so the page holds no copy of it, just its gsn, the locks and the step. Do stores
 * the step and hands over to the window; MayTry and Attempt take no arguments and go by that
 * stored step. The locks count twice, in the price and in the request, and a row lets them be
 * changed only while no result waits.
 */
#include "features/enhancement/smelting/SmeltPage.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "core/PlayerPrefsData.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "rules/items/StatRanges.h"
#include "rules/texts/StatTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/popup/UIPopUp.h"
#include "views/enhance/Staging.h"

using GameCoreGroupLowData::GetLocaleByTid;

// ShowOptions uses it to decide which rows can still be pressed, and Lock checks it again for
// pages whose rows stay pressable so that they can tell the reason.
static constexpr size_t kMostLocks = 2;

// The names in the row are those with which SmeltMaterials builds its members, so both must change
// together.
static const ui::LayoutFile materialsLayout{"SmeltMaterials", R"(
    size  0x58
    left  0,0  row 6  firstSlot 126x56 secondSlot 126x56 forLocksSlot 126x56
)"};
static const ui::LayoutFile materialLayout{"SmeltMaterials.firstSlot", R"(
    size  126x56
    left  0,0  row 6  item@46 countText~text.value
)"};
static const ui::LayoutFile secondLayout{"SmeltMaterials.secondSlot", R"(
    size  126x56
    left  0,0  row 6  item@46 countText~text.value
)"};
static const ui::LayoutFile lockLayout{"SmeltMaterials.forLocksSlot", R"(
    size  126x56
    left  0,0  row 6  item@46 countText~text.value
)"};

static const ui::LayoutFile headingLayout{"SmeltHeading", R"(
    size   0x28
    left   0,0  title~text.caption 180x28
    right  0,3  power~none 200x28
)"};

// A slot goes away when its tid or its count is 0, so an empty Cost hides it. That also hides the
// slot for locks while nothing is locked, because its count is then multiplied by 0. Materials
// past the second have no slot here.
void SmeltMaterials::Show(const Price& price, const Cost& lock) {
    const auto show = [](UIMaterialItemSlot& slot, const Cost& cost) {
        slot.SetActive(cost.tid && cost.count);
        if (slot.IsSwitchedOn()) slot.SetItemInfoByTid(cost.tid, NetData::GetStackableItemCount(cost.tid), cost.count);
    };
    show(first, price.empty() ? Cost() : price[0]);
    show(second, price.size() < 2 ? Cost() : price[1]);
    show(forLocks, lock);
}

// The page keeps a reference to words, not a copy, so they must outlive it. The handlers write
// this->words because the bare name would mean the constructor's parameter, which they don't
// capture.
SmeltPage::SmeltPage(EnhanceWindow* window, const char* name, const char* titleKey, const Words& words)
    : Section(window, name, titleKey), window(*window), words(words) {
    for (ui::Node* part : {(ui::Node*)&costText, (ui::Node*)&smeltBtn}) part->SetRole(ui::Role::Foot);
    for (ui::List<UIOptionGaugeSlot>* list : {&beforeList, &afterList}) MakeDense(*list);
    smeltBtn.OnClick([this] { Do(Step::Smelt); });
    // Asks only if keeping would lose power: with 1200 now and 1150 drawn, keeping asks and
    // dropping doesn't. Equal powers ask in neither case.
    keepBtn.OnClick([this] {
        if (const auto thing = Read(chosen))
            AskThen(this->words.keepWeaker, thing->powerNow > thing->powerThen, Step::Keep);
    });
    dropBtn.OnClick([this] {
        if (const auto thing = Read(chosen))
            AskThen(this->words.dropBetter, thing->powerNow < thing->powerThen, Step::Drop);
    });
}

void SmeltPage::MakeDense(ui::List<UIOptionGaugeSlot>& list) {
    list.SetCell({0, 34});
    list.SetSpacing(3);
}

// The locks belong to the thing, so they are replaced together with it; one that can't be read
// leaves none. This doesn't redraw the page.
void SmeltPage::Choose(uint64_t gsn) {
    chosen = gsn;
    const auto thing = Read(gsn);
    locks = thing ? StoredLocks(*thing) : std::vector<uint32_t>();
}

// ---- what there is, and what was drawn

SmeltPage::Shown SmeltPage::ShowInRange(const NetData::SubOptionData& option, uint32_t optionGroup) {
    const uint32_t stat = option.SubOpitonId, value = option.SubOpitonValue;
    const auto range = ItemHelper::GetRandomOptionTableStatMinMaxValue(optionGroup, stat, value);
    // An option that belongs to a set has no value to compare, so it gets a share of -1, which
    // stands for no gauge, and its count goes into the name.
    if (!range.setNameKey.empty())
        return {platform::Format("{0} (1/{1})", GetLocaleByTid(range.setNameKey), range.max), {}, -1, {}};
    // The share runs from 0 to 1: a value of 30 with a maximum of 40 gives 0.75. The first two
    // cases also keep the division sound, since what is left is below the maximum, which therefore
    // can't be 0.
    return {std::string(ItemHelper::ConvertStatTypeToStatName(stat)),
            "+" + ItemHelper::GetStatPointTypeLocale(stat, value),
            !value               ? 0
            : value >= range.max ? 1
                                 : float(value) / float(range.max),
            {}};
}

// A server may empty what was drawn instead of dropping it.
bool SmeltPage::Thing::IsWaiting() const {
    return std::ranges::any_of(drawn, [](const auto& option) { return option->SubOpitonId; });
}

void SmeltPage::ShowOptions(const Thing& thing) {
    // Returns how many rows were filled, which the caller uses to hide an empty list.
    const auto fill = [&](ui::List<UIOptionGaugeSlot>& list, const SubOptions& options, bool isNew, bool addEffect) {
        struct Line {
            Shown shown;
            uint32_t index;
        };
        // Empty options and those without a name get no row, so a row's number may differ from the
        // option's place. Each line therefore carries the option's own Index for locking: if the
        // second of three is empty, the second row still locks the third option.
        std::vector<Line> lines;
        for (size_t at = 0; at < options.size(); ++at)
            if (options[at]->SubOpitonId)
                if (Shown shown = ShowOption(thing, *options[at], at); !shown.name.empty())
                    lines.push_back({std::move(shown), options[at]->Index});
        // Taken before the call below, which moves lines away; the order in which arguments are
        // evaluated isn't fixed.
        const int count = int(lines.size());
        const bool mayLock = !isNew && !thing.IsWaiting() && !window.IsTrying();
        list.Fill(count, [this, lines = std::move(lines), isNew, mayLock, addEffect](int at, UIOptionGaugeSlot& row) {
            const Line& line = lines[size_t(at)];
            const bool isLocked = std::ranges::count(locks, line.index);
            row.SetOptionSlot(line.shown.name, line.shown.value, line.shown.share, addEffect);
            row.SetAsleep(line.shown.asleep);
            if (isNew && !isLocked) row.optionNumberText.OnColorChanger(2);
            // A locked row can be released even at the limit. With two locks set, a third row can
            // be pressed only if the words want the limit told, and Lock then answers with the
            // message.
            if (!isNew)
                row.SetLock(isLocked, mayLock && (isLocked || words.tellsMostLocks || locks.size() < kMostLocks),
                            [this, index = line.index] { Lock(index); });
        });
        return count;
    };
    // The exchange clears hasChanged as it is read, so the effect after keeping a result comes
    // with one filling and not with each later redraw.
    beforeList.SetActive(fill(beforeList, thing.options, false, std::exchange(hasChanged, false)));
    afterList.SetActive(fill(afterList, thing.drawn, true, false));
}

// Materials come first, then the locks, then the cost. The lock price is for each lock: a count of
// 5 with two locks adds 10. Without locks no entry is added, so none with a count of 0 gets in.
Price SmeltPage::WholePrice(const Thing& thing) const {
    Price price = thing.materials;
    if (!locks.empty()) price.push_back({thing.lock.tid, thing.lock.count * locks.size()});
    price.insert(price.end(), thing.cost.begin(), thing.cost.end());
    return price;
}

// Has three states: nothing chosen, a thing without a result, and a thing whose result waits. All
// parts are switched here for each of them, so no state relies on what the one before left
// visible.
void SmeltPage::Show() {
    const auto thing = Read(chosen);
    const bool isWaiting = thing && thing->IsWaiting();
    for (ui::Node* part : {(ui::Node*)&beforeHeading, (ui::Node*)&beforeList, (ui::Node*)&afterHeading})
        part->SetActive(thing.has_value());
    for (ui::Node* part :
         {(ui::Node*)&afterHeading.power, (ui::Node*)&afterList, (ui::Node*)&keepBtn, (ui::Node*)&dropBtn})
        part->SetActive(isWaiting);
    for (ui::Node* part : {(ui::Node*)&materials, (ui::Node*)&costText, (ui::Node*)&costGroup})
        part->SetActive(thing && !isWaiting);
    nothingText.SetActive(thing && !isWaiting);
    nothingText.Set(GetLocaleByTid(words.nothingDrawn));
    // Stays visible when nothing is chosen, but can't be pressed then.
    smeltBtn.SetActive(!isWaiting);
    for (ui::Button* button : {&smeltBtn, &keepBtn, &dropBtn}) button->SetInteractable(thing && !window.IsTrying());
    if (!thing) {
        targetSlot.Clear();
        targetNameText.Set(GetLocaleByTid(words.nothingChosen));
        targetNameText.OnColorChanger(3);
        return;
    }
    const Item_InfoTable* row = thing->item.GetItemTableData();
    targetSlot.Init(thing->item, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
    WireTarget(thing->item);
    targetNameText.Set(row ? GetLocaleByTid(row->ItemName) : std::string_view());
    targetNameText.OnColorChangerByGrade(row ? row->ItemGrade : 0);
    beforeHeading.power.Init(uint64_t(thing->powerNow.Floor()), true, true);
    if (isWaiting) afterHeading.power.Init(uint64_t(thing->powerThen.Floor()), true, true);
    ShowOptions(*thing);
    materials.Show(thing->materials, {thing->lock.tid, thing->lock.count * locks.size()});
    // Narrows the switch made above: a thing that costs nothing besides materials shows no cost,
    // and the caption follows the group.
    costGroup.SetActive(!isWaiting && !thing->cost.empty());
    costText.SetActive(costGroup.IsSwitchedOn());
    if (!thing->cost.empty())
        costGroup.Init({thing->cost[0].tid, thing->cost[0].count, NetData::GetStackableItemCount(thing->cost[0].tid)});
}

// ---- locks

// Asks until the player has had enough of it.
std::string SmeltPage::QuestionKey() const { return PlayerPrefsData::MakePrefebsKeyword(words.question); }

void SmeltPage::Lock(uint32_t index) {
    // The locks have to stay as they were while a request that uses them is under way.
    if (window.IsTrying()) return;
    ui::PlaySound(ui::Sound::Select);
    const bool isLocked = std::ranges::count(locks, index);
    if (!isLocked && locks.size() >= kMostLocks) return UIMgr::Say("CommonUI_1182");
    bool asks = true;
    // Set to true again on failure, so that the player is asked as long as no answer is stored,
    // whatever the call left in the variable.
    if (!PlayerPrefsData::GetPrefabUtilityData(QuestionKey(), asks)) asks = true;
    // Releasing a lock needs no question, since it only makes the next smelt cheaper.
    if (isLocked || !asks) return ToggleLock(index);
    UIPopUp::SetCheckBoxPopup(GetLocaleByTid(words.askLock), GetLocaleByTid("CrestSmelting_011"),
                              {&window, [this, index](bool isSilenced) {
                                   // Stores false, meaning that the question isn't wanted; the
                                   // next Lock reads it under the same key and goes straight to
                                   // ToggleLock.
                                   if (isSilenced) {
                                       PlayerPrefsData::SetPrefabUtilityData(QuestionKey(), false);
                                       platform::StoredSettings::Save();
                                   }
                                   ToggleLock(index);
                               }});
}

void SmeltPage::ToggleLock(uint32_t index) {
    // erase returns how many it removed, so one call both finds and releases the lock. The limit
    // isn't checked here; Lock has done that.
    const bool isLocked = std::erase(locks, index);
    if (!isLocked) locks.push_back(index);
    ui::PlaySound(isLocked ? ui::Sound::Unlock : ui::Sound::Lock);
    // Redraws everything, because the price and the other rows' locks depend on how many are set.
    Show();
}

// ---- smelting, keeping, dropping

void SmeltPage::Do(Step to) {
    // A second press during a try must not replace the step.
    if (window.IsTrying()) return;
    step = to;
    window.Try(false);
}

// Answering no leaves step untouched, since only Do sets it.
void SmeltPage::AskThen(const char* question, bool isNeeded, Step to) {
    if (!isNeeded) return Do(to);
    UIPopUp::SetPopup(GetLocaleByTid(question), PopUpBtnStyle::YESNO, {&window, [this, to] { Do(to); }});
}

bool SmeltPage::MayTry() {
    const auto thing = Read(chosen);
    if (!thing) return Refuse(words.nothingChosen);
    // Keeping and dropping take nothing, so only a smelt is checked against the price.
    if (step != Step::Smelt) return true;
    const auto missing = ItemHelper::FirstMissing(WholePrice(*thing));
    if (!missing) return true;
    ports::ShowGetItemContentsLinkPanel(missing->tid);
    // Only the first entry of the cost counts as money; anything else that is missing brings the
    // message for materials. Either text may be null, and then just the panel opens.
    const bool isMoney = !thing->cost.empty() && missing->tid == thing->cost[0].tid;
    if (const char* why = isMoney ? words.noMoney : words.noMaterial) UIMgr::Say(why);
    return false;
}

platform::Task<bool> SmeltPage::Attempt() {
    // Copied before the first wait, so that a later choice can't redirect the request or what
    // follows it.
    const uint64_t gsn = chosen;
    if (step == Step::Smelt) {
        const Staging drawn[] = {{Outcome::Success, Shine, words.drawnSound, 0.75}};
        // A failed request returns before any staging, sound or change to the locks.
        if (!co_await Smelt(gsn, locks)) co_return false;
        co_await Play(drawn, Outcome::Success, targetSlot);
    } else if (step == Step::Keep) {
        if (!co_await Keep(gsn)) co_return false;
        ui::PlaySound(words.keptSound);
        // Makes the next ShowOptions play the effect on the old options, which have just been
        // replaced.
        hasChanged = true;
        if (words.forgetsLocks) locks.clear();
    } else if (!co_await Drop(gsn)) {
        co_return false;
    }
    co_return true;
}
