/*
 * Offers one port, shared by the whole program, that yields a DateTime when called.
 */
#pragma once
#include "platform/base/Port.h"
#include "platform/time/DateTime.h"

namespace ports {

inline platform::Port<platform::DateTime()> ServerNow{"ServerNow"};

}  // namespace ports
