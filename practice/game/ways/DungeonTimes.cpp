// Some dungeons may be stayed in only for so long a day: free time first, then what was bought.
#include <algorithm>
#include <cmath>

#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/items/ItemFunctions.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eItemFunctionType;

namespace {

// Free time is back on each new day.
razevazurov_urediv::DungeonTimeInfo& TimeOf(Player& player, const Stage_DungeonTable& dungeon) {
    // Finds the player's entry for the dungeon's group or adds one, and refreshes it for the day.
    // The callers get a reference into the player's state, so what they change is kept.
    auto& times = player.State().listDungeonTimeInfo;
    const auto known =
        std::ranges::find_if(times, [&](const auto& one) { return one->DungeonGroup == dungeon.DungeonGroup; });
    auto& time = known == times.end() ? protocol::Add(times) : **known;
    // Must come before LastChargeDt is overwritten, or a new day would go unnoticed. Free time is
    // set, not added, so yesterday's rest is lost, while bought time stays untouched.
    if (HasReset(eResetTimeType::Day, time.LastChargeDt)) time.FreeDurationSec = dungeon.PersonalUseTime;
    time.LastChargeDt = Accounts::Now();
    time.DungeonGroup = dungeon.DungeonGroup;
    return time;
}

// Who signs in learns what he has today.
LoginGain newDay{[](Player& player) {
    for (const Stage_DungeonTable* dungeon : GameCoreGroupLowData::GetTimeDungeons())
        if (dungeon->PersonalUseTime) TimeOf(player, *dungeon);
}};

On<ReqGetDungeonTime> left{[](Player& player, auto& request, auto& answer) {
    const auto* dungeon = GameCoreGroupLowData::GetStageDungeonInfoByDungeonGroup(request.DungeonGroup);
    Require(dungeon && dungeon->PersonalUseTime, eServerErrorCode::GameServerError);
    // Goes through TimeOf, so that asking after the day has changed already shows the new free
    // time.
    const auto& time = TimeOf(player, *dungeon);
    answer.dungeonGroup = time.DungeonGroup;
    answer.FreeDurationSec = time.FreeDurationSec;
    answer.ChargeDurationSec = time.ChargeDurationSec;
}};

// The item's first value names the dungeon group, the second the seconds that one piece gives.
ItemFunction charge{eItemFunctionType::ItemFunctionType_ChargeDungeonTime, [](ItemUse& use) {
                        const auto* dungeon =
                            GameCoreGroupLowData::GetStageDungeonInfoByDungeonGroup(use.row.ItemFunctionValue.Get(0));
                        Require(dungeon, eServerErrorCode::GameServerError);
                        auto& time = TimeOf(use.player, *dungeon);
                        // Three pieces of 600 seconds on top of 1200 make 3000. If that is over
                        // the limit, the whole use is refused rather than cut down to fit.
                        const uint64_t seconds = time.ChargeDurationSec + use.count * use.row.ItemFunctionValue.Get(1);
                        Require(seconds <= dungeon->LimitMaxChargeTime, eServerErrorCode::GameServerError);
                        time.ChargeDurationSec = uint32_t(seconds);
                    }};

// Back to where one came from.
On<ReqExitPveMode> leave{[](Player& player, auto&, auto&) {
    // Without a way back, the stage's own return point serves instead, but just for stages that
    // belong to a dungeon group.
    if (GoBack(player)) return;
    const Stage* on = StageOf(player);
    const auto* stage = on ? GameCoreGroupLowData::GetStageInfoByTid(on->tid) : nullptr;
    Require(stage && stage->UseDungeonGroup, eServerErrorCode::GameServerError);
    TravelToPoint(player, stage->ExceptionReturnPoint);
}};

// Takes the time of those who stand in a limited dungeon, once a second, and puts them out when
// nothing is left. TimeOf is asked each time, so a day that begins during the stay brings new free
// time.
Tick pass{1, [](PracticeServer& server, double seconds) {
              for (Player* player : server.game.Players()) {
                  const Stage* on = StageOf(*player);
                  const auto* stage = on ? GameCoreGroupLowData::GetStageInfoByTid(on->tid) : nullptr;
                  const auto* dungeon =
                      stage && stage->UseDungeonGroup
                          ? GameCoreGroupLowData::GetStageDungeonInfoByDungeonGroup(stage->UseDungeonGroup)
                          : nullptr;
                  if (!dungeon || !dungeon->PersonalUseTime) continue;
                  auto& time = TimeOf(*player, *dungeon);
                  if (seconds >= Tick::kSleep) {  // costs nothing, though the client has counted on
                      NotiDungeonTime notice;
                      notice.dungeonGroup = time.DungeonGroup;
                      notice.FreeDurationSec = time.FreeDurationSec;
                      notice.ChargeDurationSec = time.ChargeDurationSec;
                      // The time is sent unchanged, which sets the client's own count right again.
                      player->Send(std::move(notice));
                      continue;
                  }
                  // One step takes from one kind of time. With 1 free second left and a step of 3,
                  // free time ends at 0 and bought time is first touched by the next step.
                  auto& spent = time.FreeDurationSec ? time.FreeDurationSec : time.ChargeDurationSec;
                  // The minimum keeps the unsigned value from wrapping below zero. Steps are
                  // rounded to whole seconds, so 1.04 takes 1.
                  spent -= std::min(spent, uint32_t(std::lround(seconds)));
                  // Whoever enters with no time at all is also put out here, at the next step.
                  if (!time.FreeDurationSec && !time.ChargeDurationSec)
                      TravelToPoint(*player, stage->ExceptionReturnPoint);
              }
          }};

}  // namespace
