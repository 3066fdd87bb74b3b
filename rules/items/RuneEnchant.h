#pragma once
#include "rules/items/Price.h"

struct Rune_EnchantTable;

// The next step of a rune.
namespace ItemHelper {

const Rune_EnchantTable* GetRuneEnchantStep(uint32_t runeTid, uint32_t enchantGrade);  // null at its highest grade
// What one attempt costs: the material, if there is one, then the main cost. Empty when there is no next step.
Price GetRuneEnchantPrice(uint32_t runeTid, uint32_t enchantGrade);

}  // namespace ItemHelper
