#pragma once
#include <vector>

#include "practice/game/Player.h"
#include "protocol/record_guild.h"
#include "protocol/record_item.h"

namespace practice {

// Saved places, of a character or of its guild. The client says in which slot, the server where that is. A client that
// missed an answer asks again: it gets what it wants, and learns how things stand.
class SavedPlaces {
public:
    using Place = razevazurov_urediv::MemoryPositionInfo;
    using List = std::vector<protocol::Shared<Place>>;
    struct Limits {  // rows of the configuration
        uint32_t slots, costItem, costCount;
    };
    SavedPlaces(List& places, const Limits& limits) : places(places), limits(limits) {}

    protocol::Shared<Place> Add(Player& player, uint32_t slot, std::string_view title);  // where the player stands
    void Remove(uint32_t slot);
    void Swap(uint32_t slot, uint32_t other);
    protocol::Shared<Place> Rename(uint32_t slot, std::string_view title);
    protocol::Shared<Place> Now(uint32_t slot) const;  // without a stage it is free
    protocol::Shared<razevazurov_urediv::TeleportResultInfo> Return(Player& player, uint32_t slot) const;

private:
    Place* Find(uint32_t slot) const;
    Place& Kept(uint32_t slot) const;  // or a refusal
    List& places;
    const Limits limits;
};

}  // namespace practice
