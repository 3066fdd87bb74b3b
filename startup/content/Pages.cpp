#include "startup/content/Pages.h"

#include <cctype>

#include "platform/window/OpenAddress.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"

static std::string Escaped(std::string_view text) {
    constexpr const char* kDigits = "0123456789ABCDEF";
    std::string escaped;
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
        address.insert(0, data.substr(0, data.find('/', host + 2)));
    }
    if (!information.empty()) address += "?info=" + Escaped(information);
    return address;
}

void ShowPage(std::string_view page, std::string_view information) {
    platform::OpenAddress(AddressOfPage(page, information));
}
