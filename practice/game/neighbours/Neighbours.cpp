/*
 * Keeps a constant table of invented players and answers who they are, whether they are signed in
 * and which invitations a character lets through. The table never changes at run time. What does
 * change is a set of ids among the server's parts, which holds those whose sign-in state differs
 * from their row, and both sign-in functions go through it. LetsInvite stands apart from the table
 * and reads nothing but the invited character's state and its arguments.
 */
#include "practice/game/neighbours/Neighbours.h"

#include <algorithm>
#include <set>

#include "platform/text/Text.h"
#include "practice/PracticeServer.h"
#include "practice/game/social/Parties.h"
#include "protocol/record_guild.h"
#include "protocol/record_item.h"

namespace practice {

namespace {

constexpr NeighbourGuild kLanterns{1'900'000'001, "Lantern Watch", 102, 202},
    kWolves{1'900'000'002, "Wolves of Crow Wood", 101, 204}, kAnvil{1'900'000'003, "Anvil and Oak", 103, 201};

constexpr uint64_t Id(int number) { return 2'000'000'000 + uint64_t(number); }  // serials don't get that far
// The order of the rows matters: callers take the first ones by position, and AllNeighbours cuts a
// fixed number off the end. A new neighbour who can be met therefore goes before Id(900). Fields
// left out take their defaults: no guild, signed in, pet 0.
constexpr Neighbour kNeighbours[] = {{Id(1), "Rowan", 101, 6, 2900, &kLanterns},
                                     {Id(2), "Tilda", 201, 4, 1900, nullptr, true, 5001},
                                     {Id(3), "Oswin", 301, 9, 4700, &kWolves, true, 5002},
                                     {Id(4), "Marit", 401, 3, 1500, &kLanterns},
                                     {Id(5), "Corvin", 201, 7, 3500},
                                     {Id(6), "Elke", 301, 5, 2400, nullptr, true, 5003},
                                     {Id(7), "Bertram", 101, 10, 5600, &kLanterns},
                                     {Id(8), "Yrsa", 401, 8, 4100, &kWolves, true, 5001},
                                     {Id(9), "Gunnar", 101, 5, 2300, &kWolves},
                                     {Id(10), "Isolde", 301, 10, 5300, &kAnvil, true, 5003},
                                     {Id(11), "Fenja", 201, 2, 1100},
                                     {Id(12), "Aldous", 301, 7, 3300, &kAnvil},
                                     {Id(13), "Wenzel", 401, 6, 2800, &kLanterns, false},
                                     {Id(14), "Hedda", 201, 9, 4500, &kAnvil},
                                     {Id(15), "Casimir", 101, 8, 3900, &kWolves, false, 5002},
                                     {Id(16), "Linnea", 401, 4, 2000, nullptr, false},
                                     {Id(17), "Piers", 201, 3, 1400, &kLanterns},
                                     {Id(18), "Sunniva", 301, 6, 3000, &kAnvil, false},
                                     {Id(19), "Tancred", 101, 12, 7200, &kWolves, true, 5001},
                                     {Id(20), "Ottilie", 401, 11, 6300, &kAnvil, true, 5002},
                                     {Id(21), "Jorun", 201, 1, 600},
                                     {Id(22), "Leander", 301, 8, 4000, &kLanterns, false},
                                     {Id(23), "Mechtild", 401, 5, 2200, nullptr, false},
                                     {Id(24), "Severin", 101, 9, 4600, &kAnvil, false},
                                     {Id(900), "Ulric", 101, 12, 7100, nullptr, false},
                                     {Id(901), "Aldis", 201, 20, 11800, nullptr, false},
                                     {Id(902), "Brenner", 101, 20, 11500, nullptr, false},
                                     {Id(903), "Ceola", 401, 19, 11200, nullptr, false},
                                     {Id(904), "Dorn", 301, 19, 10900, nullptr, false},
                                     {Id(905), "Elfrida", 201, 18, 10600, nullptr, false},
                                     {Id(906), "Falko", 101, 18, 10300, nullptr, false},
                                     {Id(907), "Gisela", 401, 17, 10000, nullptr, false},
                                     {Id(908), "Hartwin", 301, 17, 9700, nullptr, false},
                                     {Id(909), "Ingrun", 201, 16, 9400, nullptr, false},
                                     {Id(910), "Jorg", 101, 16, 9100, nullptr, false},
                                     {Id(911), "Kunna", 401, 15, 8800, nullptr, false},
                                     {Id(912), "Lothar", 301, 15, 8500, nullptr, false}};
// It has to equal the number of rows from Id(900) to Id(912), so a row added there raises it too.
constexpr size_t kAway = 13;  // the last ones: guilds' masters who can be written to, but whom nobody ever meets

}  // namespace

// 37 rows less 13 leave 24. The span looks straight into the constant table, so it stays valid for
// the whole run.
std::span<const Neighbour> AllNeighbours() { return std::span(kNeighbours).first(std::size(kNeighbours) - kAway); }

// Searches the whole table, the away ones included. The result points at the row itself, so two
// finds of the same neighbour can be compared by address.
const Neighbour* FindNeighbour(uint64_t id) {
    const auto found = std::ranges::find(kNeighbours, id, &Neighbour::id);
    return found == std::end(kNeighbours) ? nullptr : found;
}

const Neighbour* FindNeighbour(std::string_view name) {
    // Both sides are put in lower case, so "tancred" and "TANCRED" find the same row.
    const std::string wanted = platform::LowerCase(name);
    const auto found = std::ranges::find_if(
        kNeighbours, [&](const Neighbour& each) { return platform::LowerCase(each.name) == wanted; });
    return found == std::end(kNeighbours) ? nullptr : found;
}

// An empty set means that everybody is as the table says.
struct Turned {
    std::set<uint64_t> neighbours;  // who are otherwise than they began
};
// The first player in the list decides when there are several, and with nobody playing it is
// server 1.
uint32_t HomeServer(PracticeServer& server) {
    const auto players = server.game.Players();
    return players.empty() ? 1 : uint32_t(players.front()->serverId);
}

bool IsSignedIn(PracticeServer& server, const Neighbour& neighbour) {
    // Being in the set flips what the row says. Tilda begins signed in, so in the set she gives
    // true != true, which is false; Wenzel begins signed out, so in the set he gives false !=
    // true, which is true. Whoever has an actor on a stage counts as signed in regardless.
    return neighbour.isSignedIn != server.parts.Get<Turned>().neighbours.contains(neighbour.id) ||
           WhereIs(server, neighbour.id).actor;
}
void SetSignedIn(PracticeServer& server, const Neighbour& neighbour, bool to) {
    auto& turned = server.parts.Get<Turned>().neighbours;
    // Going back to the first state erases the id instead of storing it, so the set holds
    // differences alone and a repeated call changes nothing. No actor is touched here: one still
    // on a stage goes on counting as signed in.
    if (to == neighbour.isSignedIn)
        turned.erase(neighbour.id);
    else
        turned.insert(neighbour.id);
}

bool LetsInvite(const Character& invited, Invitation into, uint64_t inviter, uint64_t guild) {
    using enum projectvosk_enum::eGameOptionType;
    const auto& state = invited.state;
    // An option that isn't listed counts as off, and so does one listed with the value 0.
    const auto isOn = [&](projectvosk_enum::eGameOptionType wanted) {
        return std::ranges::any_of(state.listGameOptionInfo, [=](const auto& option) {
            return option->GameOptionType == wanted && option->OptionValue;
        });
    };
    const bool isFriend =
        std::ranges::any_of(state.listFriendDataMsg, [=](const auto& each) { return each->Cuid == inviter; });
    // A guild of 0 means that the inviter has none, so it is ruled out before any comparison.
    const bool isOfGuild = guild && state.GuildTotalInfo && state.GuildTotalInfo->GuildInfo->Gsn == guild;
    switch (into) {
        case Invitation::Party:
            // The two exceptions matter just while the refusal itself is on, and either is enough.
            // With the refusal and the friends' exception on, a friend gets through, but a
            // stranger from the same guild doesn't.
            return !isOn(eGameOptionType_NotPartyInvitation) ||
                   (isFriend && isOn(eGameOptionType_NotPartyInvitationFriendExclude)) ||
                   (isOfGuild && isOn(eGameOptionType_NotPartyInvitationGuildExclude));
        case Invitation::Friend:
            // Being a friend already opens nothing here; the guild's exception is the one that
            // counts.
            return !isOn(eGameOptionType_NotFriendInvitation) ||
                   (isOfGuild && isOn(eGameOptionType_NotFriendInvitationGuildExclude));
        case Invitation::Guild:
            // The other way round: friendship can open this one, a shared guild can't.
            return !isOn(eGameOptionType_NotGuildInvitation) ||
                   (isFriend && isOn(eGameOptionType_NotGuildInvitationFriendExclude));
    }
    // Each named kind has returned above, so this is reached just by a value outside the enum.
    return true;
}

}  // namespace practice
