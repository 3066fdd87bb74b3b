#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"

// The orders in which the player sees items, kept on the device for each character: what is new comes last until the
// player sorts again.
struct InventorySortData {
    uint32_t tid = 0;
    uint64_t gsn = 0;  // 0 for what stacks

    static constexpr const char* kStoredAs = "InventorySortData";
    void Stored(auto&& member) {
        member("tid", tid);
        member("gsn", gsn);
    }
    bool operator==(const InventorySortData&) const = default;
};
using InventorySortList = std::vector<InventorySortData>;

enum class eInvenMenuType : int32_t { Normal, Rune, Piece };

// Brings a list into an order. What isn't in it comes last, as it stood.
void SortBy(const InventorySortList& order, std::vector<InvenSlotData>& list);

namespace NetData {

namespace InventorySortDataSet {
void InitInvenSortDataSet();  // takes what is stored, or sorts
void NewSort(eInvenMenuType menu);
const InventorySortList& GetSortData(eInvenMenuType menu);
inline const InventorySortList& GetPieceSortData() { return GetSortData(eInvenMenuType::Piece); }
void CharLogout();
}  // namespace InventorySortDataSet

namespace StorageSortDataSet {
void InitStorageSortDataSet();
void TotalNewSort();
const InventorySortList& GetSortData();
void CharLogout();
}  // namespace StorageSortDataSet

// The rows of the Storage table whose items the player keeps there.
namespace StorageDataSet {
std::vector<uint32_t> GetAutoRegistData();
void AddAutoKeepTid(const std::vector<uint32_t>& rows);  // all of them
}  // namespace StorageDataSet

void AddSortItem(uint32_t tid, uint64_t gsn);
void RemoveSortItem(uint32_t tid, uint64_t gsn);
void AddStorageSortItem(uint32_t tid, uint64_t gsn);
void RemoveStorageSortItem(uint32_t tid, uint64_t gsn);

}  // namespace NetData
