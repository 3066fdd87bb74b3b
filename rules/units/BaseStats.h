#pragma once
#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

struct CharacterTable;

// Points that a new level brings, and what they do. The four base stats stand in the order STR, DEX, INT, CON.
namespace BaseStats {

using Points = std::array<int32_t, 4>;

// How far a class lets each of them go, beyond what it begins with.
Points RoomOf(const CharacterTable& row);
bool MaySpend(const CharacterTable& row, const Points& spent, const Points& more, uint32_t left);

// What a base stat does for others at that value.
struct Effect {
    uint32_t stat = 0;  // of the totals
    int32_t value = 0;
};
std::vector<Effect> EffectsOf(uint32_t classType, int baseStat, int32_t value);
std::string_view NameOf(uint32_t classType, int baseStat);  // its text key

}  // namespace BaseStats
