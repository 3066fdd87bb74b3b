#pragma once
#include <algorithm>

#include "practice/game/Giving.h"
#include "rules/items/Price.h"

// What every way of improving things does.
namespace practice {

constexpr uint32_t kAlways = 1'000'000;  // the whole of a rate
bool Happens(uint32_t rate);
// One of them by its rate; none when the lists are empty.
uint32_t DrawIndex(std::span<const uint32_t> rates);

// Refuses what can't be paid before it takes anything. `Spent` fills in how much each thing cost, `Left` what is left.
void RequirePrice(const Character& character, const Price& price);
template <class List>
void Spent(Owner from, const Price& price, List& items) {
    RequirePrice(from.character, price);
    for (const Cost& cost : price) {
        if (!cost.count) continue;
        TakeStack(from, cost.tid, cost.count);
        auto& item = protocol::Add(items);
        item.Tid = cost.tid;
        item.Cnt = cost.count;
    }
}
template <class List>
void Left(Owner from, const Price& price, List& items) {
    RequirePrice(from.character, price);
    for (const Cost& cost : price)
        if (cost.count) items.push_back(TakeStack(from, cost.tid, cost.count));
}

// Also what is worn or locked: it was destroyed, or made something else of.
template <class T>
void Destroy(Owner from, std::vector<Shared<T>>& records, uint64_t gsn) {
    std::erase_if(records, [=](const Shared<T>& record) { return record->Gsn == gsn; });
    if (from.State().Preset)
        std::erase_if(from.State().Preset->Equips, [=](const auto& worn) { return worn->Gsn == gsn; });
}

// Draws a thing's sub-options anew, but for those that are locked. They wait beside the old ones.
template <class T>
void DrawAnew(T& thing, const std::vector<uint32_t>& locked, gamedata::List<uint32_t> groups) {
    thing.SmeltOptions.clear();
    for (const auto& option : thing.Options) {
        auto& drawn = protocol::Add(thing.SmeltOptions);
        drawn = *option;
        if (option->SubOpitonId && std::ranges::find(locked, option->Index) == locked.end())
            DrawOption(drawn, option->Index, groups);
    }
}
template <class T>
void TakeDrawn(T& thing) {
    Require(!thing.SmeltOptions.empty(), eServerErrorCode::Smelt_ResultNotFound);
    thing.Options = std::exchange(thing.SmeltOptions, {});
}

}  // namespace practice
