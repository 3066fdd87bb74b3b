#pragma once
#include "login/server/Records.h"
#include "platform/scene/Routine.h"

// The title screen's road: from a player's id to the game server that they will enter.
namespace NetworkLogic {

enum class eSignInEnd : uint8_t {
    Ready,               // the server can be entered
    Failed,              // nobody answered
    NeedsCertification,  // first the proof of identity
    NoServer,            // there is none at all
    ServerNotListed,     // the account may not see the one that was chosen for it
};
struct SignInOutcome {
    eSignInEnd end;
    int32_t serverId = -1;
};
// Signs the player in, takes over what the answer says of the account, and chooses a server.
platform::Task<SignInOutcome> SignIn(std::string accountId);

// The last server, where the account has characters; else a new one, a recommended one, or the least busy. -1: none.
int32_t ChooseServer(const AccountInfoResult& account, const ServerInfoResult* recommended, int32_t lastServer);
// How much goes on there: 1 little, 2 much, 3 it is full.
int ServerLoad(const ServerInfo& server);

}  // namespace NetworkLogic
