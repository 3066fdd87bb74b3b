#pragma once
#include "core/GameCoreSetting.h"

namespace GameCoreGroupLowData {

// Packs every table from its JSON file among those that start-up fetched, into "jsonbinary_export" beside the player's
// files, and sends each to the developers' server when the settings name one. Reports 411 for each table, then 400, or
// 412 with what went wrong; the others are done all the same.
void LowDataConverterLoadUpdateStart(std::string_view version, bool isWindowsVer, GameCoreProgress progress);

}  // namespace GameCoreGroupLowData
