#pragma once
#include "practice/game/guild/Guilds.h"

namespace practice {

// Guilds that stand together. The guild that leads it is led by the union's master.
struct Union {
    Shared<razevazurov_urediv::UnionMainInfo> info;
    std::vector<Shared<razevazurov_urediv::UnionMemberInfo>> members;
    std::vector<Shared<razevazurov_urediv::UnionRequireInfo>> requests;
    std::vector<Shared<razevazurov_urediv::UnionInvitationInfo>> invitations;
    bool isKnown = false;  // a neighbours' guild has asked to join
    void Keep(Keeper& keep);
};

Union* UnionOf(PracticeServer& server, const Guild& guild);
void TellUnionTo(Player& player);  // his guild's, if it has one
// The other guilds of its union, that this member came or went.
void TellAllies(PracticeServer& server, const Guild& guild, const razevazurov_urediv::GuildMemberInfo& member);

}  // namespace practice
