#pragma once
#include "platform/base/Bound.h"
#include "platform/base/Port.h"

// What the way from the login server into the world asks of those who stand above, each under the name that it has
// there.
namespace ports {

using platform::Port;

}  // namespace ports
