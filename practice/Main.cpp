#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <string>

#include "practice/content/ContentServer.h"

// vosk_practice CONTENT [PORT]: serves the practice world until it is stopped.
int main(int count, char** arguments) {
    if (count < 2) return std::fprintf(stderr, "vosk_practice CONTENT [PORT]\n"), 2;
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try {
        const ContentServer content(arguments[1], uint16_t(count > 2 ? std::atoi(arguments[2]) : 8440));
        std::printf("content %s\n", content.Address().c_str());
        std::fflush(stdout);
        int signal;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
