#include "rules/social/Relation.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/guild/Union.h"
#include "client/model/social/Party.h"

Relation RelationTo(const projectvosk_messages::ActorBaseInfo& other) {
    Relation relation;
    const uint64_t cuid = other.cuid;
    relation.isParty = cuid && std::ranges::any_of(NetData::GetPartyInfoCharacters(),
                                                   [=](const auto& member) { return member->Cuid == cuid; });
    if (!NetData::GetGuildDataGsn()) return relation;
    const std::string& guild = *other.GuildName;
    relation.isGuild = !guild.empty() && guild == NetData::GetGuildDataName();
    relation.isUnion = other.UnionGsn && other.UnionGsn == NetData::GetUnionGsn();
    relation.isAlert = !guild.empty() && NetData::HaveGuildAlertData(guild);
    return relation;
}
