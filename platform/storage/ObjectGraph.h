#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/time/DateTime.h"

namespace platform {

// The objects of one stream in the binary object format MS-NRBF, as they were written. Texts point into the stream,
// which must stay. Lists and maps are told by their members, so the names that other writers gave them don't matter.
class ObjectGraph {
public:
    enum class Kind : uint8_t { None, Bool, Integer, Unsigned, Real, Moment, Span, Text, Object, Reference };

    struct Value {
        Kind kind = Kind::None;
        union {
            int64_t integer = 0;  // also bool, ticks, an object's place or id
            double real;
            struct {
                uint32_t at, length;
            } text;
        };
    };

    // None for anything damaged, too deep or of kinds that nobody stores here.
    static std::optional<ObjectGraph> Parse(std::string_view stream);

    Value Root() const { return Resolved(root); }
    bool IsNone(Value value) const { return Resolved(value).kind == Kind::None; }
    std::optional<std::string_view> Text(Value value) const;
    // A number, also one that stands alone in an object of its own.
    Value Number(Value value) const;
    std::optional<std::span<const Value>> List(Value value) const;
    // Objects with a "key" and a "value".
    std::optional<std::span<const Value>> Pairs(Value value) const;
    // The object's class, without what it is nested in.
    std::string_view ClassName(Value value) const;
    // The hint is the member's likely place.
    std::optional<Value> Member(Value object, std::string_view name, size_t hint = 0) const;

private:
    friend class ObjectParser;
    struct ClassMember {
        std::string_view name;
        uint8_t type, primitive;
    };
    struct Class {
        std::string_view name;
        std::vector<ClassMember> members;
    };
    struct Object {
        int32_t type;  // negative for an array
        uint32_t first, count;
    };
    const Object* ObjectOf(Value value) const;
    Value Resolved(Value value) const;

    std::string_view stream;
    std::vector<Class> classes;
    std::vector<Object> objects;
    std::vector<Value> values;  // of all objects
    std::unordered_map<int32_t, Value> byId;
    Value root;
};

}  // namespace platform
