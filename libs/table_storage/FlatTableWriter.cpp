/*
 * Collects fields first and lays them out at the end, when all sizes are known. Numbers go
 * straight into the fields; a text or nested table goes behind them and leaves a placeholder,
 * which Bytes fills with the distance to it. File puts the way to the outermost table in front.
 */
#include "libs/table_storage/FlatTableWriter.h"

#include <cstring>
#include <stdexcept>

#include "libs/table_storage/HalcyFlatObject.h"

static constexpr size_t kHead = 4;  // the distance from a table back to its slots

template <class T>
static std::string BytesOf(T value) {
    return std::string(reinterpret_cast<const char*>(&value), sizeof value);
}

// Must run before the field's bytes are appended, as their current size is where the field will
// begin.
void FlatTableWriter::AddSlot() { slots.push_back(int16_t(kHead + fields.size())); }

void FlatTableWriter::AddBehind(std::string bytes, size_t entry) {
    behind.push_back({fields.size(), std::move(bytes), entry});
    Add(int32_t(0));  // where it is, once all is known
}

FlatTableWriter& FlatTableWriter::Add(std::string_view text) {
    AddBehind(BytesOf(int32_t(text.size())) + std::string(text), 0);
    return *this;
}

FlatTableWriter& FlatTableWriter::Add(const FlatTableWriter& table) {
    // A nested table's bytes start with its slots, but a reference must lead past them to the
    // table itself.
    AddBehind(table.Bytes(), table.SlotsSize());
    return *this;
}

FlatTableWriter& FlatTableWriter::Skip() {
    slots.push_back(0);
    return *this;
}

std::string FlatTableWriter::Bytes() const {
    if (SlotsSize() > INT16_MAX || kHead + fields.size() > INT16_MAX)
        throw std::length_error("the table has too many fields");
    std::string bytes = BytesOf(int16_t(SlotsSize())) + BytesOf(int16_t(kHead + fields.size()));
    for (int16_t slot : slots) bytes += BytesOf(slot);
    bytes += BytesOf(int32_t(SlotsSize())) + fields;
    for (const Behind& part : behind) {
        const size_t field = SlotsSize() + kHead + part.field;
        // With one text as the only field, the slots take 6 bytes, the field is at 10 and the text
        // at 14, so the distance is 4.
        const int32_t distance = int32_t(bytes.size() + part.entry - field);
        std::memcpy(bytes.data() + field, &distance, sizeof distance);
        bytes += part.bytes;
    }
    return bytes;
}

std::string FlatTableWriter::File() const { return BytesOf(int32_t(sizeof(int32_t) + SlotsSize())) + Bytes(); }

FlatTableWriter FlatTableWriter::Dictionary(const platform::OrderedMap<std::string, std::string>& map) {
    FlatTableWriter table;
    constexpr auto kText = int16_t(HalcyFlatBufferBuilder::Type_StringOffset);
    table.Add(int32_t(map.Count())).Add(kText).Add(kText);
    for (const auto& [key, value] : map) table.Add(key).Add(value);
    return table;
}
