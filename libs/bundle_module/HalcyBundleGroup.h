#pragma once
#include "libs/bundle_module/HalcyBundleContent.h"
#include "libs/bundles/BundleManifest.h"
#include "libs/common/FolderRevision.h"

using VerifiedBundle = FolderRevision::File;

// The bundles at one address: kept in a folder of the cache, and loaded from there with all that they need. The
// provider makes groups.
//
//     group->ProcessRevision({}, {}, {this, [this](bool retError) { ... }});
//     group->LoadBundle("monster", {}, {this, [this](HalcyBundleContent& content, bool retError) { ... }});
class HalcyBundleGroup {
public:
    template <class... A>
    using Bound = platform::Bound<void(A...)>;

    void SetContentsRootURL(std::string_view contentsURL) { contentDataURL = contentsURL; }
    void SetRevisionBundle(std::string_view bundleName) { revBundleName = bundleName; }
    const std::string& ContentsRootURL() const { return contentDataURL; }
    static std::string GetLocalPathFromURL(std::string_view remoteURL);

    // Finds what would be fetched, and how large it is.
    void ProcessRevision(Bound<const std::vector<VerifiedBundle>&> revision);
    // Fetches it. Unless all of it comes, the bundles here stay as they were.
    void ProcessRevision(Bound<std::string_view, float, float> progress, Bound<std::string_view, bool> partialFinished,
                         Bound<bool> finished);

    // False when it isn't here. Any bundle that fails, also one that it needs, makes it a failure.
    bool LoadBundle(std::string_view bundleName, Bound<std::string_view, float> progress,
                    Bound<HalcyBundleContent&, bool> finished);
    // Null unless it is loaded.
    std::shared_ptr<const Bundle> GetBundleFromCache(std::string_view bundleName) const;
    std::shared_ptr<HalcyBundleContent> GetBundleContentsFromCache(std::string_view bundleName,
                                                                   bool withProgress) const;
    void UnloadAllBundle(std::string_view bundleName);
    void UnloadAllBundles();

private:
    platform::Routine Query(Bound<const std::vector<VerifiedBundle>&> revision);
    platform::Routine Update(Bound<std::string_view, float, float> progress, Bound<std::string_view, bool> partial,
                             Bound<bool> finished);
    platform::Routine Load(std::vector<std::string> names, Bound<std::string_view, float> progress,
                           Bound<HalcyBundleContent&, bool> finished);
    std::vector<std::string> BuildDependencyList(std::string_view bundleName) const;
    std::string PathOf(std::string_view bundleName) const;

    std::string contentDataURL, revBundleName;
    platform::OrderedMap<std::string, std::shared_ptr<HalcyBundleContent>> cachedBundles;
};
