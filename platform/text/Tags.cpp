/*
 * Puts the look-alike U+2039 in place of every <, so none is left to open a tag, and copies all
 * other bytes.
 */
#include "platform/text/Tags.h"

std::string platform::WithoutTags(std::string_view words) {
    std::string harmless;
    for (const char c : words) c == '<' ? void(harmless += "\u2039") : harmless.push_back(c);
    return harmless;
}
