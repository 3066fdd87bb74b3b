#include "gamedata/table/PackedTable.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <limits>
#include <type_traits>

#include "gamedata/table/Cells.h"

namespace gamedata {
namespace {

constexpr uint8_t kNil = 0xc0;

template <class T>
T BigEndian(const uint8_t* at) {
    T value;
    std::memcpy(&value, at, sizeof value);
    if constexpr (sizeof(T) == 2) return __builtin_bswap16(value);
    if constexpr (sizeof(T) == 4) return __builtin_bswap32(value);
    if constexpr (sizeof(T) == 8) return __builtin_bswap64(value);
    return value;
}

bool IsUtf8(const uint8_t* at, const uint8_t* end) {
    auto follows = [&](int n) {
        if (end - at < n) return false;
        for (int i = 1; i < n; ++i)
            if ((at[i] & 0xc0) != 0x80) return false;
        return true;
    };
    while (at < end) {
        if (*at < 0x80) {
            uint64_t eight;
            while (end - at >= 8 && (std::memcpy(&eight, at, 8), !(eight & 0x8080808080808080u))) at += 8;
            while (at < end && *at < 0x80) ++at;
        } else if (*at < 0xe0) {
            if (*at < 0xc2 || !follows(2)) return false;
            at += 2;
        } else if (*at < 0xf0) {
            if (!follows(3) || (*at == 0xe0 && at[1] < 0xa0) || (*at == 0xed && at[1] > 0x9f)) return false;
            at += 3;
        } else {
            if (*at > 0xf4 || !follows(4) || (*at == 0xf0 && at[1] < 0x90) || (*at == 0xf4 && at[1] > 0x8f))
                return false;
            at += 4;
        }
    }
    return true;
}

// Every read answers what is wrong, or null. Nothing is allocated for a count that the rest of the file can't hold.
class Reader {
public:
    using Problem = const char*;
    static constexpr Problem kCutShort = "the file is cut short";

    explicit Reader(std::string_view bytes)
        : at(reinterpret_cast<const uint8_t*>(bytes.data())), end(at + bytes.size()) {}

    size_t Left() const { return size_t(end - at); }

    bool TakeNil() {
        if (at == end || *at != kNil) return false;
        ++at;
        return true;
    }

    template <class T>
    requires std::is_integral_v<T> Problem Read(T& value) {
        if (at == end) return kCutShort;
        if (*at < 0x80) {
            value = T(*at++);
            return nullptr;
        }
        return ReadWide(value);
    }

    Problem Read(float& value) {
        if (at == end) return kCutShort;
        if (*at == 0xca && Left() >= 5) {
            value = std::bit_cast<float>(BigEndian<uint32_t>(at + 1));
            at += 5;
        } else if (*at == 0xcb && Left() >= 9) {
            value = float(std::bit_cast<double>(BigEndian<uint64_t>(at + 1)));
            at += 9;
        } else {
            return *at == 0xca || *at == 0xcb ? kCutShort : "expected a decimal number";
        }
        return nullptr;
    }

    Problem Read(bool& value) {
        if (at == end) return kCutShort;
        if (*at != 0xc2 && *at != 0xc3) return "expected true or false";
        value = *at++ == 0xc3;
        return nullptr;
    }

    Problem Read(std::string_view& value) {
        if (TakeNil()) return nullptr;
        size_t length;
        if (Problem problem = ReadCount(length, 0xa0, 0x1f, 0xd9, "expected a text")) return problem;
        if (length > Left()) return kCutShort;
        if (!IsUtf8(at, at + length)) return "the text is not UTF-8";
        value = {reinterpret_cast<const char*>(at), length};
        at += length;
        return nullptr;
    }

    Problem ReadArray(size_t& count) { return ReadContainer(count, 0x90, 0xdc, "expected a list"); }
    Problem ReadMap(size_t& count) { return ReadContainer(count, 0x80, 0xde, "expected a map of rows"); }

    // One value of any kind.
    Problem Skip() {
        for (uint64_t pending = 1; pending; --pending) {
            if (at == end) return kCutShort;
            const uint8_t tag = *at;
            uint64_t bytes = 0;
            if (tag < 0x80 || tag >= 0xe0 || tag == kNil || tag == 0xc2 || tag == 0xc3) {
                ++at;
            } else if (tag < 0xa0 || (tag >= 0xdc && tag < 0xe0)) {
                const bool isMap = tag < 0x90 || tag >= 0xde;
                size_t count;
                if (Problem problem = isMap ? ReadMap(count) : ReadArray(count)) return problem;
                pending += isMap ? 2 * count : count;
                if (pending > Left() + 1) return kCutShort;
            } else if (tag < 0xc0) {
                bytes = 1 + (tag & 0x1f);
            } else if (tag == 0xc1) {
                return "unknown kind of value";
            } else if (tag <= 0xc9) {  // binary data and extensions, their length in 1, 2 or 4 bytes
                const int width = 1 << (tag <= 0xc6 ? tag - 0xc4 : tag - 0xc7);
                if (Left() < size_t(1 + width)) return kCutShort;
                bytes = 1 + width + Length(width) + (tag >= 0xc7 ? 1 : 0);
            } else if (tag <= 0xd3) {
                constexpr uint8_t widths[] = {4, 8, 1, 2, 4, 8, 1, 2, 4, 8};
                bytes = 1 + widths[tag - 0xca];
            } else if (tag <= 0xd8) {
                bytes = 2 + (1 << (tag - 0xd4));
            } else {
                const int width = 1 << (tag - 0xd9);
                if (Left() < size_t(1 + width)) return kCutShort;
                bytes = 1 + width + Length(width);
            }
            if (bytes > Left()) return kCutShort;
            at += bytes;
        }
        return nullptr;
    }

private:
    uint64_t Length(int width) const {
        return width == 1 ? at[1] : width == 2 ? BigEndian<uint16_t>(at + 1) : BigEndian<uint32_t>(at + 1);
    }

    template <class T>
    Problem ReadWide(T& value) {
        const uint8_t tag = *at;
        if (tag >= 0xcc && tag <= 0xcf) {
            const int width = 1 << (tag - 0xcc);
            if (Left() < size_t(1 + width)) return kCutShort;
            const uint64_t number = width == 8 ? BigEndian<uint64_t>(at + 1) : Length(width);
            if (number > uint64_t(std::numeric_limits<T>::max())) return "the number is too large";
            value = T(number);
            at += 1 + width;
            return nullptr;
        }
        int64_t number;
        int width = 0;
        if (tag >= 0xe0) {
            number = int8_t(tag);
        } else if (tag >= 0xd0 && tag <= 0xd3) {
            width = 1 << (tag - 0xd0);
            if (Left() < size_t(1 + width)) return kCutShort;
            number = width == 8   ? int64_t(BigEndian<uint64_t>(at + 1))
                     : width == 4 ? int32_t(BigEndian<uint32_t>(at + 1))
                     : width == 2 ? int16_t(BigEndian<uint16_t>(at + 1))
                                  : int8_t(at[1]);
        } else {
            return "expected a whole number";
        }
        if (number < 0 ? std::is_unsigned_v<T> || number < int64_t(std::numeric_limits<T>::min())
                       : uint64_t(number) > uint64_t(std::numeric_limits<T>::max()))
            return "the number is too large or too small";
        value = T(number);
        at += 1 + width;
        return nullptr;
    }

    // A length of 5 bits in the tag, or of 1, 2 or 4 bytes behind it.
    Problem ReadCount(size_t& count, uint8_t shortTag, uint8_t shortMask, uint8_t longTag, Problem expected) {
        if (at == end) return kCutShort;
        if ((*at & ~shortMask) == shortTag) {
            count = *at++ & shortMask;
            return nullptr;
        }
        if (*at < longTag || *at > longTag + 2) return expected;
        const int width = 1 << (*at - longTag);
        if (Left() < size_t(1 + width)) return kCutShort;
        count = Length(width);
        at += 1 + width;
        return nullptr;
    }

    // A length of 4 bits in the tag, or of 2 or 4 bytes behind it; each value takes at least a byte.
    Problem ReadContainer(size_t& count, uint8_t shortTag, uint8_t longTag, Problem expected) {
        if (at == end) return kCutShort;
        if ((*at & 0xf0) == shortTag) {
            count = *at++ & 0x0f;
        } else if (*at == longTag || *at == longTag + 1) {
            const int width = *at == longTag ? 2 : 4;
            if (Left() < size_t(1 + width)) return kCutShort;
            count = Length(width);
            at += 1 + width;
        } else {
            return expected;
        }
        return count > Left() ? kCutShort : nullptr;
    }

    const uint8_t* at;
    const uint8_t* end;
};

template <class T>
Reader::Problem ReadCell(Reader& in, const Column& column, std::byte* row, RowStore& rows) {
    if (!column.isList) return in.Read(*reinterpret_cast<T*>(row + column.offset));
    if (in.TakeNil()) return nullptr;
    size_t count;
    if (auto problem = in.ReadArray(count)) return problem;
    T* values = static_cast<T*>(rows.Take(count ? count * sizeof(T) : 1));
    for (size_t i = 0; i < count; ++i) {
        new (values + i) T();
        if (auto problem = in.Read(values[i])) return problem;
    }
    *reinterpret_cast<List<T>*>(row + column.offset) = {values, count};
    return nullptr;
}

Reader::Problem ReadCell(Reader& in, const Column& column, std::byte* row, RowStore& rows) {
    return WithType(column.type, [&]<class T>() { return ReadCell<T>(in, column, row, rows); });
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
    const bool hasTextKey = key.type == ColumnType::Text;

    size_t count;
    if (auto problem = in.ReadMap(count))
        throw TableError(std::string(schema.table) + ": " + (file->empty() ? "the file is missing or empty" : problem));
    // A file may hold shorter rows than the table has columns, but that must not make a small file take much memory.
    rows.Reserve(std::min<size_t>(count, 1 + in.Left() / (size_t(schema.columnCount) + 2)));

    for (size_t i = 0; i < count; ++i) {
        alignas(std::string_view) std::byte entryKey[sizeof(std::string_view)] = {};
        if (auto problem = ReadCell(in, key, entryKey, rows)) throw TableError(schema, i, &key, problem);
        if (in.TakeNil()) continue;

        size_t cells;
        if (auto problem = in.ReadArray(cells)) throw TableError(schema, i, nullptr, problem);
        std::byte* const row = rows.Add();
        const size_t known = std::min<size_t>(cells, schema.columnCount);
        for (const Column* column = columns; column != columns + known; ++column)
            if (auto problem = ReadCell(in, *column, row, rows)) throw TableError(schema, i, column, problem);
        for (size_t extra = known; extra < cells; ++extra)
            if (auto problem = in.Skip()) throw TableError(schema, i, nullptr, problem);

        const bool same = hasTextKey ? SameCell<std::string_view>(entryKey, row) : SameCell<uint32_t>(entryKey, row);
        if (known && !same) throw TableError(schema, i, &key, "the row stands under another key");
        if (!known) std::memcpy(row, entryKey, hasTextKey ? sizeof(std::string_view) : sizeof(uint32_t));
    }
    if (in.Left()) throw TableError(std::string(schema.table) + ": something follows the last row");
    return rows;
}

namespace {

class Writer {
public:
    std::string out;

    void Nil() { out.push_back(char(kNil)); }
    void Tagged(uint8_t tag, uint64_t value, int width) {
        out.push_back(char(tag));
        while (width--) out.push_back(char(value >> (8 * width)));
    }

    template <class T>
    requires std::is_integral_v<T>
    void Write(T value) {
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
        writer.Cell(schema.columns[0], rows.At(i));
        writer.Begin(schema.columnCount, 0x90, 0xdc);
        for (int column = 0; column < schema.columnCount; ++column) writer.Cell(schema.columns[column], rows.At(i));
    }
    return std::move(writer.out);
}

}  // namespace gamedata
