/*
 * Builds the address of a game page and opens it in a browser, or else shows a short page as plain
 * text in a popup. ShowPage gets the address from AddressOfPage and hands OpenAddress a fallback,
 * ShowHere, which fetches the page and reduces it with WordsOfPage.
 */
#include "startup/content/Pages.h"

#include <cctype>

#include "gamedata/lookups/Locale.h"
#include "platform/http/JsonServer.h"
#include "platform/text/Pattern.h"
#include "platform/text/Tags.h"
#include "platform/text/Text.h"
#include "platform/window/OpenAddress.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"

static std::string Escaped(std::string_view text) {
    constexpr const char* kDigits = "0123456789ABCDEF";
    std::string escaped;
    // The unsigned type matters: bytes above 127 would be negative where char is signed, which
    // std::isalnum and the index into kDigits can't take. A space becomes %20.
    for (const unsigned char c : text)
        escaped += std::isalnum(c) ? std::string(1, char(c)) : std::string{'%', kDigits[c >> 4], kDigits[c & 15]};
    return escaped;
}

std::string AddressOfPage(std::string_view page, std::string_view information) {
    std::string address(page);
    if (address.starts_with('/')) {
        const std::string& data =
            GameCoreManager::instance()->GetGameCoreGroupAuth()->GetAssetUrl(GameCoreGroupAuth::ASSETS::json);
        const size_t host = data.find("//");
        if (host == data.npos) return {};
        // The search starts after the two slashes, so the cut falls at the end of the host;
        // without a further slash the whole text is taken.
        address.insert(0, data.substr(0, data.find('/', host + 2)));
    }
    if (!information.empty()) address += "?info=" + Escaped(information);
    return address;
}

std::string WordsOfPage(std::string_view page) {
    using platform::Pattern;
    static const Pattern unseen("<(title.*?</title|style.*?</style|script.*?</script)>", Pattern::DotMatchesNewLine),
        ends("</(p|h[1-6]|li)>|<br[^>]*>"), tags("<[^>]*>");
    std::string words = tags.Replace(ends.Replace(unseen.Replace(page, ""), "\n"), "");
    // Signs are replaced after the tags are gone, so a written &lt; isn't taken for the start of a
    // tag. &amp; comes last, which turns &amp;lt; into &lt; and not into a bare bracket.
    for (const auto& [sign, letter] : {std::pair("&lt;", "<"), {"&gt;", ">"}, {"&quot;", "\""}, {"&amp;", "&"}})
        words = platform::Replaced(words, sign, letter);
    return std::string(platform::Trimmed(words));
}

// Where there is no browser, what is only to be read is shown here; the rest tells its address.
static platform::Routine ShowHere(std::string address) {
    constexpr size_t kRoom = 1200;  // letters
    const platform::HttpReply reply = co_await platform::AskInTime({.address = address});
    const std::string words = WordsOfPage(reply.body);
    const bool isToRead =
        reply.IsGood() && !words.empty() && words.size() <= kRoom && reply.body.find("<form") == std::string::npos;
    ports::SetPopup({.text = isToRead ? platform::WithoutTags(words)
                                      : GameCoreGroupLowData::GetLocaleFormatByTid("Startup_NoBrowser", address)});
}

void ShowPage(std::string_view page, std::string_view information) {
    const std::string address = AddressOfPage(page, information);
    platform::OpenAddress(address, [address] { GameCoreManager::instance()->Run(ShowHere(address)); });
}
