// Spends the points of new levels on the base stats, and takes them back.
#include "gamedata/lookups/Character.h"
#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "protocol/message_item.h"
#include "rules/units/BaseStats.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

// The request carries what to add, not the new totals. With 5 points left, 2 for Str and 1 for Dex
// raise these stats by 2 and 1 and leave 2 points.
On<ReqAddStat> add{[](Player& player, auto& request, auto&) {
    auto& info = player.character->Info();
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(info.CharacterTid);
    const BaseStats::Points more{int32_t(request.AddStr), int32_t(request.AddDex), int32_t(request.AddInt),
                                  int32_t(request.AddCon)};
    const BaseStats::Points spent{int32_t(info.StrStat), int32_t(info.DexStat), int32_t(info.IntStat),
                                   int32_t(info.ConStat)};
    // Nothing is written before this check, so a refused request leaves stats and points as they
    // were. The subtraction below relies on MaySpend having compared the sum with the points left.
    Require(row && BaseStats::MaySpend(*row, spent, more, info.StatPoint), eServerErrorCode::GameServerError);
    info.StrStat = info.StrStat + uint32_t(more[0]);
    info.DexStat = info.DexStat + uint32_t(more[1]);
    info.IntStat = info.IntStat + uint32_t(more[2]);
    info.ConStat = info.ConStat + uint32_t(more[3]);
    info.StatPoint = info.StatPoint - uint32_t(more[0] + more[1] + more[2] + more[3]);
    player.Remember();
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_AddStat);
}};

// TakeBackStatPoints does the work, and what it returns goes to the client as its points.
On<ReqInitialStat> reset{[](Player& player, auto&, auto& answer) { answer.StatPoint = TakeBackStatPoints(player); }};

}  // namespace
