#pragma once
#include <string_view>

#include "platform/draw/NamedPictures.h"

namespace ResourcesLoader {

// A sprite by its name, out of the atlas that holds it: one that ships with the program, or else one of the content.
// An atlas is a text that names its picture and says where each sprite lies on it, in pixels:
//
//     picture IconsSheet
//     coin 0 0 64 64
platform::NamedPicture GetResourceSprite(std::string_view name);

}  // namespace ResourcesLoader
