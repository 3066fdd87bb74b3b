/*
 * Reads and writes a table as a MessagePack map from each row's key to an array of its cells in
 * column order. ReadPacked reads the key into a buffer, the cells straight into a new row, and
 * then compares the key with the row's first cell. Texts are not copied but point into the file's
 * bytes, so the store is given the file along with the schema. Writer produces the same layout,
 * with nil for absent texts and lists, which keeps them apart from empty ones.
 */
#include "gamedata/table/PackedTable.h"

#include <simdjson.h>
#include <algorithm>
#include <bit>
#include <cstring>
#include <limits>
#include <type_traits>

#include "gamedata/table/Cells.h"
#include "gamedata/table/MessagePackReader.h"

namespace gamedata {
namespace {

using Reader = MessagePackReader;

// A cell takes a byte or more in a file and up to 16 in memory, an absent one nothing and as much.
constexpr size_t kMostGrowth = 32, kSpareMemory = 1 << 20;

// ASCII bytes have their top bit clear, so eight are tested at once. Only the part from the first
// other byte goes to simdjson; what stands before it is whole characters, so no character is cut.
bool IsUtf8(std::string_view text) {
    uint64_t eight;
    size_t i = 0;
    for (; i + 8 <= text.size(); i += 8)
        if (std::memcpy(&eight, text.data() + i, 8), eight & 0x8080808080808080u) break;
    while (i < text.size() && uint8_t(text[i]) < 0x80) ++i;
    return i == text.size() || simdjson::validate_utf8(text.substr(i));
}

template <class T>
[[gnu::always_inline]] inline Reader::Problem ReadValue(Reader& in, T& value) {
    if (auto problem = in.Read(value)) return problem;
    if constexpr (std::is_same_v<T, std::string_view>)
        if (!IsUtf8(value)) return "the text is not UTF-8";
    return nullptr;
}

template <class T>
[[gnu::always_inline]] inline Reader::Problem ReadCell(Reader& in, const Column& column, std::byte* row,
                                                       RowStore& rows) {
    if (!column.isList) return ReadValue(in, *reinterpret_cast<T*>(row + column.offset));
    // Nil leaves a list absent. ReadValue accepts nil only for a text, so for a number or bool it
    // is an error.
    if (in.TakeNil()) return nullptr;
    size_t count;
    if (auto problem = in.ReadArray(count)) return problem;
    // Even an empty list asks for a byte, so that it gets an address; Writer::Cell tells an absent
    // list by its null pointer. ReadArray has already limited the count to the bytes left in the
    // file.
    T* values = static_cast<T*>(rows.Take(count ? count * sizeof(T) : 1));
    for (size_t i = 0; i < count; ++i) {
        new (values + i) T();
        if (auto problem = ReadValue(in, values[i])) return problem;
    }
    *reinterpret_cast<List<T>*>(row + column.offset) = {values, count};
    return nullptr;
}

[[gnu::always_inline]] inline Reader::Problem ReadCell(Reader& in, const Column& column, std::byte* row,
                                                       RowStore& rows) {
    return WithType(
        column.type, [&]<class T>() __attribute__((always_inline)) { return ReadCell<T>(in, column, row, rows); });
}

template <class T>
bool SameCell(const std::byte* a, const std::byte* b) {
    return *reinterpret_cast<const T*>(a) == *reinterpret_cast<const T*>(b);
}

}  // namespace

RowStore ReadPacked(const Schema& schema, RowStore::Bytes file) {
    RowStore rows(schema, file);
    Reader in(*file);
    const Column* const columns = schema.columns;
    const Column& key = columns[0];
    // A key that is no text is compared and copied as four bytes, so it must be that wide.
    const bool hasTextKey = key.type == ColumnType::Text;

    size_t count;
    if (auto problem = in.ReadMap(count))
        throw TableError(std::string(schema.table) + ": " + (file->empty() ? "the file is missing or empty" : problem));
    // A file may hold shorter rows than the table has columns, but that must not make a small file take much memory.
    rows.Reserve(std::min<size_t>(count, 1 + in.Left() / (size_t(schema.columnCount) + 2)));

    // A row without cells may take two bytes in the file but a whole rowSize in memory, so the
    // number of rows is limited by the file's size. With rows of 64 bytes and a file of 1 MiB the
    // limit is 33 MiB / 64, or 540672 rows.
    const size_t mostRows = (kSpareMemory + kMostGrowth * file->size()) / schema.rowSize;

    for (size_t i = 0; i < count; ++i) {
        alignas(std::string_view) std::byte entryKey[sizeof(std::string_view)] = {};
        if (auto problem = ReadCell(in, key, entryKey, rows)) throw TableError(schema, i, &key, problem);
        // A key with nil behind it adds no row, so i may run ahead of rows.Count().
        if (in.TakeNil()) continue;

        size_t cells;
        if (auto problem = in.ReadArray(cells)) throw TableError(schema, i, nullptr, problem);
        if (rows.Count() >= mostRows) throw TableError(schema, i, nullptr, "too many rows without cells");
        std::byte* const row = rows.Add();
        // Rows may be shorter or longer than the schema. With 5 columns, 3 cells leave the last
        // two columns as Add made them, and of 8 cells the last three are skipped.
        const size_t known = std::min<size_t>(cells, schema.columnCount);
        for (const Column* column = columns; column != columns + known; ++column)
            if (auto problem = ReadCell(in, *column, row, rows)) throw TableError(schema, i, column, problem);
        for (size_t extra = known; extra < cells; ++extra)
            if (auto problem = in.Skip()) throw TableError(schema, i, nullptr, problem);

        const bool same = hasTextKey ? SameCell<std::string_view>(entryKey, row) : SameCell<uint32_t>(entryKey, row);
        if (known && !same) throw TableError(schema, i, &key, "the row stands under another key");
        // Without cells the row has only the map's key to take. For a text this copies the view,
        // while its characters stay in the file.
        if (!known) std::memcpy(row, entryKey, hasTextKey ? sizeof(std::string_view) : sizeof(uint32_t));
    }
    if (in.Left()) throw TableError(std::string(schema.table) + ": something follows the last row");
    return rows;
}

namespace {

class Writer {
public:
    std::string out;

    void Nil() { out.push_back(char(Reader::kNil)); }
    // Writes the highest byte first, as MessagePack wants: 300 under 0xcd in 2 bytes becomes cd 01
    // 2c.
    void Tagged(uint8_t tag, uint64_t value, int width) {
        out.push_back(char(tag));
        while (width--) out.push_back(char(value >> (8 * width)));
    }

    template <class T>
    requires std::is_integral_v<T>
    void Write(T value) {
        // Only negative numbers need the signed forms; -32 to -1 fit in one byte, so -5 is fb. No
        // signed column is wider than 32 bits, so 4 bytes are enough for the rest.
        if (std::is_signed_v<T> && value < 0) {
            const int64_t wide = value;
            if (wide >= -32)
                out.push_back(char(wide));
            else if (wide >= std::numeric_limits<int8_t>::min())
                Tagged(0xd0, uint64_t(wide), 1);
            else if (wide >= std::numeric_limits<int16_t>::min())
                Tagged(0xd1, uint64_t(wide), 2);
            else
                Tagged(0xd2, uint64_t(wide), 4);
            return;
        }
        // Takes the shortest form that fits, also for signed types: 100 is one byte, 200 is cc c8.
        const uint64_t wide = uint64_t(value);
        if (wide < 0x80)
            out.push_back(char(wide));
        else if (wide <= 0xff)
            Tagged(0xcc, wide, 1);
        else if (wide <= 0xffff)
            Tagged(0xcd, wide, 2);
        else if (wide <= 0xffffffff)
            Tagged(0xce, wide, 4);
        else
            Tagged(0xcf, wide, 8);
    }
    // A bool is integral too, but an overload that is no template wins over the template above.
    void Write(bool value) { out.push_back(char(value ? 0xc3 : 0xc2)); }
    void Write(float value) { Tagged(0xca, std::bit_cast<uint32_t>(value), 4); }
    void Write(std::string_view text) {
        if (!text.data()) return Nil();
        if (text.size() < 32)
            out.push_back(char(0xa0 | text.size()));
        else if (text.size() <= 0xff)
            Tagged(0xd9, text.size(), 1);
        else if (text.size() <= 0xffff)
            Tagged(0xda, text.size(), 2);
        else
            Tagged(0xdb, text.size(), 4);
        out.append(text);
    }
    // An array or a map.
    void Begin(size_t count, uint8_t shortTag, uint8_t longTag) {
        // Up to 15 the count sits in the tag's low four bits. The tag for a count of 4 bytes
        // follows directly on the one for 2.
        if (count < 16)
            out.push_back(char(shortTag | count));
        else if (count <= 0xffff)
            Tagged(longTag, count, 2);
        else
            Tagged(longTag + 1, count, 4);
    }

    template <class T>
    void Cell(const Column& column, const std::byte* row) {
        if (!column.isList) return Write(*reinterpret_cast<const T*>(row + column.offset));
        const auto& list = *reinterpret_cast<const List<T>*>(row + column.offset);
        // Absent is nil, while an empty list is an array of 0 values; ReadCell restores the
        // difference.
        if (!list.data()) return Nil();
        Begin(list.size(), 0x90, 0xdc);
        for (const T& value : list) Write(value);
    }
    void Cell(const Column& column, const std::byte* row) {
        WithType(column.type, [&]<class T>() { Cell<T>(column, row); });
    }
};

}  // namespace

std::string WritePacked(const RowStore& rows) {
    const Schema& schema = rows.Layout();
    Writer writer;
    writer.Begin(rows.Count(), 0x80, 0xde);
    for (size_t i = 0; i < rows.Count(); ++i) {
        // The key is written twice, here for the map and again as the first cell, and ReadPacked
        // refuses a row where the two differ.
        writer.Cell(schema.columns[0], rows.At(i));
        writer.Begin(schema.columnCount, 0x90, 0xdc);
        // Zeros and absent cells are written as well, because only its position tells which column
        // a cell belongs to.
        for (const Column& column : schema.Columns()) writer.Cell(column, rows.At(i));
    }
    // A member of a local object isn't moved by a plain return, so this saves copying the whole
    // text.
    return std::move(writer.out);
}

}  // namespace gamedata
