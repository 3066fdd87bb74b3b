#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "gamedata/lookups/Lookup.h"
#include "platform/time/DateTime.h"

// When battles between players take place: a rotation of days, opening hours, and the hours in which a ranking is
// settled. All of it by the server's clock.
namespace BattleModeHelper {

using gamedata::Number;
using platform::DateTime;

struct Rotation {
    uint32_t groupId = 0, battleRotationTid = 0;  // today's, or else the next one's
    bool isOn = false;                            // today; a day begins at 04:50
};
Rotation PvpSchedulerUpdate(Number contentsType);
// Why it is closed: a notice, or the days of the rotation. Empty for none.
std::string OpenCalculateTimeCheck(Number contentsType, uint32_t groupId);
bool GetContentsIsOpenByTime(Number contentsType);
bool IsOutOfService(Number contentsType);
// All of it: why nobody can take part in a contest now, in the player's words. Empty while it is open.
std::string WhyClosed(Number contentsType);

// The last moment of all on days without a settlement.
DateTime GetAdjustmentDayOpenDT(Number rankingType);
DateTime GetAdjustmentDayEndDT(Number rankingType);
struct Settlement {
    DateTime moment;
    std::string_view time;  // of the day, as the table has it
};
// Within the next six days; otherwise the last moment of all, or the first for an end.
Settlement GetCalculateNextOpenDT(Number rankingType);
Settlement GetCalculateNextEndDt(Number rankingType);

uint32_t GetRankingType(Number contentsType);  // eRankingType; 0 for none
// How much of the current level a battle gave, in percent.
double ExpData(uint64_t rewardExp, uint64_t resultExp);

}  // namespace BattleModeHelper
