#pragma once
#include <limits>
#include <type_traits>
#include <utility>

// A field of a record of options. It has two defaults: the one a player begins with, and the one for a stored file that
// lacks the field. The last two numbers are the lowest and the highest value that count.
//
//     struct SettingScanData {
//         OPTION(bool, isDistance, true, true);
//         OPTION(int32_t, AutoScanTerm, 3, 3, 0, 3);
//     };
//     ForEachOption<SettingScanData>([&](const auto& option) { record.*option.field = option.first; });
//
// It is stored under its name, without the _ that keeps a name from being a word of the language.
#define OPTION(type, name, atFirst, ifMissing, ...)                                            \
    type name = ifMissing;                                                                     \
    template <class Record>                                                                    \
    static constexpr auto OptionIn(std::integral_constant<int, __LINE__>, Record*) {           \
        return Option<Record, type>{#name, &Record::name, atFirst __VA_OPT__(, ) __VA_ARGS__}; \
    }                                                                                          \
    static_assert(__LINE__ < kOptionLines)

// A record among the fields of another.
#define OPTION_RECORD(type, name)                                                    \
    type name;                                                                       \
    template <class Record>                                                          \
    static constexpr auto OptionIn(std::integral_constant<int, __LINE__>, Record*) { \
        return OptionRecord<Record, type>{#name, &Record::name};                     \
    }                                                                                \
    static_assert(__LINE__ < kOptionLines)

template <class Record, class T>
struct Option {
    const char* name;
    T Record::*field;
    T first;
    // Fractions reach from none to all.
    T lowest = 0, highest = std::is_floating_point_v<T> ? T(1) : std::numeric_limits<T>::max();
};
template <class Record, class T>
struct OptionRecord {
    const char* name;
    T Record::*field;
};

inline constexpr int kOptionLines = 300;  // of a header with records

namespace detail {
template <class Record, int line>
void TakeOption(auto& take) {
    using Line = std::integral_constant<int, line>;
    if constexpr (requires(Record * record) { Record::OptionIn(Line(), record); })
        take(Record::OptionIn(Line(), static_cast<Record*>(nullptr)));
}
template <class Record, int... line>
void TakeOptions(auto& take, std::integer_sequence<int, line...>) {
    // A fold may not be this long.
    [[maybe_unused]] const int taken[] = {(TakeOption<Record, line>(take), 0)...};
}
}  // namespace detail

// In the order in which they are declared.
template <class Record>
void ForEachOption(auto take) {
    detail::TakeOptions<Record>(take, std::make_integer_sequence<int, kOptionLines>());
}
