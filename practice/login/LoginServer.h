#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "practice/Faults.h"

class PracticeServer;

// The servers that speak HTTP with JSON: login and trade share one port. Each address is answered by a function that
// registers itself:
//
//     static HttpAnswer recommend{"/recommend", [](PracticeServer& server, const HttpQuestion& question) { ... }};
struct HttpQuestion {
    std::string address, apiKey, body;
};
class HttpAnswer {
public:
    // Answers the JSON text. An error that it throws becomes status 400.
    using Function = std::string (*)(PracticeServer& server, const HttpQuestion& question);
    HttpAnswer(const char* address, Function function);
};

class LoginServer {
public:
    LoginServer(PracticeServer& server, uint16_t port);
    ~LoginServer();

    uint16_t Port() const;
    void Update();

    Faults faults;
    int queue = 0;  // players before the next one who asks for a game server; one gets in with every question

private:
    struct State;
    PracticeServer& server;
    std::unique_ptr<State> state;
};
