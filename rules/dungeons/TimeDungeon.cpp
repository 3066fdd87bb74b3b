/*
 * Keeps track of stays in dungeons with limited time. CheckTimeDungeon compares the group of the
 * recorded stay with that of the current stage, and so begins, continues or ends a stay. What the
 * server tells goes through TakeTime, which stores the durations together with the moment they
 * were told. TimeLeftIn takes the seconds since that moment off them, so durations and moment must
 * change together.
 */
#include "rules/dungeons/TimeDungeon.h"

#include <algorithm>

#include "client/model/Login.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/Ports.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Contents.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "protocol/message_contents.h"
#include "startup/core/Ports.h"

using GameCoreGroupLowData::CheckDungeonGroupByStageInfoTid;

namespace {

using projectvosk_messages::NotiDungeonTime;
using projectvosk_messages::ResGetDungeonTime;

void TakeTime(uint32_t group, uint32_t free, uint32_t charged) {
    auto record = protocol::New<NetData::DungeonTimeData>();
    // Starting from the earlier record keeps the fields that aren't set below.
    if (const auto* before = NetData::GetDungeonTimeInfo(group)) *record = *before;
    record->DungeonGroup = group;
    record->FreeDurationSec = free;
    record->ChargeDurationSec = charged;
    // TimeLeftIn subtracts what has passed since this moment. If it stayed behind, seconds from
    // before the new figures would be taken off them as well.
    UILogic::DungeonTimeUpdateDT = ServerTime::Now();
    NetData::AddDungeonTimeInfo(record);
}
RecvHandler::On<ResGetDungeonTime> asked;  // taken over by the one who asked
RecvHandler::On<NotiDungeonTime> told{
    [](NotiDungeonTime& notice) { TakeTime(notice.dungeonGroup, notice.FreeDurationSec, notice.ChargeDurationSec); }};

// 0 for any other stage.
uint32_t TimeDungeonOf(uint32_t stageTid) {
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(stageTid);
    return stage && CheckDungeonGroupByStageInfoTid(stageTid, stage->UseDungeonGroup) ? stage->UseDungeonGroup : 0;
}

// The stage is entered before there is a main player who could hear it, and asked for again once there is one.
void SayIfTimeIsUp() {
    if (ports::GetMainPlayer().cuid && !NetClientData::isTimeDungeonPlaying)
        ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid(said::NoTimeLeftInDungeon));
}

// A change of stage clears all toasts, so whoever was put out for want of time reads it outside.
platform::Routine EndStay(uint32_t group) {
    // The question comes first because TimeLeftIn reads the record that the answer renews. Without
    // an answer, or with time left, nothing is shown.
    if (!co_await UILogic::AskDungeonTime(group) || UILogic::TimeLeftIn(group).Total() > 0) co_return;
    // At least one second passes even if the game is already active; after that it is checked once
    // a second.
    do co_await platform::Seconds(1);
    while (!ports::IsInGameActive());
    ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid(said::NoTimeLeftInDungeon));
}
platform::RoutineHandle endingStay;
// Without this, a routine that still waits could show its toast after the next login.
LoginHook forget{LoginHook::Before, [](auto&) { endingStay.Stop(); }};

void Enter(uint32_t group) {
    // The stay is recorded even if no time is left, so a later call for the same group takes the
    // floor to floor branch and can show the toast then.
    UILogic::dungeonEnterTime = UILogic::DungeonEnterTime{group, ServerTime::Now()};
    UILogic::DungeonTimeUpdateDT = ServerTime::Now();
    // This must be set before SayIfTimeIsUp, which stays silent while it is true.
    NetClientData::isTimeDungeonPlaying = NetData::GetDungeonRemainSec(group) > 0;
    if (!NetClientData::isTimeDungeonPlaying) return SayIfTimeIsUp();
    NetData::m_CurrentDungeonTid = group;
    NetData::m_CurrentDungeonSubTid = *NetData::m_CurrentStageTid;
    NetData::m_CurrentDungeonPlayType = NetData::eDungeonPlayType::eDungeonPlayType_Playing;
}

}  // namespace

bool UILogic::HasTimeLimit(const Stage_DungeonTable& dungeon) {
    constexpr uint8_t kTimeDungeon = 1;
    return dungeon.DungeonType == kTimeDungeon;
}
UILogic::DungeonTimeLeft UILogic::TimeLeftIn(uint32_t dungeonGroup) {
    const auto* told = NetData::GetDungeonTimeInfo(dungeonGroup);
    if (!told) return {};
    const auto* added = CharacterMgr::GetAddDungeonTimeInfo(dungeonGroup);
    // Signed 64 bits let the free time drop below zero further down, which is how the overrun is
    // found.
    DungeonTimeLeft left{int64_t(told->FreeDurationSec) + (added ? added->FreeDurationSec : 0),
                         int64_t(told->ChargeDurationSec) + (added ? added->ChargeDurationSec : 0)};
    // Time runs only for the group the player is staying in; what is left in others stands still.
    if (dungeonEnterTime->dungeonGroup == dungeonGroup && CheckTimeDungeonPlaying())
        left.free -= int64_t((ServerTime::Now() - *DungeonTimeUpdateDT).TotalSeconds());
    // With 60 free and 300 charged seconds, after 100 seconds free is -40, so 0 free and 260
    // charged remain.
    if (left.free < 0) left = {0, std::max<int64_t>(0, left.charged + left.free)};
    return left;
}

void UILogic::CheckTimeDungeon() {
    const uint32_t stay = dungeonEnterTime->dungeonGroup, now = TimeDungeonOf(NetData::m_CurrentStageTid);
    if (stay && stay == now) {  // from floor to floor
        NetData::m_CurrentDungeonSubTid = *NetData::m_CurrentStageTid;
        return SayIfTimeIsUp();
    }
    // The old stay is cleared before EndStay starts, so TimeLeftIn takes no running seconds off
    // the group just left.
    dungeonEnterTime = DungeonEnterTime();
    if (stay) endingStay = platform::Routines::Start(EndStay(stay));
    if (now)
        Enter(now);
    else
        NetClientData::isTimeDungeonPlaying = false;
}
bool UILogic::CheckTimeDungeonPlaying() {
    return dungeonEnterTime->dungeonGroup && TimeDungeonOf(NetData::m_CurrentStageTid);
}

platform::Task<bool> UILogic::AskDungeonTime(uint32_t dungeonGroup) {
    const auto reply = co_await MClient::OnReqGetDungeonTime(dungeonGroup);
    if (reply) {
        // Time added in the meantime is dropped once new figures arrive, as TimeLeftIn would go on
        // adding it to them.
        CharacterMgr::ClearAddDungeonTimeInfo(dungeonGroup);
        TakeTime(dungeonGroup, reply->FreeDurationSec, reply->ChargeDurationSec);
    }
    // This event goes out even if the request failed.
    Tell(ports::SendReddotEvent, eReddotContentsType::TimeDungeon, eEventType::DungeonUpdate, 0, 0);
    co_return bool(reply);
}
void UILogic::OnReqGetDungeonTime(uint32_t dungeonGroup, platform::Bound<void()> told) {
    // Group and callback are parameters, not captures: the coroutine keeps its parameters, while
    // captures would be gone with the temporary lambda at its first wait.
    platform::Routines::Start([](uint32_t group, platform::Bound<void()> told) -> platform::Routine {
        if (co_await AskDungeonTime(group)) told();
    }(dungeonGroup, std::move(told)));
}

static platform::Bind checkTimeDungeon{ports::CheckTimeDungeon, UILogic::CheckTimeDungeon};
