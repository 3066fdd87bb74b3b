#pragma once
#include <vector>

#include "practice/accounts/Accounts.h"

class PracticeServer;

// What a feature of the server does besides answering. Each stands with its feature and registers itself, like an
// answer.
namespace practice {

// What moves by itself, every so many seconds. It learns how many have passed:
//
//     Tick greet{60, [](PracticeServer& server, double) {
//         for (Player* player : server.game.Players()) player->Send(Greeting());
//     }};
class Tick {
public:
    using Function = void (*)(PracticeServer& server, double seconds);
    Tick(double every, Function function);
    const double every;
    const Function function;
    static const std::vector<const Tick*>& All();
};

// What a new character gets or begins with, beyond what Lobby.cpp fills in for all.
class NewCharacter {
public:
    using Function = void (*)(PracticeServer& server, Character& character);
    explicit NewCharacter(Function function);
    static void RunAll(PracticeServer& server, Character& character);
};

}  // namespace practice
