#pragma once
#include <string_view>

namespace platform {
class Object;
}

// Where weapons, names and sparks belong on a body: "Weapon_R", "Hit", "Head", "Footsteps".
namespace Sockets {

// An object that follows the place, made at its first use. Null when the body has none of that name.
platform::Object* Find(const platform::Object& body, std::string_view name);

}  // namespace Sockets
