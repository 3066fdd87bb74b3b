#pragma once
#include <cstdint>
#include <string>

// Random names and numbers for things of this process; on any thread.
class QVUIDUtility {
public:
    static constexpr uint16_t defaultCharacterLength = 12;
    static constexpr uint16_t defaultIntegerLength = 9;

    // Letters that are easily mixed up are left out.
    static std::string Generate(bool useSpecial = false, int length = defaultCharacterLength);
    // So many digits, 1 to 12; throws std::overflow_error when they don't fit.
    static int32_t GenerateInt(int length = defaultIntegerLength);
};
