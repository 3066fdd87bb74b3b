#pragma once
#include <string_view>

#include "gamedata/lookups/Lookup.h"
#include "platform/time/DateTime.h"

// When the menu's contents are open, by the server's clock.
namespace PvPMgr {

bool IsContentsOpenTimeCheck(gamedata::Number contentsType);
// Within the next six days; the last or the first moment of all when there is none.
platform::DateTime GetNextOpenDT(gamedata::Number contentsType);
platform::DateTime GetNextEndDt(gamedata::Number contentsType);

}  // namespace PvPMgr

// Hours as the tables write them, "20:00:00".
namespace OpenHours {

// The last moment of all for what is no time of day.
platform::DateTime At(platform::DateTime day, std::string_view time);
// An end that comes before the opening is the next morning's, so "00:00:00" is the end of the day. "0" to "0" is all day.
bool IsWithin(platform::DateTime now, std::string_view open, std::string_view end);
// The server's schedules are sets of eDayWeekType.
bool IsOn(uint32_t dayWeek, platform::DateTime day);

}  // namespace OpenHours
