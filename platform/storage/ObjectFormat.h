/*
 * Picks the layout of each type at compile time and uses it in both directions. WriteObject goes
 * through WriteValue, which writes an object's members in place but hands the contents of lists
 * and maps to the writer as an id, an address and a function, WriteArray or WritePairs. ReadObject
 * has ObjectGraph parse the whole stream first; ReadValue then walks the graph from its root, with
 * one UnfoldLimit for the whole walk. A record's Stored serves both ways, so the names it gives
 * are part of the stored format.
 */
#pragma once
#include <optional>
#include <string>
#include <utility>

#include "platform/storage/ObjectGraph.h"
#include "platform/storage/ObjectRecords.h"
#include "platform/storage/ObjectWriter.h"

// Stores values in the binary object format MS-NRBF: bool, numbers, enumerations, DateTime, TimeSpan, texts, lists and
// maps of them, and small records that tell their stored name and members:
//
//     struct Bookmark {
//         uint32_t tid = 0;
//         std::string note;
//
//         static constexpr const char* kStoredAs = "Bookmark";
//         void Stored(auto&& member) {
//             member("tid", tid);
//             member("note", note);
//         }
//     };
//
// Reading gives such a value or none: a stream can't name anything else to be made, nor ask for more memory than its
// own size justifies. Members that are missing keep what the record's constructor gave them.
namespace platform {

namespace detail {

template <class T>
concept StoredRecord = requires {
    T::kStoredAs;
};
template <class T>
concept StoredMap = requires {
    typename T::mapped_type;
};
template <class T>
concept StoredText = std::is_same_v<T, std::string>;
// A std::string has push_back too, so texts and maps are ruled out first; each type then fits one
// branch of WriteValue and ReadValue.
template <class T>
concept StoredList = !StoredText<T> && !StoredMap<T> && requires(T list) {
    list.push_back(typename T::value_type());
};

// An enumeration counts as its underlying type. bool is asked before the integers, since
// is_integral holds for it as well. Integers go by sign and size: uint16_t is unsigned with two
// bytes, so UInt16. The answer 0 stands for "not a primitive", and StoredPrimitive rests on it.
template <class T>
constexpr uint8_t PrimitiveOf() {
    if constexpr (std::is_enum_v<T>)
        return PrimitiveOf<std::underlying_type_t<T>>();
    else if constexpr (std::is_same_v<T, bool>)
        return nrbf::Boolean;
    else if constexpr (std::is_integral_v<T>)
        return std::is_signed_v<T> ? (sizeof(T) == 1   ? nrbf::SByte
                                      : sizeof(T) == 2 ? nrbf::Int16
                                      : sizeof(T) == 4 ? nrbf::Int32
                                                       : nrbf::Int64)
                                   : (sizeof(T) == 1   ? nrbf::Byte
                                      : sizeof(T) == 2 ? nrbf::UInt16
                                      : sizeof(T) == 4 ? nrbf::UInt32
                                                       : nrbf::UInt64);
    else if constexpr (std::is_same_v<T, float>)
        return nrbf::Single;
    else if constexpr (std::is_same_v<T, double>)
        return nrbf::Double;
    else if constexpr (std::is_same_v<T, DateTime>)
        return nrbf::DateTimeTicks;
    else if constexpr (std::is_same_v<T, TimeSpan>)
        return nrbf::TimeSpanTicks;
    else
        return 0;
}
template <class T>
concept StoredPrimitive = PrimitiveOf<T>()
!= 0;

// Lists, maps and records all end up as AnyObject, because such a value brings a record of its own
// that tells what it is.
template <class T>
constexpr uint8_t kMemberType = StoredPrimitive<T> ? nrbf::Primitive
                                : StoredText<T>    ? nrbf::String
                                                   : nrbf::AnyObject;
// Only the address is used. It differs for each T, which the stored name doesn't: vector<int> and
// vector<bool> are both called "List", yet their _items have different types.
template <class T>
inline const char kIdentity = 0;

template <class T>
void WriteValue(ObjectWriter& writer, const T& value);

// The pointer has lost its type on the way through Later; it is right only because
// WriteValue<List> passes this very instantiation along with it. The id is the one already written
// as the reference in _items.
template <class List>
void WriteArray(ObjectWriter& writer, int id, const void* what) {
    using Element = typename List::value_type;
    const List& list = *static_cast<const List*>(what);
    writer.BeginArray(id, kMemberType<Element>, PrimitiveOf<Element>(), list.size());
    // Naming Element turns the proxy that a vector<bool> may hand out into a real bool.
    for (const auto& element : list) WriteValue<Element>(writer, element);
}

template <class Map>
void WritePairs(ObjectWriter& writer, int id, const void* what) {
    using Key = typename Map::key_type;
    using Mapped = typename Map::mapped_type;
    const Map& map = *static_cast<const Map*>(what);
    writer.BeginArray(id, nrbf::AnyObject, 0, size_t(std::distance(map.begin(), map.end())));
    // The pairs go out in the map's own order, which is how an OrderedMap gets its order back.
    for (const auto& [key, value] : map) {
        writer.Begin(&kIdentity<std::pair<Key, Mapped>>, "KeyValuePair", true, [](auto& members) {
            members.push_back({"key", kMemberType<Key>, PrimitiveOf<Key>()});
            members.push_back({"value", kMemberType<Mapped>, PrimitiveOf<Mapped>()});
        });
        WriteValue(writer, key);
        WriteValue(writer, value);
    }
}

// Values carry no names in the stream. Each branch must therefore write exactly the members it
// listed in Begin, with the same types and in the same order, or everything after them is misread.
template <class T>
void WriteValue(ObjectWriter& writer, const T& value) {
    if constexpr (StoredPrimitive<T>) {
        writer.Raw(value);
    } else if constexpr (StoredText<T>) {
        writer.Text(value);
    } else if constexpr (StoredList<T>) {
        using Element = typename T::value_type;
        writer.Begin(&kIdentity<T>, "List", true, [](auto& members) {
            constexpr uint8_t kItems = StoredPrimitive<Element> ? nrbf::PrimitiveArray
                                       : StoredText<Element>    ? nrbf::StringArray
                                                                : nrbf::ObjectArray;
            members.push_back({"_items", kItems, PrimitiveOf<Element>()});
            members.push_back({"_size", nrbf::Primitive, nrbf::Int32});
            members.push_back({"_version", nrbf::Primitive, nrbf::Int32});
        });
        int id = writer.NewId();
        writer.Reference(id);
        // The array is written without spare places, so _size equals its length. ObjectGraph::List
        // trusts _size only up to that length.
        writer.Raw(int32_t(value.size()));
        writer.Raw(int32_t(0));
        // Only the address is handed over, so the list must neither move nor change before Finish.
        writer.Later(id, &value, &WriteArray<T>);
    } else if constexpr (StoredMap<T>) {
        writer.Begin(&kIdentity<T>, "Dictionary", true, [](auto& members) {
            members.push_back({"Version", nrbf::Primitive, nrbf::Int32});
            members.push_back({"Comparer", nrbf::AnyObject, 0});
            members.push_back({"HashSize", nrbf::Primitive, nrbf::Int32});
            members.push_back({"KeyValuePairs", nrbf::ObjectArray, 0});
        });
        int id = writer.NewId();
        // Version and HashSize are written as 0 and Comparer as null: reading goes by
        // KeyValuePairs alone when it is there.
        writer.Raw(int32_t(0));
        writer.Null();
        writer.Raw(int32_t(0));
        writer.Reference(id);
        writer.Later(id, &value, &WritePairs<T>);
    } else {
        static_assert(StoredRecord<T>, "this type isn't stored; see above");
        T& record = const_cast<T&>(value);  // Stored only hands out its members
        // Stored is used for two passes: inside Begin it gives the names and types, below it gives
        // the values. It must name the same members in the same order each time, whatever the
        // record holds.
        writer.Begin(&kIdentity<T>, T::kStoredAs, false, [&](auto& members) {
            record.Stored([&]<class M>(const char* name, M&) {
                members.push_back({name, kMemberType<M>, PrimitiveOf<M>()});
            });
        });
        record.Stored([&](const char*, auto& member) { WriteValue(writer, member); });
    }
}

// Objects may share others, so a small stream could unfold into a huge value.
class UnfoldLimit {
public:
    // Every value costs 32 on top of the length of its text, so that empty ones aren't free: 512
    // MiB allow at most 16,777,216 values. The check comes before the subtraction, which keeps
    // `left` from wrapping.
    bool Spend(size_t size) {
        size_t cost = size + 32;
        if (cost > left) return false;
        left -= cost;
        return true;
    }

    // Records open at this moment, one inside the other, not the number read so far.
    int depth = 0;

private:
    size_t left = size_t(512) << 20;
};

// Answers whether the value had the kind that T needs. On false `into` may be half filled and must
// be dropped, as ReadObject does. A null leaves a text, list, map or record as it was constructed
// and counts as success; for a number it fails, since no kind matches.
template <class T>
bool ReadValue(const ObjectGraph& graph, ObjectGraph::Value value, T& into, UnfoldLimit& limit) {
    using Kind = ObjectGraph::Kind;
    // Paid at every visit, not once per object: a list that a thousand others refer to is paid for
    // a thousand times, as it is also copied a thousand times.
    if (!limit.Spend(0)) return false;
    if constexpr (std::is_enum_v<T>) {
        std::underlying_type_t<T> number{};
        bool good = ReadValue(graph, value, number, limit);
        into = T(number);
        return good;
    } else if constexpr (StoredPrimitive<T>) {
        value = graph.Number(value);
        if constexpr (std::is_same_v<T, bool>) {
            into = value.integer != 0;
            return value.kind == Kind::Bool;
        } else if constexpr (std::is_integral_v<T>) {
            into = T(value.integer);
            // The stored width needn't match T, only the number must fit: an Int32 of 5 reads as
            // uint8_t, -2 doesn't read as uint32_t. Unsigned holds the bits of a uint64_t in a
            // signed field, so UINT64_MAX arrives as -1 and is turned back before the check.
            return value.kind == Kind::Integer
                       ? std::in_range<T>(value.integer)
                       : value.kind == Kind::Unsigned && std::in_range<T>(uint64_t(value.integer));
        } else if constexpr (std::is_floating_point_v<T>) {
            into = T(value.real);
            return value.kind == Kind::Real;
        } else {
            into = T{value.integer};
            return value.kind == (std::is_same_v<T, DateTime> ? Kind::Moment : Kind::Span);
        }
    } else if constexpr (StoredText<T>) {
        auto text = graph.Text(value);
        // A text that is over the limit ends here too; it isn't null, so the answer is false.
        if (!text || !limit.Spend(text->size())) return graph.IsNone(value);
        into = *text;
        return true;
    } else if constexpr (StoredList<T>) {
        auto list = graph.List(value);
        if (!list) return graph.IsNone(value);
        for (ObjectGraph::Value element : *list) {
            typename T::value_type made{};
            if (!ReadValue(graph, element, made, limit)) return false;
            into.push_back(std::move(made));
        }
        return true;
    } else if constexpr (StoredMap<T>) {
        auto pairs = graph.Pairs(value);
        if (!pairs) return graph.IsNone(value);
        for (ObjectGraph::Value pair : *pairs) {
            // The numbers are first guesses at the place; Member searches by name when they don't
            // fit.
            auto key = graph.Member(pair, "key"), mapped = graph.Member(pair, "value", 1);
            typename T::key_type madeKey{};
            if (!key || !mapped || !ReadValue(graph, *key, madeKey, limit) ||
                !ReadValue(graph, *mapped, into[madeKey], limit))
                return false;
        }
        return true;
    } else {
        static_assert(StoredRecord<T>, "this type isn't stored; see above");
        if (graph.ClassName(value) != T::kStoredAs) return graph.IsNone(value);
        bool good = ++limit.depth <= 64;  // a record may hold others of its kind, even itself
        size_t place = 0;
        into.Stored([&](const char* name, auto& member) {
            // place counts every member, found or not, and is only a hint. Streams with other
            // members or another order are still matched by name.
            auto found = graph.Member(value, name, place++);
            if (good && found) good = ReadValue(graph, *found, member, limit);
        });
        // Given back after a failure as well, so that records side by side don't add up as if
        // nested.
        --limit.depth;
        return good;
    }
}

}  // namespace detail

template <class T>
std::string WriteObject(const T& value) {
    ObjectWriter writer;
    if constexpr (detail::StoredPrimitive<T>)  // a number needs an object around it to stand alone
        writer.Begin(&detail::kIdentity<T>, "Value", true, [](auto& members) {
            // ObjectGraph::Number unpacks the object again by this name.
            members.push_back({"m_value", nrbf::Primitive, detail::PrimitiveOf<T>()});
        });
    detail::WriteValue(writer, value);
    return writer.Finish();
}

template <class T>
std::optional<T> ReadObject(std::string_view stream) {
    std::optional<ObjectGraph> graph = ObjectGraph::Parse(stream);
    // A null root would otherwise pass as an empty text, list, map or record.
    if (!graph || graph->IsNone(graph->Root())) return std::nullopt;
    T value{};
    detail::UnfoldLimit limit;
    if (!detail::ReadValue(*graph, graph->Root(), value, limit)) return std::nullopt;
    // The value owns all it holds, while the graph still refers to `stream`; the caller's bytes
    // are needed only until here.
    return value;
}

}  // namespace platform
