#pragma once
#include <vector>

#include "practice/accounts/Accounts.h"

class Player;
class PracticeServer;
namespace projectvosk_messages {
struct ActorBaseInfo;
struct ResCharacterLogin;
}  // namespace projectvosk_messages
namespace razevazurov_urediv {
struct CharSelectionInfo;
}

// What a feature of the server does besides answering. Each stands with its feature and registers itself, like an
// answer.
namespace practice {

// An occasion at which the functions of any features run:
//
//     struct QuestDone : Hook<QuestDone, Player&, const Quest_InfoTable&, ResQuestComplete&> { using Hook::Hook; };
//     QuestDone points{[](Player& player, const Quest_InfoTable& quest, ResQuestComplete& answer) { ... }};
template <class Self, class... A>
class Hook {
public:
    using Function = void (*)(A...);
    explicit Hook(Function function) { All().push_back(function); }
    static void RunAll(A... values) {
        for (const Function function : All()) function(values...);
    }

private:
    static std::vector<Function>& All() {
        static std::vector<Function> all;
        return all;
    }
};

// What moves by itself, every so many seconds. It learns how many have passed:
//
//     Tick greet{60, [](PracticeServer& server, double) {
//         for (Player* player : server.game.Players()) player->Send(Greeting());
//     }};
class Tick {
public:
    using Function = void (*)(PracticeServer& server, double seconds);
    Tick(double every, Function function);
    static constexpr double kSleep = 30;  // what runs often and learns of so many at once slept, with the machine
    const double every;
    const Function function;
    static const std::vector<const Tick*>& All();
};

// What a new character gets or begins with, beyond what Lobby.cpp fills in for all.
struct NewCharacter : Hook<NewCharacter, PracticeServer&, Character&> {
    using Hook::Hook;
};

// What a character gains by its login. It is told with the rest.
struct LoginGain : Hook<LoginGain, Player&> {
    using Hook::Hook;
};
// What a character's login tells besides its own record, such as what belongs to its account, or its guild.
struct LoginAnswer : Hook<LoginAnswer, Player&, projectvosk_messages::ResCharacterLogin&> {
    using Hook::Hook;
};
// What others see of it, and what the list of characters tells, besides what Travel.cpp and Lobby.cpp fill in.
struct Look : Hook<Look, const Player&, projectvosk_messages::ActorBaseInfo&> {
    using Hook::Hook;
};
struct Listing : Hook<Listing, const Player&, razevazurov_urediv::CharSelectionInfo&> {
    using Hook::Hook;
};

// What a feature takes over from accounts that an older version saved, before deleted characters go.
struct AccountRead : Hook<AccountRead, Account&> {
    using Hook::Hook;
};
// What a feature brings to an end before the server ends. Nobody is there any more, as after a cut line.
struct ServerEnds : Hook<ServerEnds, PracticeServer&> {
    using Hook::Hook;
};

}  // namespace practice
