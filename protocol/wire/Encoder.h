#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>

namespace protocol {

class Message;

// Turns messages into bytes, in a buffer of its own that it uses again and again.
class Encoder {
public:
    Encoder() = default;
    Encoder(const Encoder&) = delete;
    Encoder& operator=(const Encoder&) = delete;
    ~Encoder();

    // Valid until the next call. Throws WireError for a message that can't be written.
    std::string_view Encode(const Message& message);
    // As a field of another message, the field's number and length included.
    std::string_view EncodeField(int32_t number, const Message& message);
    // Also what no peer would accept, to show it.
    std::string_view EncodeAnything(const Message& message);

private:
    friend struct Writer;
    char* start = nullptr;
    char* end = nullptr;
    bool lenient = false;
};

}  // namespace protocol
