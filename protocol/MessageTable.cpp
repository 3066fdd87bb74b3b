/*
 * Finds a message's name and payload class by its id, both through one search; an unknown id gives
 * an empty name or null.
 */
#include "protocol/MessageTable.h"

#include <algorithm>

#include "protocol/Registry.h"

namespace Vud {

static const protocol::MessageEntry* Find(MessageType id) {
    // The binary search relies on the entries being sorted by id.
    auto found = std::ranges::lower_bound(protocol::messageEntries, int32_t(id), {}, &protocol::MessageEntry::id);
    return found != protocol::messageEntries.end() && found->id == int32_t(id) ? &*found : nullptr;
}

std::string_view MessageTable::Lookup(MessageType id) {
    const auto* entry = Find(id);
    return entry ? entry->name : std::string_view();
}

const protocol::Class* MessageTable::GetType(MessageType id) {
    const auto* entry = Find(id);
    return entry ? entry->payload : nullptr;
}

}  // namespace Vud
