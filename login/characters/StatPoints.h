#pragma once
#include <array>
#include <cstddef>
#include <cstdint>

struct CharacterTable;

// The points of a character in the making: what its class starts with, and what is spent on top.
struct StatPoints {
    enum Stat : int { STR, INT, DEX, CON, kStats };
    static constexpr int kMost = 60;  // of one stat

    static StatPoints Recommended(const CharacterTable& row);
    static StatPoints Own(const CharacterTable& row);  // all are still to be spent

    // Answer whether a point went there, or came back.
    bool Plus(int stat);
    bool Minus(int stat);
    bool CanMinus(int stat) const { return value[std::size_t(stat)] > base[std::size_t(stat)]; }
    int Extra(int stat) const { return value[std::size_t(stat)] - base[std::size_t(stat)]; }

    int left = 0;
    std::array<int, kStats> base{}, value{};
};
