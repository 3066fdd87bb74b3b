#pragma once
#include <cstdint>
#include <string_view>

// The guild over a player's head.
struct GuildOfUnit {
    uint32_t gsn = 0, icon = 0, background = 0;
    std::string_view name;
};
void ShowGuild(uint64_t actorId, const GuildOfUnit& guild);
void ShowOwnGuild();  // over the player's own, as the model has it
