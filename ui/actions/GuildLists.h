#pragma once
#include "client/model/Records.h"
#include "protocol/record_guild.h"

// Guilds that the server lists for everybody: by rank, and those that take members. Each is asked for once a minute at
// most; NetData::GuildChangeEvent tells when it came.
namespace UIGuildManager {

using GuildRankings = RecordList<razevazurov_urediv::GuildRankingInfo>;

const GuildRankings& GetGuildRankingData();
const GuildRankings& GetGuildRecommandationData();
bool IsWaitingForGuilds();  // one was never told yet, so an empty list says nothing

}  // namespace UIGuildManager
