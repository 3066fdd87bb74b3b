/*
 * Translates between the names, values and places of an enumeration's members, chiefly through one
 * table that is sorted at its first use and only read afterwards. A place is a position in that
 * table, not the member's value. Searches for a name or a place answer with an empty name or -1
 * when nothing fits, while those that return a member throw.
 */
#pragma once
#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/text/Text.h"
#include "protocol/Class.h"

// The members of an enumeration by their place, in the order of their values as unsigned numbers. One that isn't the
// protocol's specialises protocol::EnumerationOf.
template <class E>
class HalcyEnumUtility {
public:
    static std::vector<std::string_view> GetEnumNamesToArray() {
        std::vector<std::string_view> names;
        for (const auto& member : Members()) names.push_back(member.name);
        return names;
    }
    static std::vector<E> GetEnumTypesToArray() {
        std::vector<E> values;
        for (const auto& member : Members()) values.push_back(E(member.value));
        return values;
    }
    static int GetEnumCount() { return int(Members().size()); }

    // Empty for what is no member.
    static std::string_view GetEnumNameByType(E value) { return protocol::NameOf(value); }
    static std::string_view GetEnumNameByIndex(int index) {
        // The sign is checked before the cast, which would turn -1 into a huge index.
        return index >= 0 && index < GetEnumCount() ? Members()[size_t(index)].name : std::string_view();
    }
    // -1 for none.
    static int GetEnumIndexByName(std::string_view name) {
        // This comparison minds the case, unlike GetEnumTypeByName.
        const auto found = std::ranges::find(Members(), name, &protocol::Enumeration::Member::name);
        return found == Members().end() ? -1 : int(found - Members().begin());
    }
    // Goes from value to name to place, so where members share a value the result is the place of
    // the one that NameOf picks.
    static int GetEnumIndexByType(E value) {
        const std::string_view name = GetEnumNameByType(value);
        return name.empty() ? -1 : GetEnumIndexByName(name);
    }
    static bool CheckContain(std::string_view name) { return GetEnumIndexByName(name) >= 0; }

    // By its name in any case, or by its number. Both throw when there is none.
    static E GetEnumTypeByName(std::string_view text) {
        for (const auto& member : Members())
            if (platform::EqualsIgnoringCase(member.name, text)) return E(member.value);
        int32_t number = 0;
        const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
        // The number must fill the whole text: "2" is read, while "2x", " 2" and an empty text are
        // refused.
        if (!text.empty() && read.ec == std::errc() && read.ptr == text.data() + text.size()) return E(number);
        throw std::invalid_argument("it names no member");
    }
    static E GetEnumTypeByIndex(int index) {
        if (index < 0 || index >= GetEnumCount()) throw std::out_of_range("there are fewer members");
        return E(Members()[size_t(index)].value);
    }

private:
    using Member = protocol::Enumeration::Member;
    // The static is set up once, even with several threads, and each call returns the same vector,
    // so iterators from separate calls can be compared.
    static const std::vector<Member>& Members() {
        static const auto sorted = [] {
            const protocol::Enumeration& all = protocol::EnumerationOf<E>::value;
            std::vector<Member> members(all.members, all.members + all.count);
            // Members without a name are dropped here, so they add nothing to the count and take
            // no place.
            std::erase_if(members, [](const Member& member) { return !*member.name; });
            // As an unsigned number -1 is 4294967295 and goes last. The sort is stable, so members
            // with equal values keep the order of their declaration.
            std::ranges::stable_sort(members, {}, [](const Member& member) { return uint32_t(member.value); });
            return members;
        }();
        return sorted;
    }
};
template <class E>
using HalcyTableEnumUtility = HalcyEnumUtility<E>;
