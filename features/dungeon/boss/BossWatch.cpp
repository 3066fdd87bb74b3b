/*
 * Keeps the red dot of the boss lists. The badge rule compares when a boss appeared with the
 * appearance remembered in seen, and Look renews that memory for a list the player has viewed. A
 * routine started after login asks the server for death times at intervals; the handler stores the
 * answers in NetData, and an event then makes the rule count again.
 */
#include "features/dungeon/boss/BossWatch.h"

#include <algorithm>
#include <unordered_map>

#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Contents.h"
#include "client/time/ServerTime.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/Boss_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "platform/scene/Routine.h"
#include "protocol/message_contents.h"
#include "rules/dungeons/BossTimes.h"
#include "startup/scenes/Ports.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

constexpr int32_t kLastWatched = 100;  // the lists after it are only shown

std::unordered_map<uint32_t, platform::DateTime> seen;  // by spawn: which appearance

UIBossHelper::Appearance AppearanceOf(uint32_t spawn) {
    return UIBossHelper::GetNetBossManifest(NetData::GetBossDeathDT(spawn), spawn);
}
void Changed() { ReddotMgr::SendEvent(eReddotContentsType::Boss, {BossUpdate}); }

ReddotMgr::Rule badge{eReddotContentsType::Boss, {BossUpdate, LevelUp}, [] {
                          ReddotMgr::Values values;
                          if (!GetContentsIsOpenByContentsType(eContentsType::Boss)) return values;
                          for (const Boss_InfoTable* row : GetBossAllDataDic()) {
                              if (row->CategoryTaxis > kLastWatched) continue;
                              for (size_t i = 0; i < std::min(row->BossSpawn.size(), row->BossList.size()); ++i) {
                                  const uint32_t spawn = row->BossSpawn[i];
                                  const MonsterTable* boss = GetMonsterByTid(row->BossList[i]);
                                  // A boss above the highest level reached gives no dot; the
                                  // LevelUp event of the rule brings it into the count later.
                                  if (!boss || NetData::GetCharInfoMaxAchieveLevel() < boss->Level) continue;
                                  const auto now = AppearanceOf(spawn);
                                  const auto last = seen.find(spawn);
                                  // Seen and there since 12:00 gives no dot; after a death and a
                                  // return at 18:00 the later time brings the dot back.
                                  if (now.isThere && (last == seen.end() || last->second < now.since))
                                      values.main.push_back(spawn);
                              }
                          }
                          return values;
                      }};

RecvHandler::On<projectvosk_messages::ResGetBossDeathDT> told{[](projectvosk_messages::ResGetBossDeathDT& answer) {
    for (const auto& death : answer.bossDeathDT) NetData::SetBossDeathDT(death);
}};

platform::RoutineHandle asking;
platform::Routine AskNowAndThen() {
    constexpr double kPause = 300;
    for (;;) {
        // The wait stands first so that the continue below cannot spin without a pause; the first
        // question thus goes out five minutes after login.
        co_await platform::Seconds(kPause);
        if (!GetContentsIsOpenByContentsType(eContentsType::Boss)) continue;
        for (const Boss_InfoTable* row : GetBossAllDataDic())
            if (row->CategoryTaxis <= kLastWatched) co_await MClient::ReqGetBossDeathDT(row->TID);
        // One event after the whole round, since the handler stores deaths without sending one.
        Changed();
    }
}

LoginHook begin{LoginHook::After, [](auto&) {
                    // Cleared so that a new login starts with the present bosses unseen; the old
                    // routine is stopped first, or two would ask side by side.
                    seen.clear();
                    asking.Stop();
                    asking = platform::Routines::Start(AskNowAndThen());
                }};
platform::Bind bindings[] = {{ports::StopBossRedDotUpdate, [] { asking.Stop(); }}};

}  // namespace

void BossWatch::Look(const gamedata::List<uint32_t>& spawns) {
    // A boss that is away keeps its old entry, so its next appearance still counts as new.
    for (const uint32_t spawn : spawns)
        if (const auto now = AppearanceOf(spawn); now.isThere) seen[spawn] = now.since;
    Changed();
}
