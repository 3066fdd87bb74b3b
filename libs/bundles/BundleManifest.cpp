#include "libs/bundles/BundleManifest.h"

#include <stdexcept>

#include "platform/crypto/Digest.h"
#include "platform/text/Json.h"
#include "libs/bundles/PlainName.h"

using Json = nlohmann::ordered_json;

std::string BundleHashOf(std::string_view bytes) {
    return platform::ToHex(platform::DigestOf(platform::Digest::Sha256, bytes)).substr(0, 32);
}

BundleHashes ReadBundleManifest(std::string_view document) {
    const Json root = platform::ReadJson<Json>(document);
    if (!root.is_object()) throw std::runtime_error("the bundle manifest is no JSON object");
    BundleHashes bundles;
    for (const auto& [name, hash] : root.items()) {
        const std::string* text = hash.get_ptr<const std::string*>();
        if (!IsPlainPath(name) || !text || text->size() != 32 ||
            text->find_first_not_of("0123456789abcdef") != text->npos)
            throw std::runtime_error("the bundle manifest's entry \"" + name + "\" makes no sense");
        bundles.Add(name, *text);
    }
    return bundles;
}

BundleSizes ReadBundleSizes(std::string_view document) {
    BundleSizes sizes;
    if (document.empty()) return sizes;
    const Json root = platform::ReadJson<Json>(document);
    const auto items = root.is_object() ? root.find("items") : root.end();
    if (!root.is_object() || items == root.end() || !items->is_array())
        throw std::runtime_error("the list of bundle sizes has no \"items\"");
    for (const auto& item : *items) {
        if (!item.is_object()) continue;
        const auto name = item.find("name"), size = item.find("size");
        if (name == item.end() || size == item.end() || !name->is_string() || !size->is_number()) continue;
        const double bytes = *size;
        if (bytes >= 0 && bytes < 1e15) sizes.Add(name->get_ref<const std::string&>(), int64_t(bytes));
    }
    return sizes;
}

std::string WriteBundleManifest(const BundleHashes& bundles) {
    Json root = Json::object();
    for (const auto& [name, hash] : bundles) root[name] = hash;
    return root.dump(1);
}

std::string WriteBundleSizes(const BundleSizes& sizes) {
    Json items = Json::array();
    for (const auto& [name, size] : sizes) items.push_back({{"name", name}, {"size", size}});
    return Json{{"items", items}}.dump(1);
}
