#include "platform/base/Ref.h"

namespace platform {

namespace {
std::vector<uint32_t>& FreeSlots() {
    static std::vector<uint32_t> slots;
    return slots;
}
}  // namespace

Entity::Entity() {
    auto& free = FreeSlots();
    if (free.empty()) {
        slot = uint32_t(generations.size());
        generations.push_back(1);
    } else {
        slot = free.back();
        free.pop_back();
    }
    generation = generations[slot];
}

Entity::~Entity() { Forget(); }

void Entity::Forget() {
    if (generations[slot] != generation) return;
    // A slot whose generations have run out is never used again.
    if (++generations[slot] != 0) FreeSlots().push_back(slot);
}

}  // namespace platform
