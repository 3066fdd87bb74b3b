#pragma once
#include <map>

#include "practice/accounts/Kept.h"
#include "practice/game/Giving.h"
#include "practice/game/Player.h"
#include "practice/game/neighbours/Neighbours.h"
#include "protocol/record_contents.h"

struct Battle_GroupInfoTable;
struct Battle_InfoTable;

// How players and neighbours stand in the contests, and what that brings them.
namespace practice {

struct ContestStanding {
    int32_t score = 0, tickets = 0;
    int64_t chargedAt = 0, season = -1;  // when tickets came last, and of which season this is
    // Of the last season, until its reward is taken, or comes by mail; rank 0: there is none.
    int32_t lastRank = 0, lastScore = 0;
    bool hasFought = false;  // this season; others have no rank
    int32_t rankBefore = 0;  // the last battle; 0: it was the first

    void Keep(Keeper& keep) {
        keep("score", score), keep("tickets", tickets), keep("chargedAt", chargedAt), keep("season", season);
        keep("lastRank", lastRank), keep("lastScore", lastScore), keep("hasFought", hasFought);
        keep("rankBefore", rankBefore);
    }
};
// Of a character, by battle. A new day fills its tickets up, a new season begins anew.
ContestStanding& StandingOf(Owner who, const Battle_InfoTable& battle);
razevazurov_urediv::DuelModeInfo InfoOf(Owner who, const Battle_InfoTable& battle);

const Battle_InfoTable& BattleOf(uint32_t tid);  // or a refusal
// Class duels are among those of one class, whatever has become of it.
bool MayDuel(const Player& player, const Neighbour& neighbour, const Battle_InfoTable& battle);
// The group that holds so many points.
const Battle_GroupInfoTable* GroupOf(const Battle_InfoTable& battle, int32_t score);

razevazurov_urediv::BattleCharacterInfo FighterOf(Player& player, const Battle_InfoTable& battle);
razevazurov_urediv::BattleCharacterInfo FighterOf(const Neighbour& neighbour, const Battle_InfoTable& battle);

}  // namespace practice
