#pragma once
#include "client/model/contents/Bosses.h"
#include "platform/time/DateTime.h"

namespace UIBossHelper {

struct Appearance {
    platform::DateTime since;  // for the kinds that come back after a time; else the least moment
    bool isThere = false;
};
// Whether a boss of the field is in the world now. One that nobody has killed yet is.
Appearance GetNetBossManifest(const NetData::BossDeathDTData* death, uint32_t spawnTid);
// Today's moments of fixed times, each hours and minutes as 1830.
std::vector<platform::DateTime> GetRespawnFixDateTimes(const std::vector<uint32_t>& times);

}  // namespace UIBossHelper
