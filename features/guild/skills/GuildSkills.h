#pragma once
#include <cstdint>

struct Guild_SkillTable;

// The skills of the player's guild: each has steps, which are paid from the storage, as is the time for which it works.
namespace GuildSkills {

const Guild_SkillTable* Now(uint32_t group);   // its step
const Guild_SkillTable* Next(uint32_t group);  // null after the last
bool IsOpen(uint32_t group);                   // the guild has the points for it
int64_t EndOf(uint32_t group);                 // in the server's milliseconds; 0 while it doesn't work
bool CanEnchant(uint32_t group);               // now, and by this member
bool CanActive(uint32_t group);

}  // namespace GuildSkills
