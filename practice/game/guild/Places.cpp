// The guild's saved places, which some members change and all may go to.
#include "practice/game/Answers.h"
#include "practice/game/guild/Guilds.h"
#include "practice/game/places/SavedPlaces.h"
#include "protocol/message_guild.h"

using namespace projectvosk_messages;
using namespace practice;

namespace {

// A new SavedPlaces is made on each call, and move makes three in a row. What one of them changes
// must therefore end up in guild.places for the next to find it.
SavedPlaces Of(Guild& guild) { return {guild.places, {100038, 100040, 100041}}; }
// Every handler that changes a place goes through this check before touching anything. Teleport
// takes OwnGuild instead, as any member may travel.
Guild& Editable(Player& player) { return RequireRight(player, GuildAuthorityType::GuildMemoyPositionSet); }

// The one who asked is left out of the notice, since his own answer already carries the same
// places.
void Tell(Player& player, const Guild& guild, std::vector<protocol::Shared<SavedPlaces::Place>> places) {
    player.Remember();
    NotiGuildMemoryPositionUpsert notice;
    notice.GuildMemoryPositionInfos = std::move(places);
    TellGuild(player.server, guild, notice, player.character->Cuid());
}

On<ReqGuildMemoryPositionAdd> add{[](Player& player, auto& request, auto& answer) {
    Guild& guild = Editable(player);
    answer.GuildMemoryPositioninfo = Of(guild).Add(player, request.Slot, request.TItle);
    Tell(player, guild, {answer.GuildMemoryPositioninfo});
}};
// An emptied slot has no place to send, so this tells the bare number by its own notice instead of
// using Tell.
On<ReqGuildMemoryPositionRemove> remove{[](Player& player, auto& request, auto& answer) {
    Guild& guild = Editable(player);
    Of(guild).Remove(request.Slot);
    answer.Slot = request.Slot;
    player.Remember();
    NotiGuildMemoryPositionRemove notice;
    notice.Slot = request.Slot;
    TellGuild(player.server, guild, notice, player.character->Cuid());
}};
On<ReqGuildMemoryPositionSlotChange> move{[](Player& player, auto& request, auto& answer) {
    Guild& guild = Editable(player);
    Of(guild).Swap(request.FromSlot, request.ToSlot);
    // Read after the swap: on a change from 1 to 3, the answer holds what now lies in 1, then what
    // now lies in 3.
    answer.GuildMemoryPositioninfos = {Of(guild).Now(request.FromSlot), Of(guild).Now(request.ToSlot)};
    Tell(player, guild, answer.GuildMemoryPositioninfos);
}};
On<ReqGuildMemoryPositionNameChange> rename{[](Player& player, auto& request, auto& answer) {
    Guild& guild = Editable(player);
    answer.GuildMemoryPositioninfo = Of(guild).Rename(request.Slot, request.Title);
    Tell(player, guild, {answer.GuildMemoryPositioninfo});
}};
On<ReqGuildMemoryPositionTeleport> teleport{[](Player& player, auto& request, auto& answer) {
    answer.TeleportResultInfo = Of(OwnGuild(player)).Return(player, request.Slot);
}};

}  // namespace
