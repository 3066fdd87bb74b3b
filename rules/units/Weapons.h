#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

namespace platform {
class Object;
}

// What one sees of a weapon: one model, or one for each hand.
namespace Weapons {

struct Part {
    std::string_view resource, socket;
};
std::vector<Part> PartsOf(uint32_t weaponItemTid);

void Put(platform::Object& weapon, platform::Object& socket, float scale = 1);

// At once, on a body in the lobby or in a portrait. Drop them before the body goes back into its pool.
void Hold(platform::Object& body, uint32_t weaponItemTid, float scale = 1);
void Drop(platform::Object& body);

}  // namespace Weapons
