#pragma once
#include <string>
#include <vector>

#include "login/server/Records.h"

// What the server lists show.

enum class ServerState : uint8_t { Smooth, Crowded, Saturation, Maintainance };
ServerState StateOf(const ServerInfo& server);

// A row of the server lists.
struct ServerSlotData {
    int32_t serverID = 0;
    bool isRecommandServer = false, isNewServer = false, canCreateCharacter = false;
    ServerState state = ServerState::Smooth;

    bool ShowsRecommended() const { return isRecommandServer && canCreateCharacter && state <= ServerState::Crowded; }
    bool ShowsNew() const { return !ShowsRecommended() && isNewServer; }
    bool IsLocked() const { return !canCreateCharacter || state == ServerState::Maintainance; }
};
std::vector<ServerSlotData> MakeServerSlots(const ServerInfoResult& servers);  // by id

// The groups of those servers, the one with the newest character first. Servers that the tables don't know are in group
// 0, which testers always see.
std::vector<uint32_t> GroupsOf(const std::vector<ServerSlotData>& slots, const std::vector<UnitInfo>& characters,
                               bool isTestMode);
uint32_t GroupOf(int32_t server);
std::string NameOfServer(int32_t server);
int CountCharacters(const std::vector<UnitInfo>& characters, int32_t server);
