/*
 * Runs the explorations pets are sent on from the endless tower: the list, the chosen one's
 * details, and starting, finishing and renewing them. The handlers write the server's answers into
 * NetData; AdventureView copies the list from there in CreateObject, sorts it, and passes through
 * Choose to ShowChosen, which draws the details. Requests go through asking, and on success the
 * view rebuilds itself with CreateObject. Whether an exploration is finished is worked out from
 * its start and the server's time, so a timer calls ShowTimes to notice the change. The badge rule
 * uses the same helpers, and so agrees with the list.
 */
#include "features/dungeon/tower/Explorations.h"

#include <algorithm>

#include "client/model/creatures/Creatures.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Contents.h"
#include "client/time/ServerTime.h"
#include "features/dungeon/tower/Endless.h"
#include "features/dungeon/tower/EndlessPopups.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "gamedata/rows/Stage_AbyssExplorationTable.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "protocol/message_contents.h"
#include "rules/items/Gains.h"
#include "rules/texts/RichNames.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using platform::Format;
using Exploration = NetData::AbyssExploreData;
using enum eEventType;

static PanelFactory<EndlessAdventurePopup> factory;

namespace {

const ui::LayoutFile slotLayout{"EndlessAdventureSlot", R"(
    size     430x72
    fill     0,0      pressBtn~plate
    fill     0,0      selectFrame~selected
    topleft  14,10    row 6  gradeIcon~symbol @24  nameText~text.name 230x26
    topleft  14,38    timeText~text.muted 260x24
    right    12,0     row 8  firstReward secondReward @52
)"};
// Some nodes share a place because they take turns: emptyText lies over scrollRect, and autoBtn,
// instantBtn and rewardBtn start at the same corner. ShowChosen shows the buttons that fit the
// state, so a new state has to hide the others.
const ui::LayoutFile layout{"AdventureView", R"(
    size     1000x508
    topleft  0,0      infoText~text.muted 1000x26
    topleft  0,32     row 8  needItemTitle~text.caption 190x28  needItemText~text.value 140x28
    topleft  404,32   helpBtn~button.sign:help @32
    topleft  0,72     scrollRect~none 440x376
    topleft  0,232    emptyText~text.muted.centre 440x30
    topleft  0,460    row 12  resetBtn~button.blue 200x44  resetCostText~text.body 220x44
    topleft  470,32   contentsText~text.card 530x34
    topleft  474,35   gradeIcon~symbol @28
    topleft  470,68   timeTex~text.muted.centre 530x26
    topleft  470,102  rewardTitle~heading 530x30
    topleft  470,138  rewards~none 530x72
    topleft  470,218  conditionTitle~heading 530x30
    topleft  470,252  conditionText~text.body 530x72
    topleft  470,330  pets~none 530x84
    topleft  470,422  costText~text.body 530x28
    topleft  470,460  row 12  autoBtn~button.blue 200x44  startBtn~button.gold 200x44
    topleft  470,460  instantBtn~button.blue 200x44
    topleft  470,460  rewardBtn~button.gold 200x44
)"};

// The state stays at this value when the time is up, until the reward is fetched; IsFinished tells
// the two apart by the clock.
constexpr uint32_t kExploring = 1;

// Reads the first value of a row such as InfiniteTower_AbyssExplorationQuest_FreeRenewal. A
// missing row counts as 0, which callers take as no allowance or no cost.
uint32_t Setting(const char* key) {
    const ConfigTable* row = GetConfigByConfigKey(Format("InfiniteTower_AbyssExplorationQuest_{0}", key));
    return row ? uint32_t(row->ConfigValue_1.Get(0)) : 0;
}

const Quest_InfoTable* QuestOf(const Exploration& exploration) {
    const auto* row = GetAbyssExplorationTable(exploration.AbyssExploreId);
    return row ? GetQuestInfo(row->Quest) : nullptr;
}
// In seconds; 0 when the tables don't tell.
uint32_t DurationOf(const Exploration& exploration) {
    // The way leads from the exploration's row to its quest and on to the first objective of the
    // quest's group, whose first value is the duration. A gap at any step ends in 0, and
    // CreateObject drops such explorations from the list. A duration above 0 therefore proves that
    // the row and the quest exist, which later code relies on.
    const Quest_InfoTable* quest = QuestOf(exploration);
    const auto* objective = quest ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
    return objective ? uint32_t(objective->Value1.Get(0)) : 0;
}
// Counted by the server's time, not the device's clock. An exploration of 3600 seconds that began
// 600 seconds ago has 3000 left; past its end the result stays at 0.
double SecondsLeft(const Exploration& exploration) {
    const double away = (ServerTime::Now() - ServerTime::ToDatatime(exploration.ExploreStartDt)).TotalSeconds();
    return std::max(0., DurationOf(exploration) - away);
}
bool IsAway(const Exploration& exploration) { return exploration.ExploreStateType == kExploring; }
// The duration is asked for as well, because one that the tables don't know also has 0 seconds
// left and would pass as finished.
bool IsFinished(const Exploration& exploration) {
    return IsAway(exploration) && DurationOf(exploration) && SecondsLeft(exploration) <= 0;
}

void ShowGrade(uint32_t id, ui::Icon& sign, FontColor& title) {
    const auto* row = GetAbyssExplorationTable(id);
    const int grade = row ? row->QuestGrade : 0;
    // Without a row the grade is 0, which hides the sign; grade 3 takes the sprite
    // dungeon_grade_03.
    sign.SetActive(grade);
    sign.SetSprite(Format("dungeon_grade_0{0}", grade));
    sign.SetGrade(grade);
    title.OnColorChangerByGrade(grade);
}

std::vector<InvenSlotData> RewardsOf(const Exploration& exploration) {
    std::vector<InvenSlotData> rewards;
    if (const Quest_InfoTable* quest = QuestOf(exploration))
        for (const auto* reward : GetQuestRewardInfos(quest->Reward))
            rewards.emplace_back(reward->RewardItem, reward->Value);
    return rewards;
}

// 5400 seconds give the texts for 1 hour and 30 minutes. Seconds are dropped, so less than a
// minute gives an empty text.
std::string ShortTime(uint32_t seconds) {
    const uint32_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    std::string text = hours ? GetLocaleFormatByTid("CommonUI_0898", hours) + " " : std::string();
    if (minutes) text += GetLocaleFormatByTid("CommonUI_0214", minutes);
    return text;
}
// 3725.9 seconds become 01:02:05. The hours are not wrapped at 24, so a day and an hour reads
// 25:00:00.
std::string ClockTime(double left) {
    const int seconds = int(left);
    return Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// ---- what it asks of the pets

struct Condition {
    std::string text;
    // The callbacks capture plain numbers and not the row, so a condition can outlive the table
    // pointer it was made from.
    platform::Callback<bool(const NetData::PetData& pet)> isMet;
};
// A value of 0 in the row means that nothing is asked, and no condition is added. Grade and stars
// are lower bounds, while the kind has to match exactly.
std::vector<Condition> ConditionsOf(const Stage_AbyssExplorationTable& row) {
    std::vector<Condition> all;
    if (const uint8_t grade = row.StartConditionGrade)
        all.push_back({GetLocaleFormatByTid("CommonUI_0030", GetGradeLocale(grade)), [grade](const auto& pet) {
                           // The grade asked for here belongs to the pet's table row; the stars
                           // below are checked against the Grade of the player's own pet.
                           const Pet_InfoTable* info = GetPetInfoByTid(pet.Tid);
                           return info && info->Grade >= grade;
                       }});
    if (const uint32_t stars = row.StartConditionStarGrade)
        all.push_back({GetLocaleFormatByTid("CommonUI_1981", stars),
                       [stars](const auto& pet) { return uint32_t(pet.Grade) >= stars; }});
    if (const uint8_t kind = row.StartConditionPetKind)
        all.push_back({std::string(GetLocaleByTid(kind == 1   ? "CommonUI_1982"
                                                  : kind == 2 ? "CommonUI_1983"
                                                              : "CommonUI_1984")),
                       [kind](const auto& pet) {
                           const Pet_InfoTable* info = GetPetInfoByTid(pet.Tid);
                           return info && info->PetKind == kind;
                       }});
    return all;
}
// One fitting pet is enough, and different conditions may be met by different pets. A pet that
// NetData no longer knows is passed over.
bool IsMet(const Condition& condition, const std::vector<uint64_t>& pets) {
    return std::ranges::any_of(pets, [&](uint64_t gsn) {
        const auto* pet = NetData::GetPetData(gsn);
        return pet && condition.isMet(*pet);
    });
}

// ---- renewal

struct Renewal {
    uint32_t item = 0;
    uint64_t count = 0;  // 0: nothing
    bool isPayable = true;
};
// Counts the explorations that are still waiting to start; finished ones whose reward is not
// fetched count as away. With a FreeRenewal of 2, renewing is free while two or fewer wait, and
// costs something from the third on.
bool IsRenewalFree() {
    const auto all = NetData::GetAbyssExploreDatas();
    return std::ranges::count_if(all, [](const auto& each) { return !IsAway(*each); }) <=
           int64_t(Setting("FreeRenewal"));
}
// The usual item is tried first, and the cash item takes its place when the player has too few.
// With a price of 5 and 3 in stock the cash price is returned, and isPayable then tells whether
// that one can be met. A count of 0 is what callers take for free.
Renewal RenewalNow() {
    if (IsRenewalFree()) return {};
    Renewal cost{Setting("RenewalItem"), Setting("RenewalItemValue")};
    if (NetData::GetStackableItemCount(cost.item) < cost.count)
        cost = {Setting("RenewalCashItem"), Setting("RenewalCashItemValue")};
    cost.isPayable = NetData::GetStackableItemCount(cost.item) >= cost.count;
    return cost;
}

std::string CostText(uint32_t item, uint64_t count) {
    return Format(NetData::GetStackableItemCount(item) < count ? "{0} <color=red>{1:N0}</color>" : "{0} {1:N0}",
                  UILogic::StrRichItemName(item), count);
}
// True means the action has to stop: the player has been told and shown where the item comes from.
// Callers use it as a guard before the cost popup.
bool FailForWantOf(uint32_t item, uint64_t count) {
    if (NetData::GetStackableItemCount(item) >= count) return false;
    UIMgr::Refuse(said::NotEnoughForThatMany);
    ports::ShowGetItemContentsLinkPanel(item);
    return true;
}

// ---- what the server says

template <class Items>
void Keep(const Items& items) {
    for (const auto& item : items) NetData::AddStackItemInfo(item);
}
using RecvHandler::On;
On<ResAbyssExploreList> told{[](ResAbyssExploreList& answer) {
    for (const auto& each : answer.AbyssExploreInfo) NetData::AddAbyssExploreData(each);
}};
On<ResAbyssExploreListRefresh> renewed{[](ResAbyssExploreListRefresh& answer) {
    // The answer brings a whole new list, so the old one is cleared first; otherwise replaced
    // explorations would linger.
    NetData::AbyssExploreDataClear();
    for (const auto& each : answer.AbyssExploreInfo) NetData::AddAbyssExploreData(each);
    Keep(answer.Items);
}};
On<ResAbyssExploreStart> started{[](ResAbyssExploreStart& answer) {
    NetData::AddAbyssExploreData(answer.AbyssExploreInfo);
    Keep(answer.Items);
}};
On<ResAbyssExploreComplete> completed{[](ResAbyssExploreComplete& answer) {
    // The exploration leaves NetData here, so Complete has to read its rewards before it sends the
    // request.
    NetData::RemoveAbyssExploreData(answer.AbyssExploreId);
    if (answer.result_get_item) RecvHandler::AddResultItems(answer.result_get_item, true);
    Keep(answer.Items);
}};

ReddotMgr::Rule badge{
    eReddotContentsType::Abyss, {LevelUp, AbyssAdd, AbyssDelete, AbyssUpdate, TimeUpdate}, [] {
        // Finished explorations go into main by id, which is how the slots find their own mark,
        // and a free renewal goes into sub. The smallest time left becomes the next update: with
        // 300 and 120 seconds left it is 120, so the badge can light up when the first one ends.
        ReddotMgr::Values values;
        if (!Endless::ClearedFloor() || !GetContentsIsOpenByContentsType(eContentsType::AbyssExploration))
            return values;
        if (IsRenewalFree()) values.sub.push_back(1);
        for (const auto& each : NetData::GetAbyssExploreDatas()) {
            if (IsFinished(*each)) {
                values.main.push_back(each->AbyssExploreId);
            } else if (const double left = IsAway(*each) ? SecondsLeft(*each) : 0; left > 0) {
                const double next = values.NextUpdateTime;
                values.NextUpdateTime = next > 0 ? std::min(next, left) : left;
            }
        }
        return values;
    }};

}  // namespace

// ---- the list

void EndlessAdventureSlot::Init(const Exploration& exploration, bool isSelected) {
    const Quest_InfoTable* quest = QuestOf(exploration);
    nameText.Set(quest ? GetLocaleByTid(quest->Title) : std::string_view());
    const uint32_t whole = DurationOf(exploration);
    ShowGrade(exploration.AbyssExploreId, gradeIcon, nameText);
    // One that is away shows time passed against the whole: 3000 of 3600 seconds left read
    // "00:10:00 / 01:00:00". A waiting one shows its length alone.
    timeText.Set(IsAway(exploration)
                     ? Format("{0} / {1}", ClockTime(whole - SecondsLeft(exploration)), ClockTime(whole))
                     : ShortTime(whole));
    selectGroup.SetActive(isSelected);
    const auto rewards = RewardsOf(exploration);
    InvenObject* const cells[] = {&firstReward, &secondReward};
    // There is room for two rewards; unused cells are hidden, and further rewards appear in the
    // details.
    for (size_t at = 0; at < std::size(cells); ++at) {
        cells[at]->SetActive(at < rewards.size());
        if (at >= rewards.size()) continue;
        cells[at]->Explain(rewards[at]);
    }
    // The id is the one the badge rule puts into main when this exploration is finished.
    UIMgr::CreateReddotObject(&slotButton, {eReddotContentsType::Abyss}, {exploration.AbyssExploreId});
}

AdventureView::AdventureView(Node* parent, const char* name) : View(parent, name) {
    rewards.SetCell({62, 62});
    rewards.SetColumns(0);
    rewards.SetSpacing(6, 6);
    pets.SetCell({80, 80});
    pets.SetColumns(0);
    pets.SetSpacing(6, 6);
    conditionText.SetWrap(true);
    iconInfoBtn.OnClick(ui::Sound::Press, [] {
        if (UIHelpPanel* help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("Dungeon_Help_013"), GetLocaleByTid("Dungeon_Help_014"));
    });
    ui::MarkForTutorial(scrollRect, {.tag = "explorepopup_list"});
    ui::MarkForTutorial(resetButton, {.tag = "explorepopup_reset"});
    ui::MarkForTutorial(conditionText, {.tag = "explorepopup_conditions"});
    ui::MarkForTutorial(autoAddButton, {.tag = "explorepopup_auto"});
    ui::MarkForTutorial(setButton, {.tag = "explorepopup_set"});
    resetButton.OnClick(ui::Sound::Select, [this] { Renew(); });
    autoAddButton.OnClick(ui::Sound::Select, [this] { ChoosePets(); });
    setButton.OnClick(ui::Sound::Press, [this] { Start(); });
    goldButton.OnClick(ui::Sound::Press, [this] {
        // The stock is checked at the press, before the popup asks for the price; no row, as when
        // nothing is chosen, ends it quietly.
        const auto* row = GetAbyssExplorationTable(chosen);
        if (!row || FailForWantOf(row->ImmediatelyCompleteItem, row->ImmediatelyCompleteItemValue)) return;
        UIPopUp::SetCostPopup(GetLocaleByTid("CommonUI_1977"),
                              {row->ImmediatelyCompleteItem, row->ImmediatelyCompleteItemValue},
                              {Life(), [this](bool) { Complete(true); }});
    });
    getRewardButton.OnClick(ui::Sound::Press, [this] { Complete(false); });
}

// Finished ones first, those that are away last.
void AdventureView::CreateObject(bool keepsChoice) {
    listed = NetData::GetAbyssExploreDatas();
    // This must come before the sorting: rank reads the row without a null check, and ShowChosen
    // does the same with the quest.
    std::erase_if(listed, [](const auto& each) { return !DurationOf(*each); });
    const auto rank = [](const auto& each) {
        // Groups run from finished (0) through waiting (1) to away (2); during a tutorial the
        // waiting ones get -1 and lead the list. Within a group a higher StartConditionGrade goes
        // first, then the lower id: (1, -5, 12) comes before (1, -3, 4). This is not the
        // QuestGrade that the symbol shows.
        const int group = IsFinished(*each) ? 0 : IsAway(*each) ? 2 : ports::IsTutorialActive() ? -1 : 1;
        const auto* row = GetAbyssExplorationTable(each->AbyssExploreId);
        return std::tuple(group, -int(row->StartConditionGrade), uint32_t(each->AbyssExploreId));
    };
    std::ranges::stable_sort(listed, {}, rank);
    const bool isThere =
        std::ranges::any_of(listed, [this](const auto& each) { return each->AbyssExploreId == chosen; });
    emptyText.SetActive(listed.empty());
    scrollRect.SetActive(!listed.empty());
    const Renewal renewal = RenewalNow();
    resetCostText.Set(renewal.count ? CostText(renewal.item, renewal.count)
                                    : std::string(GetLocaleByTid("CommonUI_0183")));
    AllowPresses();
    needItemCntText.Set(Format("{0:N0} / {1:N0}", NetData::GetStackableItemCount(Endless::AbyssResource()),
                               Endless::MostAbyssResource()));
    // The old choice stays if the caller wants it and it is still listed; otherwise the first
    // entry is taken, or 0 for an empty list.
    Choose(keepsChoice && isThere ? chosen : listed.empty() ? 0 : uint32_t(listed[0]->AbyssExploreId));
}

void AdventureView::AllowPresses() {
    // Renewing also depends on the price, so this has to run again when the stock or the list
    // changes.
    resetButton.SetInteractable(!asking && RenewalNow().isPayable);
    for (ui::Button* button : {&setButton, &goldButton, &getRewardButton}) button->SetInteractable(!asking);
}

void AdventureView::Choose(uint32_t id) {
    chosen = id;
    // Pets are picked for one exploration's conditions, so another choice starts without them.
    // CreateObject ends here too, and thus also drops them.
    chosenPets.clear();
    scrollRect.SetScrollItems(
        int(listed.size()),
        [this](int at, EndlessAdventureSlot& slot) {
            const Exploration& each = *listed[size_t(at)];
            slot.Init(each, each.AbyssExploreId == chosen);
            // The handler keeps the id and not the position, because the list may be sorted anew
            // before the press.
            slot.slotButton.OnClick(ui::Sound::Tab, [this, id = uint32_t(each.AbyssExploreId)] { Choose(id); });
        },
        false);
    ShowChosen();
}

void AdventureView::ShowChosen() {
    // An id that is not listed, 0 included, leaves one null; the panel then shows its empty text
    // and stops before the costs and conditions.
    const auto found =
        std::ranges::find(listed, chosen, [](const auto& each) { return uint32_t(each->AbyssExploreId); });
    const Exploration* one = found == listed.end() ? nullptr : &**found;
    const auto* row = GetAbyssExplorationTable(chosen);
    const bool isAway = one && IsAway(*one), waits = one && !isAway;
    // Remembered so that ShowTimes can tell when the time runs out. It is set before ShowTimes is
    // called below, which keeps the two from calling each other without end.
    wasFinished = one && IsFinished(*one);
    for (ui::Node* part :
         {static_cast<ui::Node*>(&conditionTitle), static_cast<ui::Node*>(&conditionText),
          static_cast<ui::Node*>(&pets), static_cast<ui::Node*>(&autoAddButton), static_cast<ui::Node*>(&setButton)})
        part->SetActive(waits);
    goldButton.SetActive(isAway && !wasFinished);
    getRewardButton.SetActive(wasFinished);
    costText.SetActive(one && !wasFinished);
    contentsText.Set(one ? GetLocaleByTid(QuestOf(*one)->Title) : GetLocaleByTid("CommonUI_1993"));
    ShowGrade(chosen, gradeIcon, contentsText);
    const auto items = one ? RewardsOf(*one) : std::vector<InvenSlotData>();
    rewards.SetScrollItems(int(items.size()), [items](int at, InvenObject& cell) { cell.Explain(items[size_t(at)]); });
    if (!one || !row) return timeTex.Set("");
    if (waits) timeTex.Set(GetLocaleFormatByTid("CommonUI_1980", ShortTime(DurationOf(*one))));
    // A waiting exploration shows what starting costs, one that is away what finishing at once
    // costs. For a finished one the text is already hidden.
    costText.Set(waits ? CostText(row->StartItem, row->StartItemValue)
                       : CostText(row->ImmediatelyCompleteItem, row->ImmediatelyCompleteItemValue));
    std::string texts;
    // Each condition gets a line, tinted green once one of the picked pets meets it. The line
    // break goes in front, so the first line has none.
    for (const Condition& condition : ConditionsOf(*row))
        texts += Format(IsMet(condition, chosenPets) ? "{0}<color=#7ccf86>{1}</color>" : "{0}{1}",
                        texts.empty() ? "" : "\n", condition.text);
    conditionText.Set(texts);
    pets.Fill(int(chosenPets.size()), [going = chosenPets](int at, UIPortraitCard& card) {
        card.Init({.cardType = PortraitCardType::Pet, .gsn = going[size_t(at)]});
    });
    ShowTimes();
}

void AdventureView::ShowTimes() {
    for (const auto& each : listed) {
        if (each->AbyssExploreId != chosen || !IsAway(*each)) continue;
        // When the chosen one has just run out, the buttons must change too, so the details are
        // redrawn in full; that comes back here with both values equal.
        if (IsFinished(*each) != wasFinished) return ShowChosen();
        const uint32_t whole = DurationOf(*each);
        // With 900 of 3600 seconds left the share is 0.75, shown as 75. The list holds no zero
        // durations, so the division has a real divisor.
        const double share = 1 - SecondsLeft(*each) / whole;
        timeTex.Set(GetLocaleFormatByTid("CommonUI_1979", ShortTime(whole), int(share * 100)));
    }
    // Fills the visible slots again, so that their clocks move on as well.
    scrollRect.Refresh();
}

void AdventureView::Renew() {
    const double now = platform::Clock::RealSeconds();
    // The wait is rounded up by a whole second: 2.4 seconds left are shown as 3, and the text does
    // not reach 0 while the press is still refused.
    if (now < renewsAgain)
        return UIMgr::ShowToastMessage(eToastType::Type_Error,
                                       GetLocaleFormatByTid("CommonUI_1969", int(renewsAgain - now) + 1));
    const auto renew = [this] {
        constexpr double kPause = 3;
        // The pause starts when the request is sent, not when it is answered, so a failed renewal
        // has to wait as well.
        renewsAgain = platform::Clock::RealSeconds() + kPause;
        asking.Run([] { return MClient::AbyssExploreListRefresh(); },
                   [this](const auto& reply) {
                       if (!reply) return;
                       UIMgr::Say("CommonUI_1970");
                       CreateObject(false);
                   });
    };
    const Renewal cost = RenewalNow();
    // A free renewal goes out at once; a paid one is checked against the stock and then confirmed
    // in the popup.
    if (!cost.count) return renew();
    if (FailForWantOf(cost.item, cost.count)) return;
    UIPopUp::SetCostPopup(GetLocaleByTid("CommonUI_1971"), {cost.item, cost.count},
                          {Life(), [renew](bool) { renew(); }});
}

// The first pet that meets each condition; one may meet several.
void AdventureView::ChoosePets() {
    const auto* row = GetAbyssExplorationTable(chosen);
    if (!row) return;
    // Pressing again starts over, so earlier picks don't pile up.
    chosenPets.clear();
    const auto all = NetData::GetPetDatas();
    for (const Condition& condition : ConditionsOf(*row)) {
        const auto fits = std::ranges::find_if(all, [&](const auto& pet) { return condition.isMet(*pet); });
        // A pet that already went in for an earlier condition is not added twice: if the first
        // fitting pet has both the grade and the kind asked for, it goes alone. A condition that
        // nobody meets is skipped, and Start refuses later.
        if (fits != all.end() && !std::ranges::count(chosenPets, uint64_t((*fits)->Gsn)))
            chosenPets.push_back((*fits)->Gsn);
    }
    if (chosenPets.empty()) UIMgr::Refuse("CommonUI_1972");
    ShowChosen();
}

void AdventureView::Start() {
    const auto* row = GetAbyssExplorationTable(chosen);
    if (!row) return;
    // The checks go from the pets to the price, and the popup opens after they pass. The request
    // itself waits for the player's consent.
    if (chosenPets.empty()) return UIMgr::Refuse("CommonUI_1973");
    const auto conditions = ConditionsOf(*row);
    if (!std::ranges::all_of(conditions, [this](const auto& each) { return IsMet(each, chosenPets); }))
        return UIMgr::Refuse("CommonUI_1974");
    if (FailForWantOf(row->StartItem, row->StartItemValue)) return;
    UIPopUp::SetCostPopup(GetLocaleByTid("CommonUI_1975"), {row->StartItem, row->StartItemValue},
                          {Life(), [this](bool) {
                               asking.Run([this] { return MClient::AbyssExploreStart(chosen, chosenPets); },
                                          [this](const auto& reply) {
                                              if (!reply) return;
                                              UIMgr::Say("CommonUI_1976");
                                              // Keeps the choice, so the player sees the same
                                              // exploration now under way, with the buttons for
                                              // that state.
                                              CreateObject(true);
                                              EventListner::TriggerEvent(events::EndlessTowerContentUpdate);
                                          });
                           }});
}

void AdventureView::Complete(bool isInstant) {
    const auto one = std::ranges::find(listed, chosen, [](const auto& each) { return uint32_t(each->AbyssExploreId); });
    if (one == listed.end()) return;
    asking.Run([=, this] { return MClient::AbyssExploreComplete(chosen, isInstant); },
               [this, items = RewardsOf(**one)](const auto& reply) {
                   if (!reply) return;
                   UIMgr::OpenPanel<UIEndlessRewardPopup>(items, std::string());
                   // The finished exploration is gone, so the choice moves to the first in the new
                   // list.
                   CreateObject(false);
                   EventListner::TriggerEvent(events::EndlessTowerContentUpdate);
               });
}

// ---- the window

void EndlessAdventurePopup::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    // The timer updates the clocks and notices an exploration that ends while the window is open;
    // it does not rebuild the list.
    Every(1, "Time", [this] { view.ShowTimes(); });
}
void EndlessAdventurePopup::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    // Tells the tower's tab to read its figures again, as items may have been spent or gained in
    // here.
    EventListner::TriggerEvent(events::EndlessTowerContentUpdate);
}
