/*
 * Passes the module's messages to the platform's log at the level that was asked for, and does
 * nothing until allowLogMessage is set.
 */
#pragma once
#include "platform/base/Log.h"
#include "platform/text/Format.h"

// What the module says of its downloads and loads, once somebody wants to read it.
struct HalcyBundleDefinitions {
    enum class LogType : uint8_t { Type_Log, Type_Warning, Type_Error };
    static inline bool allowLogMessage = false;

    template <class... A>
    static void Log(LogType logType, std::string_view format, const A&... values) {
        // Tested first, so a silent module doesn't pay for formatting.
        if (!allowLogMessage) return;
        const std::string message = platform::Format(format, values...);
        // The finished text goes in as a value, so braces in a path aren't read as placeholders.
        if (logType == LogType::Type_Warning)
            platform::Log::Warning("Bundles", "{}", message);
        else if (logType == LogType::Type_Error)
            platform::Log::Error("Bundles", "{}", message);
        else
            platform::Log::Info("Bundles", "{}", message);
    }
    template <class... A>
    static void Log(std::string_view format, const A&... values) {
        Log(LogType::Type_Log, format, values...);
    }
};
