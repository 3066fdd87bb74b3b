#pragma once
#include <cstdint>
#include <string_view>
#include <utility>

#include "client/model/Model.h"

// The guild over a player's head.
struct GuildOfUnit {
    uint32_t gsn = 0, icon = 0, background = 0;
    std::string_view name;
};
void ShowGuild(uint64_t actorId, const GuildOfUnit& guild);
void ShowOwnGuild();  // over the player's own, as the model has it

// An answer that came twice names what the last one named. The model can't tell: a notice may have brought it before.
class LastAnswer {
public:
    bool IsAgain(uint64_t id) { return std::exchange(*last, id) == id; }

private:
    ModelValue<uint64_t> last;
};
