#pragma once
#include <memory>
#include <string>
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct ItemCollection_InfoTable;
struct ItemCollection_MaterialTable;
struct Skill_AbilityOptionTable;

// One place of a collection: the item that it takes.
struct ItemCollectionItemIconData {
    uint32_t collectionId = 0;
    int32_t categoryNum = -1;
    uint32_t slotId = 0;  // counted from 1, as the server does
    uint32_t ItemType = 0;
    uint32_t conditionItemID = 0;
    std::vector<uint32_t> subConditionItemID;  // items that do as well
    uint32_t enchantCondition = 0;             // the exact grade
    bool isRegiste = false;
};

struct ItemCollectionSlotData {
    uint32_t tid = 0;
    uint8_t collectionGrade = 0;
    int32_t tapIdx = -1;  // its category's place among the tabs
    int32_t categoryNum = -1;
    uint32_t serverApplyGroup = 0;
    std::vector<std::shared_ptr<ItemCollectionItemIconData>> itemIconData;
    std::string collectionName;
    std::string expireTime;          // "0": never
    std::string collectionDeadline;  // to show; empty without one
    int32_t totalAmount = 0;
    int32_t registerAmount = 0;
    std::vector<uint32_t> listItemTID;  // every item that fits somewhere
    std::vector<const Skill_AbilityOptionTable*> collectionOptionList;
    int64_t collectionCombatPower = 0;

    bool IsComplete() const { return registerAmount == totalAmount; }
    bool IsOver() const;  // its time has run out since the list was made
};

namespace GameCoreGroupLowData {

const ItemCollection_InfoTable* GetItemCollectionInfoByTid(uint32_t tid);
std::string_view GetItemCollectionCategoryNameByTid(uint32_t tid);
const ItemCollection_MaterialTable* GetItemCollectionMaterialByTid(uint32_t tid);
Rows<ItemCollection_MaterialTable> GetItemCollectionMaterialByGroup(uint32_t materialGroup);

// The collections that this player can see now, one list a category, in the order of the tabs. Everybody shares them;
// InitItemCollectionData makes them anew.
using ItemCollections = std::vector<std::vector<std::shared_ptr<ItemCollectionSlotData>>>;
const ItemCollections& InitItemCollectionData();
const ItemCollections& GetDicItemCollectionSlotData();
std::shared_ptr<ItemCollectionSlotData> GetItemCollectionSlotDataByTid(uint32_t tid);
// The collections that take an item, but for those that were named as complete.
const std::vector<uint32_t>& GetItemCollectionTidsByItemTid(uint32_t itemTid);
void CompleteCollectionTid(uint32_t tid);

}  // namespace GameCoreGroupLowData
