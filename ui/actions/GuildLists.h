#pragma once
#include "client/model/Records.h"
#include "protocol/record_guild.h"

// Guilds that the server lists for everybody: by rank, and those that take members. Each is asked for once a minute at
// most; NetData::GuildChangeEvent tells when it came, or when it didn't.
namespace UIGuildManager {

using GuildRankings = RecordList<razevazurov_urediv::GuildRankingInfo>;

const GuildRankings& GetGuildRankingData();
const GuildRankings& GetGuildRecommandationData();

enum class GuildList : uint8_t { Ranking, Recommended };
bool IsWaitingFor(GuildList list);  // it was never told yet, so that it is empty says nothing
bool IsMissing(GuildList list);     // nor did the answer come: somebody has to ask again
void AskAgainFor(GuildList list);

}  // namespace UIGuildManager
