/*
 * Keeps a short list of chosen things, each with a count that is held to what is owned. Add and
 * Remove change it on a tap, while KeepOnly and KeepOnlyInBag fit it to what is left later on.
 */
#include "features/shop/storage/Picked.h"

#include <algorithm>

// Holds a reference, so the item must outlive the predicate and must not be moved while it is in
// use.
static auto Same(const InvenSlotData& item) {
    return [&item](const InvenSlotData& other) { return other.SameCheck(item); };
}

std::optional<InvenSlotData> InBag(const InvenSlotData& item, BagFilter::Possible possible) {
    const bool isRune = item.item_type == eInvenItemType::Rune;
    // Worn things are left out, so something put on after it was picked is no longer found.
    return ItemHelper::GetBagItem(
        {.menu = isRune ? eInvenMenuType::Rune : eInvenMenuType::Normal, .possible = possible, .withWorn = false},
        item.tid, item.gsn);
}

const InvenSlotData* Picked::Find(const InvenSlotData& item) const {
    const auto found = std::ranges::find_if(items, Same(item));
    return found == items.end() ? nullptr : &*found;
}

bool Picked::Add(const InvenSlotData& owned, uint64_t count) {
    if (const auto found = std::ranges::find_if(items, Same(owned)); found != items.end()) {
        // Adds only what is still missing, which also keeps kAll from overflowing: with 30 owned
        // and 25 chosen, 10 more become 5.
        found->cnt += std::min(count, owned.cnt - std::min(owned.cnt, found->cnt));
        return true;
    }
    if (IsFull()) return false;
    items.push_back(owned);
    items.back().cnt = std::min(count, owned.cnt);
    return true;
}

void Picked::Remove(const InvenSlotData& item) {
    const InvenSlotData which = item;  // it may be one of these
    std::erase_if(items, Same(which));
}

void Picked::KeepOnly(const std::vector<InvenSlotData>& owned) {
    std::erase_if(items, [&](InvenSlotData& item) {
        const auto now = std::ranges::find_if(owned, Same(item));
        // Lowered before the test for zero, so an entry whose stack is used up goes as well. Of 8
        // chosen with 5 left, 5 stay.
        if (now != owned.end()) item.cnt = std::min(item.cnt, now->cnt);
        return now == owned.end() || !item.cnt;
    });
}

void Picked::KeepOnlyInBag(BagFilter::Possible possible) {
    std::vector<InvenSlotData> owned;
    for (const InvenSlotData& item : items)
        if (auto now = InBag(item, possible)) owned.push_back(std::move(*now));
    KeepOnly(owned);
}

double Picked::Weight() const {
    double weight = 0;
    for (const InvenSlotData& item : items) weight += item.GetTotalWeight();
    return weight;
}
