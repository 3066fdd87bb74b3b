/*
 * Passes messages on to the platform's log under one tag, at three levels. With NDEBUG defined the
 * bodies are empty, though the caller's argument is still evaluated.
 */
#pragma once
#include "platform/base/Log.h"

// The log of the in-house libraries: speaks only in a development build.
class Logger {
public:
    static void Error(std::string_view message) {
        // The message is an argument, not the format, so braces in it are harmless.
        if constexpr (kDevelopment) platform::Log::Error("Logger", "[CustomMsg] {}", message);
    }
    static void Warning(std::string_view message) {
        if constexpr (kDevelopment) platform::Log::Warning("Logger", "{}", message);
    }
    static void Message(std::string_view message) {
        if constexpr (kDevelopment) platform::Log::Info("Logger", "{}", message);
    }

private:
#ifdef NDEBUG
    static constexpr bool kDevelopment = false;
#else
    static constexpr bool kDevelopment = true;
#endif
};
