/*
 * Keeps an id as the bytes it was given and as text, which SetId works out once for later
 * comparisons.
 */
#include "net/session/SessionId.h"

#include "platform/crypto/Digest.h"

namespace QvNet {

void SessionId::SetId(std::string_view to) {
    text = ToString(to);
    bytes = to;
}

std::string SessionId::ToString(std::string_view bytes) {
    if (bytes.size() == kStringLength) return std::string(bytes);
    return bytes.size() == kArrayLength ? makeHexString(bytes) : "";
}

std::string SessionId::makeHexString(std::string_view bytes) {
    std::string text;
    for (size_t i = 0; i < bytes.size(); ++i) {
        // Hyphens before these bytes give groups of 8, 4, 4, 4 and 12 digits.
        if (i == 4 || i == 6 || i == 8 || i == 10) text += '-';
        text += platform::ToHex(bytes.substr(i, 1));
    }
    return text;
}

}  // namespace QvNet
