#pragma once
#include <string>

#include "platform/text/Text.h"

namespace platform {

// The bundle of one thing among many alike: ToABName("scene/", "Town") is "scene/town".
struct AssetBundleName {
    static std::string ToABName(std::string_view rootName, std::string_view leafName) {
        return std::string(rootName) + LowerCase(leafName);
    }
};

}  // namespace platform
