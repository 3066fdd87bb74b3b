/*
 * Shows the mission pass of an event and lets the player take its waiting rewards at once. Open
 * calls Show and then scrolls to the open step, while a refresh calls Show alone. The button runs
 * TakeAll, which takes the mission rewards and then those of the steps. PassMissions gives the red
 * dot rule, the page and TakeAll the same view of the missions.
 */
#include "features/events/pass/MissionPassEvent.h"

#include <algorithm>

#include "client/reddot/ReddotMgr.h"
#include "features/events/pass/PassMissions.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "rules/events/GameEvents.h"
#include "rules/items/Gains.h"
#include "ui/actions/QuestBatch.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIRewardPopup.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

// The lowest bit tells the badge for rewards from that of the event: 64 becomes 65. This needs
// BadgeOf to leave the bit clear.
uint64_t RewardBadgeOf(const Event_InfoTable& event) { return GameEvents::BadgeOf(event) | 1; }

ReddotMgr::Rule news{
    eReddotContentsType::Event_MissionPass, {QuestUpdate, LevelUp, TimeUpdate, DailyCheckAdd, DailyCheckDelete}, [] {
        ReddotMgr::Values values;
        for (const Event_InfoTable* event : GameEvents::Listed(GameEvents::Kind::Pass)) {
            const Pass_InfoTable* pass = GetPassInfoTableByTid(event->Pass);
            if (!pass) continue;
            // The list is shared by all pass events, so its length before this one shows whether
            // this one added anything and gets its badge.
            const size_t before = values.main.size();
            const PassSteps state(*pass);
            if (!state.possible.empty()) values.main.push_back(RewardBadgeOf(*event));
            // With no next step, missions raise no red dot here. What goes in is the quest's
            // group, which Show also gives to the mission button.
            if (state.Next())  // points are good for something
                for (const uint32_t quest : PassMissions::ToTake(*pass))
                    values.main.push_back(GetQuestInfo(quest)->Group);
            if (values.main.size() > before) values.main.push_back(GameEvents::BadgeOf(*event));
        }
        return values;
    }};

const ui::LayoutFile layouts[] = {{"UIMissionPassEventContentsNew", R"(
    fill      0,0     column 10  head view
)"},
                                  {"UIMissionPassEventContentsNew.head", R"(
    size      0x46
    left      0,0     titleText~heading 400x40
    right     0,0     BtnMissionInfo~button.blue 200x42
)"}};

// The missions first: they may open more steps.
platform::Routine TakeAll(const Pass_InfoTable& pass) {
    co_await UIQuestHelper::TakeQuestRewards(PassMissions::ToTake(pass), UIQuestHelper::AtRefusal::GoOn);
    // PassSteps is made anew after the missions have been taken, so that it can count the steps
    // they opened.
    const auto came = co_await TakePassRewards(pass.TID, PassSteps(pass).possible);
    // With no step reward received there is no popup.
    if (came.empty()) co_return;
    std::vector<ui::ItemFace> faces;
    for (const InvenSlotData& item : came) {
        UILogic::ShowItemGetChatMsg(item.tid, item.cnt);
        faces.push_back(ui::FaceOfItem(item));
    }
    UIRewardPopup::Show({}, std::string(GetLocaleByTid("CommonUI_1154")), std::move(faces), RewardType::EventReward);
}

}  // namespace

std::vector<Record_MissinPassInfo> PassMissions::Of(const Pass_InfoTable& pass) {
    std::vector<Record_MissinPassInfo> missions;
    // Each entry names the first quest of a mission; those without a row are dropped, so the
    // result can be shorter than PassQuest.
    for (const uint32_t first : pass.PassQuest)
        if (const Quest_InfoTable* quest = GetQuestInfo(first)) missions.push_back({first, quest->Group});
    return missions;
}
std::vector<uint32_t> PassMissions::ToTake(const Pass_InfoTable& pass) {
    std::vector<uint32_t> quests;
    // What can be taken is the mission's current quest, which need not be the first one that the
    // pass names.
    for (const Record_MissinPassInfo& mission : Of(pass))
        if (const uint32_t quest = mission.CurrentQuestTid();
            UIQuestHelper::GetQuestState(quest) == eQuestState::RewardReady)
            quests.push_back(quest);
    return quests;
}

UIMissionPassEventContentsNew::UIMissionPassEventContentsNew(ui::Node* parent, const char* name)
    : UIEventContentBase(parent, name) {
    BtnMissionInfo.OnClick(ui::Sound::Tab, [this] { UIMgr::OpenPanel<UIEventMissionInfoPopup>(uint32_t(passTid)); });
    view.takeAllBtn.OnClick(ui::Sound::Press, [this] {
        // The row is looked up at the press from passTid, which Show keeps current. TakeAll holds
        // only a reference to it across its waits, so the row has to outlive the routine.
        if (const Pass_InfoTable* pass = GetPassInfoTableByTid(passTid)) run(TakeAll(*pass));
    });
}

void UIMissionPassEventContentsNew::Open(const Event_InfoTable& event) {
    Show(event);
    view.ScrollToOpenStep();
}

void UIMissionPassEventContentsNew::Show(const Event_InfoTable& event) {
    const Pass_InfoTable* pass = GetPassInfoTableByTid(event.Pass);
    // Zero when the event has no pass row; the view and the mission button are then hidden.
    passTid = pass ? uint32_t(pass->TID) : 0;
    titleText.Set(GetLocaleByTid(event.TabName));
    view.SetActive(pass);
    BtnMissionInfo.SetActive(pass);
    if (!pass) return;
    // Comes before Pass() is read below, so that the button follows the pass now shown.
    view.Show(*pass);
    view.takeAllBtn.SetInteractable(!view.Pass().possible.empty());
    UIMgr::CreateReddotObject(&view.takeAllBtn, {eReddotContentsType::Event_MissionPass}, {RewardBadgeOf(event)});
    std::vector<uint64_t> groups;
    // The groups of all missions are handed over, whether or not a reward waits in them; the rule
    // decides which count.
    for (const Record_MissinPassInfo& mission : PassMissions::Of(*pass)) groups.push_back(mission.QuestGroup);
    UIMgr::CreateReddotObject(&BtnMissionInfo, {eReddotContentsType::Event_MissionPass}, groups);
}
