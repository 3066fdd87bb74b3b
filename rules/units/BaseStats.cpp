/*
 * Works out how points may be spent on base stats and what they bring. MaySpend holds a request
 * against the room that RoomOf computes from the class's row. EffectsOf and NameOf read the
 * distribution rows of a class type, whose BaseStatType counts from 1 while the index here counts
 * from 0.
 */
#include "rules/units/BaseStats.h"

#include <algorithm>
#include <numeric>

#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/StatDistributionInfoTable.h"

namespace BaseStats {

Points RoomOf(const CharacterTable& row) {
    return {row.LimitSTR - row.STR, row.LimitDEX - row.DEX, row.LimitINT - row.INT, row.LimitCON - row.CON};
}

bool MaySpend(const CharacterTable& row, const Points& spent, const Points& more, uint32_t left) {
    const Points room = RoomOf(row);
    int64_t sum = 0;
    for (size_t stat = 0; stat < more.size(); ++stat) {
        // The sum is taken in 64 bits so that large requests can't overflow. With 8 spent and room
        // for 10, 2 more pass and 3 don't.
        if (more[stat] < 0 || int64_t(spent[stat]) + more[stat] > room[stat]) return false;
        sum += more[stat];
    }
    return sum <= left;
}

std::vector<Effect> EffectsOf(uint32_t classType, int baseStat, int32_t value) {
    std::vector<Effect> effects;
    for (const StatDistributionInfoTable* row : GameCoreGroupLowData::GetStatDistributionInfosByClassType(classType)) {
        if (row->BaseStatType != uint32_t(baseStat) + 1) continue;
        // The division comes first and drops the rest, so only full steps count: a value of 7 with
        // coefficients 2 and 3 gives 7 / 2 * 3 = 9. A coefficient of 0 gives 0 instead of a
        // division by zero.
        const int32_t gain = row->BaseStatCoefficientValue ? value / int32_t(row->BaseStatCoefficientValue) *
                                                                 int32_t(row->SubstitutionStatCoefficientValue)
                                                           : 0;
        // Several rows may feed the same stat; their gains add up in one entry, in the order of
        // first appearance.
        const auto known = std::ranges::find(effects, row->SubstitutionStatType, &Effect::stat);
        if (known == effects.end())
            effects.push_back({row->SubstitutionStatType, gain});
        else
            known->value += gain;
    }
    return effects;
}

std::string_view NameOf(uint32_t classType, int baseStat) {
    for (const StatDistributionInfoTable* row : GameCoreGroupLowData::GetStatDistributionInfosByClassType(classType))
        if (row->BaseStatType == uint32_t(baseStat) + 1) return row->OutputMainStatName;
    return "";
}

}  // namespace BaseStats
