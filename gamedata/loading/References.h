#pragma once
#include <string>
#include <vector>

namespace gamedata {

// Where a loaded row names something that isn't there, a line for each. What the columns name stands in
// schema/tables.tsv.
std::vector<std::string> BrokenReferences();

}  // namespace gamedata
