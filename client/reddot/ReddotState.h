#pragma once
#include "client/reddot/ReddotTypes.h"
#include "core/EventListner.h"

// Where dots stand now.
namespace ports {
// Whether the contents carry that value; 0 asks for any. Sub values are kept apart.
inline platform::Port<bool(eReddotContentsType, uint64_t value, bool isSub)> HasReddotValue{"HasReddotValue"};
}

namespace events {
// The dots of these contents were looked at again.
inline const Event<eReddotContentsType> ReddotUpdate{"ReddotUpdate"};
}  // namespace events
