/*
 * Works on a list of saved places in which a slot holds at most one, in no particular order. An
 * empty slot is met in three ways: Find gives null, Kept refuses the request, and Now makes up a
 * nameless place. The checks made with Require come before the list is changed, so a request they
 * refuse leaves it as it was.
 */
#include "practice/game/places/SavedPlaces.h"

#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Actor.h"
#include "practice/game/world/Travel.h"

using GameCoreGroupLowData::ConfigNumber;

namespace practice {

SavedPlaces::Place* SavedPlaces::Find(uint32_t slot) const {
    const auto found = std::ranges::find_if(places, [=](const auto& place) { return place->memory_slot == slot; });
    return found == places.end() ? nullptr : found->Get();
}
SavedPlaces::Place& SavedPlaces::Kept(uint32_t slot) const {
    Place* place = Find(slot);
    Require(place, eServerErrorCode::MemoryPos_NotMemoriedSlot);
    return *place;
}

static void Name(SavedPlaces::Place& place, std::string_view title) {
    // The length is counted in bytes, so 20 letters of three bytes each already fill it.
    Require(!title.empty() && title.size() <= 60, eServerErrorCode::MemoryPos_TitleLengthOver);
    place.place_name = title;
}

Shared<SavedPlaces::Place> SavedPlaces::Add(Player& player, uint32_t slot, std::string_view title) {
    const Actor* actor = ActorOf(player);
    Require(actor && !actor->IsDead(), eServerErrorCode::NotAlivePlayer);
    Require(slot < ConfigNumber(limits.slots), eServerErrorCode::MemoryPos_MemoriedSlot);
    auto place = protocol::New<Place>();
    // A bad title is refused here, before Remove, so that the place already in the slot isn't
    // lost.
    Name(*place, title);
    // Saving into a taken slot replaces what was there and keeps the slot to one place.
    Remove(slot);
    place->memory_slot = slot;
    place->stage_id = StageOf(player)->tid;
    place->position_x = actor->position.x;
    place->position_y = actor->position.y;
    place->position_z = actor->position.z;
    places.push_back(place);
    player.Remember();
    return place;
}

void SavedPlaces::Remove(uint32_t slot) {
    std::erase_if(places, [=](const auto& place) { return place->memory_slot == slot; });
}

void SavedPlaces::Swap(uint32_t slot, uint32_t other) {
    Require(other < ConfigNumber(limits.slots), eServerErrorCode::MemoryPos_NotMemoriedSlot);
    // Both are looked up before either number changes. Otherwise the second search could find the
    // place just moved.
    Place *place = Find(slot), *there = Find(other);
    // An empty first slot is no error. When a move is asked for again because its answer got lost,
    // nothing changes, and the handler still answers with both slots as they are.
    if (!place) return;
    if (there) there->memory_slot = slot;
    place->memory_slot = other;
}

Shared<SavedPlaces::Place> SavedPlaces::Rename(uint32_t slot, std::string_view title) {
    Name(Kept(slot), title);
    return Now(slot);
}

Shared<SavedPlaces::Place> SavedPlaces::Now(uint32_t slot) const {
    for (const auto& place : places)
        if (place->memory_slot == slot) return place;
    auto none = protocol::New<Place>();
    none->memory_slot = slot;
    none->place_name = "";
    return none;
}

Shared<razevazurov_urediv::TeleportResultInfo> SavedPlaces::Return(Player& player, uint32_t slot) const {
    const Place& place = Kept(slot);
    const Actor* actor = ActorOf(player);
    Require(actor && !actor->IsDead(), eServerErrorCode::NotAlivePlayer);
    auto result = protocol::New<razevazurov_urediv::TeleportResultInfo>();
    // With a count of 0 the return is free and the cost fields stay unset.
    if (const uint32_t item = ConfigNumber(limits.costItem), count = ConfigNumber(limits.costCount); count) {
        result->CostItemTid = item;
        result->UseItemCount = count;
        result->SetItemCount = TakeStack(player, item, count)->Cnt;
    }
    Travel(player, place.stage_id, {place.position_x, place.position_y, place.position_z});
    return result;
}

}  // namespace practice
