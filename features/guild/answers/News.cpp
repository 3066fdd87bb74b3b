// What others in the guild do, said to all: skills that they activate, raids that they open.
#include "client/model/guild/Guild.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/time/ServerTime.h"
#include "features/guild/answers/GuildAnswers.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Guild_SkillTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "protocol/message_guild.h"
#include "ui/message/Messages.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using RecvHandler::On;

namespace {

On<NotiGuildSkillActive> activated{[](NotiGuildSkillActive& notice) {
    // Any missing link, be it the skill in the notice, its row for that group and level, or the
    // skill's own row, ends in silence, since the text needs them all.
    if (!notice.GuildSkillInfo) return;
    const Guild_SkillTable* row =
        GetGuildSkillByGroupAndStep(notice.GuildSkillInfo->SkillGroup, notice.GuildSkillInfo->SkillLevel);
    const Skill_InfoTable* skill = row ? GetSkillInfoByTid(row->GuildSkill) : nullptr;
    if (!skill) return;
    // The duration is in milliseconds and told in whole minutes: 1'800'000 gives 30, and 90'000
    // gives 1, as the division drops the rest.
    constexpr uint32_t kMinute = 60'000;
    UIMgr::ShowBroadCastMessage(
        GetLocaleFormatByTid("Guild_NotificationMSG_001", skill->SkillLevel, GetLocaleByTid(skill->SkillName),
                             row->GuildSkillDurationTime / kMinute),
        eMsgPriority::FirstIndex);
}};

LastAnswer lastOpened;
On<ResGuildDungeonOpen> opened{[](ResGuildDungeonOpen& answer) {
    const auto& raid = answer.GuildDungeoninfo;
    // The opening time serves as the mark of a raid. The check has to come before the cost is
    // removed, or a repeated answer would take the items twice. Without a raid it is skipped.
    if (raid && lastOpened.IsAgain(uint64_t(raid->OpenDT))) return;
    if (answer.DeleteItemInfo)
        NetData::RemoveConsumeItem(answer.DeleteItemInfo->Tid, answer.DeleteItemInfo->Cnt, false);
    NetData::AddGuildDungeonInfo(raid);
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
}};

// Cleared raids are told too, so that a window of their result can follow.
On<NotiGuildDungeonInfoUpdate> raids{[](NotiGuildDungeonInfoUpdate& notice) {
    // A notice that arrives when the player is in no guild is dropped.
    if (!NetData::GetGuildDataGsn()) return;
    for (const auto& raid : notice.listGuildDungeonInfo) {
        // Stored before the table lookups, so a raid whose rows are missing is still kept and just
        // goes unannounced.
        NetData::AddGuildDungeonInfo(raid);
        const Stage_DungeonTable* row = GetStageDungeonInfoByTid(raid->StageId);
        // A missing row gives an empty list, and an empty list gives no floor. Past the check
        // below, row and stages[0] are therefore certain to exist.
        const auto stages = row ? GetStageInfoDungeonsByGroup(row->DungeonGroup) : Rows<Stage_InfoTable>();
        const auto* floor = stages.empty() ? nullptr : GetStageDungeonSubInfoByDungeonStage(stages[0]->TID);
        if (!floor) continue;
        if (raid->OpenDT < ServerTime::NowMilliseconds() + int64_t(floor->ClearTime) && raid->OpenDT > raid->ClearDT)
            UIMgr::ShowBroadCastMessage(GetLocaleFormatByTid("CommonUI_0976", GetLocaleByTid(row->DungeonName)));
        // Sent whether or not the broadcast was made, under the number of the first stage of the
        // raid's group.
        Tell(events::UIResultRaid, stages[0]->TID);
    }
    // Once for the whole notice, after the last raid is stored.
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
}};

}  // namespace
