/*
 * Copies, encodes and decodes what messages have in common, manages their memory and searches
 * class descriptions. Without the address sanitizer, freed records of up to 1024 bytes go onto a
 * list of the freeing thread, one list per size step, and operator new takes from there before it
 * asks the global allocator. Both operators must therefore work out the same list from the same
 * size.
 */
#include "protocol/Message.h"

#include <algorithm>
#include <new>

#include "protocol/Class.h"
#include "protocol/wire/Encoder.h"
#include "protocol/wire/Reader.h"

namespace protocol {

Message::Message(const Message& other)
    : unknownFields(other.unknownFields ? new UnknownFieldStore(*other.unknownFields) : nullptr) {}

Message& Message::operator=(const Message& other) {
    if (this == &other) return *this;
    // Cleared before the new store is made, so that the destructor doesn't delete the old one
    // again if the allocation throws.
    delete std::exchange(unknownFields, nullptr);
    if (other.unknownFields) unknownFields = new UnknownFieldStore(*other.unknownFields);
    return *this;
}

Message::~Message() { delete unknownFields; }

std::string Message::Encode() const {
    Encoder encoder;
    return std::string(encoder.Encode(*this));
}

void Message::Decode(std::string_view bytes) {
    // Refilled before reading, so that one Decode doesn't use up the allowance of the next.
    Reader::recordsLeft = Reader::mostRecords;
    Read({bytes.data(), bytes.data() + bytes.size()});
}

UnknownFieldStore* Message::GetUnknownFields(bool create) {
    if (!unknownFields && create) unknownFields = new UnknownFieldStore;
    return unknownFields;
}

#if __has_feature(address_sanitizer)

// Straight to the allocator, which then notices a record that is used after its end.
void* Message::operator new(std::size_t size) { return ::operator new(size); }
void Message::operator delete(void* memory, std::size_t) { ::operator delete(memory); }

#else

// A great answer brings thousands of records of a few sizes, and most go again soon. Each thread keeps those that went.
namespace {

constexpr std::size_t step = 16, largest = 1024;
struct Free {
    Free* next;
};
// Indexed by the size in steps, rounded up: 40 bytes belong to list 3, whose blocks have 48, and
// 1024 to list 64, hence the extra entry.
constinit thread_local Free* free[largest / step + 1] = {};

struct Cleaner {
    ~Cleaner() {
        for (Free*& list : free)
            while (list) ::operator delete(std::exchange(list, list->next));
    }
};

void* Allocate(std::size_t size) {
    static thread_local Cleaner cleaner;  // at the thread's end
    (void)cleaner;
    // Rounded up to the full step, because the block may later serve any size of the same list.
    return ::operator new((size + step - 1) / step * step);
}

}  // namespace

void* Message::operator new(std::size_t size) {
    if (size > largest) return ::operator new(size);
    Free*& list = free[(size + step - 1) / step];
    return list ? std::exchange(list, list->next) : Allocate(size);
}

void Message::operator delete(void* memory, std::size_t size) {
    if (size > largest) return ::operator delete(memory);
    Free*& list = free[(size + step - 1) / step];
    // The freed block itself holds the link, so keeping it takes no further memory.
    list = new (memory) Free{list};
}

#endif

void ThrowMissingRecord() { throw WireError("a message lacks a record that is used"); }

// Members must be sorted by value for the binary search. Among 1, 3 and 7, looking for 4 stops at
// 7, which differs, and gives null.
const Enumeration::Member* Enumeration::Find(int32_t value) const {
    const Member* end = members + count;
    const Member* found = std::lower_bound(members, end, value, [](const Member& m, int32_t v) { return m.value < v; });
    return found != end && found->value == value ? found : nullptr;
}

// Needs the fields in ascending order of number, and gives null for a number the class doesn't
// have.
const Field* Class::Find(int32_t number) const {
    const Field* end = fields + count;
    const Field* found = std::lower_bound(fields, end, number, [](const Field& f, int32_t n) { return f.number < n; });
    return found != end && found->number == number ? found : nullptr;
}

}  // namespace protocol
