// What a death took is new until it is looked at. A free restoration is told as long as there is something to restore.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/RestoreUse.h"
#include "client/reddot/ReddotMgr.h"
#include "features/restoration/RestoreValues.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

// Yields 0 when experience cannot be restored or the level has no row. The used count is brought
// up to date before it is read, because the answer depends on it.
uint32_t FreeRestoresLeft() {
    const LevelTable* level = RestoreUse::Exp() ? GetLevelByLevel(NetData::GetCharInfoCurrentLevel()) : nullptr;
    if (!level) return 0;
    RestorationData& data = NetData::GetRestorationData();
    data.UpdataUsedCount();
    // The used count is capped at the allowance, since the subtraction is unsigned: 1 allowed and
    // 3 used give 1 - 1 = 0 instead of wrapping to a huge number.
    return level->FreeRestoreCount - std::min<uint32_t>(level->FreeRestoreCount, data.freeUsedExpCount);
}

static ReddotMgr::Rule losses{
    eReddotContentsType::Restore,
    {RestoreAdd, RestoreDelete, RestoreUpdate},
    [](const ReddotMgr::Change& change, ReddotMgr::Values& values) {
        const RestorationData& data = NetData::GetRestorationData();
        const bool isItem = change.value;  // 0 for experience
        const uint64_t value = RestoreValue(isItem ? RestoreType::ITEM : RestoreType::EXP, int32_t(change.subValue));
        if (change.event == RestoreAdd && (isItem ? RestoreUse::Equipment() : RestoreUse::Exp()))
            values.main.push_back(value);
        if (change.event == RestoreDelete) std::erase(values.main, value);
        // Runs after any of the three events, so a loss that has left the data also loses its
        // badge without a RestoreDelete of its own.
        std::erase_if(values.main, [&](uint64_t each) {
            // Value 103 is gear in slot 3, value 3 is experience in slot 3. This holds as long as
            // slots start at 1 and experience slots stay within 100.
            return each > kItems ? !data.GetRestoreItemBySlotID(int32_t(each - kItems))
                                 : !data.GetRestoreExpBySlotID(int32_t(each));
        });
        values.sub.clear();
        if (!data.GetRestoreExpList().empty() && FreeRestoresLeft()) values.sub.push_back(kFreeRestore);
    }};
