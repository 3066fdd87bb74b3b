#pragma once
#include <cstdint>

#include "platform/time/DateTime.h"

enum class eGuildRaidState : uint8_t { None, Lock, OpenPossible, Open, RaidEndDelayTime };

namespace UIGuildManager {

// How a raid's dungeon stands, by its row in Stage_Dungeon: shut, to be opened by the player, open, or just won. One
// raid at a time: with `otherRaidCheck` another one that runs shuts it.
eGuildRaidState GetGuildDungeonState(uint32_t dungeonTid, bool otherRaidCheck);
bool IsKillBoss(uint32_t monsterTid);  // the guild has won against it since it last opened that raid; 0: no boss
bool IsRaidWon(uint32_t dungeonTid);   // since it was opened last, until it can be opened again
uint32_t GuildLevelOfRaid(uint32_t dungeonTid);
double SecondsUntilRaidsChange();  // until time alone ends, closes or resets one; 0 for none

// When a raid that was opened at that moment can be opened again; the last moment of all for never. The day is an
// eDayWeekType.
platform::DateTime GetResetDT(uint32_t resetCycle, uint32_t resetDay, int resetHour, platform::DateTime open);

}  // namespace UIGuildManager
