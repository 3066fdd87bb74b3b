#pragma once
#include <set>
#include <string>

// The downloaded bundles, each in a file named after the sum of its content. Any thread may use it.
namespace BundleCache {

// Whether any file is that bundle.
bool HasSum(const std::string& file, std::string_view hash);
std::string PathOf(std::string_view hash);
// Whether the bundle lies here undamaged; a damaged one is thrown away.
bool Has(std::string_view hash);
// Takes a downloaded file in, if it is the bundle that it should be.
bool Accept(const std::string& file, std::string_view hash);
void RemoveAllBut(const std::set<std::string>& hashes);

}  // namespace BundleCache
