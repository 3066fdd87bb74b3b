#pragma once
#include "libs/table_storage/HalcyByteRegistry.h"
#include "platform/base/Bound.h"

// Brings the tables of an address here, fetching only those that differ from the ones in the cache.
class HalcyVersionControl {
public:
    template <class... A>
    using Bound = platform::Bound<void(A...)>;

    // `finished` gets all tables that there are, also when something failed: then some are missing, or old. They stay
    // in the cache if `writeToCache` says so and all came.
    static void ProcessRevision(std::string_view remoteLoadURL, bool writeToCache,
                                Bound<std::string_view, float> progress, Bound<HalcyByteRegistry&, bool> finished);
    static std::string GetLocalPathFromURL(std::string_view checkRemoteURL);
};
