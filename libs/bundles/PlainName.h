#pragma once
#include <string_view>

// Whether a name from outside can name a file in a folder of ours, and nothing beyond it.
inline bool IsPlainName(std::string_view name) {
    if (name.empty() || name.size() > 200 || name[0] == '.') return false;
    for (unsigned char letter : name)
        if (letter < ' ' || letter == 127 || letter == '/' || letter == '\\' || letter == ':') return false;
    return true;
}

// The same for names with folders in them, such as "animations/man".
inline bool IsPlainPath(std::string_view path) {
    for (size_t slash; (slash = path.find('/')) != path.npos; path.remove_prefix(slash + 1))
        if (!IsPlainName(path.substr(0, slash))) return false;
    return IsPlainName(path);
}
