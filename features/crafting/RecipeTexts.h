#pragma once
#include <cstdint>
#include <string>

struct MakeItem_InfoTable;

namespace Crafting {

std::string NameOf(uint32_t item, uint32_t enchantGrade);  // "Militia Sword +3"
int GradeOf(uint32_t item);                                // for its colour
std::string LevelsOf(const MakeItem_InfoTable& recipe);    // "From level 5"; empty for all
// A line each: how many are left for now, until when it can be made and by whom, and that it may fail.
std::string LimitsOf(const MakeItem_InfoTable& recipe);

}  // namespace Crafting
