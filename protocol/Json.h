#pragma once
#include <string>

#include "protocol/Message.h"

namespace protocol {

// A message as JSON, without secrets and without what its class doesn't know. The picture of it is quickly taken on the
// message's own thread; any other may write the text.
struct Picture {
    explicit Picture(const Message& message);
    std::string ToJson(int indent) const;  // every line but the first begins so many spaces further in

    const Class* type;
    std::string bytes;
};

// A text as it stands in JSON, with its quotes.
void AppendQuoted(std::string& out, std::string_view text);

}  // namespace protocol
