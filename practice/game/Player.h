#pragma once
#include <memory>
#include <string>
#include <vector>

#include "practice/Parts.h"
#include "practice/accounts/Accounts.h"

namespace projectvosk_enum {
enum class eKickType : int32_t;
enum class eServerErrorCode : int32_t;
}  // namespace projectvosk_enum

class PracticeServer;

// How far a client has come. Each step brings requests that were refused before.
enum class Step : uint8_t { Connected, ServerSelected, SignedIn, CharacterSelected, InWorld };

// One client at the game server.
class Player {
public:
    Player(PracticeServer& server, std::string session) : server(server), session(std::move(session)) {}

    PracticeServer& server;
    const std::string session;
    Step step = Step::Connected;
    int32_t serverId = 0;
    Account* account = nullptr;      // from Step::SignedIn on
    Character* character = nullptr;  // from Step::CharacterSelected on

    // For the answers of features. Throws outside of a character's play.
    projectvosk_messages::ResCharacterLogin& State() const;
    // What was changed is to be remembered.
    void Remember() const;

    // A notice, at any time; behind the answer, while one is being made for this player.
    template <class Message>
    void Send(Message notice) {
        outbox.push_back({Message::messageType, protocol::Shared<Message>(new Message(std::move(notice)))});
    }
    // Sends this client away, and tells it why.
    void Kick(projectvosk_enum::eKickType why);
    Parts parts;  // gone with the connection

    // Has the client go on over a new connection, where it gets its answer.
    void Move() { isToMove = true; }

private:
    friend class GameServer;
    struct Outgoing {
        int32_t type;
        protocol::Shared<protocol::Message> message;
    };
    std::vector<Outgoing> outbox;
    bool isToMove = false, isToGo = false;
};

// Ends an answer: the client gets this error in its place.
struct Refused {
    projectvosk_enum::eServerErrorCode code;
};
inline void Require(bool isAllowed, projectvosk_enum::eServerErrorCode otherwise) {
    if (!isAllowed) throw Refused{otherwise};
}
