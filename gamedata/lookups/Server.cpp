#include "gamedata/lookups/Server.h"

#include "gamedata/lookups/Locale.h"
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
const ServerApplyGroupTable* GetServerApplyGroupTableByServerId(uint32_t serverId) {
    return First<&ServerApplyGroupTable::ServerId>(serverId);
}

}  // namespace GameCoreGroupLowData
