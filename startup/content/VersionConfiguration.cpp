/*
 * Walks the version document from platform to store to version and turns the entry found there
 * into typed fields. The small readers each look up one member and throw with its name when it is
 * missing or of the wrong kind, so ReadEntry gets only checked values. An absent platform or store
 * is an error, whereas an absent store page or version just leaves its field empty.
 */
#include "startup/content/VersionConfiguration.h"

#include <cmath>
#include <stdexcept>

#include "platform/text/Json.h"

using Json = nlohmann::json;

namespace {

[[noreturn]] void Refuse(std::string_view member, const char* fault) {
    throw std::runtime_error("\"" + std::string(member) + "\" " + fault);
}

// The pointer leads into `in` and lasts no longer than the document. A member that is null counts
// as found, so the readers refuse it for its type.
const Json* Find(const Json& in, std::string_view member) {
    auto found = in.find(member);
    return found == in.end() ? nullptr : &*found;
}

const Json& Object(const Json& in, std::string_view member) {
    const Json* found = Find(in, member);
    if (!found) Refuse(member, "is missing");
    if (!found->is_object()) Refuse(member, "is no object");
    return *found;
}

std::string Text(const Json& in, std::string_view member) {
    const Json* found = Find(in, member);
    if (!found) Refuse(member, "is missing");
    if (!found->is_string()) Refuse(member, "is no text");
    return *found;
}

double Number(const Json& in, std::string_view member) {
    const Json* found = Find(in, member);
    if (!found) Refuse(member, "is missing");
    if (!found->is_number()) Refuse(member, "is no number");
    return *found;
}

uint16_t Port(const Json& in, std::string_view member) {
    const double port = std::trunc(Number(in, member));
    // The range is checked before the cast, which is undefined for a double that doesn't fit. The
    // fraction is already gone: 65535.9 passes as 65535, and 0.9 is refused as 0.
    if (!(port >= 1 && port <= 65535)) Refuse(member, "is no port");
    return uint16_t(port);
}

VersionConfiguration::Entry ReadEntry(const Json& in) {
    const double status = std::trunc(Number(in, "status"));
    if (!(status >= 0 && status <= 4)) Refuse("status", "isn't between 0 and 4");
    VersionConfiguration::Entry entry{
        .status = VersionConfiguration::Status(status),
        .message = std::nullopt,
        .loginServer = Text(in, "loginserver"),
        .tradeServer = Text(in, "tradeserver"),
        .loginServerPort = Port(in, "loginserver_port"),
        .tradeServerPort = Port(in, "tradeserver_port"),
        .assetBundleRoot = Text(in, "assetbundle_path"),
        .jsonRoot = Text(in, "json_path"),
        .editMode = Number(in, "EditMode") == 1,
        .newContentsActive = Number(in, "NewContentsActive") == 1,
        .iosTestMode = std::nullopt,
        .text = in.dump(),
    };
    // Optional members may be absent, but one of the wrong type still makes the whole reading
    // fail.
    if (Find(in, "msg")) entry.message = Text(in, "msg");
    if (Find(in, "iostestmode")) entry.iosTestMode = Number(in, "iostestmode") == 1;
    return entry;
}

}  // namespace

VersionConfiguration VersionConfiguration::Read(std::string_view document, ePlatformType platform, eMaketType store,
                                                std::string_view version) {
    const Json root = platform::ReadJson(document);
    if (!root.is_object()) throw std::runtime_error("it is no JSON object");
    const Json& versions = Object(Object(root, Name(platform)), Name(store));

    VersionConfiguration configuration;
    if (Find(versions, "apk_path")) configuration.storePage = Text(versions, "apk_path");
    if (Find(versions, version)) configuration.entry = ReadEntry(Object(versions, version));
    return configuration;
}
