#pragma once
#include <cstdint>

#include "client/model/creatures/Creatures.h"
#include "client/model/items/Gear.h"
#include "client/model/items/MagicOption.h"
#include "gamedata/table/Row.h"

struct Equip_NormalAttackTable;
struct Item_AccessoryTable;
struct Item_EquipTable;
struct Item_InfoTable;
struct Item_NormalTable;
struct Pet_InfoTable;
struct Polymorph_InfoTable;

enum class eInvenItemType : int32_t {
    None = 0,
    Equip = 1,  // accessories and crests too
    Item = 2,
    Unique = 4,
    Rune = 8,
    Pet = 12,
    Polymorph = 24,
    ExpPer = 25,  // rewards
    GuildExp = 26,
    DungeonTime = 27,
    ExpPvp = 28,
    Piece = 29,
};

// One entry of any list of items: something owned, by its serial; so many of what stacks, by its item id; or a line of
// a reward. It holds nothing of what it names, but finds it when asked.
class InvenSlotData {
public:
    eInvenItemType item_type = eInvenItemType::None;
    uint32_t tid = 0;
    uint64_t gsn = 0;
    uint64_t cnt = 0;
    uint32_t enchant = 0;
    uint32_t powerID = 0;
    double ExpPer = 0;  // of the current level
    uint32_t TimeValue = 0;
    double weight = 0;  // of one

    InvenSlotData() = default;
    InvenSlotData(eInvenItemType type, uint32_t tid, uint64_t cnt, uint64_t gsn = 0, uint32_t enchant = 0,
                  uint32_t powerID = 0);
    // With the type that the item's row tells; empty without one.
    explicit InvenSlotData(uint32_t tid, uint64_t cnt, uint64_t gsn = 0, uint32_t enchant = 0, uint32_t powerID = 0);
    // A line of a reward: experience in thousandths of a percent or as an amount, or a dungeon with its time.
    static InvenSlotData Reward(eInvenItemType type, uint32_t value1, uint64_t value2);

    InvenSlotData CopyData() const { return {item_type, tid, cnt, gsn, enchant}; }
    bool SameCheck(const InvenSlotData& other) const {
        return item_type == other.item_type && tid == other.tid && gsn == other.gsn;
    }
    void UpdateData(eInvenItemType type, uint32_t tid, uint64_t cnt, uint64_t gsn, uint32_t enchant, uint32_t powerID);
    void WeightUpdate();
    double GetTotalWeight() const { return weight * double(cnt); }

    const Item_InfoTable* GetItemTableData() const;
    const Item_NormalTable* GetItem_NormalTableData() const;
    const Item_EquipTable* GetEquipTableData() const;
    const Item_AccessoryTable* GetAccessoryItemTableData() const;
    const Pet_InfoTable* GetPetItemTableData() const;
    const Polymorph_InfoTable* GetPolymorphItemTableData() const;
    const Equip_NormalAttackTable* GetEquipNormalAttackTable() const;

    // 0 without a row.
    uint32_t GetItemCategory() const;
    uint32_t GetItemType() const;
    uint32_t GetItemKind() const;
    uint32_t GetItemGrade() const;
    uint32_t GetInventorySortOrder() const;
    uint32_t GetEquipSlotType() const;
    bool GetQuickSlotUse() const;
    gamedata::List<uint8_t> GetItemUseLevels() const;

    // What is owned under the serial, or null.
    NetData::EquipmentData* GetEquipmentData() const { return NetData::GetEquipmentInfo(gsn); }
    NetData::AccessoryInfoData* GetAccessoryData() const { return NetData::GetAccessoryInfo(gsn); }
    NetData::PetData* GetPetData() const { return NetData::GetPetData(gsn); }
    NetData::PolymorphData* GetPolymorphData() const { return NetData::GetPolymorphData(gsn); }

    uint32_t starGrade() const;
    MagicOptions optionList() const;  // empty places included
    bool isUsable() const;            // what a preset wears can't be used up
};

namespace NetData {
MagicOptions GetMagicOptions(const EquipmentData& item);
}
