#pragma once
#include <cstdint>

namespace platform {
class Entity;
}

// What testers do with the character's level.
namespace Levels {

void AskFor(platform::Entity* owner);  // which one it shall be
void RaiseTo(uint32_t level);          // says so if that is no higher one
// The experience that is missing up to a level; none for one that isn't in the table.
int64_t MissingExp(uint32_t level);

}  // namespace Levels
