#pragma once
#include <cstdint>
#include <vector>

#include "core/EventListner.h"

// Polymorphs and pets that using an item has brought. They are stored already; this is for those who show it.
struct SummonedCreature {
    bool isPolymorph = false;  // otherwise a pet
    uint64_t gsn = 0;
    uint32_t tid = 0, grade = 0;
};

namespace events {
inline const Event<uint32_t, std::vector<SummonedCreature>> GachaEventStart{"GachaEventStart"};  // the item
inline const Event<> GachaEventRefresh{"GachaEventRefresh"};
inline const Event<> GachaEventEnd{"GachaEventEnd"};  // the show is over, and the world is back
}  // namespace events
