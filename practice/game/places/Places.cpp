// Saved places: one's own. The client says in which slot, the server where that is. A client that missed an answer asks
// again: it gets what it wants, and learns how things stand.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Actor.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "protocol/record_guild.h"

using namespace projectvosk_messages;
using namespace practice;
using Place = razevazurov_urediv::MemoryPositionInfo;

namespace {

constexpr uint32_t kMost = 90001, kCostItem = 90003, kCostCount = 90004;  // of the configuration
uint32_t FromConfig(uint32_t row) { return uint32_t(std::max(0, GameCoreGroupLowData::GetConfigValue1_Tid(row))); }

auto Find(Player& player, uint32_t slot) {
    return std::ranges::find_if(player.State().listMemoryPositionInfo,
                                [=](const auto& place) { return place->memory_slot == slot; });
}
Place& Kept(Player& player, uint32_t slot) {
    const auto found = Find(player, slot);
    Require(found != player.State().listMemoryPositionInfo.end(), eServerErrorCode::MemoryPos_NotMemoriedSlot);
    return **found;
}
void Name(Place& place, std::string_view title) {
    Require(!title.empty() && title.size() <= 60, eServerErrorCode::MemoryPos_TitleLengthOver);
    place.place_name = title;
}
// What stands in a slot now; without a stage it is free.
protocol::Shared<Place> Now(Player& player, uint32_t slot) {
    const auto found = Find(player, slot);
    if (found != player.State().listMemoryPositionInfo.end()) return *found;
    auto none = protocol::New<Place>();
    none->memory_slot = slot;
    return none;
}

On<ReqAddMemoryPosition> add{[](Player& player, auto& request, auto& answer) {
    const Actor* actor = ActorOf(player);
    Require(actor && !actor->IsDead(), eServerErrorCode::NotAlivePlayer);
    auto& places = player.State().listMemoryPositionInfo;
    Require(request.Slot < FromConfig(kMost), eServerErrorCode::MemoryPos_MemoriedSlot);
    auto place = protocol::New<Place>();
    Name(*place, request.Title);
    std::erase_if(places, [&](const auto& other) { return other->memory_slot == request.Slot; });
    place->memory_slot = request.Slot;
    place->stage_id = StageOf(player)->tid;
    place->position_x = actor->position.x;
    place->position_y = actor->position.y;
    place->position_z = actor->position.z;
    places.push_back(place);
    answer.MemoryPositioninfo = place;
    player.Remember();
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_MemoryPosition, place->stage_id);
}};

On<ReqMemoryPositionRemove> remove{[](Player& player, auto& request, auto& answer) {
    std::erase_if(player.State().listMemoryPositionInfo,
                  [&](const auto& place) { return place->memory_slot == request.Slot; });
    answer.Slot = request.Slot;
    player.Remember();
}};

On<ReqMemoryPositionSlotChange> move{[](Player& player, auto& request, auto& answer) {
    Require(request.dst_slot < FromConfig(kMost), eServerErrorCode::MemoryPos_NotMemoriedSlot);
    const auto place = Find(player, request.src_slot), other = Find(player, request.dst_slot);
    const auto none = player.State().listMemoryPositionInfo.end();
    if (place != none) {
        if (other != none) (*other)->memory_slot = request.src_slot;
        (*place)->memory_slot = request.dst_slot;
    }
    answer.src_memory_position_info = Now(player, request.src_slot);
    answer.dst_memory_position_info = Now(player, request.dst_slot);
    player.Remember();
}};

On<ReqMemoryPositionNameChange> rename{[](Player& player, auto& request, auto& answer) {
    Name(Kept(player, request.Slot), request.Title);
    answer.MemoryPositioninfo = Now(player, request.Slot);
    player.Remember();
}};

On<ReqMemoryPositionTeleport> teleport{[](Player& player, auto& request, auto& answer) {
    const Place& place = Kept(player, request.memory_slot);
    const Actor* actor = ActorOf(player);
    Require(actor && !actor->IsDead(), eServerErrorCode::NotAlivePlayer);
    const uint32_t item = FromConfig(kCostItem), count = FromConfig(kCostCount);
    Require(CountOf(*player.character, item) >= count, eServerErrorCode::NotEnoughStackItem);
    Travel(player, place.stage_id, {place.position_x, place.position_y, place.position_z});
    auto& result = answer.TeleportResultInfo.Ensure();
    result.CostItemTid = item;
    result.UseItemCount = count;
    result.SetItemCount = TakeStack(player, item, count)->Cnt;
}};

}  // namespace
