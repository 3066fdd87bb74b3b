// What the server answers and tells about quests.
#include "client/model/character/CharInfo.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/contents/Quests.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/shop/Passes.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/time/QuestReset.h"
#include "protocol/message_contents.h"
#include "rules/items/Gains.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"

using namespace projectvosk_messages;

namespace {

// Each handler that changes the quest model calls this after the change, so that whoever is woken
// reads the new state.
void TellWorld() {
    Tell(events::OnQuestTalkNPCEvent);
    Tell(events::OnQuestMonsterRefresh);
}
// Follows a completed or updated quest; accepting one doesn't call it.
void TellBosses() {
    Tell(events::OnQuestBossFirstRefresh);
    ReddotMgr::SendEvent(eReddotContentsType::Verazidedoru, {eEventType::Pandemonium});
    ReddotMgr::SendEvent(eReddotContentsType::GoblinScout, {eEventType::GoblinScout});
}

RecvHandler::On<ResQuestAccept> accepted{[](ResQuestAccept& answer) {
    // quest_info can be missing. Reward items and passes are taken all the same, and only the
    // accept event, which needs the quest's tid, is left out.
    if (answer.quest_info) NetData::AddAcceptedQuestInfoData(answer.quest_info);
    RecvHandler::AddResultItems(answer.accept_reward_item);
    for (const auto& pass : answer.accept_reward_server_pass) NetData::ServerPassInfoDataAdd(pass);
    if (answer.quest_info) Tell(events::OnResQuestAccept, answer.quest_info->quest_tid);
    TellWorld();
}};

RecvHandler::On<ResQuestComplete> completed{[](ResQuestComplete& answer) {
    // 0 stands for an answer without a quest. The quest steps are then skipped, but
    // OnResQuestComplete still goes out with 0, so its listeners have to expect that.
    const uint32_t questTid = answer.normal_quest_info ? answer.normal_quest_info->quest_tid : 0;
    if (const auto& time = answer.dungeon_time_info) {
        NetData::AddDungeonTimeInfo(time);
        CharacterMgr::SetAddDungeonTimeInfo({time->DungeonGroup, 0, 0});  // what was added is part of it now
    }
    if (questTid) {
        // Asked before the model takes the completed quest, so the effect is cleared only if the
        // selected quest is in the same group.
        if (UIQuestHelper::isContainsQuestGroup(UIQuestHelper::GetCurrentSelectQuestTid(), questTid))
            ports::ClearQuestEffect();
        NetData::AddQuestNormalInfoData(answer.normal_quest_info);
    }
    RecvHandler::AddResultItems(answer.reward_item);
    RecvHandler::AddResultItems(answer.gacha_item);
    for (const auto& creature : answer.gacha_polymorphInfo) NetData::AddPolymorphInfo(creature, true);
    for (const auto& creature : answer.gacha_petinfo) NetData::AddPetInfo(creature, true);
    for (const auto& pass : answer.reward_server_pass) NetData::ServerPassInfoDataAdd(pass);
    // One event for all passes together, sent after the last of them is stored.
    if (!answer.reward_server_pass.empty())
        ReddotMgr::SendEvent(eReddotContentsType::Event_MissionPass, {eEventType::QuestUpdate, ~0ull});
    if (const auto& attendance = answer.RewardAccountAttendance) {
        NetData::AddAccountAttendanceInfo(attendance);
        Tell(events::DailyCheckUpdateByRedDot, eRedDotContentsUpdateType::Add, attendance->AttendanceTid);
    }
    // An answer without experience leaves the character's own as it is instead of overwriting it.
    if (answer.result_exp.Specified()) {
        NetData::SetCharInfoExp(answer.result_exp);
        Tell(events::UpdateExp);
    }
    // These events come after quest, items, creatures, passes and experience are stored, because
    // their listeners may read any of them.
    Tell(events::OnResQuestComplete, questTid);
    Tell(events::CheckHudIcons);
    Tell(events::NotiChangeClassItem, answer.reward_item);
    TellWorld();
    TellBosses();
}};

// Stores all quests before telling, so a notice with five quests wakes the listeners once, not
// five times.
RecvHandler::On<NotiQuestUpdate> updated{[](NotiQuestUpdate& notice) {
    for (const auto& quest : notice.quest_normal_info) NetData::AddQuestNormalInfoData(quest);
    TellWorld();
    TellBosses();
}};

// Has no function, so the answer changes nothing here.
RecvHandler::On<ResQuestObjectiveDone> objectiveDone;

}  // namespace
