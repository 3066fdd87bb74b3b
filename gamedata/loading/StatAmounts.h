#pragma once
#include <string>
#include <vector>

namespace gamedata {

// Where a loaded row gives so little of a stat that players read 0, a line for each. In schema/tables.tsv the amounts
// stand behind the column that names the stat.
std::vector<std::string> InvisibleStats();

}  // namespace gamedata
