// One's own saved places.
#include "practice/game/Answers.h"
#include "practice/game/places/SavedPlaces.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

// Made anew for each request around the list in the player's state. The three numbers are config
// rows from which SavedPlaces reads how many slots there are and what a return costs.
SavedPlaces Of(Player& player) { return {player.State().listMemoryPositionInfo, {90001, 90003, 90004}}; }

On<ReqAddMemoryPosition> add{[](Player& player, auto& request, auto& answer) {
    // Add calls Remember itself, which is why this handler doesn't, unlike the next three.
    answer.MemoryPositioninfo = Of(player).Add(player, request.Slot, request.Title);
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_MemoryPosition, answer.MemoryPositioninfo->stage_id);
}};
On<ReqMemoryPositionRemove> remove{[](Player& player, auto& request, auto& answer) {
    // Removing from an empty slot is no error and gets the same answer.
    Of(player).Remove(request.Slot);
    answer.Slot = request.Slot;
    player.Remember();
}};
On<ReqMemoryPositionSlotChange> move{[](Player& player, auto& request, auto& answer) {
    Of(player).Swap(request.src_slot, request.dst_slot);
    // Both slots are read after the swap. One that became empty is answered with a nameless place,
    // which tells the client to clear it.
    answer.src_memory_position_info = Of(player).Now(request.src_slot);
    answer.dst_memory_position_info = Of(player).Now(request.dst_slot);
    player.Remember();
}};
On<ReqMemoryPositionNameChange> rename{[](Player& player, auto& request, auto& answer) {
    answer.MemoryPositioninfo = Of(player).Rename(request.Slot, request.Title);
    player.Remember();
}};
On<ReqMemoryPositionTeleport> teleport{[](Player& player, auto& request, auto& answer) {
    answer.TeleportResultInfo = Of(player).Return(player, request.memory_slot);
}};

}  // namespace
