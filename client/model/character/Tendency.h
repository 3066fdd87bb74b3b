#pragma once
#include "core/EventListner.h"

namespace events {
inline const Event<int32_t> UpdateTendency{"UpdateTendency"};  // the main player's points
}
