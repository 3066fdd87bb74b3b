/*
 * Builds the list of collections that the player can see and answers questions from it.
 * InitItemCollectionData empties the three shared containers, walks the table in tab order, drops
 * what is not offered or has no material, and files the rest by tab, by TID and by item. The
 * getters for that list only read these containers, so they find nothing before the first build.
 * CompleteCollectionTid changes the item map alone, until the next build fills it again.
 */
#include "gamedata/lookups/ItemCollection.h"

#include <algorithm>
#include <unordered_map>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/ItemCollection_InfoTable.h"
#include "gamedata/rows/ItemCollection_MaterialTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/base/Log.h"

using namespace gamedata;
using namespace GameCoreGroupLowData;

// Leaves out hidden rows and rows without a category, then sorts by category and, inside one, by
// CollectionSort. InitItemCollectionData depends on this order: it opens a tab whenever the
// category changes, so the rows of a category must be neighbours.
static const Index<ItemCollection_InfoTable> shown{
    [](auto& row) { return row.ItemCollectionHide != 1 && row.CategoryNum; },
    [](auto& a, auto& b) {
        return a.CategoryNum != b.CategoryNum ? a.CategoryNum < b.CategoryNum : a.CollectionSort < b.CollectionSort;
    }};

static ItemCollections collections;
// Holds the same objects as the tabs, so a change made through one is seen through the other.
static std::unordered_map<uint32_t, std::shared_ptr<ItemCollectionSlotData>> collectionsByTid;
static std::unordered_map<uint32_t, std::vector<uint32_t>> collectionsOfItem;

// Both conditions must hold: the row has no server group or is offered on this server, and its
// time is "0" or not over. "0" stands for no end and is tested before the text is read as a time.
static bool IsOffered(const ItemCollection_InfoTable& row) {
    return (!row.ServerApplyGroup || IsOfferedHere(row.ServerApplyGroup, NoServers::Nowhere)) &&
           (row.ExpireTime == "0" || IsNotOver(row.ExpireTime));
}

// listItemTID can name an item twice when it fits two places, but the map lists a collection only
// once per item.
static void AddItem(ItemCollectionSlotData& collection, uint32_t itemTid) {
    collection.listItemTID.push_back(itemTid);
    auto& tids = collectionsOfItem[itemTid];
    if (std::ranges::find(tids, collection.tid) == tids.end()) tids.push_back(collection.tid);
}

static void AddPlace(ItemCollectionSlotData& collection, const ItemCollection_MaterialTable& material,
                     uint32_t slotId) {
    auto item = GetItemInfoByTid(material.ConditionItemID);
    if (!item) return;
    auto place = std::make_shared<ItemCollectionItemIconData>();
    place->collectionId = collection.tid;
    place->categoryNum = collection.categoryNum;
    place->slotId = slotId;
    place->ItemType = uint32_t(item->ItemType);
    place->conditionItemID = material.ConditionItemID;
    place->enchantCondition = material.EnchantCondition;
    AddItem(collection, material.ConditionItemID);
    // 0 means no substitutes. Otherwise each row of that material group adds its item; the row's
    // own enchant condition and substitutes are not followed.
    if (material.SubstitutionMaterial)
        for (auto other : GetItemCollectionMaterialByGroup(material.SubstitutionMaterial)) {
            place->subConditionItemID.push_back(other->ConditionItemID);
            AddItem(collection, other->ConditionItemID);
        }
    // The move leaves the pointer empty, so this has to come last.
    collection.itemIconData.push_back(std::move(place));
}

// Fills the item map on the way, through AddPlace, but leaves tapIdx and the filing by TID to the
// caller.
static std::shared_ptr<ItemCollectionSlotData> Make(const ItemCollection_InfoTable& row) {
    auto collection = std::make_shared<ItemCollectionSlotData>();
    collection->tid = row.TID;
    collection->collectionGrade = row.CollectionGrade;
    collection->categoryNum = int32_t(row.CategoryNum);
    collection->serverApplyGroup = row.ServerApplyGroup;
    collection->collectionName = GetLocaleByTid(row.CollectionName);
    collection->expireTime = row.ExpireTime;
    if (row.ExPireTimeText != "0") collection->collectionDeadline = GetLocaleByTid(row.ExPireTimeText);
    // The same reward TID is looked up as an ability, for the options, and as a skill, for the
    // combat power. Either may be missing, which leaves an empty list or 0.
    if (auto ability = GetSkillAbilityByTid(row.CollectionRewardOption))
        for (uint32_t tid : ability->AbilityValue)
            if (auto option = GetSkillAbilityOptionByTid(tid)) collection->collectionOptionList.push_back(option);
    if (auto skill = GetSkillInfoByTid(row.CollectionRewardOption))
        collection->collectionCombatPower = skill->CombatPowerPoint;
    uint32_t slotId = 0;
    for (uint32_t tid : row.ConditioMaterialGroup) {
        // Counts before the lookup, so a missing material leaves a gap: "1;9;2" without a material
        // 9 gives the slots 1 and 3.
        ++slotId;
        if (auto material = GetItemCollectionMaterialByTid(tid)) {
            ++collection->totalAmount;
            AddPlace(*collection, *material, slotId);
        }
    }
    return collection;
}

// Worked out at each call, so the answer can change without a new build.
bool ItemCollectionSlotData::IsOver() const { return expireTime != "0" && !IsNotOver(expireTime); }

namespace GameCoreGroupLowData {

const ItemCollection_InfoTable* GetItemCollectionInfoByTid(uint32_t tid) { return Find<ItemCollection_InfoTable>(tid); }
// The view points at the row's own text; it is empty for an unknown TID.
std::string_view GetItemCollectionCategoryNameByTid(uint32_t tid) {
    auto row = GetItemCollectionInfoByTid(tid);
    return row ? row->CategoryName : std::string_view();
}
const ItemCollection_MaterialTable* GetItemCollectionMaterialByTid(uint32_t tid) {
    return Find<ItemCollection_MaterialTable>(tid);
}
Rows<ItemCollection_MaterialTable> GetItemCollectionMaterialByGroup(uint32_t materialGroup) {
    return Group<&ItemCollection_MaterialTable::MaterialGroup>(materialGroup);
}

// Collections handed out earlier stay alive through their shared pointers but no longer belong to
// the list. References to its inner lists end here.
const ItemCollections& InitItemCollectionData() {
    collections.clear();
    collectionsByTid.clear();
    collectionsOfItem.clear();
    const std::vector<uint32_t> bookmarks = ports::ItemCollectionBookmarks();
    for (auto row : shown()) {
        if (!IsOffered(*row)) {
            // Only a collection that is no longer offered loses its bookmark; one that is dropped
            // below for want of materials keeps it.
            if (std::ranges::find(bookmarks, row->TID) != bookmarks.end())
                ports::RemoveItemCollectionBookmark(row->TID);
            continue;
        }
        auto collection = Make(*row);
        // Without a material IsComplete would hold at once, 0 of 0. AddPlace has not run in this
        // case, so nothing is left behind in the item map.
        if (!collection->totalAmount) {
            platform::Log::Warning("GameData", "ItemCollection_Info, row {}: none of its materials exists", row->TID);
            continue;
        }
        // Reached only by collections that stay, so a category whose rows were all dropped gets no
        // tab, and no tab is ever empty when [0] is read.
        if (collections.empty() || collections.back()[0]->categoryNum != collection->categoryNum)
            collections.emplace_back();
        collection->tapIdx = int32_t(collections.size()) - 1;
        // Must precede the next line, which moves the pointer away.
        collectionsByTid[row->TID] = collection;
        collections.back().push_back(std::move(collection));
    }
    return collections;
}
const ItemCollections& GetDicItemCollectionSlotData() { return collections; }
std::shared_ptr<ItemCollectionSlotData> GetItemCollectionSlotDataByTid(uint32_t tid) {
    auto found = collectionsByTid.find(tid);
    return found == collectionsByTid.end() ? nullptr : found->second;
}
// The shared empty list allows a reference on a miss. Don't keep the result across
// CompleteCollectionTid or InitItemCollectionData, which can remove the entry.
const std::vector<uint32_t>& GetItemCollectionTidsByItemTid(uint32_t itemTid) {
    static const std::vector<uint32_t> none;
    auto found = collectionsOfItem.find(itemTid);
    return found == collectionsOfItem.end() ? none : found->second;
}
// The collection stays in its tab and can still be found by TID.
void CompleteCollectionTid(uint32_t tid) {
    for (auto& [item, tids] : collectionsOfItem) std::erase(tids, tid);
    // A second pass, because erasing entries inside the loop above would break its iteration.
    std::erase_if(collectionsOfItem, [](auto& entry) { return entry.second.empty(); });
}

}  // namespace GameCoreGroupLowData
