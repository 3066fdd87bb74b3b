/*
 * Turns the JSON lists of bundles into ordered maps and back. Both manifest readers go through the
 * same check of names and hashes, so dependencies are never returned from a manifest whose entries
 * would be refused. The size list is treated more leniently: unusable items are skipped.
 */
#include "libs/bundles/BundleManifest.h"

#include <stdexcept>

#include "libs/bundles/PlainName.h"
#include "platform/crypto/Digest.h"
#include "platform/text/Json.h"

using Json = nlohmann::ordered_json;

std::string BundleHashOf(std::string_view bytes) {
    // Keeps the first 32 of the 64 digits of a SHA-256; HashesOf accepts exactly that length.
    return platform::ToHex(platform::DigestOf(platform::Digest::Sha256, bytes)).substr(0, 32);
}

static Json ReadManifest(std::string_view document) {
    Json root = platform::ReadJson<Json>(document);
    if (!root.is_object()) throw std::runtime_error("the bundle manifest is no JSON object");
    return root;
}

[[noreturn]] static void Refuse(const std::string& name) {
    throw std::runtime_error("the bundle manifest's entry \"" + name + "\" makes no sense");
}

static BundleHashes HashesOf(const Json& root) {
    BundleHashes bundles;
    for (const auto& [name, entry] : root.items()) {
        // An object without "hash" yields a null value here, which has no string pointer and is
        // refused below.
        const Json hash = entry.is_object() ? entry.value("hash", Json()) : entry;
        const std::string* text = hash.get_ptr<const std::string*>();
        if (!IsPlainPath(name) || !text || text->size() != 32 ||
            text->find_first_not_of("0123456789abcdef") != text->npos)
            Refuse(name);
        bundles.Add(name, *text);
    }
    return bundles;
}

BundleHashes ReadBundleManifest(std::string_view document) { return HashesOf(ReadManifest(document)); }

BundleNeeds ReadBundleNeeds(std::string_view document) {
    const Json root = ReadManifest(document);
    // Checks every entry first, and supplies the names that a need may refer to.
    const BundleHashes bundles = HashesOf(root);
    BundleNeeds all;
    for (const auto& [name, entry] : root.items()) {
        // Made before the entry is looked at, so a bundle without needs still gets an empty list.
        std::vector<std::string>& needs = all[name];
        if (!entry.is_object() || !entry.contains("needs")) continue;
        if (!entry["needs"].is_array()) Refuse(name);
        for (const Json& need : entry["needs"]) {
            if (!need.is_string() || !bundles.Contains(need.get_ref<const std::string&>())) Refuse(name);
            needs.push_back(need);
        }
    }
    return all;
}

BundleSizes ReadBundleSizes(std::string_view document) {
    BundleSizes sizes;
    // An empty document means that no sizes are known; other text must be JSON with an "items"
    // array.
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
        // The range keeps the conversion to int64_t defined, and NaN fails both comparisons.
        // Fractions are cut off: 7.9 counts as 7.
        if (bytes >= 0 && bytes < 1e15) sizes.Add(name->get_ref<const std::string&>(), int64_t(bytes));
    }
    return sizes;
}

std::string WriteBundleManifest(const BundleHashes& bundles, const BundleNeeds& needs) {
    Json root = Json::object();
    for (const auto& [name, hash] : bundles) {
        const auto* others = needs.Find(name);
        // A bundle that `needs` doesn't mention gets the short form, just its hash; an empty list
        // still gives the object form.
        root[name] = others ? Json{{"hash", hash}, {"needs", *others}} : Json(hash);
    }
    return root.dump(1);
}

std::string WriteBundleSizes(const BundleSizes& sizes) {
    Json items = Json::array();
    for (const auto& [name, size] : sizes) items.push_back({{"name", name}, {"size", size}});
    return Json{{"items", items}}.dump(1);
}
