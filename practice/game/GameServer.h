#pragma once
#include <list>
#include <memory>
#include <string>
#include <vector>

#include "net/transport/QvClientCore.h"
#include "practice/Faults.h"
#include "practice/game/Player.h"
#include "protocol/envelope.h"

// The game server's front end: takes connections, opens, moves and ends sessions, and lets every request be answered by
// whoever registered for it (Answers.h).
class GameServer {
public:
    GameServer(PracticeServer& server, uint16_t port);
    ~GameServer();

    uint16_t Port() const { return listener->Port(); }
    void Update();

    Faults faults;
    // Under test: hears what the character's record was before a request that was refused, and what it is now.
    static inline void (*afterRefusal)(std::string_view request, const std::string& before,
                                       const std::string& now) = nullptr;
    void CutConnections();
    void KickOthers(const Player& player, projectvosk_enum::eKickType why);  // who play on the same account
    // Whose character is in the world, or who have at least come so far. From Step::CharacterSelected on a client knows
    // what its character has, and must hear of every change.
    std::vector<Player*> Players(Step from = Step::InWorld) const;
    Player* FindPlayer(uint64_t cuid,
                       Step from = Step::InWorld) const;  // by the character's id; none when it isn't there
    int PlayerCount(int32_t serverId) const;

private:
    struct Connection {
        std::unique_ptr<QvNet::QvClientCore> core;
        std::shared_ptr<Player> player;
        int64_t heardAt = 0;
        int64_t closesAt = 0;  // the client was told to go, and has so long to do it; 0: it stays
    };
    // On the way from one connection to another, where the client shows the token.
    struct Mover {
        std::string token;
        std::shared_ptr<Player> player;
        int64_t until;
    };
    struct Late {
        Connection* connection;
        QvNet::Envelope envelope;
        int64_t due;
        bool isOvertaken = false;  // it follows the next one that is sent
    };
    using Reason = qv::fun_message::SessionCloseMessage::Reason;

    void RunTicks();
    void Accept();
    void Update(Connection& connection);
    void OnMessage(Connection& connection, const QvNet::Envelope& envelope);
    void Answer(Connection& connection, int32_t type, protocol::Message* request);
    void Refuse(Player& player, std::string_view request, projectvosk_enum::eServerErrorCode code);
    void Move(Connection& connection);
    void Arrive(Connection& connection, const std::string& token);
    bool IsMoving(const Player& player) const;
    void EndSession(Connection& connection, Reason reason);
    void Flush(Connection& connection);
    void Deliver(Connection& connection);
    void Send(Connection& connection, int32_t type, const protocol::Message& message);
    void Transmit(Connection& connection, const QvNet::Envelope& envelope);
    void SendLate();

    PracticeServer& server;
    std::unique_ptr<QvNet::TcpListener> listener;
    std::list<Connection> connections;
    std::vector<Mover> movers;
    std::vector<Late> late;           // held back by faults
    std::vector<int64_t> ticksRanAt;  // in the order of their registration
};
