#pragma once
#include "core/EventListner.h"
#include "gamedata/Types.h"
#include "rules/time/OpenHours.h"

// Tells when contents open and close, and gives back a place in a match that the player doesn't take.
namespace PvPMgr {

void SetPvPContentsOpenAlarmTimer();  // for all battles between players and for bosses, at each login
void RegistPreOpenBroadCast(gamedata::Number contentsType);
void RegistMatchingReadyTimer();  // once a match was made

}  // namespace PvPMgr

namespace events {
inline const Event<eContentsType> PvPContentsOpen{"PvPContentsOpen"};
inline const Event<eContentsType> PvPContentsClose{"PvPContentsClose"};
inline const Event<eContentsType> BossContentsOpen{"BossContentsOpen"};
inline const Event<eContentsType> BossContentsClose{"BossContentsClose"};
}  // namespace events
