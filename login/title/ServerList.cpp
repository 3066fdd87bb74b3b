/*
 * Turns the login server's answer into rows for the server lists and looks up servers in the game
 * tables for name and group. The rows from MakeServerSlots go on to GroupsOf, which gathers the
 * groups to show and puts the one where the player was last active in front. Nothing is kept
 * between calls.
 */
#include "login/title/ServerList.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/ServerListTable.h"

using namespace GameCoreGroupLowData;

ServerState StateOf(const ServerInfo& server) {
    if (server.disableFromlist) return ServerState::Maintainance;
    // As whole numbers, so that 70 of 100 is 70 per cent.
    const int64_t players = int64_t(server.currentUserCount) * 10, most = server.maxUserCount;
    // Both sides are scaled by ten: 91 of 100 gives 910 > 900, which is full, while 90 of 100 is
    // still crowded. A limit of zero or less counts as full.
    if (most <= 0 || players > most * 9) return ServerState::Saturation;
    return players <= most * 7 ? ServerState::Smooth : ServerState::Crowded;
}

std::vector<ServerSlotData> MakeServerSlots(const ServerInfoResult& servers) {
    // A server that the list lacks has no badge, nor has one listed with another value than 1.
    auto isMarked = [](const auto& list, int32_t id) {
        auto found = std::ranges::find(list, id, &RecommendedServerInfo::channel_id);
        return found != list.end() && found->recommended == 1;
    };
    std::vector<ServerSlotData> slots;
    for (const ServerInfo& server : servers.server_list)
        slots.push_back({server.serverId, isMarked(servers.recommended_server_list, server.serverId),
                         isMarked(servers.new_server_list, server.serverId), server.createCharacterAvailable,
                         StateOf(server)});
    std::ranges::sort(slots, {}, &ServerSlotData::serverID);
    return slots;
}

uint32_t GroupOf(int32_t server) {
    const ServerListTable* row = GetServerListDataByTid(uint32_t(server));
    return row ? row->ServerGroup : 0;
}

std::string NameOfServer(int32_t server) {
    const ServerListTable* row = GetServerListDataByTid(uint32_t(server));
    return row ? std::string(GetLocaleByTid(row->ServerName)) : GetLocaleFormatByTid("CommonUI_1035", server);
}

int CountCharacters(const std::vector<UnitInfo>& characters, int32_t server) {
    return int(std::ranges::count(characters, server, &UnitInfo::server_id));
}

std::vector<uint32_t> GroupsOf(const std::vector<ServerSlotData>& slots, const std::vector<UnitInfo>& characters,
                               bool isTestMode) {
    // The dates are compared as text, which follows time only while they share one year-first
    // format.
    auto newest = std::ranges::max_element(characters, {}, &UnitInfo::last_upd_dt);
    const uint32_t home = newest == characters.end() ? 0 : GroupOf(newest->server_id);
    std::vector<uint32_t> groups;
    const auto add = [&groups](uint32_t group) {
        if (std::ranges::find(groups, group) == groups.end()) groups.push_back(group);
    };
    for (const ServerSlotData& slot : slots)
        if (const ServerListTable* row = GetServerListDataByTid(uint32_t(slot.serverID))) add(row->ServerGroup);
    // False sorts before true, so home 3 turns 1, 2, 3 into 3, 1, 2. Home 0 leaves plain ascending
    // order.
    std::ranges::sort(groups, {}, [home](uint32_t group) { return std::pair(group != home, group); });
    // Added after the sort, so that it stands last unless a listed server already brought group 0
    // in.
    if (isTestMode) add(0);
    return groups;
}
