#pragma once
#include "client/model/pvp/Battles.h"

struct Battle_GroupInfoTable;

// What the last battle brought. All of it is the player's at once; the window tells it when there is time.
namespace ContestResult {

struct Standing {
    int64_t rank = 0;
    int32_t score = 0;
};
const Standing& Before();                 // in that contest, before the battle
const Battle_GroupInfoTable* OwnGroup();  // by the player's points; none without
// The player's side, in the server's order.
const RecordList<NetData::BattleCharacterInfoData>& OwnTeam();

void Keep(const NetData::NotiBattleResultData& result);
// One that came while the player was elsewhere waits until its contest is looked at.
void ShowMissed(projectvosk_enum::eContentsType mode);

}  // namespace ContestResult
