#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct LoadingTable;
struct Sound_InfoTable;

namespace GameCoreGroupLowData {

const Sound_InfoTable* GetSound_InfoTable(uint32_t tid);
// Only effect sounds are found by name.
const Sound_InfoTable* GetSoundInfoTableBySoundName(std::string_view soundName);
// Adds the names of the animations of that type.
void GetModelAnimationNames(std::vector<std::string_view>& list, gamedata::Number aniType);
Rows<LoadingTable> GetLoadingList();

}  // namespace GameCoreGroupLowData
