/*
 * Sends an event to the attribution service with the token that the store's file gives for its
 * name. An event without a token is dropped silently.
 */
#include <map>

#include "core/GameCoreSetting.h"
#include "platform/base/Log.h"
#include "platform/storage/File.h"
#include "startup/platform/GameCoreNative.h"

namespace {

// The tokens that the attribution service gave to each event of this store: lines of a name, a tab and a token.
std::map<std::string, std::string, std::less<>> ReadTokens() {
    const bool isOneStore = GameCoreSetting::instance()->AndroidMaketType == eMaketType::onestore;
    const std::string path = std::string("assets/attribution/") + (isOneStore ? "onestore.tsv" : "general.tsv");
    const std::string text = platform::ReadFile(path).value_or("");
    if (text.empty()) platform::Log::Warning("Attribution", "{} is missing: no event is sent", path);
    std::map<std::string, std::string, std::less<>> tokens;
    // A line counts only when a newline ends it: "a\t1\nb\t2" yields a alone.
    for (size_t at = 0, end; (end = text.find('\n', at)) != text.npos; at = end + 1) {
        const std::string_view line(text.data() + at, end - at);
        if (const size_t tab = line.find('\t'); tab != line.npos)
            tokens.emplace(line.substr(0, tab), line.substr(tab + 1));
    }
    return tokens;
}

}  // namespace

void GameCoreNative::SendTrakkaEvent(std::string_view name) {
    // Read at the first event and kept from then on, so the store must be set before that. A
    // missing file leaves the table empty for the whole run.
    static const auto TrakkaEventKeyDic = ReadTokens();
    const auto found = TrakkaEventKeyDic.find(name);
    if (found != TrakkaEventKeyDic.end()) OutsideServices::Current().Track(name, found->second);
}
