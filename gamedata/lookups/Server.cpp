/*
 * Looks up servers, and decides whether something is offered on a server and whether a date range
 * holds now. The offer check collects the rows of an apply group and searches them for the server;
 * the date checks parse text and compare it with ports::ServerNow.
 */
#include "gamedata/lookups/Server.h"

#include <algorithm>

#include "core/ServerNow.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/rows/ServerApplyGroupTable.h"
#include "gamedata/rows/ServerListTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const ServerListTable* GetServerListDataByTid(uint32_t tid) { return Find<ServerListTable>(tid); }
Rows<ServerListTable> GetServerListDatasByGroup(uint32_t group) { return Group<&ServerListTable::ServerGroup>(group); }
std::string GetServerNameLocaleByTid(uint32_t tid) {
    auto row = GetServerListDataByTid(tid);
    return row ? platform::Format("(S{0}) {1}", tid, GetLocaleByTid(row->ServerName)) : std::string();
}
Rows<ServerApplyGroupTable> GetServerApplyListTableByGroup(uint32_t group) {
    return Group<&ServerApplyGroupTable::ServerApplyGroup>(group);
}
// A server can stand in several groups, and this gives just one of its rows. To test for a certain
// group, use IsOfferedOn.
const ServerApplyGroupTable* GetServerApplyGroupTableByServerId(uint32_t serverId) {
    return First<&ServerApplyGroupTable::ServerId>(serverId);
}

bool IsOfferedOn(uint32_t serverId, uint32_t serverApplyGroup, NoServers means) {
    const auto servers = GetServerApplyListTableByGroup(serverApplyGroup);
    // An empty group has to be settled first: any_of over no rows is false, which would turn
    // Everywhere into Nowhere.
    if (servers.empty()) return means == NoServers::Everywhere;
    return std::ranges::any_of(servers, [=](const auto* server) { return server->ServerId == serverId; });
}
bool IsOfferedHere(uint32_t serverApplyGroup, NoServers means) {
    return IsOfferedOn(uint32_t(ports::LastLoginServerID()), serverApplyGroup, means);
}

bool IsNotOver(std::string_view end) {
    const auto last = platform::DateTime::Parse(end);
    return last && (last->Year() == 1970 || *last >= ports::ServerNow());
}
bool IsWithinPeriod(std::string_view start, std::string_view end) {
    const auto first = platform::DateTime::Parse(start), last = platform::DateTime::Parse(end);
    const platform::DateTime now = ports::ServerNow();
    // The start is included and the end is not, so of two periods that meet at midnight only the
    // later one holds at that moment.
    return first && last && now >= *first && now < *last;
}

}  // namespace GameCoreGroupLowData
