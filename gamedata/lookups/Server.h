#pragma once
#include <string>
#include <string_view>

#include "gamedata/lookups/Lookup.h"

struct ServerApplyGroupTable;
struct ServerListTable;

namespace GameCoreGroupLowData {

const ServerListTable* GetServerListDataByTid(uint32_t tid);
Rows<ServerListTable> GetServerListDatasByGroup(uint32_t group);
// "(S7) Amber"; empty for an unknown server.
std::string GetServerNameLocaleByTid(uint32_t tid);
// The servers on which something is offered.
Rows<ServerApplyGroupTable> GetServerApplyListTableByGroup(uint32_t group);
const ServerApplyGroupTable* GetServerApplyGroupTableByServerId(uint32_t serverId);

// What it means that a group names no server differs from table to table.
enum class NoServers : uint8_t { Everywhere, Nowhere };
bool IsOfferedOn(uint32_t serverId, uint32_t serverApplyGroup, NoServers means);
bool IsOfferedHere(uint32_t serverApplyGroup, NoServers means);  // where the player last signed in

// By the server's clock, in dates as the tables write them. Nothing holds for what is no date.
bool IsNotOver(std::string_view end);                               // the end still counts; a date in 1970 is none
bool IsWithinPeriod(std::string_view start, std::string_view end);  // the end no longer counts

}  // namespace GameCoreGroupLowData
