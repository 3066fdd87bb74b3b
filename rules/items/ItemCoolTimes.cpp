/*
 * Starts the cooldown of a used item's group and then carries the global time over to the groups
 * of owned items with the same global id.
 */
#include "rules/items/ItemCoolTimes.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/GlobalCoolTimeTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "startup/core/GameCoreManager.h"

using namespace GameCoreGroupLowData;

void RecvHandler::SetItemCoolTime(uint32_t itemTid) {
    const Item_NormalTable* item = GetItemNormalByTid(itemTid);
    if (!item) return;
    GameCoreManager& coolTimes = *GameCoreManager::instance();
    const GlobalCoolTimeTable* global = GetGlobalCoolTimeByTid(item->GlobalCoolTimeID);
    const float globalTime = global ? float(global->CoolTime) : 0;
    // The longer time wins: 5000 of its own and 8000 global give 8000.
    coolTimes.AddCoolTimeByAddMilliSeconds(item->CoolTimeGroup, std::max(float(item->CoolTime), globalTime));
    // An id of 0 means no sharing. Without this test, all items with id 0 would match each other
    // below.
    if (!global || !item->GlobalCoolTimeID) return;

    const platform::DateTime end = ServerTime::Now().AddMilliseconds(globalTime);
    for (const auto& owned : NetData::GetItemDatas()) {
        const Item_NormalTable* other = GetItemNormalByTid(owned->Tid);
        // The used item's group was started above. Another group is touched only if it would end
        // sooner than the global time: with 8 seconds global, one with 3 left is extended and one
        // with 20 left stays.
        if (other && other->GlobalCoolTimeID == item->GlobalCoolTimeID && other->CoolTimeGroup != item->CoolTimeGroup &&
            coolTimes.GetCoolTimeData(other->CoolTimeGroup).EndDT < end)
            coolTimes.AddCoolTimeByAddMilliSeconds(other->CoolTimeGroup, globalTime);
    }
}
