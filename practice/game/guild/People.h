#pragma once
#include <string_view>

#include "practice/game/guild/Guilds.h"
#include "practice/game/neighbours/Neighbours.h"

// Who may be in a guild: players' characters, here or not, and the neighbours.
namespace practice {

struct Company;

struct Somebody {
    const Character* character = nullptr;
    const Neighbour* neighbour = nullptr;
    explicit operator bool() const { return character || neighbour; }
    uint64_t Cuid() const { return character ? character->Cuid() : neighbour->id; }
};
Somebody FindSomebody(PracticeServer& server, uint64_t cuid);
Somebody FindSomebody(PracticeServer& server, std::string_view name);

Shared<razevazurov_urediv::GuildMemberInfo> NewMember(PracticeServer& server, const Somebody& who,
                                                      eGuildPosition position);

// What all see of a member's character, as it is now. Answers whether any of it is news.
bool Follow(PracticeServer& server, Guild& guild, razevazurov_urediv::GuildMemberInfo& member);

// Wants to join, and the guild hears of it. Neighbours do so by themselves.
void Apply(PracticeServer& server, Guild& guild, const Somebody& who);
void Invite(PracticeServer& server, Guild& guild, const Somebody& who, uint64_t inviter);
void SeeWhoIsThere(PracticeServer& server, Guild& guild);  // of those who want to join, or should
// Into the guild, wherever that character is.
void Admit(PracticeServer& server, Guild& guild, const Somebody& who);

bool RaidTogether(PracticeServer& server, uint64_t one, uint64_t other);
Company RaidPartyOf(PracticeServer& server, uint64_t cuid);

// What a character sees of its own requests and invitations.
std::vector<Shared<razevazurov_urediv::GuildRequireInfoForCharacter>> RequestsOf(PracticeServer& server, uint64_t cuid);
std::vector<Shared<razevazurov_urediv::GuildInvitationInfoForCharacter>> InvitationsOf(PracticeServer& server,
                                                                                       uint64_t cuid);

}  // namespace practice
