#include "platform/window/OpenAddress.h"

#include <SDL.h>

#include <string>

#include "platform/base/Log.h"

void platform::OpenAddress(std::string_view address) {
    if (!address.starts_with("https://") && !address.starts_with("http://"))
        return Log::Error("Window", "{} is no web address", address);
    if (SDL_OpenURL(std::string(address).c_str()) != 0)
        Log::Warning("Window", "The browser can't be opened: {}", SDL_GetError());
}
