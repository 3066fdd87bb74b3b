/*
 * Keeps one listener table for each pair of event name and argument shape, shared by all Event
 * objects declared with that pair.
 */
#include "core/EventListner.h"

#include <map>
#include <string>
#include <typeindex>

namespace {

struct Known {
    std::unique_ptr<detail::EventTable> table;
    bool survivesReset;
};

auto& Tables() {
    // Made on first use, as Event objects may be built before main, and never deleted, so their
    // references stay valid.
    static auto& tables = *new std::map<std::pair<std::string, std::type_index>, Known>;
    return tables;
}

}  // namespace

detail::EventTable& detail::FindTable(const char* name, const std::type_info& shape, bool survivesReset,
                                      MakeTable make) {
    Known& known = Tables()[{name, shape}];
    // The first declaration decides survivesReset; later ones get the same table.
    if (!known.table) known = {std::unique_ptr<EventTable>(make()), survivesReset};
    return *known.table;
}

static platform::Listeners<>& Returning() {
    static auto& returning = *new platform::Listeners<>;
    return returning;
}

void EventListner::AfterReset(platform::Bound<void()> callback) { Returning().Add(std::move(callback)); }

void EventListner::Reset() {
    for (auto& [key, known] : Tables())
        if (!known.survivesReset) known.table->RemoveAll();
    // Comes after the removal, so that what the callbacks register stays.
    Returning().Tell("EventListner");
}
