#pragma once
#include <cstdint>

// The player knows how many points a preset has left: no badge for them any more today.
void StampFreePoints(uint32_t preset);
