/*
 * Finds test point rows by level or TID, and draws a few random options from those that the caller
 * doesn't rule out.
 */
#include "gamedata/lookups/TestPoint.h"

#include <random>

#include "gamedata/rows/TestPointEXPTable.h"
#include "gamedata/rows/TestPointOptionGachaTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const TestPointEXPTable* GetTestPointEXPTableByLevel(uint32_t level) { return Find<TestPointEXPTable>(level); }
const TestPointOptionGachaTable* GetTestPointOptionGachaTable(uint32_t tid) {
    return Find<TestPointOptionGachaTable>(tid);
}
std::vector<const TestPointOptionGachaTable*> TestPointOptionGachaTables(
    const std::vector<uint32_t>& listNotOptionTid) {
    // Seeded once and then carried on from call to call. Its state is shared, so calls from
    // several threads must take turns.
    static std::mt19937 random{std::random_device{}()};
    auto candidates = Select(All<TestPointOptionGachaTable>(), [&](auto& row) {
        return std::find(listNotOptionTid.begin(), listNotOptionTid.end(), row.TID) == listNotOptionTid.end();
    });
    uint64_t total = 0;
    for (auto row : candidates) total += row->Rate;
    std::vector<const TestPointOptionGachaTable*> drawn;
    while (drawn.size() < 3 && !candidates.empty()) {
        // With a total of 0, total - 1 would wrap around, so the range is then just 0.
        const uint64_t goal = std::uniform_int_distribution<uint64_t>(0, total ? total - 1 : 0)(random);
        uint64_t sum = 0;
        auto at = candidates.begin();
        while ((sum += (*at)->Rate) < goal) ++at;
        // The drawn row leaves both the total and the list, so the two stay in step and no option
        // comes twice.
        total -= (*at)->Rate;
        drawn.push_back(*at);
        candidates.erase(at);
    }
    return drawn;
}

}  // namespace GameCoreGroupLowData
