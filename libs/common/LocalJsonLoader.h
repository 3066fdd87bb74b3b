#pragma once
#include <optional>
#include <string>

class LocalJsonLoader {
public:
    // The name follows the working directory as it is, without a separator between them.
    static std::optional<std::string> LoadJsonFile(std::string_view fileName, bool Decrypt = false);
};
