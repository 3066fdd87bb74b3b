#include "rules/items/CombatPower.h"

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/CombatPowerPointTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "protocol/enum_stat.h"

using projectvosk_enum::eActorStat;

platform::Exact CombatPowerHelper::GetCombatPower(gamedata::Number statType, int64_t statValue) {
    const auto stat = eActorStat(uint32_t(statType));
    if (stat == eActorStat::ActorStat_None || stat == eActorStat::ActorStat_SetOpt) return {};
    const CombatPowerPointTable* row = GameCoreGroupLowData::GetCombatPowerPointDataByStatTypeAndClassType(statType, 0);
    return row ? Exact(statValue) * (Exact(row->CombatPowerPoint) / row->StatReferenceValue) : Exact();
}
platform::Exact CombatPowerHelper::GetMagicEnchantCombatPower(uint32_t tid, int32_t value) {
    const Item_MagicEnchantGroupTable* row = GameCoreGroupLowData::GetItemMagicEnchantGroupByTid(tid);
    return row && row->StatValue == value ? GetCombatPower(row->StatType, value) : Exact();
}

namespace ItemHelper {

Exact GetItemCombatPower(eItemCategory, uint64_t) { return {}; }
Exact GetItemCombatPower(uint32_t, uint32_t, std::span<const MagicOption>, eAttributeType, uint32_t, uint32_t) {
    return {};
}
Exact GetGuildStorageItemCombatPower(uint32_t, uint64_t) { return {}; }
Exact GetAccessoryBaseStatCombatPower(uint64_t) { return {}; }
Exact GetItemAccessorySmeltCombatPower(uint64_t) { return {}; }
Exact GetCrestActivateSubOptionCombatPower(uint64_t) { return {}; }

}  // namespace ItemHelper
