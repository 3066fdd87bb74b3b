#pragma once
#include <concepts>
#include <cstdint>
#include <cstring>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/base/OrderedMap.h"

struct HalcyFlatBufferBuilder {
    // What a field of a table file holds. A text is a StringOffset, a table in a table an Offset.
    enum AssignType : int32_t {
        Type_Byte,
        Type_Bool,
        Type_Double,
        Type_Float,
        Type_Int,
        Type_Long,
        Type_Sbyte,
        Type_Short,
        Type_Uint,
        Type_Ulong,
        Type_Ushort,
        Type_String,
        Type_StringOffset,
        Type_Offset,
        Type_Struct,
    };
};

// A table in a table file, which reads its fields when they are asked for. A field goes by its slot: 4 is the first, 6
// the second. Files don't say what they are, so one that is damaged, cut or of another kind shows only then, by a
// std::runtime_error.
class HalcyFlatObject {
public:
    using AssignType = HalcyFlatBufferBuilder::AssignType;

    // The outermost table.
    template <std::derived_from<HalcyFlatObject> T>
    static T MakeReference(std::string bytes) {
        auto file = std::make_shared<const std::string>(std::move(bytes));
        return View<T>(file, Read<int32_t>(*file, 0));
    }

    template <std::derived_from<HalcyFlatObject> T>
    T GetNestTable(int startIndex) const {
        const int64_t field = FieldAt(startIndex);
        if (!field) throw std::runtime_error("a table is missing in the table file");
        return View<T>(buffer, field + Read<int32_t>(*buffer, field));
    }

    // A number, a bool, or std::optional<std::string>. What the table lacks is 0 or none, as is a kind without values.
    template <class T>
    T GetShiftValue(AssignType assignType, int shiftIndex) const {
        if (uint32_t(assignType) > AssignType::Type_Ushort && assignType != AssignType::Type_StringOffset) return T();
        if (assignType != kType<T>) throw std::runtime_error("a field of the table file is of another kind");
        const int64_t field = FieldAt(shiftIndex);
        if (!field) return T();
        if constexpr (std::is_same_v<T, std::optional<std::string>>)
            return TextAt(field + Read<int32_t>(*buffer, field));
        else if constexpr (std::is_same_v<T, bool>)
            return Read<uint8_t>(*buffer, field) != 0;
        else
            return Read<T>(*buffer, field);
    }

    bool operator==(const HalcyFlatObject&) const = default;
    size_t Hash() const { return size_t(position); }

protected:
    int SlotCount() const;

private:
    using Buffer = std::shared_ptr<const std::string>;
    template <class T>
    static constexpr AssignType kType = AssignType(-1);

    template <class T>
    static T View(const Buffer& buffer, int64_t position) {
        T view;
        HalcyFlatObject& table = view;
        table.buffer = buffer;
        table.position = position;
        return view;
    }
    template <class T>
    static T Read(const std::string& bytes, int64_t at) {
        if (at < 0 || at + int64_t(sizeof(T)) > int64_t(bytes.size()))
            throw std::runtime_error("the table file is damaged or cut short");
        T value;
        std::memcpy(&value, bytes.data() + at, sizeof value);
        return value;
    }
    int64_t FieldAt(int slot) const;  // 0 when the table lacks it
    std::string TextAt(int64_t at) const;

    Buffer buffer;
    int64_t position = 0;
};

#define FLAT_TYPE(type, name) \
    template <>               \
    inline constexpr auto HalcyFlatObject::kType<type> = HalcyFlatBufferBuilder::name;
FLAT_TYPE(uint8_t, Type_Byte)
FLAT_TYPE(bool, Type_Bool)
FLAT_TYPE(double, Type_Double)
FLAT_TYPE(float, Type_Float)
FLAT_TYPE(int32_t, Type_Int)
FLAT_TYPE(int64_t, Type_Long)
FLAT_TYPE(int8_t, Type_Sbyte)
FLAT_TYPE(int16_t, Type_Short)
FLAT_TYPE(uint32_t, Type_Uint)
FLAT_TYPE(uint64_t, Type_Ulong)
FLAT_TYPE(uint16_t, Type_Ushort)
FLAT_TYPE(std::optional<std::string>, Type_StringOffset)
#undef FLAT_TYPE

// A map in a table file. Its keys and values are texts, numbers or tables.
template <class TKey, class TValue>
class HalcyDictionary : public HalcyFlatObject {
public:
    int Count() const { return GetShiftValue<int32_t>(AssignType::Type_Int, 4); }
    AssignType assignTypeKey() const { return AssignType(GetShiftValue<int16_t>(AssignType::Type_Short, 6)); }
    AssignType assignTypeValue() const { return AssignType(GetShiftValue<int16_t>(AssignType::Type_Short, 8)); }

    const platform::OrderedMap<TKey, TValue>& cachedDictionary() const {
        if (!_cachedDictionary) _cachedDictionary = BuildCacheDictionary();
        return *_cachedDictionary;
    }

private:
    platform::OrderedMap<TKey, TValue> BuildCacheDictionary() const {
        const int count = Count();
        // A damaged count would keep the reader busy: what is written of an entry has a slot.
        if (count > SlotCount()) throw std::runtime_error("a map of the table file counts more than it holds");
        const AssignType keys = assignTypeKey(), values = assignTypeValue();
        platform::OrderedMap<TKey, TValue> map;
        for (int i = 0; i < count; ++i) {
            const int slot = 10 + 4 * i;
            auto key = Part<TKey>(keys, slot);
            if (!key || !map.Add(*key, Part<TValue>(values, slot + 2).value_or(TValue())))
                throw std::runtime_error("a key of the table file is missing or there twice");
        }
        return map;
    }
    template <class T>
    std::optional<T> Part(AssignType type, int slot) const {
        if constexpr (std::derived_from<T, HalcyFlatObject>) {
            if (type != AssignType::Type_Offset) throw std::runtime_error("a map of the table file holds no tables");
            return GetNestTable<T>(slot);
        } else if constexpr (std::is_same_v<T, std::string>) {
            return GetShiftValue<std::optional<std::string>>(type, slot);
        } else {
            return GetShiftValue<T>(type, slot);
        }
    }

    mutable std::optional<platform::OrderedMap<TKey, TValue>> _cachedDictionary;
};

struct HalcyTable : HalcyFlatObject {};

// "VersionData.tsf": the tables beside it, each with a sum that changes with its content.
struct HalcyVersionTable : HalcyTable {
    platform::OrderedMap<std::string, std::string> _tableHashs() const {
        return GetNestTable<HalcyDictionary<std::string, std::string>>(4).cachedDictionary();
    }
    std::vector<std::string> tableNames() const;
    std::string GetHashKey(std::string_view tableName) const { return _tableHashs().Get(tableName); }
};
