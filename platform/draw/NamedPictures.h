#pragma once
#include <cstdint>
#include <string_view>

#include "platform/base/Port.h"
#include "platform/math/Rect.h"

namespace platform {

// A part of a texture, in 0 to 1 of its size. Texture 0: there is none.
struct NamedPicture {
    uint32_t texture = 0;
    Rect part{0, 0, 1, 1};
    explicit operator bool() const { return texture; }
};
// What is drawn for a name comes from here first; signs stand in for the rest.
inline Port<NamedPicture(std::string_view name)> FindPicture{"FindPicture"};

// Whether a sign has that name, such as "lock". Of others the first letter is drawn.
bool HasSign(std::string_view name);

}  // namespace platform
