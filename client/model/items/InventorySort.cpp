/*
 * Holds four item orders in memory, three for the inventory's menus and one for storage, and
 * stores them under keys that contain the character's id. Init loads the stored order or, when
 * there is none, builds one from the sort rules; after that, additions go to the end. A change
 * only sets a flag, and a hook late in the frame writes the orders that have it. Logout has to run
 * while the character's id is still set, or changes not yet written are lost. SortBy applies such
 * an order to a list.
 */
#include "client/model/items/InventorySort.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/SortRules.h"
#include "core/PlayerPrefsData.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/FrameLoop.h"

namespace {

// For character 77, "StorageSortList_" becomes "StorageSortList_77" before it is made into a key;
// without a character the bare name is used.
std::string KeyOf(const char* name) {
    const uint64_t cuid = NetData::GetCharInfoCuid();
    return PlayerPrefsData::MakePrefebsKeyword(name + (cuid ? std::to_string(cuid) : std::string()));
}

// One order. It outlives the model and is none until a character has logged in.
class SortOrder {
public:
    SortOrder(const char* name, InventorySortList (*build)()) : name(name), build(build) {}

    void Init() {
        if (!Load()) Sort();
    }
    bool Load() {
        InventorySortList stored;
        if (!NetData::GetCharInfoCuid() || !PlayerPrefsData::GetPrefabUtilityData(KeyOf(name), stored)) return false;
        Take(std::move(stored));
        // Take marks the order as changed, but what was just loaded needs no writing back.
        isChanged = false;
        return true;
    }
    void Sort() { Take(build()); }
    const InventorySortList& Get() {
        // Covers a read before Init. With no character or nothing stored the list stays empty, and
        // the next call tries again.
        if (!isHeld) Load();
        return entries;
    }
    // Saves first, since clearing would empty what is to be written. Afterwards nothing is held,
    // so additions are ignored until the next Load or Sort.
    void Drop() {
        Save();
        entries.clear();
        places.Clear();
        isHeld = isChanged = false;
    }

    // An item already listed keeps its place. While no order is held nothing is recorded, as Load
    // or Sort will replace the list anyway.
    void Add(const InventorySortData& item) {
        if (!isHeld || !places.Add(Identity(item), true)) return;
        entries.push_back(item);
        isChanged = true;
    }
    void Remove(const InventorySortData& item) {
        if (!isHeld || !places.Contains(Identity(item))) return;
        // Compares id and serial, whereas Identity drops the id of a thing with a serial: a known
        // serial given with another id removes nothing.
        auto found = std::ranges::find(entries, item);
        if (found == entries.end()) return;
        entries.erase(found);
        places.Remove(Identity(item));
        isChanged = true;
    }

    // After all of a frame's changes.
    void Save() {
        if (!isChanged || !NetData::GetCharInfoCuid()) return;
        PlayerPrefsData::SetPrefabUtilityData(KeyOf(name), entries);
        isChanged = false;
    }

private:
    // A serial is enough to tell things apart: item 3 with serial 100 becomes {100, 0}, a stack of
    // item 1 becomes {0, 1}.
    static std::pair<uint64_t, uint32_t> Identity(const InventorySortData& item) {
        return {item.gsn, item.gsn ? 0 : item.tid};
    }
    // Rebuilds `places` together with the entries; Add and Remove need both to name the same
    // things.
    void Take(InventorySortList list) {
        entries = std::move(list);
        places.Clear();
        for (const auto& entry : entries) places.Add(Identity(entry), true);
        isHeld = isChanged = true;
    }

    const char* name;
    InventorySortList (*build)();
    InventorySortList entries;
    platform::OrderedMap<std::pair<uint64_t, uint32_t>, bool> places;
    bool isHeld = false, isChanged = false;
};

// Indexed by eInvenMenuType, so the rows must stand in its order: Normal, Rune, Piece.
SortOrder inventory[] = {{"inventoryItemSortList_", SortRules::NormalItems},
                         {"runeInventoryItemSortList_", SortRules::Runes},
                         {"pieceInventoryItemSortList_", SortRules::Pieces}};
SortOrder storage{"StorageSortList_", SortRules::StoredItems};

// Defined after the orders it uses, and so constructed after them and destroyed before them.
platform::FrameHook save{platform::Phase::Late, "InventorySort", [] {
                             for (SortOrder& order : inventory) order.Save();
                             storage.Save();
                         }};

}  // namespace

void SortBy(const InventorySortList& order, std::vector<InvenSlotData>& list) {
    platform::OrderedMap<std::pair<uint32_t, uint64_t>, size_t> places;
    for (const auto& entry : order) places.Add({entry.tid, entry.gsn}, places.Count());
    std::vector<std::pair<size_t, InvenSlotData>> placed;
    placed.reserve(list.size());
    // The largest size_t stands for "not in the order" and sorts behind every real place.
    for (auto& item : list) placed.emplace_back(places.Get({item.tid, item.gsn}, ~size_t(0)), item);
    std::ranges::stable_sort(placed, {}, &std::pair<size_t, InvenSlotData>::first);
    std::ranges::transform(placed, list.begin(), &std::pair<size_t, InvenSlotData>::second);
}

void NetData::InventorySortDataSet::InitInvenSortDataSet() {
    // Without a character, Init could load nothing and would hold a freshly sorted order instead.
    if (!GetCharInfoCuid()) return;
    for (SortOrder& order : inventory) order.Init();
}
void NetData::InventorySortDataSet::NewSort(eInvenMenuType menu) { inventory[int(menu)].Sort(); }
const InventorySortList& NetData::InventorySortDataSet::GetSortData(eInvenMenuType menu) {
    return inventory[int(menu)].Get();
}
void NetData::InventorySortDataSet::CharLogout() {
    for (SortOrder& order : inventory) order.Drop();
}

void NetData::StorageSortDataSet::InitStorageSortDataSet() {
    if (GetCharInfoCuid()) storage.Init();
}
void NetData::StorageSortDataSet::TotalNewSort() { storage.Sort(); }
const InventorySortList& NetData::StorageSortDataSet::GetSortData() { return storage.Get(); }
void NetData::StorageSortDataSet::CharLogout() { storage.Drop(); }

std::vector<uint32_t> NetData::StorageDataSet::GetAutoRegistData() {
    std::vector<uint32_t> rows;
    PlayerPrefsData::GetPrefabUtilityData(KeyOf("StorageAutoRegistListNew_"), rows);
    return rows;
}
// Written at once, without the frame hook. The given rows replace the stored ones, so to add a row
// the caller passes the old ones too.
void NetData::StorageDataSet::AddAutoKeepTid(const std::vector<uint32_t>& rows) {
    PlayerPrefsData::SetPrefabUtilityData(KeyOf("StorageAutoRegistListNew_"), rows);
}

// Runes too: their own order changes only when the player sorts.
void NetData::AddSortItem(uint32_t tid, uint64_t gsn) { inventory[0].Add({tid, gsn}); }
void NetData::RemoveSortItem(uint32_t tid, uint64_t gsn) { inventory[0].Remove({tid, gsn}); }
void NetData::AddStorageSortItem(uint32_t tid, uint64_t gsn) { storage.Add({tid, gsn}); }
void NetData::RemoveStorageSortItem(uint32_t tid, uint64_t gsn) { storage.Remove({tid, gsn}); }
