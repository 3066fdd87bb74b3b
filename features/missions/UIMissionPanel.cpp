// Missions of the day, the week and the month.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/table/Table.h"
#include "platform/text/Format.h"
#include "platform/ui/Slider.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/QuestBatch.h"
#include "ui/actions/QuestRewardCells.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Missions.h"
#include "ui/kit/TutorialMark.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/items/BatchPanel.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum eEventType;

namespace {

// name is the locale key of the tab, about that of the line above the list.
struct Kind {
    eQuestType type;
    const char *name, *about;
};
// The position counts: it is the index kept in shown, and one more than it is the number of the
// tab's badge. A new kind belongs at the end, or those numbers shift.
constexpr Kind kKinds[] = {{eQuestType::DailyMission, "CommonUI_1092", "CommonUI_0720"},
                           {eQuestType::WeekMission, "CommonUI_1093", "CommonUI_0721"},
                           {eQuestType::MonthMission, "CommonUI_1047", "CommonUI_0722"}};

// Their steps that the character is old enough for: the fixed ones first, then those that wait, the finished last.
std::vector<const Record_NetQuestData*> MissionsOf(eQuestType type) {
    auto missions = UIQuestHelper::GetMyNetRecordDataInfos(type);
    // A mission without a current step is dropped here, since the sort below and the callers read
    // CurrentQuestInfo unchecked. The level matters only for the first step, so a chain already
    // begun stays in the list.
    std::erase_if(missions, [](const Record_NetQuestData* mission) {
        const Quest_InfoTable* quest = mission->CurrentQuestInfo;
        return !quest || (quest->Order == 1 && NetData::GetCharInfoCurrentLevel() < quest->OpenLv);
    });
    // false sorts before true, so the conditions are turned to put the wanted ones first. The
    // fixed rank is negated to bring higher ones forward, and widened first so that an unsigned
    // value would not wrap. The tid settles ties, which keeps the order the same from one refresh
    // to the next.
    std::ranges::sort(missions, {}, [](const Record_NetQuestData* mission) {
        return std::tuple(-int64_t(mission->CurrentQuestInfo->MissionListTopFix), !mission->isRewardPossible(),
                          mission->isClear, mission->CurrentQuestTid());
    });
    return missions;
}

// 1, 2 and 3 stand for the tabs, anything else for a line of quests.
ReddotMgr::Rule done{eReddotContentsType::Mission, {QuestUpdate, LevelUp}, [] {
                         ReddotMgr::Values values;
                         // As long as the contents are closed nothing is reported, so no badge
                         // shows.
                         if (!GetContentsIsOpenByContentsType(eContentsType::Mission)) return values;
                         for (size_t tab = 0; tab < std::size(kKinds); ++tab) {
                             // The size before and after tells whether this tab added a quest. One
                             // weekly reward in group 510 gives 510 and then 2, and the tabs
                             // without a reward add nothing.
                             const size_t before = values.main.size();
                             for (const Record_NetQuestData* mission : MissionsOf(kKinds[tab].type))
                                 if (mission->isRewardPossible())
                                     values.main.push_back(mission->CurrentQuestInfo->Group);
                             if (values.main.size() > before) values.main.push_back(tab + 1);
                         }
                         return values;
                     }};

// In the slot, PlayingButtonText, TeleportButton and RewardButton share the right edge, so no two
// of them may be shown at once; Show sees to that.
const ui::LayoutFile layouts[] = {{"UIMissionPanel.page", R"(
    fill      0,0     column 10  head EmptyMissionText~text.message missionScroll
)"},
                                  {"UIMissionPanel.head", R"(
    size      0x46
    left      4,0     Desc~text.body 700x40
    right     0,0     AllRewardGetButton~button.gold 200x44
)"},
                                  {"UIMissionListSlot", R"(
    size      0x86    plate
    left      20,-20  TitleText~text.name 420x26
    left      20,5    ContentsText~text.muted 420x22
    left      20,28   GaugeBarImage~gauge.thin 330x8
    left      364,28  ValueText~text.muted
    left      470,0   rewards 420x66
    right     20,0    PlayingButtonText~text.muted
    right     16,0    TeleportButton~button.small 140x42
    right     16,0    RewardButton~button.gold 140x42
)"}};

// One line of the list. Show may be called again on the same slot for another mission, so it sets
// the texts, the visible control and the presses anew each time.
struct UIMissionListSlot : ui::View {
    // Hidden until Show decides which of the three is right; otherwise they would lie on top of
    // each other.
    UIMissionListSlot() {
        for (ui::Node* other : std::initializer_list<ui::Node*>{&TeleportButton, &RewardButton, &PlayingButtonText})
            other->SetActive(false);
    }
    void Show(const Record_NetQuestData& mission, platform::Callback<void()> leave) {
        const Quest_InfoTable& quest = *mission.CurrentQuestInfo;
        TitleText.Set(GetLocaleByTid(quest.Title));
        ContentsText.Set(GetLocaleByTid(quest.Des));
        // Only the first objective is shown. A mission without one reads (0/0), one with 3 of 10
        // done reads (3/10).
        const auto* step = mission.Objectives.empty() ? nullptr : &mission.Objectives[0];
        const uint32_t now = step ? step->CurrentValue : 0, goal = step ? step->LowObjective->CompleteValue : 0;
        ValueText.Set(Format("({0}/{1})", now, goal));
        GaugeBarImage.Set(now, goal);
        UIQuestHelper::SetRewardObjectItemInfo(rewards, quest);
        // Exactly one of the three shows: the reward button if a reward waits, else the way there
        // if the mission is not finished and has one, else the text, which says finished or still
        // going.
        const bool isWaiting = mission.isRewardPossible();
        const bool hasWay = !isWaiting && !mission.isClear && mission.GetCurrentTeleportTid();
        RewardButton.SetActive(isWaiting);
        TeleportButton.SetActive(hasWay);
        PlayingButtonText.SetActive(!isWaiting && !hasWay);
        PlayingButtonText.SetKey(mission.isClear ? "CommonUI_0194" : "CommonUI_0195");
        UIMgr::CreateReddotObject(&RewardButton, {eReddotContentsType::Mission}, {quest.Group});
        // Keeps the number, not the record, because the press comes long after this call.
        RewardButton.OnClick(ui::Sound::Press, [tid = quest.TID] { UIQuestHelper::OnShowQuestRewardPanel(tid); });
        // Kept in the slot because it is needed when the teleport has answered, well after Show
        // has returned.
        onLeave = std::move(leave);
        TeleportButton.OnClick(ui::Sound::Press, [this, way = mission.GetCurrentTeleportTid()] {
            UITeleportHelper::OnUseTeleport(way, true, true, eUITeleportMoveType::Teleport,
                                            {Life(), [this](bool isOnItsWay) {
                                                 if (isOnItsWay) onLeave();
                                             }});
        });
    }

    ui::Text TitleText{this, "TitleText"}, ContentsText{this, "ContentsText"}, ValueText{this, "ValueText"};
    ui::Gauge GaugeBarImage{this, "GaugeBarImage"};
    ui::List<InvenObject> rewards{this, "rewards"};
    ui::Text PlayingButtonText{this, "PlayingButtonText", "CommonUI_0195"};
    ui::Button TeleportButton{this, "TeleportButton", "CommonUI_0044"},
        RewardButton{this, "RewardButton", "CommonUI_0276"};

private:
    platform::Callback<void()> onLeave;
};

// The first that is refused ends it; then nothing is summed up.
platform::Routine TakeAll(std::vector<uint32_t> quests) {
    // The list is owned by this coroutine, as the press that started it is over before the answers
    // come. If all went well but there was nothing to take, no window opens.
    const auto taken = co_await UIQuestHelper::TakeQuestRewards(std::move(quests), UIQuestHelper::AtRefusal::End);
    if (!taken.isAll)
        UIMgr::Refuse("CommonUI_1121");
    else if (!taken.quests.empty())
        UIQuestHelper::OnShowRewardsPanel(std::string(GetLocaleByTid("CommonUI_0760")),
                                          std::string(GetLocaleByTid("CommonUI_1122")), taken.quests);
}

}  // namespace

// Shows one kind of mission at a time. LateInit builds the tabs, a tab sets shown through ShowTab,
// and Refresh draws whatever kind shown points to. The events only call Refresh, so a change from
// the server and a press on a tab end in the same drawing. The reward buttons send their requests
// through UIQuestHelper and change nothing here themselves.
class UIMissionPanel : public BatchPanel {
public:
    // Hidden until the first Refresh knows whether the list is empty.
    UIMissionPanel() : BatchPanel({.form = Form::Full}) { EmptyMissionText.SetActive(false); }

    void AwakeInit() override {
        BatchPanel::AwakeInit();
        AllRewardGetButton.OnClick(ui::Sound::Press, [this] {
            // Gathered at the press instead of taken from the last drawing, so it holds what can
            // be claimed now, and only from the tab on view.
            std::vector<uint32_t> quests;
            for (const Record_NetQuestData* mission : MissionsOf(kKinds[shown].type))
                if (mission->isRewardPossible()) quests.push_back(mission->CurrentQuestTid());
            RunToTheEnd(TakeAll(std::move(quests)));
        });
        ui::MarkForTutorial(MainTab, {.tag = "missonpanel_rt_tab"});
        ui::MarkForTutorial(missionScroll, {.tag = "missonpanel_rt_contents"});
        // A new level matters because it can open missions that MissionsOf left out; the goods
        // event is for the amount of gold.
        RefreshOn(events::QuestNetRecordUpdate, events::RefreshCurrentGoodsInPanel, events::LevelUp);
    }

    void LateInit(eMissionTab tab) {
        UIQuestHelper::ActivateCurrentQuestPossible(
            projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenOpenMission);
        std::vector<Record_DyanmicTabInfo> tabs;
        // A kind gets a tab only if the table has at least one quest of it that is not hidden.
        // Each tab carries its index in kKinds, which need not be its position: without weekly
        // quests, the monthly tab stands at 1 but carries 2.
        for (size_t at = 0; at < std::size(kKinds); ++at)
            if (std::ranges::any_of(gamedata::All<Quest_InfoTable>(), [=](const Quest_InfoTable* quest) {
                    return !quest->Hide && eQuestType(quest->QuestType) == kKinds[at].type;
                }))
                tabs.push_back({std::string(GetLocaleByTid(kKinds[at].name)), int(at)});
        // A copy for the badges below, since the tabs themselves are moved into MainTab.
        const auto infos = tabs;
        MainTab.OnInit(
            std::move(tabs), [this](int to) { ShowTab(size_t(to)); }, int(tab));
        // The tab is found by its position but the badge by the index it carries, plus one, which
        // is the number the rule above reports. In the example the tab at position 1 gets badge 3.
        for (size_t at = 0; at < infos.size(); ++at)
            UIMgr::CreateReddotObject(&MainTab[int(at)], {eReddotContentsType::Mission},
                                      {uint64_t(infos[at].Index + 1)});
    }

    // Draws from the records as they are now and leaves the scroll position to ShowTab, so an
    // event does not ask the list to jump to its start.
    void Refresh() override {
        const uint64_t gold = GoodsInfo::CP();
        GoodsGoldText.Set(Format("{0:N0}", gold));
        Desc.SetKey(kKinds[shown].about);
        const auto missions = MissionsOf(kKinds[shown].type);
        EmptyMissionText.SetActive(missions.empty());
        // The callback keeps its own copy of the list, as slots may be filled after this method
        // has returned; the original is still needed for the button below.
        missionScroll.SetScrollItems(
            int(missions.size()),
            [this, missions](int at, UIMissionListSlot& slot) {
                slot.Show(*missions[size_t(at)], [this] { Close(); });
            },
            false);
        // Made again at each refresh because the number follows the tab on view: it is the same
        // one the tab has.
        UIMgr::CreateReddotObject(&AllRewardGetButton, {eReddotContentsType::Mission}, {shown + 1});
        // Asks the same question as the press does, so the button is enabled only if there is
        // something to take.
        AllRewardGetButton.SetInteractable(std::ranges::any_of(missions, &Record_NetQuestData::isRewardPossible));
    }

private:
    void ShowTab(size_t to) {
        // Set first, as Refresh reads it. The item panel is closed because it may explain a reward
        // from the tab being left.
        shown = to;
        UIMgr::Close<UIItemInfoPanel>();
        Refresh();
        missionScroll.ScrollToStart();
    }

    ui::Text TitleText{this, "TitleText", "ContentsMenu_119"};
    ui::Text GoodsGoldText{this, "GoodsGoldText"};
    ui::Button CloseButton{this, "closeBtn"};
    UIDynamicTab MainTab{this, "MainTab"};
    ui::Group page{this, "page"};
    ui::Group head{page, "head"};
    ui::Text Desc{head, "Desc"};
    ui::Button AllRewardGetButton{head, "AllRewardGetButton", "CommonUI_0109"};
    RondoVerticalRect<UIMissionListSlot> missionScroll{page, "missionScroll"};
    ui::Text EmptyMissionText{page, "EmptyMissionText", "CommonUI_1718"};
    // An index into kKinds, so it has to stay below 3.
    size_t shown = 0;
};
static PanelFactory<UIMissionPanel> factory;
