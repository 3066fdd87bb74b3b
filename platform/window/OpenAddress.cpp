/*
 * Starts xdg-open for a web address, without a shell, and watches from a routine how it ends, so
 * that frames go on meanwhile. `failed` is called at most once, for a failed start or an early bad
 * exit.
 */
#include "platform/window/OpenAddress.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <string>

#include "platform/base/Log.h"
#include "platform/scene/Routine.h"
#include "platform/time/Clock.h"

using namespace platform;

// The desktop's opener says in its exit code that it knows no browser. One that stays is the browser itself.
static Routine AwaitOpener(pid_t opener, Callback<void()> failed) {
    // The repeated waitpid also clears the ended process away.
    constexpr double kAnswers = 10, kBetweenLooks = 0.2;
    const double start = Clock::RealSeconds();
    int status = 0;
    while (waitpid(opener, &status, WNOHANG) == 0) co_await Seconds(kBetweenLooks);
    // An end after 10 seconds counts as success whatever its status. `status` is the raw wait
    // status: exit code 3 appears as 768.
    if (status == 0 || Clock::RealSeconds() > start + kAnswers) co_return;
    Log::Warning("Window", "The browser can't be opened: {}", status);
    if (failed) failed();
}

void platform::OpenAddress(std::string_view address, Callback<void()> failed) {
    if (!address.starts_with("https://") && !address.starts_with("http://"))
        return Log::Error("Window", "{} is no web address", address);
    // The arguments must be writable and end in a zero, which a string_view doesn't promise.
    std::string opener = "xdg-open", page(address);
    char* const arguments[] = {opener.data(), page.data(), nullptr};
    pid_t child = 0;
    if (const int error = posix_spawnp(&child, opener.c_str(), nullptr, nullptr, arguments, environ); error == 0) {
        Routines::Start(AwaitOpener(child, std::move(failed)));
    } else {
        Log::Warning("Window", "The browser can't be opened: {}", std::strerror(error));
        if (failed) failed();
    }
}
