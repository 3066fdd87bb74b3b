/*
 * Parses a binary object stream into flat tables and answers questions about them. ObjectParser
 * reads one record after another: classes hold names and types of members, objects say which run
 * of values is theirs, and byId leads from the stream's ids to objects and texts. References stay
 * as they are while parsing, because their target may come later; Resolved follows them once Text,
 * Number, List, Pairs or Member is asked. Texts are kept as places in the stream, so its bytes
 * must outlive the graph. A failed check throws Damaged, which ObjectGraph::Parse turns into none.
 */
#include "platform/storage/ObjectGraph.h"

#include <algorithm>
#include <cstring>

#include "platform/storage/ObjectRecords.h"

namespace platform {

namespace {

// Bounds the parser's recursion, and with it the stack, whatever the stream says.
constexpr int kDeepest = 64;
constexpr size_t kFreeValues = 1'000'000;  // a few bytes can stand for many empty places

// Carries no reason, since Parse only answers none; it saves every reading method from passing
// failures up by hand.
struct Damaged {};

}  // namespace

class ObjectParser {
public:
    using Value = ObjectGraph::Value;
    using Kind = ObjectGraph::Kind;

    explicit ObjectParser(std::string_view stream) : rest(stream) { graph.stream = stream; }

    ObjectGraph Parse() {
        Expect(Read<uint8_t>() == nrbf::StreamHeader);
        // The root's object hasn't been read yet, so it is kept as a reference like any other.
        graph.root.kind = Kind::Reference;
        graph.root.integer = Read<int32_t>();
        Read<int32_t>();
        Expect(Read<int32_t>() == 1 && Read<int32_t>() == 0);  // the format's version
        // Results are dropped here: what a record at this level made is found through byId. Only
        // the end record leaves the loop; a stream that stops earlier fails in Take. Bytes after
        // the end record aren't looked at.
        for (;;) {
            uint8_t record = Read<uint8_t>();
            if (record == nrbf::MessageEnd) break;
            ReadRecord(record, 0);
        }
        return std::move(graph);
    }

private:
    static void Expect(bool holds) {
        if (!holds) throw Damaged();
    }

    // All reading goes through here. The size is checked before anything is cut off, so `rest`
    // stays inside the stream.
    std::string_view Take(size_t size) {
        Expect(size <= rest.size());
        std::string_view taken = rest.substr(0, size);
        rest.remove_prefix(size);
        return taken;
    }
    template <class T>
    T Read() {
        T value;
        // Copied because a number may start at any address, aligned or not. The bytes are taken in
        // the machine's order, which must be little-endian like the stream's.
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }
    // The length comes in groups of seven bits, lowest first, and a set top bit announces another
    // byte. 0xB2 0x02 gives 0x32 + (2 << 7) = 50 + 256 = 306. Five bytes cover 32 bits; a sixth is
    // damage.
    std::string_view ReadText() {
        uint32_t length = 0;
        for (int shift = 0;; shift += 7) {
            uint8_t byte = Read<uint8_t>();
            Expect(shift < 35);
            length |= uint32_t(byte & 0x7F) << shift;
            if (!(byte & 0x80)) break;
        }
        return Take(length);
    }
    int32_t ReadCount() {
        int32_t count = Read<int32_t>();
        Expect(count >= 0);
        return count;
    }

    static Value Number(Kind kind, int64_t integer) {
        Value value;
        value.kind = kind;
        value.integer = integer;
        return value;
    }
    static Value Real(double real) {
        Value value;
        value.kind = Kind::Real;
        value.real = real;
        return value;
    }
    Value TextValue(std::string_view text) const {
        Value value;
        value.kind = Kind::Text;
        // Place and length have 32 bits each, which is enough because Parse refuses longer
        // streams.
        value.text = {uint32_t(text.data() - graph.stream.data()), uint32_t(text.size())};
        return value;
    }

    // All integers up to Int64 fit an int64_t and become Integer, so their stored width is
    // forgotten.
    Value ReadPrimitive(uint8_t type) {
        switch (type) {
            case nrbf::Boolean:
                return Number(Kind::Bool, Read<uint8_t>() != 0);
            case nrbf::Byte:
                return Number(Kind::Integer, Read<uint8_t>());
            case nrbf::SByte:
                return Number(Kind::Integer, Read<int8_t>());
            case nrbf::Int16:
                return Number(Kind::Integer, Read<int16_t>());
            case nrbf::UInt16:
                return Number(Kind::Integer, Read<uint16_t>());
            case nrbf::Int32:
                return Number(Kind::Integer, Read<int32_t>());
            case nrbf::UInt32:
                return Number(Kind::Integer, Read<uint32_t>());
            case nrbf::Int64:
                return Number(Kind::Integer, Read<int64_t>());
            case nrbf::UInt64:
                // The upper half of this range doesn't fit an int64_t, so the bits are kept and
                // the kind tells readers to turn them back.
                return Number(Kind::Unsigned, Read<int64_t>());
            case nrbf::Single:
                return Real(Read<float>());
            case nrbf::Double:
                return Real(Read<double>());
            case nrbf::TimeSpanTicks:
                return Number(Kind::Span, Read<int64_t>());
            case nrbf::DateTimeTicks:
                // The mask drops the bits that aren't ticks.
                return Number(Kind::Moment, int64_t(Read<uint64_t>() & nrbf::kTicksOfDateTime));
        }
        throw Damaged();
    }

    // Makes room for the values of one object.
    Value Begin(int32_t id, int32_t type, uint32_t count) {
        // Checked before resize, as the count comes from the stream. An honest value takes at
        // least a byte, except in a run of nulls, which the extra million is for: 100 bytes may
        // claim 1,000,100 values in all.
        Expect(graph.values.size() + count <= kFreeValues + graph.stream.size());
        graph.objects.push_back({type, uint32_t(graph.values.size()), count});
        // The whole run is made before any member is read. Nested objects add theirs behind it, so
        // the values of one object stay side by side. Places that aren't filled later remain null.
        graph.values.resize(graph.values.size() + count);
        // Entered before its members are read, because one of them may already name this id in a
        // ClassWithId record to share the class. An id that comes twice leads to the later object.
        return graph.byId[id] = Number(Kind::Object, int64_t(graph.objects.size()) - 1);
    }

    // Some types are followed by more data. It must be read even where it isn't kept, such as a
    // class name, or the next read would start in the middle of it. The member's name is left
    // empty for ReadClass to fill in.
    ObjectGraph::ClassMember ReadMemberType(uint8_t type) {
        uint8_t primitive = 0;
        if (type == nrbf::Primitive || type == nrbf::PrimitiveArray) primitive = Read<uint8_t>();
        if (type == nrbf::SystemClass || type == nrbf::UserClass) ReadText();
        if (type == nrbf::UserClass) Read<int32_t>();
        Expect(type <= nrbf::PrimitiveArray);
        return {{}, type, primitive};
    }

    Value ReadClass(bool system, int depth) {
        int32_t id = Read<int32_t>();
        ObjectGraph::Class made{ReadText(), {}};
        int32_t count = ReadCount();
        // Each name takes at least its length byte, so a larger count can't be true; the loop and
        // the list needn't start on it.
        Expect(size_t(count) <= rest.size());
        std::vector<std::string_view> names;
        for (int i = 0; i < count; ++i) names.push_back(ReadText());
        // The stream has all names first, then one type byte per member, then the further data of
        // those types in turn.
        std::string_view types = Take(size_t(count));
        for (int i = 0; i < count; ++i) {
            made.members.push_back(ReadMemberType(uint8_t(types[i])));
            made.members.back().name = names[i];
        }
        if (!system) Read<int32_t>();  // its library
        // Stored before the members are read, as one of them may be another object of this class.
        graph.classes.push_back(std::move(made));
        return ReadMembers(id, int32_t(graph.classes.size()) - 1, depth);
    }

    Value ReadMembers(int32_t id, int32_t type, int depth) {
        size_t count = graph.classes[type].members.size();
        Value object = Begin(id, type, uint32_t(count));
        // Fetched now, since members that are objects will push behind it. An index is kept, not a
        // pointer, because values may move when it grows.
        size_t first = graph.objects.back().first;
        for (size_t i = 0; i < count; ++i) {
            // A copy, looked up anew each time: reading a nested class can move graph.classes and
            // would leave a reference dangling.
            auto [name, memberType, primitive] = graph.classes[type].members[i];
            Value value = memberType == nrbf::Primitive ? ReadPrimitive(primitive) : ReadOne(depth);
            // The value is read in full before its place is looked up, for ReadOne may resize
            // graph.values.
            graph.values[first + i] = value;
        }
        return object;
    }

    Value ReadOne(int depth) {
        uint8_t record = Read<uint8_t>();
        // A library record may stand before the object that uses it. It is no value itself, so it
        // is passed over until the real one comes.
        while (record == nrbf::Library) {
            ReadRecord(record, depth);
            record = Read<uint8_t>();
        }
        return ReadRecord(record, depth + 1);
    }

    Value ReadElements(int32_t id, uint32_t count, uint8_t type, uint8_t primitive, int depth) {
        // Each number takes at least one byte, so a count above the remaining bytes is refused
        // before room is made.
        if (type == nrbf::Primitive) Expect(count <= rest.size());
        // The type -1 marks an array, which has no class; List, ClassName and Member tell the two
        // apart by it.
        Value object = Begin(id, -1, count);
        size_t first = graph.objects.back().first;
        for (size_t i = 0; i < count;) {
            if (type == nrbf::Primitive) {
                Value value = ReadPrimitive(primitive);
                graph.values[first + i++] = value;
                continue;
            }
            Expect(!rest.empty());
            // Only looked at, not taken: if it isn't a run of nulls, ReadOne needs this byte as
            // its record type.
            uint8_t next = uint8_t(rest[0]);
            if (next == nrbf::NullMultiple || next == nrbf::NullMultiple256) {
                Read<uint8_t>();
                uint32_t empty = next == nrbf::NullMultiple ? Read<uint32_t>() : Read<uint8_t>();
                // A run may not be empty nor reach past the end. With eight places and three read,
                // a run of five moves i from 3 to 8 and ends the loop; the skipped places are null
                // already.
                Expect(empty > 0 && empty <= count - i);
                i += empty;
                continue;
            }
            Value value = ReadOne(depth);
            graph.values[first + i++] = value;
        }
        return object;
    }

    Value ReadRecord(uint8_t record, int depth) {
        // ReadOne adds one per level, so records at the top have depth 0 and the deepest that is
        // read has 63.
        Expect(depth < kDeepest);
        switch (record) {
            // Such a record has no names or types of its own; it points to an earlier object and
            // takes over its class. That id may also belong to a text or an array, which have
            // none, so both are refused.
            case nrbf::ClassWithId: {
                int32_t id = Read<int32_t>();
                auto like = graph.byId.find(Read<int32_t>());
                Expect(like != graph.byId.end() && like->second.kind == Kind::Object);
                int32_t type = graph.objects[size_t(like->second.integer)].type;
                Expect(type >= 0);
                return ReadMembers(id, type, depth);
            }
            case nrbf::SystemClassWithTypes:
            case nrbf::ClassWithTypes:
                return ReadClass(record == nrbf::SystemClassWithTypes, depth);
            case nrbf::ObjectString: {
                int32_t id = Read<int32_t>();
                return graph.byId[id] = TextValue(ReadText());
            }
            case nrbf::BinaryArray: {
                int32_t id = Read<int32_t>();
                Expect(Read<uint8_t>() == 0 && Read<int32_t>() == 1);  // one dimension, counted from 0
                uint32_t count = uint32_t(ReadCount());
                auto [name, type, primitive] = ReadMemberType(Read<uint8_t>());
                return ReadElements(id, count, type, primitive, depth);
            }
            case nrbf::ArrayOfPrimitives: {
                int32_t id = Read<int32_t>();
                // Read in a statement of its own: the order in which arguments are evaluated isn't
                // fixed, and the count must be taken before the type.
                uint32_t count = uint32_t(ReadCount());
                return ReadElements(id, count, nrbf::Primitive, Read<uint8_t>(), depth);
            }
            case nrbf::ArrayOfObjects:
            case nrbf::ArrayOfStrings: {
                int32_t id = Read<int32_t>();
                return ReadElements(id, uint32_t(ReadCount()), nrbf::AnyObject, 0, depth);
            }
            case nrbf::PrimitiveTyped:
                return ReadPrimitive(Read<uint8_t>());
            case nrbf::MemberReference:
                // The id isn't checked here, as its object may still follow. One that never comes
                // reads as null in Resolved.
                return Number(Kind::Reference, Read<int32_t>());
            case nrbf::Null:
                return {};
            case nrbf::Library:
                Read<int32_t>();
                ReadText();
                return {};
        }
        throw Damaged();
    }

    ObjectGraph graph;
    std::string_view rest;
};

std::optional<ObjectGraph> ObjectGraph::Parse(std::string_view stream) {
    if (stream.size() > UINT32_MAX) return std::nullopt;
    try {
        return ObjectParser(stream).Parse();
    } catch (const Damaged&) {
        return std::nullopt;
    }
}

// One step is enough: byId is only ever given objects and texts, never another reference, so there
// is no chain or circle to follow.
ObjectGraph::Value ObjectGraph::Resolved(Value value) const {
    if (value.kind != Kind::Reference) return value;
    auto found = byId.find(int32_t(value.integer));
    return found == byId.end() ? Value() : found->second;
}

const ObjectGraph::Object* ObjectGraph::ObjectOf(Value value) const {
    value = Resolved(value);
    return value.kind == Kind::Object ? &objects[size_t(value.integer)] : nullptr;
}

std::optional<std::string_view> ObjectGraph::Text(Value value) const {
    value = Resolved(value);
    if (value.kind != Kind::Text) return std::nullopt;
    return stream.substr(value.text.at, value.text.length);
}

// Gives a number that stands alone as it is, and unpacks one that sits in an object: a boxed
// value, an enumeration, or a time stored as a class. Callers check the kind, since what comes
// back may be something else or null.
ObjectGraph::Value ObjectGraph::Number(Value value) const {
    value = Resolved(value);
    if (value.kind != Kind::Object) return value;
    for (const char* name : {"m_value", "value__"})
        if (auto held = Member(value, name)) return *held;
    if (auto ticks = Member(value, "_ticks"); ticks && ticks->kind == Kind::Integer) {
        // The member is a plain integer; its name is what makes it a time span.
        ticks->kind = Kind::Span;
        return *ticks;
    }
    if (auto data = Member(value, "dateData", 1); data && data->kind == Kind::Unsigned) {
        data->kind = Kind::Moment;
        // As in ReadPrimitive, only the ticks are kept, so both forms of the same moment compare
        // equal.
        data->integer &= int64_t(nrbf::kTicksOfDateTime);
        return *data;
    }
    return {};
}

std::optional<std::span<const ObjectGraph::Value>> ObjectGraph::List(Value value) const {
    const Object* object = ObjectOf(value);
    if (!object) return std::nullopt;
    uint32_t count = object->count;
    // A list object keeps its elements in an array that may have spare places at the end. With
    // eight places and a _size of 3, the span covers the first three. A _size that is negative or
    // beyond the array gives none.
    if (object->type >= 0) {
        auto items = Member(value, "_items"), size = Member(value, "_size", 1);
        object = items ? ObjectOf(*items) : nullptr;
        if (!object || object->type >= 0 || !size || size->kind != Kind::Integer || size->integer < 0 ||
            size->integer > object->count)
            return std::nullopt;
        count = uint32_t(size->integer);
    }
    // Refers to the graph's own values, so it is valid only as long as the graph is.
    return std::span(values).subspan(object->first, count);
}

std::optional<std::span<const ObjectGraph::Value>> ObjectGraph::Pairs(Value value) const {
    auto pairs = Member(value, "KeyValuePairs", 3);
    if (pairs) return List(*pairs);
    if (Member(value, "HashSize", 2)) return std::span<const Value>();  // an empty map may go without them
    return std::nullopt;
}

std::string_view ObjectGraph::ClassName(Value value) const {
    const Object* object = ObjectOf(value);
    if (!object || object->type < 0) return {};
    std::string_view name = classes[size_t(object->type)].name;
    // Drops namespace and outer class: "Some.Outer+Area" gives "Area". Without either sign
    // find_last_of answers npos, and npos + 1 is 0, which keeps the whole name.
    return name.substr(name.find_last_of(".+") + 1);
}

std::optional<ObjectGraph::Value> ObjectGraph::Member(Value value, std::string_view name, size_t hint) const {
    const Object* object = ObjectOf(value);
    if (!object || object->type < 0) return std::nullopt;
    const auto& members = classes[size_t(object->type)].members;
    // The hint saves the search when the members stand in the expected order. It is used only if
    // the name there agrees, so a wrong one costs time but gives the same member.
    size_t at = hint;
    if (at >= members.size() || members[at].name != name) {
        at = 0;
        while (at < members.size() && members[at].name != name) ++at;
        if (at == members.size()) return std::nullopt;
    }
    // May still be a reference; the other questions resolve it when it is passed on to them.
    return values[object->first + at];
}

}  // namespace platform
