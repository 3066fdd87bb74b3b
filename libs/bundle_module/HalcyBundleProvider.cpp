/*
 * Makes a bundle group when its name is first asked for; a later request for that name gets the
 * same group with its first settings.
 */
#include "libs/bundle_module/HalcyBundleProvider.h"

#include "platform/text/Text.h"

HalcyBundleGroup* HalcyBundleProvider::CreateBundleGroup(std::string_view groupName, std::string_view contentRootURL,
                                                         std::string_view revBundleName) {
    if (HalcyBundleGroup* known = GetBundleGroup(groupName)) return known;
    HalcyBundleGroup& group = bundleGroups[groupName];
    // "a\b" is kept as "a/b".
    group.SetContentsRootURL(platform::Replaced(contentRootURL, "\\", "/"));
    group.SetRevisionBundle(revBundleName);
    return &group;
}
