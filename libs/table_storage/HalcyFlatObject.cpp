/*
 * Finds fields and texts in the buffer by following the distances stored there. Each one may be
 * damaged, so every read goes through the checked Read, and TextAt checks a text's length itself.
 */
#include "libs/table_storage/HalcyFlatObject.h"

#include <algorithm>

// A table begins with the distance back to the list of its slots, which begins with its own length in bytes.
int64_t HalcyFlatObject::FieldAt(int slot) const {
    const int64_t slots = position - Read<int32_t>(*buffer, position);
    // A list of 6 bytes has slot 4 only, so 6 counts as lacking, just as a stored zero does.
    const int16_t field = slot < Read<int16_t>(*buffer, slots) ? Read<int16_t>(*buffer, slots + slot) : int16_t(0);
    return field ? position + field : 0;
}

int HalcyFlatObject::SlotCount() const {
    constexpr int kHead = 4, kSlot = 2;
    return std::max(0, Read<int16_t>(*buffer, position - Read<int32_t>(*buffer, position)) - kHead) / kSlot;
}

std::string HalcyFlatObject::TextAt(int64_t at) const {
    const int32_t length = Read<int32_t>(*buffer, at);
    at += int64_t(sizeof length);
    // Without this check, substr would quietly shorten a text that runs past the end.
    if (length < 0 || at + length > int64_t(buffer->size()))
        throw std::runtime_error("a text of the table file is damaged or cut short");
    return buffer->substr(size_t(at), size_t(length));
}

std::vector<std::string> HalcyVersionTable::tableNames() const {
    std::vector<std::string> names;
    for (const auto& [name, hash] : _tableHashs()) names.push_back(name);
    return names;
}
