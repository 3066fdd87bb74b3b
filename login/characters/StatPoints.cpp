/*
 * Keeps a new character's stat points in balance: what a stat gains is taken from left, and what
 * it gives back returns there.
 */
#include "login/characters/StatPoints.h"

#include "gamedata/rows/CharacterTable.h"

StatPoints StatPoints::Own(const CharacterTable& row) {
    StatPoints points;
    points.left = row.UserSettingGetStatPoint;
    // The order has to be that of the Stat enum, here and in extra below.
    points.base = points.value = {row.STR, row.INT, row.DEX, row.CON};
    return points;
}

StatPoints StatPoints::Recommended(const CharacterTable& row) {
    StatPoints points = Own(row);
    const int extra[] = {row.AddSTR, row.AddINT, row.AddDEX, row.AddCON};
    for (size_t stat = 0; stat < kStats; ++stat) {
        points.value[stat] += extra[stat];
        // With 10 points and extras of 4, 3, 2 and 1, left ends at 0.
        points.left -= extra[stat];
    }
    return points;
}

bool StatPoints::Plus(int stat) {
    if (left < 1 || value[size_t(stat)] >= kMost) return false;
    ++value[size_t(stat)];
    --left;
    return true;
}

bool StatPoints::Minus(int stat) {
    if (!CanMinus(stat)) return false;
    --value[size_t(stat)];
    ++left;
    return true;
}
