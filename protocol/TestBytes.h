#pragma once
#include <cstdlib>
#include <string>
#include <string_view>

namespace protocol {

// "08 AC 02"
inline std::string Hex(std::string_view bytes) {
    std::string hex;
    for (unsigned char byte : bytes) {
        if (!hex.empty()) hex += ' ';
        hex += "0123456789ABCDEF"[byte >> 4];
        hex += "0123456789ABCDEF"[byte & 15];
    }
    return hex;
}

inline std::string FromHex(const char* hex) {
    std::string bytes;
    for (char* end; *hex; hex = end) bytes += char(std::strtol(hex, &end, 16));
    return bytes;
}

}  // namespace protocol
