#pragma once
#include <cstdint>
#include <vector>

#include "platform/scene/Routine.h"

namespace Collections {

// Gives away what fits, place after place, and sums up what came of it. It touches no panel.
platform::Routine RegisterAll(std::vector<uint32_t> collections);
bool IsRegisteringAll();  // single answers keep silent meanwhile

}  // namespace Collections
