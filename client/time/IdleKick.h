#pragma once
#include "platform/base/Port.h"

// The check that ends the connection of a player who does nothing for too long.
namespace ports {
inline platform::Port<void()> StartObserving{"StartObserving"};
inline platform::Port<void()> StopObserving{"StopObserving"};
}  // namespace ports
