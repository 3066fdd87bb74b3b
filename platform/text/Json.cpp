/*
 * Counts the brackets open outside of strings in one pass, so that ReadJson can refuse deep
 * nesting before the recursive parser starts.
 */
#include "platform/text/Json.h"

namespace platform {

bool NestsTooDeeply(std::string_view json) {
    int depth = 0;
    bool inText = false;
    for (size_t at = 0; at < json.size(); ++at) {
        const char c = json[at];
        // An escaped quote doesn't get here, as the backslash branch steps over it.
        if (c == '"')
            inText = !inText;
        else if (inText)
            at += c == '\\';
        else if (c == '[' || c == '{')
            ++depth;
        else if (c == ']' || c == '}')
            --depth;
        if (depth > 100) return true;
    }
    return false;
}

}  // namespace platform
