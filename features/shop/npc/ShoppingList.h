#pragma once
#include <cstdint>
#include <vector>

#include "rules/Refusal.h"

struct Shop_InfoTable;

// What the player is about to buy in a village's shop. Nothing comes onto it that he couldn't carry or pay.
class ShoppingList {
public:
    static constexpr size_t kMost = 20;

    struct Entry {
        const Shop_InfoTable* product = nullptr;
        uint32_t count = 0;
        uint32_t itemTid = 0;    // what it brings
        uint64_t itemCount = 0;  // of one
        double weight = 0;       // of one
    };

    // Gear takes a place for each piece. The bag may become so full of what it can carry, from 0 to 1.
    Refusal Add(const Shop_InfoTable& product, uint32_t count, double fullness = 1);
    // As many as keep the bag below that, and can be paid.
    uint32_t MostThatFit(const Shop_InfoTable& product, uint32_t wanted, double fullness) const;
    void Remove(size_t at) { entries.erase(entries.begin() + std::ptrdiff_t(at)); }
    void Clear() { entries.clear(); }

    const std::vector<Entry>& Entries() const { return entries; }
    uint64_t Price() const;
    double Weight() const;

private:
    std::vector<Entry> entries;
};
