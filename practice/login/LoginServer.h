#pragma once
#include <map>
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
    std::string subject;  // what follows an address that ends in a slash
};
class HttpAnswer {
public:
    // Answers the JSON text, or a page. The text of an error that it throws is answered with status 400.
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
    bool asksWhoNewPlayersAre = false;                        // they owe the proof of identity
    std::map<std::string, bool, std::less<>> certifications;  // by transaction: whether its button was pressed

private:
    struct State;
    PracticeServer& server;
    std::unique_ptr<State> state;
};
