#pragma once
#include <cstdint>
#include <string_view>
#include <type_traits>

namespace platform {

enum class LogLevel : uint8_t { Debug, Info, Warning, Error, Off };

// Log::Error("Assets", "{} has no entry {}", bundle, name): who speaks, then a text with a {} for each value.
// Never hand it tokens, keys or a person's data.
class Log {
public:
    // One value of a log text, made without <string> or a formatting library in this header.
    class Value {
    public:
        Value(std::string_view value) : kind(Kind::Text), text(value) {}
        Value(const char* value) : kind(Kind::Text), text(value ? value : "(none)") {}
        template <class T>
        requires std::is_convertible_v<const T&, std::string_view> Value(const T& value)
            : kind(Kind::Text), text(value) {}
        Value(bool value) : kind(Kind::Text), text(value ? "true" : "false") {}
        template <class T>
        requires(std::is_integral_v<T> || std::is_enum_v<T>) Value(T value)
            : kind(Kind::Integer), integer(int64_t(value)) {
            if constexpr (std::is_unsigned_v<T>) kind = Kind::Unsigned;
        }
        Value(double value) : kind(Kind::Real), real(value) {}

    private:
        friend class Log;
        enum class Kind : uint8_t { Text, Integer, Unsigned, Real } kind;
        std::string_view text;
        union {
            int64_t integer = 0;
            double real;
        };
    };

    template <class... V>
    static void Debug(const char* origin, std::string_view format, const V&... values) {
        Send(LogLevel::Debug, origin, format, values...);
    }
    template <class... V>
    static void Info(const char* origin, std::string_view format, const V&... values) {
        Send(LogLevel::Info, origin, format, values...);
    }
    template <class... V>
    static void Warning(const char* origin, std::string_view format, const V&... values) {
        Send(LogLevel::Warning, origin, format, values...);
    }
    template <class... V>
    static void Error(const char* origin, std::string_view format, const V&... values) {
        Send(LogLevel::Error, origin, format, values...);
    }

    static void SetLevel(LogLevel least);
    static LogLevel Level() { return level; }

    // Everything that passes the level also reaches the listener, on the thread that logs. Tests read it; so does the
    // crash report.
    using Listener = void (*)(LogLevel, const char* origin, std::string_view text);
    static Listener SetListener(Listener to);

private:
    template <class... V>
    static void Send(LogLevel at, const char* origin, std::string_view format, const V&... values) {
        if (at < level) return;
        const Value list[sizeof...(V) + 1] = {Value(values)..., Value(0)};
        Write(at, origin, format, list, sizeof...(V));
    }
    static void Write(LogLevel at, const char* origin, std::string_view format, const Value* values, int count);

    static inline LogLevel level = LogLevel::Info;
};

}  // namespace platform
