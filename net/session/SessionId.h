#pragma once
#include <string>
#include <string_view>

namespace QvNet {

// The id that the server gave the session: 16 bytes, shown as 36 characters.
class SessionId {
public:
    static constexpr int kArrayLength = 16;
    static constexpr int kStringLength = 36;

    void SetId(std::string_view to);  // 16 bytes or the 36 characters; others have no text form
    void Clear() { *this = {}; }

    const std::string& id_string() const { return text; }
    const std::string& id_array() const { return bytes; }
    bool IsValid() const { return !text.empty() && !bytes.empty(); }
    bool IsStringArray() const { return bytes.size() != kArrayLength; }
    bool operator==(const SessionId& other) const { return text == other.text; }

    static std::string ToString(std::string_view bytes);
    static std::string makeHexString(std::string_view bytes);

private:
    std::string text, bytes;
};

}  // namespace QvNet
