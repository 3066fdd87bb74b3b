#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a publisher has on the web: news, help, rules, and gifts for codes. None for a name that it doesn't know.
std::optional<std::string> PageNamed(std::string_view name, const std::string& information, const std::string& code);

// A code that somebody typed there for a character. The game's server takes them over.
struct TypedCode {
    std::string code;
    uint64_t character = 0;
};
std::vector<TypedCode> TakeTypedCodes();
