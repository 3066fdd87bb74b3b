/*
 * Builds one text from a format and its values, prints it to stderr through spdlog, then hands it
 * to the listener if one is set. Text values pass through AppendPlain; the format's own text is
 * added as it stands. Log::Send checks the level before it calls Write, so the logger here lets
 * everything through.
 */
#include "platform/base/Log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <atomic>
#include <string>

namespace platform {

namespace {

std::atomic<Log::Listener> listener = nullptr;

spdlog::logger& Sink() {
    static const auto logger = [] {
        auto made = spdlog::stderr_color_mt("vosk");
        made->set_level(spdlog::level::trace);
        made->set_pattern("%H:%M:%S.%e %^%L%$ %v");
        return made;
    }();
    return *logger;
}

spdlog::level::level_enum SinkLevel(LogLevel level) {
    switch (level) {
        case LogLevel::Debug:
            return spdlog::level::debug;
        case LogLevel::Info:
            return spdlog::level::info;
        case LogLevel::Warning:
            return spdlog::level::warn;
        default:
            return spdlog::level::err;
    }
}

// What others wrote can neither steer the terminal nor pass for a line of the log.
void AppendPlain(std::string& text, std::string_view value) {
    // An escape byte 0x1B becomes ?, a tab stays, and a line break gets four spaces after it, so
    // what follows is seen to belong to the same entry.
    for (size_t i = 0; i < value.size(); ++i) {
        const uint8_t letter = uint8_t(value[i]);
        if (letter == '\n') {
            text += "\n    ";
        } else if (letter == 0xC2 && i + 1 < value.size() && uint8_t(value[i + 1]) < 0xA0) {  // two bytes for a control
            text += '?';
            // Without this skip the second byte, such as 0x9B, would be copied raw after the ?.
            ++i;
        } else {
            text += (letter < ' ' && letter != '\t') || letter == 127 ? '?' : value[i];
        }
    }
}

}  // namespace

void Log::SetLevel(LogLevel least) { level = least; }

Log::Listener Log::SetListener(Listener to) { return listener.exchange(to); }

void Log::Write(LogLevel at, const char* origin, std::string_view format, const Value* values, int count) {
    std::string text;
    int next = 0;
    while (!format.empty()) {
        // Once the values run out the rest of the format is copied whole, with any {} left in it;
        // surplus values are ignored.
        size_t place = next < count ? format.find("{}") : std::string_view::npos;
        text += format.substr(0, place);
        if (place == std::string_view::npos) break;
        format.remove_prefix(place + 2);
        const Value& value = values[next++];
        switch (value.kind) {
            case Value::Kind::Text:
                AppendPlain(text, value.text);
                break;
            case Value::Kind::Integer:
                text += std::to_string(value.integer);
                break;
            case Value::Kind::Unsigned:
                // The largest uint64_t is held as -1 in integer; the cast brings back
                // 18446744073709551615.
                text += std::to_string(uint64_t(value.integer));
                break;
            case Value::Kind::Real:
                text += fmt::format("{:.10g}", value.real);
                break;
        }
    }
    // The text is passed as an argument, so braces in it are not read as a format.
    Sink().log(SinkLevel(at), "{}: {}", origin, text);
    // Loaded once, so a SetListener(nullptr) between the test and the call does no harm.
    if (auto hear = listener.load()) hear(at, origin, text);
}

}  // namespace platform
