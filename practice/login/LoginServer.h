#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "practice/Faults.h"

class PracticeServer;

// The servers that speak HTTP with JSON: login and trade share one port. Each address is answered by a function that
// registers itself:
//
//     std::string Recommend(PracticeServer& server, const HttpQuestion& question) { ... }
//     HttpAnswer recommend{"/recommend", Recommend};
struct HttpQuestion {
    std::string address, apiKey, body;
};
class HttpAnswer {
public:
    // Answers the JSON text. The text of an error that it throws is answered with status 400.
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
    int certificationStep = 6;  // of every account; 2 asks for the proof of identity

private:
    struct State;
    PracticeServer& server;
    std::unique_ptr<State> state;
};
