#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "core/GameCoreSetting.h"

// What the content server says about one platform, store and version.
struct VersionConfiguration {
    enum class Status : uint8_t { Open, Closed, TooOld, UpdateOffered, Replaced };

    struct Entry {
        Status status;
        std::optional<std::string> message;
        std::string loginServer, tradeServer;
        uint16_t loginServerPort, tradeServerPort;
        std::string assetBundleRoot, jsonRoot;
        bool editMode, newContentsActive;
        std::optional<bool> iosTestMode;
        std::string text;  // the whole entry, for the testers' log
    };

    std::string storePage;
    std::optional<Entry> entry;  // none when the document doesn't know the version

    // Throws std::runtime_error, which says what is wrong with the document.
    static VersionConfiguration Read(std::string_view document, ePlatformType platform, eMaketType store,
                                     std::string_view version);
};
