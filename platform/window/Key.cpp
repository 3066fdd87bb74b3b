/*
 * Names a key through a switch made from PLATFORM_KEYS; an unlisted number gives an empty name.
 */
#include "platform/window/Key.h"

namespace platform {

std::string_view NameOf(Key key) {
    switch (key) {
#define KEY(name, number) \
    case Key::name:       \
        return #name;
        PLATFORM_KEYS(KEY)
#undef KEY
    }
    return {};
}

}  // namespace platform
