#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"

// The bundles of one version of the content, by name, each with the sum of its bytes: 32 hexadecimal digits.
using BundleHashes = platform::OrderedMap<std::string, std::string>;

// What each bundle weighs, in bytes. One that isn't listed counts as 0.
using BundleSizes = platform::OrderedMap<std::string, int64_t>;

std::string BundleHashOf(std::string_view bytes);

// The bundles that each bundle is of no use without.
using BundleNeeds = platform::OrderedMap<std::string, std::vector<std::string>>;

// All throw std::runtime_error. Names become addresses and cache files, so any but plain ones are refused. An entry of
// the manifest is the sum, or {"hash": sum, "needs": [name...]}.
BundleHashes ReadBundleManifest(std::string_view document);
BundleNeeds ReadBundleNeeds(std::string_view document);
BundleSizes ReadBundleSizes(std::string_view document);
std::string WriteBundleManifest(const BundleHashes& bundles, const BundleNeeds& needs = {});
std::string WriteBundleSizes(const BundleSizes& sizes);
