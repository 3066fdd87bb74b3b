/*
 * Answers questions about levels, tendency and weight penalties from table rows. The level sums
 * and maxima walk over the whole LevelTable, so they don't depend on the order of its rows. The
 * tendency type comes from the same range search as the tendency row, and the two ends of the
 * scale share EndOfScale. Weight grades depend on an index sorted by falling threshold.
 */
#include "gamedata/lookups/Level.h"

#include "gamedata/rows/LevelGetStatTable.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/TendencyTable.h"
#include "gamedata/rows/WeightPenaltyTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

// The first row of the highest grade of that type.
static const TendencyTable* EndOfScale(TendencyType type) {
    const TendencyTable* end = nullptr;
    // Strictly greater keeps the earlier of two rows with an equal grade: grades 1, 2, 2 give the
    // second row.
    for (auto row : Group<&TendencyTable::TendencyType>(type))
        if (!end || row->TendancyGrade > end->TendancyGrade) end = row;
    return end;
}

// The falling order matters, as GetWeightPenaltyGradeByWeightPer stops at the first threshold it
// reaches.
static const Index<WeightPenaltyTable> heaviestFirst{[](auto&) { return true; },
                                                     [](auto& a, auto& b) { return a.WeightPer > b.WeightPer; }};

namespace GameCoreGroupLowData {

uint32_t GetLevelByTotalExp(uint64_t totalExp) {
    // Stays 0 when the table is empty or no row is reached yet.
    uint32_t level = 0;
    for (auto row : All<LevelTable>())
        if (row->TotalExp <= totalExp) level = std::max(level, row->Level);
    return level;
}
uint32_t GetLevelByTotalStatPoint(uint32_t level) {
    uint32_t points = 0;
    // The row of the level itself counts too: with 2 points at level 1 and 3 at level 2, level 2
    // gives 5.
    for (auto row : All<LevelTable>())
        if (row->Level <= level) points += row->GetStatPoint;
    return points;
}
const LevelTable* GetLevelByLevel(uint32_t level) { return First<&LevelTable::Level>(level); }
Rows<LevelTable> GetLevelList() { return All<LevelTable>(); }
Rows<LevelGetStatTable> GetLevelGetStatList() { return All<LevelGetStatTable>(); }

const TendencyTable* GetTendencyByCurTendencyPoint(int32_t tendencyPoint) {
    // Both bounds belong to the range. Null when the point lies in none.
    for (auto row : All<TendencyTable>())
        if (row->MinTendencyPoint <= tendencyPoint && tendencyPoint <= row->MaxTendencyPoint) return row;
    return nullptr;
}
TendencyType GetTendencyTypeByCurTendencyPoint(int32_t tendencyPoint) {
    auto row = GetTendencyByCurTendencyPoint(tendencyPoint);
    return row ? TendencyType(row->TendencyType) : TendencyType::None;
}
Rows<TendencyTable> GetTendencyList() { return All<TendencyTable>(); }
int32_t GetLowfulMaxTendencyPoint() {
    auto end = EndOfScale(TendencyType::LAWFUL);
    return end ? end->MaxTendencyPoint : 0;
}
int32_t GetChaoticMinTendencyPoint() {
    auto end = EndOfScale(TendencyType::CHAOTIC);
    return end ? end->MinTendencyPoint : 0;
}

uint8_t GetWeightPenaltyGradeByWeightPer(double weightPer) {
    if (weightPer <= 0) return 0;
    // WeightPer holds ten-thousandths of a percent, so 500000 is reached at 50.0. The division is
    // done in float and only then widened for the comparison.
    for (auto row : heaviestFirst())
        if (weightPer >= double(float(row->WeightPer) / 10000.0f)) return row->WeightPenaltyGrade;
    return 0;
}

}  // namespace GameCoreGroupLowData
