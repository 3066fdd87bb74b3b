/*
 * Decides whether an item may be dismantled, first by the item itself and then by the player's
 * settings. The automatic path also wants a payable cost and an unlocked item before any setting
 * is read. Runes have settings of their own and skip the checks of kind and level; other items
 * pass kind, grade and enchantment, and accessories a level range, before combat power is
 * compared. Nothing is kept between calls, so the answer follows the current character,
 * possessions and settings.
 */
#include "rules/items/UIAutoDisassembleHelper.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/settings/StoredSets.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/table/Table.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/Melting.h"

using namespace GameCoreGroupLowData;

namespace {

using enum projectvosk_enum::eItemType;

// By the numbers that the settings keep.
constexpr projectvosk_enum::eItemType kItemTypes[] = {ItemType_None,      ItemType_Weapon, ItemType_Armor,
                                                      ItemType_Accessory, ItemType_Crest,  ItemType_Item};

// A lowest value above the highest counts as the highest.
bool IsWithin(uint32_t value, int32_t least, int32_t most) {
    // With least 5 and most 3 the lower bound becomes 3, so only 3 passes; with 0 and 0 only 0
    // does.
    return value >= uint32_t(std::min(least, most)) && value <= uint32_t(most);
}
template <class Settings>
bool HasGrade(const Settings& settings, const Item_InfoTable& row, uint32_t enchant) {
    // An empty list of grades matches nothing. The enchantment is left out for ItemType_Item.
    return std::ranges::count(settings.listIdxGrade, int32_t(row.ItemGrade)) &&
           (row.ItemType == ItemType_Item ||
            IsWithin(enchant, settings.idxEnchantGradeMin, settings.idxEnchantGradeMax));
}
bool HasType(const InGameHelper::DisassembleSettintData& settings, projectvosk_enum::eItemType itemType) {
    return std::ranges::any_of(settings.listIdxItemType, [=](int32_t kind) {
        // 0 stands for no kind and is refused. The range has to be tested before the index: 1
        // gives weapon, 5 gives item, 6 would lie past the table.
        return kind > 0 && kind < int32_t(std::size(kItemTypes)) && kItemTypes[kind] == itemType;
    });
}
// Any class that this character can change to.
bool IsForOwnClasses(const Item_InfoTable& row) {
    const CharacterTable* own = GetCharacterByTid(NetData::GetCharInfoCharacterTid());
    // Without a row for the character no class can be ruled out, so the item still goes to the
    // comparison.
    if (!own) return true;
    uint32_t classes = own->ClassType;
    for (const CharacterTable* other : gamedata::All<CharacterTable>())
        if (other->ClassGroup == own->ClassGroup) classes |= other->ClassType;
    return row.UseClass & classes;
}

}  // namespace

bool UIAutoDisassembleHelper::isCostPossible(const InvenSlotData& item) {
    const Melting melting = ItemHelper::GetMelting(item);
    // No parts means nothing to gain, whatever the player owns. Owning exactly the cost is enough.
    return !melting.parts.empty() && NetData::GetStackableItemCount(melting.costItem) >= melting.costCount;
}

bool UIAutoDisassembleHelper::isContains(bool isAuto, const InvenSlotData& item) {
    const Item_InfoTable* row = item.GetItemTableData();
    // The lock and the cost stop only the automatic path, the limit on use stops both.
    if (!row || (isAuto && (!isCostPossible(item) || ItemHelper::GetLock(item.tid, item.gsn))) ||
        !ItemHelper::CheckLimitUseType(item.tid, item.enchant, uint32_t(eLimitedUseType::LimitedUseType_Decomposition)))
        return false;
    const auto isKept = [&] { return ItemHelper::CheckEquipItemCompareCombatPower(item.tid, item.gsn); };

    // Runes are missing from kItemTypes, so HasType would refuse each of them; they have to be
    // settled before it.
    if (row->ItemType == ItemType_Rune) {
        const auto& settings = InGameHelper::RuneDisassembleSettintDataSet::GetData();
        return (!isAuto || settings.isAutoDisassemble) && HasGrade(settings, *row, item.enchant) &&
               !(settings.isSpecCheck && isKept());
    }
    const auto& settings = InGameHelper::DisassembleSettintDataSet::GetData();
    if ((isAuto && !settings.isAutoDisassemble) || !HasType(settings, row->ItemType) ||
        !HasGrade(settings, *row, item.enchant))
        return false;
    if (row->ItemType == ItemType_Item) return true;
    // A first level of 0 skips the range.
    if (const uint32_t level = row->UseLevel.Get(0);
        row->ItemType == ItemType_Accessory && level && !IsWithin(level, settings.idxItemLvMin, settings.idxItemLvMax))
        return false;
    // With the exemption on, an item for foreign classes is given over without a comparison.
    if (!settings.isSpecCheck || (settings.isNotCheckExeptClassSpec && !IsForOwnClasses(*row))) return true;
    return !isKept();
}
