#pragma once
#include <cstdint>

// What can be made carries a dot until the player has looked at it today.
namespace Crafting {

void LookAt(uint32_t recipe);
void LookAtAll();  // that carry a dot

}  // namespace Crafting
