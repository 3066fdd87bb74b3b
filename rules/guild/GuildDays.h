#pragma once
#include <cstdint>

#include "gamedata/Types.h"

// What members do for their guild each day, and what it has of them. Days are the game's, which end at the daily reset.
// Without a guild all of it is no or 0.
namespace UIGuildManager {

bool AttendanceCheck(uint64_t cuid);  // that member was there today
bool CanAttendance();                 // the player may tell that he is; newcomers have to wait
double SecondsUntilAttendance();      // of a newcomer; 0 for others
double SecondsUntilDonation();
uint64_t GetTodayAttendanceCnt();
uint64_t GetYesterdayAttendanceCnt();

uint32_t GetGuildDonationCnt(eGuildDonationType type);  // the player's of today
uint32_t GetGuildTotalDonationCnt();
uint32_t DailyMaxDonationCnt();
uint32_t GetGuildRemainDonationCnt();

uint32_t MyGuildPoint();  // of all members together
// The master has been away for so long that the player may take his place: sub-masters first, then everybody.
bool CanGuildMasterChange();

}  // namespace UIGuildManager
