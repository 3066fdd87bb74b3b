/*
 * Gives list entries their type, count and weight, and answers questions about them from the game
 * tables and the owned records. The constructor that takes only an id derives the type and passes
 * on to the typed one, which fills the fields and then caches the weight. Reward sets just the
 * fields that a reward line needs. The getters look things up by tid or gsn on each call, so a
 * missing row or record shows as null, 0 or an empty list.
 */
#include "client/model/items/InvenSlotData.h"

#include "client/model/character/CharInfo.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/LevelTable.h"

using namespace GameCoreGroupLowData;

namespace {

// The inventory type is tested before the category, so a piece is a Piece whatever its category
// says. A category without a case gives None.
eInvenItemType TypeOf(const Item_InfoTable& row) {
    using enum projectvosk_enum::eItemCategory;
    if (row.InventoryType == projectvosk_enum::eInvenType::ItemInvenType_Piece) return eInvenItemType::Piece;
    switch (row.ItemCategory) {
        case ItemCategory_ServerStack:
        case ItemCategory_NormalStack:
        case ItemCategory_MissionPass:
            return eInvenItemType::Item;
        case ItemCategory_NormalUnique:
            return eInvenItemType::Unique;
        case ItemCategory_Equip:
        case ItemCategory_Crest:
        case ItemCategory_Accessory:
            return eInvenItemType::Equip;
        case ItemCategory_Rune:
            return eInvenItemType::Rune;
        default:
            return eInvenItemType::None;
    }
}

// Reads one column through a member pointer, so the rule that a missing row gives 0 stands in one
// place. The cast lets enum columns and plain numbers share it, and starGrade uses it for owned
// records too.
template <class Row, class T>
uint32_t Read(const Row* row, T Row::*column) {
    return row ? uint32_t(row->*column) : 0;
}

}  // namespace

InvenSlotData::InvenSlotData(eInvenItemType type, uint32_t tid, uint64_t cnt, uint64_t gsn, uint32_t enchant,
                             uint32_t powerID) {
    UpdateData(type, tid, cnt, gsn, enchant, powerID);
    // UpdateData has just set the count to 1 for this type, so the real amount is put back.
    if (type == eInvenItemType::GuildExp) this->cnt = cnt;
    // Has to follow UpdateData, because the weight is looked up by the tid set there.
    WeightUpdate();
}
InvenSlotData::InvenSlotData(uint32_t tid, uint64_t cnt, uint64_t gsn, uint32_t enchant, uint32_t powerID) {
    if (const Item_InfoTable* row = GetItemInfoByTid(tid))
        *this = InvenSlotData(TypeOf(*row), tid, cnt, gsn, enchant, powerID);
}

InvenSlotData InvenSlotData::Reward(eInvenItemType type, uint32_t value1, uint64_t value2) {
    InvenSlotData line;
    line.item_type = type;
    const LevelTable* level = GetLevelByLevel(NetData::GetCharInfoCurrentLevel());
    // 0 stands for a level without a row, and the divisions below are skipped for it.
    const double needed = level ? double(level->NeedExp) : 0;
    if (type == eInvenItemType::ExpPer) {
        // Both values add up to a percentage of the current level: value1 = 2500 gives 2.5, and
        // value2 = 300 with 1200 needed gives 25, together 27.5.
        line.ExpPer = value1 / 1000.0 + (needed > 0 ? double(value2) / needed * 100 : 0);
    } else if (type == eInvenItemType::DungeonTime) {
        line.tid = value1;
        line.TimeValue = uint32_t(value2);
    } else if (type == eInvenItemType::ExpPvp && needed > 0) {
        // Here value1 is an amount of experience: 30 with 1200 needed gives 2.5. Without a known
        // need the line keeps 0.
        line.ExpPer = value1 / needed * 100;
    }
    return line;
}

// Leaves weight as it was, so a caller that changes the tid must call WeightUpdate afterwards.
void InvenSlotData::UpdateData(eInvenItemType type, uint32_t tid, uint64_t cnt, uint64_t gsn, uint32_t enchant,
                               uint32_t powerID) {
    item_type = type;
    this->tid = tid;
    // Only stacks and pieces carry a count; equipment passed in with 5 still becomes 1.
    this->cnt = type == eInvenItemType::Item || type == eInvenItemType::Piece ? cnt : 1;
    this->gsn = gsn;
    this->enchant = enchant;
    this->powerID = powerID;
}
void InvenSlotData::WeightUpdate() {
    const Item_InfoTable* row = GetItemTableData();
    // An unknown item, or one whose row gives it no inventory, weighs nothing. This is the weight
    // of one, so a change of count alone needs no new look-up.
    weight = row && row->InventoryType != projectvosk_enum::eInvenType::ItemInvenType_None ? row->ItemWeight : 0;
}

const Item_InfoTable* InvenSlotData::GetItemTableData() const { return GetItemInfoByTid(tid); }
const Item_NormalTable* InvenSlotData::GetItem_NormalTableData() const { return GetItemNormalByTid(tid); }
const Item_EquipTable* InvenSlotData::GetEquipTableData() const { return GetItemEquipByTid(tid); }
const Item_AccessoryTable* InvenSlotData::GetAccessoryItemTableData() const { return GetAccessoryInfoByTid(tid); }
const Pet_InfoTable* InvenSlotData::GetPetItemTableData() const { return GetPetInfoByTid(tid); }
const Polymorph_InfoTable* InvenSlotData::GetPolymorphItemTableData() const { return GetPolymorphInfoByTid(tid); }
// This table is keyed by the kind of item and not by its id, so the item row has to be found
// first.
const Equip_NormalAttackTable* InvenSlotData::GetEquipNormalAttackTable() const {
    const Item_InfoTable* row = GetItemTableData();
    return row ? GetEquipNormalAttackByEquipItemKind(row->ItemKind) : nullptr;
}

uint32_t InvenSlotData::GetItemCategory() const { return Read(GetItemTableData(), &Item_InfoTable::ItemCategory); }
uint32_t InvenSlotData::GetItemType() const { return Read(GetItemTableData(), &Item_InfoTable::ItemType); }
uint32_t InvenSlotData::GetItemKind() const { return Read(GetItemTableData(), &Item_InfoTable::ItemKind); }
uint32_t InvenSlotData::GetItemGrade() const { return Read(GetItemTableData(), &Item_InfoTable::ItemGrade); }
uint32_t InvenSlotData::GetInventorySortOrder() const {
    return Read(GetItemTableData(), &Item_InfoTable::InventorySortOrder);
}
// Comes from the equip table and not from the item row, so an item known only to the latter gives
// 0.
uint32_t InvenSlotData::GetEquipSlotType() const { return Read(GetEquipTableData(), &Item_EquipTable::EquipSlotType); }
gamedata::List<uint8_t> InvenSlotData::GetItemUseLevels() const {
    const Item_InfoTable* row = GetItemTableData();
    return row ? row->UseLevel : gamedata::List<uint8_t>();
}
bool InvenSlotData::GetQuickSlotUse() const { return Read(GetItemTableData(), &Item_InfoTable::QuickSlotUse); }

// The grade is read from the owned record, so a pet or polymorph that is listed but not owned
// gives 0, as do the other types.
uint32_t InvenSlotData::starGrade() const {
    if (item_type == eInvenItemType::Polymorph) return Read(GetPolymorphData(), &NetData::PolymorphData::Grade);
    if (item_type == eInvenItemType::Pet) return Read(GetPetData(), &NetData::PetData::Grade);
    return 0;
}
MagicOptions InvenSlotData::optionList() const {
    const NetData::EquipmentData* item = GetEquipmentData();
    if (!item) return {};
    auto options = NetData::GetMagicOptions(*item);
    // A place without an id stays in the list with its value cleared, so id 0 with value 12 comes
    // out as 0 and 0.
    for (MagicOption& option : options)
        if (!option.id) option.value = 0;
    return options;
}
// Other types pass without a look at the presets. Accessories and crests are checked like
// equipment, because TypeOf gives them the same type.
bool InvenSlotData::isUsable() const {
    return item_type != eInvenItemType::Equip || !NetData::HasMatchedPresetByTidNGsn(-1, tid, gsn);
}

// Gathers the record's four numbered pairs in order so that callers can loop over them. The values
// are raw; clearing those without an id is left to optionList.
MagicOptions NetData::GetMagicOptions(const EquipmentData& item) {
    return {{{item.MagicOpitonId1, item.MagicOpitonValue1},
             {item.MagicOpitonId2, item.MagicOpitonValue2},
             {item.MagicOpitonId3, item.MagicOpitonValue3},
             {item.MagicOpitonId4, item.MagicOpitonValue4}}};
}
