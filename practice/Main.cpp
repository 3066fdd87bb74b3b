#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <exception>
#include <string>

#include "client/time/ServerTime.h"
#include "core/GameCoreSetting.h"
#include "platform/storage/Folders.h"
#include "platform/time/Clock.h"
#include "practice/PracticeServer.h"
#include "practice/content/ContentServer.h"
#include "practice/content/LoadTables.h"

// Runs as the machine's does, from another moment on.
class ClockFrom final : public platform::ClockSource {
public:
    explicit ClockFrom(platform::DateTime moment) : utcAtStart(moment.ticks) {}
    int64_t RealTicks() override { return SinceBoot() - start; }
    int64_t UtcTicks() override { return utcAtStart + RealTicks(); }
    int64_t LocalOffsetTicks() override { return 0; }

private:
    static int64_t SinceBoot() {
        std::timespec now{};
        clock_gettime(CLOCK_BOOTTIME, &now);
        return now.tv_sec * platform::Clock::kTicksPerSecond + now.tv_nsec / 100;
    }
    const int64_t start = SinceBoot();
    const int64_t utcAtStart;
};

// vosk_practice CONTENT [PORT]: serves the practice world until it is stopped. The port is the content server's;
// whoever asks there learns the others. VOSK_NETWORK_KEY holds the game connection's key, the same for the client.
// VOSK_TESTERS=1 shows testers their tools, and gives them whatever they ask for.
// VOSK_CERTIFY=1 has new players prove who they are.
// VOSK_NOW="2024-03-05 04:59:30" is the moment at which the server believes to start; clients follow its clock.
int main(int count, char** arguments) {
    constexpr const char* kUsage = "vosk_practice CONTENT [PORT]\n";
    const std::string_view wanted = count > 1 ? arguments[1] : "";
    if (wanted == "--help" || wanted == "-h") return std::fputs(kUsage, stdout), 0;
    if (wanted.empty()) return std::fputs(kUsage, stderr), 2;
    if (const char* now = std::getenv("VOSK_NOW")) {
        const auto moment = platform::DateTime::Parse(now);
        if (!moment) return std::fprintf(stderr, "VOSK_NOW is no date: %s\n", now), 2;
        static ClockFrom clock(*moment);
        platform::Clock::Use(&clock);
    }
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    sigaddset(&ends, SIGHUP);  // the terminal was closed
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try {
        if (const char* key = std::getenv("VOSK_NETWORK_KEY")) GameCoreSetting::instance()->NetworkKey = key;
        LoadTables(arguments[1]);
        PracticeServer server(platform::DataFolder() + "/practice.json");
        const auto isOn = [](const char* name) {
            const char* value = std::getenv(name);
            return value && std::string_view(value) == "1";
        };
        server.isForTesters = isOn("VOSK_TESTERS");
        server.hasOffers = true;
        server.login.asksWhoNewPlayersAre = isOn("VOSK_CERTIFY");
        ContentServer content(arguments[1], uint16_t(count > 2 ? std::atoi(arguments[2]) : 8440));
        content.SetLoginServer("http://127.0.0.1", server.login.Port());
        content.SetTradeServer("http://127.0.0.1", server.login.Port());
        content.SetForTesters(server.isForTesters);
        std::printf("content %s\n", content.Address().c_str());
        std::fflush(stdout);
        constexpr timespec kPause = {.tv_sec = 0, .tv_nsec = 2'000'000};
        while (sigtimedwait(&ends, nullptr, &kPause) < 0) {
            ServerTime::InitServerTime(Accounts::Now());  // for what rules and look-ups ask of today
            server.Update();
        }
        return 0;
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
