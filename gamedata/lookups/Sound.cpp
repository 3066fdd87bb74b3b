/*
 * Finds sounds by TID or by resource name, and lists animation names and loading rows.
 */
#include "gamedata/lookups/Sound.h"

#include "gamedata/rows/LoadingTable.h"
#include "gamedata/rows/ModelAnimationTable.h"
#include "gamedata/rows/Sound_InfoTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

static constexpr uint8_t kEffectSound = 2;
// Other types of sound stay out, so one with the same resource name can't be returned instead.
static const Index<Sound_InfoTable, &Sound_InfoTable::SoundResource> effects{
    [](auto& row) { return row.SoundType == kEffectSound; }};

namespace GameCoreGroupLowData {

const Sound_InfoTable* GetSound_InfoTable(uint32_t tid) { return Find<Sound_InfoTable>(tid); }
const Sound_InfoTable* GetSoundInfoTableBySoundName(std::string_view soundName) { return effects.First(soundName); }
// Appends without clearing the list. The views own no text, so the names last only as long as the
// rows do.
void GetModelAnimationNames(std::vector<std::string_view>& list, Number aniType) {
    for (auto row : Group<&ModelAnimationTable::AniType>(aniType)) list.push_back(row->AniName);
}
Rows<LoadingTable> GetLoadingList() { return All<LoadingTable>(); }

}  // namespace GameCoreGroupLowData
