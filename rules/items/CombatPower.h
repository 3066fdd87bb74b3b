#pragma once
#include <span>

#include "client/model/items/Gear.h"
#include "client/model/items/MagicOption.h"
#include "gamedata/lookups/Lookup.h"
#include "platform/math/Exact.h"
#include "protocol/enum.h"

// The one number by which things are compared: every stat counts for so much, and a thing for the sum of its stats.
namespace CombatPowerHelper {

using platform::Exact;

Exact GetCombatPower(gamedata::Number statType, int64_t statValue);
// 0 unless the value is the row's own.
Exact GetMagicEnchantCombatPower(uint32_t tid, int32_t value);

}  // namespace CombatPowerHelper

namespace ItemHelper {

using platform::Exact;
using projectvosk_enum::eAttributeType;
using projectvosk_enum::eItemCategory;

// Of something owned: whole.
Exact GetItemCombatPower(eItemCategory category, uint64_t gsn);
Exact GetItemCombatPower(const NetData::EquipmentData& item);
Exact GetItemCombatPower(const NetData::RuneInfoData& rune);
Exact GetItemCombatPower(const NetData::CrestInfoData& crest);
Exact GetItemCombatPower(const NetData::AccessoryInfoData& item, float riseOfSlot);
// Of something that is only described, such as an offer on the market.
Exact GetItemCombatPower(uint32_t itemTid, uint32_t enchantGrade, std::span<const MagicOption> magicOptions = {},
                         eAttributeType attributeType = {}, uint32_t attributeEnchantGrade = 0, uint32_t powerID = 0);
Exact GetGuildStorageItemCombatPower(uint32_t itemTid, uint64_t gsn);

// Of an accessory by itself, and of what its slot and smelting make of it.
Exact GetAccessoryBaseStatCombatPower(uint64_t gsn);
Exact GetItemAccessorySmeltCombatPower(uint64_t gsn);
Exact GetCrestActivateSubOptionCombatPower(uint64_t gsn);  // whole
Exact GetCrestActivateSubOptionCombatPower(const NetData::CrestInfoData& crest);

}  // namespace ItemHelper
