/*
 * Holds the one settings object, made with its defaults at the first use, and turns settings into
 * an address and into names.
 */
#include "core/GameCoreSetting.h"

#include <memory>

namespace {
std::unique_ptr<GameCoreSetting> current;
}

GameCoreSetting* GameCoreSetting::instance() {
    if (!current) current = std::make_unique<GameCoreSetting>();
    return current.get();
}

// Pointers that instance() gave out before dangle after this.
void GameCoreSetting::Drop() { current.reset(); }

std::string GameCoreSetting::AuthUrl() const {
    // ContentServer is joined as it stands, so it must not end in a slash.
    return ContentServer + (CountryType == eCountryType::Tw ? "/VoskTw/Auth/auth.json" : "/Vosk/Auth/auth.json");
}

const char* Name(ePlatformType platform) {
    switch (platform) {
        case ePlatformType::android:
            return "android";
        case ePlatformType::ios:
            return "ios";
        case ePlatformType::windows:
            return "windows";
    }
    // Reached only by a value outside the enum.
    return "";
}

const char* Name(eMaketType store) {
    switch (store) {
        case eMaketType::playstore:
            return "playstore";
        case eMaketType::onestore:
            return "onestore";
        case eMaketType::appstore:
            return "appstore";
        case eMaketType::windows:
            return "windows";
    }
    return "";
}
