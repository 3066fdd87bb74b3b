#pragma once
#include <string>

#include "gamedata/lookups/Lookup.h"

struct ServerApplyGroupTable;
struct ServerListTable;

namespace GameCoreGroupLowData {

const ServerListTable* GetServerListDataByTid(uint32_t tid);
Rows<ServerListTable> GetServerListDatasByGroup(uint32_t group);
// "(S7) Amber"; empty for an unknown server.
std::string GetServerNameLocaleByTid(uint32_t tid);
// The servers on which something is offered. No rows: on all.
Rows<ServerApplyGroupTable> GetServerApplyListTableByGroup(uint32_t group);
const ServerApplyGroupTable* GetServerApplyGroupTableByServerId(uint32_t serverId);

}  // namespace GameCoreGroupLowData
