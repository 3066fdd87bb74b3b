#pragma once
#include <vector>

#include "rules/items/BagItems.h"

// The thing as it lies in the bag now, whichever of the bag's tabs is open.
std::optional<InvenSlotData> InBag(const InvenSlotData& item, BagFilter::Possible possible);

// Things that were chosen for something, so many of each, and never more than there are.
class Picked {
public:
    static constexpr uint64_t kAll = ~uint64_t(0);

    explicit Picked(size_t most) : most(most) {}
    const std::vector<InvenSlotData>& Items() const { return items; }
    const InvenSlotData* Find(const InvenSlotData& item) const;
    bool IsFull() const { return items.size() >= most; }
    bool IsEmpty() const { return items.empty(); }

    // Of the thing as it is owned. False when there is no place for another one.
    bool Add(const InvenSlotData& owned, uint64_t count);
    void Remove(const InvenSlotData& item);
    void Clear() { items.clear(); }
    // What is gone since then, or has become less, is no longer chosen.
    void KeepOnly(const std::vector<InvenSlotData>& owned);
    void KeepOnlyInBag(BagFilter::Possible possible);
    double Weight() const;

private:
    std::vector<InvenSlotData> items;
    size_t most;
};
