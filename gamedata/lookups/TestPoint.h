#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct TestPointEXPTable;
struct TestPointOptionGachaTable;

namespace GameCoreGroupLowData {

const TestPointEXPTable* GetTestPointEXPTableByLevel(uint32_t level);
const TestPointOptionGachaTable* GetTestPointOptionGachaTable(uint32_t tid);
// Draws up to three options, each by its rate, without those that are given.
std::vector<const TestPointOptionGachaTable*> TestPointOptionGachaTables(const std::vector<uint32_t>& listNotOptionTid);

}  // namespace GameCoreGroupLowData
