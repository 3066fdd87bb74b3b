/*
 * Compares somebody with the player; without a guild of the player's own, only the party is looked
 * at.
 */
#include "rules/social/Relation.h"

#include "client/model/social/Party.h"
#include "rules/guild/MyGuild.h"

Relation RelationTo(const projectvosk_messages::ActorBaseInfo& other) {
    Relation relation;
    const uint64_t cuid = other.cuid;
    relation.isParty = NetData::ContainsPartyInfo(cuid);
    if (!UIGuildManager::IsGuildSpecified()) return relation;
    const std::string& guild = *other.GuildName;
    // Two empty names would be equal, so an empty one is ruled out first.
    relation.isGuild = !guild.empty() && guild == NetData::GetGuildDataName();
    relation.isUnion = UIGuildManager::IsUnionGuildByUnionGsn(other.UnionGsn);
    relation.isAlert = UIGuildManager::IsAlertGuildByGuildName(guild);
    return relation;
}
