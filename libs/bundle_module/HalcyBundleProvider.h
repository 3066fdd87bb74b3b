#pragma once
#include "libs/bundle_module/HalcyBundleGroup.h"
#include "libs/common/Collections.h"

// Owns the groups of bundles, and runs what they wait for.
class HalcyBundleProvider : public HalcyMonoSingleton<HalcyBundleProvider> {
public:
    HalcyBundleProvider() = default;
    HalcyBundleProvider(const HalcyBundleProvider&) = delete;

    // The one of that name, if there is one: then the address and the list are those it was made with.
    HalcyBundleGroup* CreateBundleGroup(std::string_view groupName, std::string_view contentRootURL,
                                        std::string_view revBundleName);
    HalcyBundleGroup* GetBundleGroup(std::string_view groupName) { return bundleGroups.Find(groupName); }  // or null
    bool ExistBundleGroupByName(std::string_view groupName) { return GetBundleGroup(groupName) != nullptr; }

    static void Start(platform::Routine routine) {
        if (auto* provider = Instance()) provider->Run(std::move(routine));  // none while the program ends
    }

private:
    platform::OrderedMap<std::string, HalcyBundleGroup> bundleGroups;
};
