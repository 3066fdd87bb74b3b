#pragma once
#include <cstdint>
#include <span>
#include <string_view>

namespace QvNet {

// The published RC4 stream cipher, which the game server expects on the payloads of game messages. The keystream starts
// afresh with each call, so enciphering twice gives back the plain bytes. Any thread.
class RC4 {
public:
    static void AddProcessKey(std::string_view key);
    static void ClearProcessKey();

    // In place, with the registered keys in turn (there is one). False, and nothing done, while there is none.
    static bool Encrypt(std::span<uint8_t> data);
};

}  // namespace QvNet
