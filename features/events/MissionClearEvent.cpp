/*
 * Shows an event whose missions are spread over days, with a final reward beneath them. DaysOf
 * supplies the days for the tabs, the page and the red dots, and IsOpen decides which of them
 * count. Open builds the tabs once, while Show fills the page for the selected day and also
 * collects in possible what the button may take. The button passes that list to TakeAll, so it
 * covers the shown day and the final quest, not the other days.
 */
#include "features/events/MissionClearEvent.h"

#include <algorithm>

#include "client/reddot/ReddotMgr.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Event_ContentTable.h"
#include "platform/text/Format.h"
#include "rules/events/GameEvents.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/QuestBatch.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum eEventType;

namespace {

bool Waits(uint32_t questTid) { return UIQuestHelper::GetQuestState(questTid) == eQuestState::RewardReady; }

// Parts with Order 0 or without quests are no days. A tab's number is a position in this sorted
// list, so Open and Show both have to take it from here.
std::vector<const Event_ContentTable*> DaysOf(const Event_InfoTable& event) {
    std::vector<const Event_ContentTable*> days;
    for (const Event_ContentTable* part : GetEventContentInfosByGroup(event.EventContent))
        if (part->Order && !part->Quest.empty()) days.push_back(part);
    std::ranges::stable_sort(days, {}, [](const Event_ContentTable* part) { return uint32_t(part->Order); });
    return days;
}
// The first with the event, each other with a reset.
bool IsOpen(const Event_InfoTable& event, const Event_ContentTable& day) {
    const auto start = platform::DateTime::Parse(event.EventStartDate);
    // A start date that can't be read keeps every day closed.
    if (!start) return false;
    if (day.Order == 1) return *start <= ServerTime::Now();
    constexpr int64_t kDay = 24 * 3600;
    // Day 2 takes the reset that belongs to the start itself, day 3 the one for 24 hours later,
    // and day 4 gets (4 - 2) * 86400 = 172800 seconds, two days. The difference can't fall below
    // 0, because DaysOf drops Order 0 and day 1 has returned above.
    const auto from = *start + platform::TimeSpan::FromSeconds(double((day.Order - 2) * kDay));
    return TimeEventAlarm::instance()->GetResetDay(eResetTimeType::Day, from) <= ServerTime::Now();
}

// Reports three kinds of ids: a day's TID for its tab, the final quest for the button, and the
// event's badge. The badge is added only if this event itself added something, which is why the
// size is noted first; what earlier events put in the list must not light it.
ReddotMgr::Rule done{eReddotContentsType::Event_MissionClear, {QuestUpdate, LevelUp, TimeUpdate}, [] {
                         ReddotMgr::Values values;
                         for (const Event_InfoTable* event : GameEvents::Listed(GameEvents::Kind::Missions)) {
                             const size_t before = values.main.size();
                             for (const Event_ContentTable* day : DaysOf(*event))
                                 if (IsOpen(*event, *day) && std::ranges::any_of(day->Quest, Waits))
                                     values.main.push_back(day->TID);
                             // The final quest isn't tied to a day, so it counts whichever days
                             // are open.
                             if (Waits(event->LastRewarQuest)) values.main.push_back(event->LastRewarQuest);
                             if (values.main.size() > before) values.main.push_back(GameEvents::BadgeOf(*event));
                         }
                         return values;
                     }};

const ui::LayoutFile layouts[] = {{"UIMissionClearEventContent", R"(
    fill      0,0     column 10  head dayTabs~tabs.small missions foot
)"},
                                  {"UIMissionClearEventContent.head", R"(
    size      0x36
    left      0,0     Title1Text~heading 300x34
)"},
                                  {"UIMissionClearEventContent.foot", R"(
    size      0x78    section
    left      20,0    row 14  LastRewardTitleText~text.caption FinalReward@62 lastCountText~text.value
    right     16,0    BtnQuestComplete~button.gold 200x46
)"},
                                  {"UIMissionClearEventSlot", R"(
    size      0x72    plate
    left      20,-13  TextTitle~text.name 560x26
    left      20,14   aboutText~text.muted 560x22
    right     92,0    TextCount~text.value 100x26
    right     16,0    reward@60
)"}};

// Those that are refused are passed over.
platform::Routine TakeAll(std::vector<uint32_t> quests) {
    // Noted before the list is moved away, to be compared with what was really taken. The
    // coroutine has its own copy of the list, so a redraw that refills possible meanwhile doesn't
    // disturb it.
    const size_t wanted = quests.size();
    const auto taken = co_await UIQuestHelper::TakeQuestRewards(std::move(quests), UIQuestHelper::AtRefusal::GoOn);
    const auto say = [](std::string_view text) {
        UIMgr::ShowToastMessage(eToastType::Type_Error, text, eMsgPriority::LastIndex, 3);
    };
    // With nothing taken there is only a message and no reward panel. If 3 of 5 were taken, the
    // message names 3 and the panel still follows with those.
    if (taken.quests.empty()) co_return say(GetLocaleByTid("CommonUI_1145"));
    if (taken.quests.size() != wanted) say(GetLocaleFormatByTid("CommonUI_1146", taken.quests.size()));
    UIQuestHelper::OnShowRewardsPanel(std::string(GetLocaleByTid("CommonUI_0194")),
                                      std::string(GetLocaleByTid("CommonUI_1147")), taken.quests);
}

// A quest without items gives a default slot, so callers needn't check for an empty list.
InvenSlotData FirstItemOf(const Quest_InfoTable& quest) {
    const auto items = UIQuestHelper::GetQuestItems(quest);
    return items.empty() ? InvenSlotData() : items[0];
}

}  // namespace

void UIMissionClearEventSlot::Show(uint32_t questTid, bool isClosed) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    const auto* objective = quest ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
    // A quest without a row or an objective hides its slot; the line must run for valid ones too,
    // since a reused slot may have been hidden before.
    SetActive(objective);
    if (!objective) return;
    // A mission of a closed day never shows as waiting, even if its quest is ready, which matches
    // the page's list for the button.
    const bool isTaken = UIQuestHelper::isComplete(questTid), isWaiting = !isClosed && Waits(questTid);
    const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(questTid);
    const auto* step = line ? line->CurrentObjective() : nullptr;
    // With a goal of 10, no record gives 0/10 and a current step at 4 gives 4/10. A taken quest,
    // or a record with no current objective left, gives 10/10, as there is no step to read the
    // number from.
    const uint32_t goal = objective->CompleteValue, progress = isTaken || (line && !step) ? goal
                                                               : step                     ? step->CurrentValue
                                                                                          : 0;
    TextTitle.Set(GetLocaleByTid(quest->Title));
    aboutText.Set(GetLocaleByTid(quest->Des));
    TextCount.Set(Format("({0}/{1})", progress, goal));
    TextCount.SetColor(isWaiting ? ui::colour::kGold : ui::colour::kText);
    // The order matters: a reward already taken shows as such even on a closed day.
    reward.Show(questTid, FirstItemOf(*quest),
                isTaken     ? RewardCell::State::Taken
                : isWaiting ? RewardCell::State::Waiting
                : isClosed  ? RewardCell::State::Locked
                            : RewardCell::State::Later);
    SetGrey(isClosed);
}

UIMissionClearEventContent::UIMissionClearEventContent(ui::Node* parent, const char* name)
    : UIEventContentBase(parent, name) {
    // Copies the list as it is at the press; run is what the window has set through OnRun.
    BtnQuestComplete.OnClick(ui::Sound::Press, [this] { run(TakeAll(possible)); });
}

void UIMissionClearEventContent::Open(const Event_InfoTable& event) {
    // Each opening starts on the first day; the tab chosen for an earlier event might not exist
    // here.
    day = 0;
    const auto days = DaysOf(event);
    std::vector<std::string> names;
    // Named by Order, not by position: if day 2 has no quests, the tabs read 1 and 3.
    for (const Event_ContentTable* each : days) names.push_back(GetLocaleFormatByTid("CommonUI_0216", each->Order));
    // Keeps a reference to event, so the row must live as long as these tabs.
    dayTabs.SetNames(names, [this, &event](int tab) {
        day = size_t(tab);
        Show(event);
        missions.ScrollToStart();
    });
    dayTabs.SelectSilent(0);
    // Each dot listens for its day's TID, the same id that the rule reports for an open day with a
    // waiting quest.
    for (size_t tab = 0; tab < days.size(); ++tab)
        UIMgr::CreateReddotObject(&dayTabs[int(tab)], {eReddotContentsType::Event_MissionClear}, {days[tab]->TID});
    Show(event);
}

void UIMissionClearEventContent::Show(const Event_InfoTable& event) {
    const auto days = DaysOf(event);
    // Also covers an event without days, for which nothing below may run.
    if (day >= days.size()) return;
    for (size_t tab = 0; tab < days.size(); ++tab)  // a closed one can be looked at all the same
        dayTabs[int(tab)].SetGrey(!IsOpen(event, *days[tab]));
    // Refers to the table row and not into the local vector, so the slot function below may go on
    // using it after Show has returned.
    const Event_ContentTable& today = *days[day];
    const bool isClosed = !IsOpen(event, today);
    // Rebuilt at each call, so that the button can't offer quests of a day shown before. A closed
    // day adds none, but the final quest may still be added below.
    possible.clear();
    if (!isClosed)
        for (const uint32_t quest : today.Quest)
            if (Waits(quest)) possible.push_back(quest);
    missions.SetScrollItems(
        int(today.Quest.size()),
        [&today, isClosed](int at, UIMissionClearEventSlot& slot) { slot.Show(today.Quest[size_t(at)], isClosed); },
        false);

    const uint32_t last = event.LastRewarQuest;
    const Quest_InfoTable* quest = GetQuestInfo(last);
    for (ui::Node* part : std::initializer_list<ui::Node*>{&LastRewardTitleText, &FinalReward, &lastCountText})
        part->SetActive(quest);
    if (quest) {
        const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(last);
        FinalReward.Show(last, FirstItemOf(*quest),
                         UIQuestHelper::isComplete(last) ? RewardCell::State::Taken
                         : Waits(last)                   ? RewardCell::State::Waiting
                                                         : RewardCell::State::Later);
        // Takes the first objective rather than the current one, so the count remains when no
        // current objective is left. Without a record the text is empty.
        const auto* step = line && !line->Objectives.empty() ? &line->Objectives[0] : nullptr;
        lastCountText.Set(step ? Format("({0}/{1})", step->CurrentValue, step->LowObjective->CompleteValue) : "");
        if (Waits(last)) possible.push_back(last);
    }
    BtnQuestComplete.SetInteractable(!possible.empty());
    // Set anew each time because the day's TID changes with the tab; the final quest lights the
    // button on every day.
    UIMgr::CreateReddotObject(&BtnQuestComplete, {eReddotContentsType::Event_MissionClear}, {today.TID, last});
}
