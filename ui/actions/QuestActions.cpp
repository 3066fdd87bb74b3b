/*
 * Turns a player's wish about a quest into its next step: taking the reward, showing the offer,
 * talking, walking or teleporting. FollowQuest and TravelToQuest first swap the quest for an
 * errand that stands in for it, ask GetQuestTeleportTid for a place and hand the move to
 * UITeleportHelper. What the move is for is noted in NetData fields, set in the callback once the
 * move is granted. A single reward goes through the Complete routine, which leans on QuestBatch so
 * that no quest is asked for twice at once.
 */
#include "ui/actions/QuestActions.h"

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/requests/Contents.h"
#include "client/requests/Ports.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "rules/items/Gains.h"
#include "rules/quest/QuestPeople.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/reconnect/Ports.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/QuestBatch.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/Sleep.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Classes.h"
#include "ui/doors/Quest.h"
#include "ui/kit/ItemLook.h"
#include "ui/message/Messages.h"
#include "ui/panel/PopupQueue.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eQuestObjectiveType;
using enum eQuestObjectiveType;

namespace {

// What answers and walks come back to.
class QuestActions : public Immortal<QuestActions> {};

std::vector<ui::ItemFace> FacesOf(const std::vector<InvenSlotData>& rewards) {
    std::vector<ui::ItemFace> faces;
    for (const InvenSlotData& reward : rewards) faces.push_back(ui::FaceOfItem(reward));
    return faces;
}

// The quest before the change of class leads on to it.
void OnRewardSeen(uint32_t questTid) {
    if (!UIQuestHelper::isContainsClassUpClearQuestTid(questTid)) return;
    UIMgr::PanelsAllCloseExceptionSleepMode();
    UIMgr::OpenPanel<UIChangeClassInfoPanel_Last>(NetData::GetCharInfoCharacterTid());
}

// The parameters are values because the routine goes on after its caller has returned, when
// references could point at nothing. `taken` hears false when no reward came, but hears nothing
// when the quest is unknown or its reward is already being taken.
platform::Routine Complete(uint32_t questTid, platform::Bound<void(bool)> taken, RewardType type, std::string title,
                           std::string text) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    if (!quest || UIQuestHelper::IsTakingReward(questTid)) co_return;
    // As it was offered: of a higher level, the same experience is a smaller part.
    const auto rewards = UIQuestHelper::GetQuestRewards(*quest);
    if (!co_await UIQuestHelper::TakeQuestReward(questTid)) {
        taken(false);
        co_return;
    }
    const auto kind = eQuestType(quest->QuestType);
    const bool isMission =
        kind == eQuestType::DailyMission || kind == eQuestType::WeekMission || kind == eQuestType::MonthMission;
    // Missions get their own title whatever the caller passed; other quests get the default only
    // when the title is empty.
    if (isMission || title.empty()) title = GetLocaleByTid(isMission ? "CommonUI_0760" : "CommonUI_0759");
    // This text replaces even one that the caller gave. The default below fills only an empty one.
    if (kind == eQuestType::Achivement && UIQuestHelper::isContainsQuestUIGroup(quest->Group))
        text = GetLocaleByTid(quest->Title);
    else if (text.empty())
        text = GetLocaleByTid("CommonUI_1128");
    if (UIQuestHelper::isContainsClassUpClearQuestTid(questTid))
        GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent("2nd_class_quest");
    // Experience and dungeon time get no line in the chat, but they still show in the popup, which
    // is given the whole list.
    for (const InvenSlotData& reward : rewards)
        if (reward.item_type != eInvenItemType::ExpPer && reward.item_type != eInvenItemType::DungeonTime)
            UILogic::ShowItemGetChatMsg(reward.tid, reward.cnt);
    UIRewardPopup::Show(std::move(title), std::move(text), FacesOf(rewards), type, questTid,
                        {QuestActions::instance(), OnRewardSeen});
    // Told after the popup has been asked for, so whatever the callback opens comes later than the
    // reward.
    taken(true);
}

// Asks first who has something to say now, then looks at the quest's first objective. If that
// wants another quest completed, the search starts over with the first quest of the matching
// errand: for a Value1 of 5, the first record whose first quest has QuestType 5. The answer is 0
// when there is nobody.
uint32_t WhomToTalkTo(uint32_t questTid) {
    if (const uint32_t npc = UIQuestHelper::GetCurrentQuestTalkNpcInfo(questTid)) return npc;
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    const auto* step = quest ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
    if (!step) return 0;
    // Of an errand to be run, whoever has it.
    if (step->ObjectiveType == uint32_t(QuestObjectiveType_QuestComplete))
        for (const auto& errand : UIQuestHelper::GetRepeatQuestRecord())
            if (const Quest_InfoTable* first = GetQuestInfo(errand.FirstQuestTid);
                first && first->QuestType == step->Value1.Get(0))
                return WhomToTalkTo(first->TID);
    return step->ObjectiveType == uint32_t(QuestObjectiveType_NpcTalk) ? step->Value1.Get(0) : 0;
}

// An errand that is under way leads on, or the next one of its line, not the quest that asks for one.
uint32_t LeadingQuest(uint32_t questTid) {
    const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(questTid);
    // No record or no current objective means that nothing can stand in for the quest, so it leads
    // by itself.
    const Quest_ObjectiveTable* step = line ? line->GetCurrentLowObjective() : nullptr;
    if (!step || step->ObjectiveType != uint32_t(QuestObjectiveType_QuestComplete)) return questTid;
    // Value1 holds the type of quest to be completed. Only summon types are followed further.
    const uint32_t type = step->Value1.Get(0);
    if (!UIQuestHelper::IsSummonQuest(type)) return questTid;
    for (const Record_NetQuestData* errand : UIQuestHelper::GetMyNetRecordDataInfos(type)) {
        // A cleared line is judged by its next quest, an open one by its current quest. A cleared
        // line without a next quest has nothing to lead to and is passed over.
        const Quest_InfoTable* quest = errand->isClear ? errand->NextQuestInfo : errand->CurrentQuestInfo;
        if (!quest) continue;
        const eQuestState state = UIQuestHelper::GetQuestState(quest->TID);
        const bool isNext =
            state == eQuestState::Acceptable && quest->Order > 1;  // the first one is offered by somebody
        // The first errand that fits wins, so the order of the records decides between several.
        if (state == eQuestState::Running || state == eQuestState::RewardReady || isNext) return quest->TID;
    }
    return questTid;
}

}  // namespace

namespace UIQuestHelper {

void OnShowQuestRewardPanel(uint32_t questTid, platform::Bound<void(bool)> taken, RewardType type, std::string title,
                            std::string text) {
    platform::Routines::Start(Complete(questTid, std::move(taken), type, std::move(title), std::move(text)));
}

void OnShowRewardsPanel(std::string title, std::string text, std::span<const uint32_t> questTids) {
    // Sends no request: it is for quests whose rewards have been taken already. Unlike Complete,
    // it gives the popup neither a quest nor OnRewardSeen.
    UIRewardPopup::Show(std::move(title), std::move(text), FacesOf(GetQuestRewards(questTids)),
                        RewardType::EventReward);
}

bool ActivateCurrentQuestPossible(eQuestObjectiveType type) {
    // The last condition is a range over the enum's values, so an objective type inserted between
    // UIOpenBoss and UIOpenRanking is let through as well.
    const bool isKnown = type == QuestObjectiveType_NpcTalk || type == QuestObjectiveType_Serch ||
                         type == QuestObjectiveType_CheckNpcList || type == QuestObjectiveType_MemoryPosition ||
                         type == QuestObjectiveType_CityReg ||
                         (type >= QuestObjectiveType_UIOpenBoss && type <= QuestObjectiveType_UIOpenRanking);
    if (!isKnown) return false;
    bool isTold = false;
    // At most one report goes out per quest type, because the break leaves only the inner loop.
    // Two types that ask for the same act are both told.
    for (uint8_t questType : {1, 2, 3, 11, 12, 13, 21, 31, 32})
        for (const Record_NetQuestData* line : GetMyNetRecordDataInfos(questType)) {
            const Quest_ObjectiveTable* step = line->GetCurrentLowObjective();
            if (!step || step->ObjectiveType != uint32_t(type)) continue;
            // The values come from the objective itself, so the caller needs to know only what
            // kind of act it was.
            MClient::QuestObjectiveDone(type, step->Value1.Get(0), step->Value2.Get(0));
            isTold = true;
            break;
        }
    return isTold;
}

void OnOpenQuestAcceptInfo() {
    // These returns come before DropOfferedQuest, so an offer that would disturb now is kept for a
    // later call.
    const Stage_InfoTable* stage = GetStageInfoByTid(NetData::m_CurrentStageTid);
    if (!stage || stage->StageType != eStageType::Field || ports::IsTutorialActive() ||
        UIMgr::isOpenPanel<UIQuestAcceptPopUp>() || UILogic::IsAsleep())
        return;
    const Quest_InfoTable* quest = GetOfferedQuest();
    if (!quest) return;
    const eQuestState state = GetQuestState(quest->TID);
    // Dropped even if it can no longer be accepted, or each later call would find the same stale
    // offer again.
    DropOfferedQuest();
    if (state == eQuestState::Acceptable) UIMgr::OpenPanel<UIQuestAcceptPopUp>(quest->TID);
}

void TalkToQuestNpc(uint32_t npcTid) {
    const Record_QuestTalkNPCInfo* talk = GetCurrentQuestNpcInfo(npcTid);
    // A repeat quest of the NPC counts only when there is no talk record. 0 means that there is
    // nothing to say.
    const uint32_t questTid = talk ? talk->QuestTid : GetRepeatQuestNPCQuestTid(npcTid);
    if (!questTid) return;
    if (GetQuestState(questTid) == eQuestState::Acceptable) return void(UIMgr::OpenPanel<UIQuestAcceptPopUp>(questTid));
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    const Quest_ObjectiveTable* step = line ? line->GetCurrentLowObjective() : nullptr;
    // A tutorial holds back the talk but not the offer above, which has returned by now.
    if (ports::IsTutorialActive() || !step || step->ObjectiveType != uint32_t(QuestObjectiveType_NpcTalk)) return;
    const uint32_t pages = step->Value2.Get(0);
    // Reported before the dialog opens, so closing the dialog early doesn't cost the player the
    // objective.
    MClient::QuestObjectiveDone(QuestObjectiveType_NpcTalk, step->Value1.Get(0), pages);
    UIMgr::Open_AddPopupPanelReady<UIQuestDialog>(questTid, pages, eQuestDialogOpenType::TalkNormal);
}

void TalkOnArrival(uint32_t npcTid) {
    const bool isBusy = UIMgr::isOpenPanel<UIQuestDialog>() || UIMgr::isOpenPanel<UIQuestAcceptPopUp>() ||
                        UIMgr::GetFullPanelActiveCheck();
    if (npcTid && !isBusy) TalkToQuestNpc(npcTid);
}

uint32_t GetQuestTeleportTid(uint32_t questTid) {
    const eQuestState state = GetQuestState(questTid);
    // Counts on a running quest having a record, as FollowQuest does further down.
    if (state == eQuestState::Running) return GetRecordOfQuest(questTid)->GetCurrentTeleportTid();
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    // A hunt is offered by somebody: that is where it begins.
    if (state != eQuestState::Acceptable || !quest || quest->Order != 1 || !IsSummonQuest(quest->QuestType)) return 0;
    // Only a first objective of talking gives a place. Otherwise the answer is 0, and FollowQuest
    // shows the offer in a window right away.
    const Quest_ObjectiveTable* first = GetQuestObjectiveInfosByGroup(quest->Objective).First();
    return first && first->ObjectiveType == uint32_t(QuestObjectiveType_NpcTalk) ? first->Teleport : 0;
}

// Tries in turn a place to go to, a reward or offer to show, and the window or description of the
// running step. `left` is told when a move is granted, when the hunt is already going on at the
// place, or just before the step's window opens; offers, rewards and refusals leave it untold.
void FollowQuest(uint32_t questTid, platform::Bound<void()> left) {
    // From here on questTid may be the errand's, and state, place and effect all belong to that
    // quest.
    questTid = LeadingQuest(questTid);
    const eQuestState state = GetQuestState(questTid);
    const uint32_t teleport = GetQuestTeleportTid(questTid);
    const bool isHunt = CurrentQuestAutoAttackPossible(questTid);
    if (teleport && !ports::IsJoystickMove()) {
        // The character is already hunting by itself near the place, so no new move is started.
        // `left` is told as if the player had set out.
        if (isHunt && ports::IsAutoMode() && UITeleportHelper::isQuestTeleportNearCheck(teleport)) return void(left());
        auto onItsWay = [questTid, isHunt, left = std::move(left)](bool isOnItsWay) {
            // A move that isn't granted leaves the notes of an earlier one as they were.
            if (!isOnItsWay) return;
            left();
            OnSetCurrentQuestEffect(questTid);
            NetData::QuestAutoType = isHunt ? eQuestAutoType::AutoAttackMove : eQuestAutoType::AutoMove;
            // Set to 0 for a hunt, or the NPC noted by an earlier walk would still stand here.
            NetData::AutoMoveQuestTalkNpcTid = isHunt ? 0 : WhomToTalkTo(questTid);
        };
        UITeleportHelper::OnUseTeleport(teleport, false, false, eUITeleportMoveType::AutoMove,
                                        {QuestActions::instance(), std::move(onItsWay)});
    } else if (state == eQuestState::RewardReady || (state == eQuestState::Acceptable && !teleport)) {
        // A ready reward has no teleport, so it gets here even while the player steers by hand. An
        // offer gets here only when nobody has to be visited for it.
        if (!UILogic::Passes(UILogic::MayOpen(0, {UILogic::Ask::Alive}))) return;
        if (isQuestRouletteFreePossible(questTid))
            UIMgr::OpenPanel<UIQuestSummonsRoulettePopUp>(eQuestRouletteType::SummonQuestClear, questTid);
        else
            UIMgr::OpenPanel<UIQuestAcceptPopUp>(questTid);
    } else if (state == eQuestState::Running) {
        const Quest_ObjectiveTable* step = GetRecordOfQuest(questTid)->GetCurrentLowObjective();
        if (!step || teleport) return;  // who walks by hand stays on his way
        if (!step->OpenUIPanelType) return UIMgr::Say(GetQuestInfo(questTid)->Des);  // no way leads there
        if (!GetContentsIsOpenByContentsType(step->OpenUIPanelType)) return UIMgr::Refuse(said::ContentNotOpenYet);
        // Called after the last refusal, so a window that may not open yet doesn't count as
        // leaving, and before the new window opens, so whatever `left` closes is not that one.
        left();
        OnSetCurrentQuestEffect(questTid);
        OpenUIPanelType(step->OpenUIPanelType, step->OpenUIPanelTypeValue);
    }
}

void TravelToQuest(uint32_t questTid, platform::Bound<void()> left) {
    questTid = LeadingQuest(questTid);
    const uint32_t teleport = GetQuestTeleportTid(questTid);
    if (!teleport) return FollowQuest(questTid, std::move(left));
    // Near enough to walk, so no teleport is used. The notice is left out for a player who steers
    // by hand, because FollowQuest won't walk then.
    if (UITeleportHelper::isQuestNearAutoMoveCheck(teleport)) {
        if (!ports::IsJoystickMove()) UIMgr::Refuse("CommonUI_0746");
        return FollowQuest(questTid, std::move(left));
    }
    // Cleared before the request and not in the callback, so a refused teleport doesn't leave the
    // NPC of an earlier one behind.
    NetData::TeleportQuestTalkNpcTid = 0;
    auto onItsWay = [questTid, left = std::move(left)](bool isOnItsWay) {
        if (!isOnItsWay) return;
        left();
        OnSetCurrentQuestEffect(questTid);
        // A hunt leaves auto mode as it is and the NPC at 0 from the reset above. Any other quest
        // ends auto mode and notes whom to talk to.
        if (CurrentQuestAutoAttackPossible(questTid)) {
            NetData::QuestAutoType = eQuestAutoType::AutoAttackTeleport;
        } else {
            Tell(ports::SetAutoMode, false);
            // Tours have one tap them.
            NetData::TeleportQuestTalkNpcTid = ports::IsTutorialActive() ? 0 : WhomToTalkTo(questTid);
        }
    };
    UITeleportHelper::OnUseTeleport(teleport, false, true, eUITeleportMoveType::Teleport,
                                    {QuestActions::instance(), std::move(onItsWay)});
}

void FreeUsePossibleRoulettePanelOpen(gamedata::Number questType) {
    if (!UILogic::Passes(UILogic::MayOpen(0, {UILogic::Ask::Alive}))) return;
    // Opens one wheel per call, for the first line that has a free turn, even if several have one.
    for (const Record_NetQuestData* line : GetMyNetRecordDataInfos(questType))
        if (isQuestRouletteFreePossible(line->CurrentQuestTid()))
            return void(UIMgr::OpenPanel<UIQuestSummonsRoulettePopUp>(eQuestRouletteType::SummonQuestClear,
                                                                      line->CurrentQuestTid()));
}

}  // namespace UIQuestHelper

// Ties the port to the wheel's panel, so code that uses an item can call the port without knowing
// the panel.
static const platform::Bind binds[] = {
    {ports::OpenItemRoulette,
     [](uint32_t itemTid) { UIMgr::OpenPanel<UIQuestSummonsRoulettePopUp>(eQuestRouletteType::UseItem, itemTid); }}};
