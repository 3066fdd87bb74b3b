// Raids of a guild: numbered parties under one master, for as long as somebody plays in them. All of them hear what
// changes, also who asked for it. The place 0 of a party is its master's.
#include <algorithm>
#include <list>

#include "gamedata/lookups/Config.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/guild/People.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_guild.h"

using namespace projectvosk_messages;
using namespace razevazurov_urediv;
using GameCoreGroupLowData::ConfigNumber;
using enum projectvosk_enum::eServerErrorCode;
using enum projectvosk_enum::eTargetShareType;

namespace practice {

namespace {

// Members stand in order of entry, and whoever comes first in it inherits a vacant lead. A slot is
// taken once at most within its party. Leading a party means slot 0 there, while the raid's master
// is kept apart by cuid and may sit in any slot.
struct Raid {
    struct Member {
        uint64_t cuid = 0;
        int32_t party = 0;
        uint32_t slot = 0;
        int64_t enteredDT = 0;
        uint32_t hp = 0, mp = 0;  // as the others know it
        // Kept between ticks for IsGone, which follow asks about each member.
        double seenAt = 0;
        bool isBack = false;  // over a new line: he doesn't know of the raid yet
    };
    uint64_t guild = 0, master = 0;
    // Starts at 0, so the first usurpation needn't wait.
    int64_t usurpedDT = 0;
    std::vector<Member> members;
    // How each party shares what it finds: freely at first, and the rule outlives those who left.
    struct Sharing {
        projectvosk_enum::ePartyItemDistributionType rule = projectvosk_enum::ePartyItemDistributionType::ePIDT_Free;
        size_t nextLooter = 0;
    };
    // Keyed by party number and filled on first use, so a party nobody has set a rule for shares
    // freely.
    std::map<int32_t, Sharing> sharing;

    // The pointer leads into the vector and holds only until somebody enters or leaves.
    Member* Find(uint64_t cuid) {
        const auto found = std::ranges::find(members, cuid, &Member::cuid);
        return found == members.end() ? nullptr : &*found;
    }
    Member* At(int32_t party, uint32_t slot) {
        const auto found = std::ranges::find_if(
            members, [=](const Member& member) { return member.party == party && member.slot == slot; });
        return found == members.end() ? nullptr : &*found;
    }
    uint64_t MasterOf(int32_t party) {
        const Member* master = At(party, 0);
        return master ? master->cuid : 0;
    }
    // The lowest gap: with 0, 1 and 3 taken it gives 2. An empty party gives 0, which makes the
    // newcomer its master. The result may lie beyond the party's size, so callers compare it with
    // MostMembers().
    uint32_t FreeSlot(int32_t party) {
        uint32_t slot = 0;
        while (At(party, slot)) ++slot;
        return slot;
    }
};
struct Raids {
    // A list, because references to a raid, and the looter pointer RaidPartyOf gives away, must
    // survive other raids being added or dropped.
    std::list<Raid> all;
};

int32_t MostParties() { return int32_t(ConfigNumber(config::MostRaidParties)); }
uint32_t MostMembers() { return ConfigNumber(config::MostRaidPartyMembers); }

Raid* RaidOf(PracticeServer& server, uint64_t cuid) {
    for (Raid& raid : server.parts.Get<Raids>().all)
        if (raid.Find(cuid)) return &raid;
    return nullptr;
}
// The check has to stop the request when it fails, as the pointer is followed right after it.
// Handlers that have passed here may use Find on the player himself without testing for null.
Raid& OwnRaid(const Player& player) {
    Raid* raid = RaidOf(player.server, player.character->Cuid());
    Require(raid, Raid_IsNotMember);
    return *raid;
}
Raid& LedRaid(const Player& player) {
    Raid& raid = OwnRaid(player);
    Require(raid.master == player.character->Cuid(), Raid_NotEnoughAuthority);
    return raid;
}

// A negative party means the whole raid. Members without a connected Player, such as neighbours,
// are skipped, so the result can be shorter than the party or empty.
std::vector<Player*> PlayersOf(PracticeServer& server, const Raid& raid, int32_t party = -1) {
    std::vector<Player*> players;
    for (const Raid::Member& member : raid.members)
        if (Player* player = party < 0 || member.party == party ? server.game.FindPlayer(member.cuid) : nullptr)
            players.push_back(player);
    return players;
}
template <class Notice>
void TellRaid(PracticeServer& server, const Raid& raid, const Notice& notice, uint64_t except = 0) {
    for (Player* player : PlayersOf(server, raid))
        if (player->character->Cuid() != except) player->Send(notice);
}

Shared<RaidCharacterInfo> InfoOf(PracticeServer& server, const Raid::Member& member) {
    auto info = protocol::New<RaidCharacterInfo>();
    info->Cuid = member.cuid;
    info->EnterTime = member.enteredDT;
    info->ChracterInfo.Ensure() = MemberInfo(server, member.cuid);
    // MemberInfo is given only the cuid and can't know the place in the raid, so the slot is put
    // in afterwards.
    info->ChracterInfo->PartySlot = member.slot;
    return info;
}
// The raid isn't const because reading a rule through sharing[index] creates the default one for a
// party that has none yet.
Shared<GuildRaidInfo> InfoOf(PracticeServer& server, Raid& raid) {
    auto info = protocol::New<GuildRaidInfo>();
    info->Gsn = uint32_t(raid.guild);
    info->MasterCuid = raid.master;
    for (int32_t index = 0; index < MostParties(); ++index) {  // also the empty ones, for their rules
        auto& party = protocol::Add(info->GuildRaidPartyInfos);
        party.GuildRaidPartyIndex = uint32_t(index);
        party.PartyMasterCuid = raid.MasterOf(index);
        party.DistributionType = raid.sharing[index].rule;
        for (const Raid::Member& member : raid.members)
            if (member.party == index) party.ChracterInfos.push_back(InfoOf(server, member));
    }
    return info;
}

// ---- in and out, by players and neighbours

void Enter(PracticeServer& server, Raid& raid, uint64_t cuid) {
    // Entering twice changes nothing and tells nobody, so a repeated request merely gets the
    // raid's state again.
    if (raid.Find(cuid)) return;
    // The search starts at party 0 and moves on when a party has no slot below the limit. If a
    // party held 4 and party 0 were full, slot 4 would be refused and slot 0 of party 1 tried
    // next.
    Raid::Member member{.cuid = cuid, .enteredDT = Accounts::Now()};
    while ((member.slot = raid.FreeSlot(member.party)) >= MostMembers()) ++member.party;
    // Checked before the signups are struck off and the member is added, so a full raid turns him
    // away with both untouched.
    Require(member.party < MostParties(), Party_IsFull);
    StrikeOffSignups(server, cuid);
    raid.members.push_back(member);
    // The first to enter leads, as does the next one to enter a raid whose master is 0.
    if (!raid.master) raid.master = cuid;
    NotiGuildRaiderEnter notice;
    notice.GuildRaidMasterCuid = raid.master;
    notice.GuildRaidPartyIndex = member.party;
    // Asked after the member was added: if he opens a new party, he is already found as its
    // master.
    notice.PartyMasterCuid = raid.MasterOf(member.party);
    notice.ChracterInfo = InfoOf(server, member);
    TellRaid(server, raid, notice, cuid);
}

// The next one leads the party, and the raid.
Raid::Member TakeOut(PracticeServer& server, Raid& raid, uint64_t cuid) {
    // He must be in the raid, as the result of Find isn't tested. It is a copy because the erasing
    // below moves the members, and callers still need his old party and slot.
    const Raid::Member gone = *raid.Find(cuid);
    std::erase_if(raid.members, [=](const Raid::Member& member) { return member.cuid == cuid; });
    const auto next = std::ranges::find(raid.members, gone.party, &Raid::Member::party);
    // The first left in order of entry moves to slot 0, whatever his slot was. If those left hold
    // 2 and then 1, the one in 2 leads and his old slot falls free.
    if (!gone.slot && next != raid.members.end()) next->slot = 0;
    if (raid.master == cuid) {
        // Neighbours are passed over as masters. If only they remain, the master becomes 0 and
        // follow drops the raid on its next round.
        const auto player =
            std::ranges::find_if(raid.members, [](const auto& each) { return !FindNeighbour(each.cuid); });
        raid.master = player == raid.members.end() ? 0 : player->cuid;
    }
    return gone;
}
// Both masters in the notice are read after the removal and so name the successors, or 0 where
// nobody is left. The one who left is no longer among those told.
void LeaveRaid(PracticeServer& server, Raid& raid, uint64_t cuid) {
    const Raid::Member gone = TakeOut(server, raid, cuid);
    NotiGuildRaiderLeave notice;
    notice.Cuid = cuid;
    notice.GuildRaidMasterCuid = raid.master;
    notice.GuildRaidPartyIndex = gone.party;
    notice.PartyMasterCuid = raid.MasterOf(gone.party);
    TellRaid(server, raid, notice);
}

On<ReqGuildRaiderEnter> enter{[](Player& player, auto&, auto& answer) {
    const Guild& guild = OwnGuild(player);
    const uint64_t cuid = player.character->Cuid();
    // A party and a raid exclude each other: follow would throw him out of the raid again if he
    // stayed in his party.
    if (PartyOf(player.server, cuid)) Leave(player.server, cuid);
    auto& all = player.server.parts.Get<Raids>().all;
    // A guild has one raid at a time, opened by the first who wants in. Later ones join the same.
    auto raid = std::ranges::find(all, guild.Id(), &Raid::guild);
    if (raid == all.end()) raid = all.insert(all.end(), Raid{.guild = guild.Id()});
    Enter(player.server, *raid, cuid);
    answer.GuildRaidInfo = InfoOf(player.server, *raid);
}};
// A raid emptied this way stays in the list until follow removes it.
On<ReqGuildRaiderLeave> leave{
    [](Player& player, auto&, auto&) { LeaveRaid(player.server, OwnRaid(player), player.character->Cuid()); }};

// Neighbours of the guild need a moment to get ready.
On<ReqGuildRaidInvitation> call{[](Player& player, auto&, auto&) {
    const Raid& raid = LedRaid(player);
    const Guild& guild = OwnGuild(player);
    for (Player* other : MembersInWorld(player.server, guild))
        if (RaidOf(player.server, other->character->Cuid()) != &raid) other->Send(NotiGuildRaidInvitation());
    // They come one after another, at 1, 1.7, 2.4 seconds and so on. Those not signed in take up
    // no turn.
    double seconds = 1;
    for (const auto& member : guild.members) {
        const Neighbour* neighbour = FindNeighbour(uint64_t(member->Cuid));
        if (!neighbour || !IsSignedIn(player.server, *neighbour)) continue;
        // Takes ids and no references, because the raid may be gone by the time this runs. It is
        // looked up again through the one who led it at the call, and the neighbour stays away if
        // that one is in no raid or he himself has found a party.
        Later(player.server, seconds, [master = raid.master, id = neighbour->id](PracticeServer& server) {
            Raid* joined = RaidOf(server, master);
            if (!joined || PartyOf(server, id)) return;
            ComeTo(server, id, master);
            Enter(server, *joined, id);
        });
        seconds += 0.7;
    }
}};

// ---- places

On<ReqGuildRaiderMove> move{[](Player& player, auto& request, auto&) {
    Raid& raid = LedRaid(player);
    Raid::Member *mover = raid.Find(request.FromCuid), *other = raid.Find(request.ToCuid);
    const int32_t to = request.ToGuildRaidPartyIndex;
    // A ToCuid that isn't in the raid is no error but asks for a free slot in the named party. A
    // ToCuid that is must sit in that party, or the request rests on an outdated view.
    Require(mover && mover != other && to >= 0 && to < MostParties() && (!other || other->party == to),
            Raid_PartyMemberNotFound);
    NotiGuildRaiderMove notice;
    notice.FromCuid = mover->cuid;
    notice.FromGuildRaidPartyIndex = mover->party;
    notice.FromPartyPlayerIndex = int32_t(mover->slot);
    notice.ToCuid = other ? other->cuid : 0;
    notice.ToGuildRaidPartyIndex = to;
    // Remembered now, because both ways below change the slot.
    const bool hasLed = !mover->slot;
    if (other) {
        // The two trade places entirely, so no party is left without a master: a mover from party
        // 0, slot 0 and another from party 1, slot 2 end with the other leading party 0.
        std::swap(mover->party, other->party);
        std::swap(mover->slot, other->slot);
    } else {
        // Sought before the mover changes party. Afterwards his old slot number would count as
        // taken in the new one.
        const uint32_t slot = raid.FreeSlot(to);
        Require(slot < MostMembers(), Party_IsFull);
        const int32_t from = std::exchange(mover->party, to);
        mover->slot = slot;
        // Only a leader leaves a gap at 0, and the first remaining in order of entry fills it. If
        // he was alone, the party is simply empty.
        const auto next = std::ranges::find(raid.members, from, &Raid::Member::party);
        if (hasLed && next != raid.members.end()) next->slot = 0;
    }
    notice.ToPartyPlayerIndex = int32_t(mover->slot);
    // Named only if the mover led and somebody leads the party he came from now.
    if (const uint64_t master = raid.MasterOf(notice.FromGuildRaidPartyIndex); hasLed && master)
        notice.FromMasterCuid = master;
    TellRaid(player.server, raid, notice);
}};

On<ReqGuildRaidPartyMemberKick> kick{[](Player& player, auto& request, auto&) {
    Raid& raid = LedRaid(player);
    Require(raid.Find(request.Cuid) && request.Cuid != raid.master, Raid_PartyMemberNotFound);
    NotiGuildRaidPartyMemberKick notice;
    notice.Cuid = request.Cuid;
    // TakeOut removes him from those TellRaid reaches, so he gets the notice separately at the
    // end.
    Player* kicked = player.server.game.FindPlayer(request.Cuid);
    const Raid::Member gone = TakeOut(player.server, raid, request.Cuid);
    notice.GuildRaidPartyIndex = gone.party;
    // Filled in only when the kicked one led his party, since otherwise its master hasn't changed.
    if (!gone.slot) notice.PartyMasterCuid = raid.MasterOf(gone.party);
    TellRaid(player.server, raid, notice);
    if (kicked) kicked->Send(notice);
}};

// ---- who leads

On<ReqGuildRaidMasterDelegate> handOver{[](Player& player, auto& request, auto&) {
    Raid& raid = LedRaid(player);
    Require(raid.Find(request.Cuid), Raid_PartyMemberNotFound);
    // Only the raid's lead passes on. Slots stay as they are, so party masters keep their parties.
    raid.master = request.Cuid;
    NotiGuildRaidMasterDelegate notice;
    notice.GuildRaidMasterCuid = raid.master;
    TellRaid(player.server, raid, notice);
}};
On<ReqGuildRaidMasterUsurp> usurp{[](Player& player, auto&, auto&) {
    constexpr int64_t kPause = 10'000;
    using enum eGuildPosition;
    // The present raid master isn't asked. What counts is being in the raid and a high position in
    // the guild.
    Raid& raid = OwnRaid(player);
    const eGuildPosition position = OwnMember(player).GuildPosition;
    Require(position == GuildPosition_Master || position == GuildPosition_SubMaster, Raid_NotEnoughAuthority);
    // The pause belongs to the raid and not to the player: after a usurpation at 50'000, nobody
    // can usurp before 60'000.
    Require(Accounts::Now() >= raid.usurpedDT + kPause, Raid_NotEnoughAuthority);
    raid.usurpedDT = Accounts::Now();
    raid.master = player.character->Cuid();
    NotiGuildRaidMasterUsurp notice;
    notice.GuildRaidMasterCuid = raid.master;
    TellRaid(player.server, raid, notice);
}};
On<ReqGuildRaidPartyMasterDelegate> partyHandOver{[](Player& player, auto& request, auto&) {
    Raid& raid = OwnRaid(player);
    Raid::Member *master = raid.Find(player.character->Cuid()), *next = raid.Find(request.Cuid);
    // Only the holder of slot 0 can hand over, and only to another in his own party. Being the
    // raid's master gives no right to it.
    Require(next && next != master && !master->slot && next->party == master->party, Raid_PartyMemberNotFound);
    // Swapping keeps exactly one member in slot 0. The pointers still name the same people, so
    // master is the previous one from here on.
    std::swap(master->slot, next->slot);
    NotiGuildRaidPartyMasterDelegate notice;
    notice.GuildRaidPartyIndex = master->party;
    notice.PrevPartyMasterCuid = master->cuid;
    notice.NewPartyMasterCuid = next->cuid;
    TellRaid(player.server, raid, notice);
}};

// ---- the rest

On<ReqGuildRaidSetPartyItemDistributionType> distribute{[](Player& player, auto& request, auto& answer) {
    Raid& raid = OwnRaid(player);
    const Raid::Member& member = *raid.Find(player.character->Cuid());
    Require(!member.slot && member.party == request.GuildRaidPartyIndex, Raid_NotEnoughAuthority);
    // Stored under the party's number, so the rule stays when its leader changes. Only this party
    // hears of it; who enters later reads it from the raid's info.
    raid.sharing[member.party].rule = request.ePartyItemDistributionType;
    answer.GuildRaidPartyIndex = member.party;
    answer.ePartyItemDistributionType = request.ePartyItemDistributionType;
    NotiGuildRaidSetPartyItemDistributionType notice;
    notice.GuildRaidPartyIndex = member.party;
    notice.ePartyItemDistributionType = request.ePartyItemDistributionType;
    for (Player* other : PlayersOf(player.server, raid, member.party))
        if (other != &player) other->Send(notice);
}};

On<ReqGuildRaidMemberTeleport> visit{[](Player& player, auto& request, auto& answer) {
    // Going to oneself is refused before Visit is called with the item and count of the cost.
    Require(OwnRaid(player).Find(request.Cuid) && request.Cuid != player.character->Cuid(), Raid_PartyMemberNotFound);
    answer.TeleportResultInfo.Ensure() =
        Visit(player, request.Cuid, config::RaidTeleportCostItem, config::RaidTeleportCostCount);
}};

// Only leaves a mark, as the character isn't in the world yet at this point. WelcomeBack sends the
// raid once he has an actor.
LoginAnswer signIn{[](Player& player, auto&) {
    const uint64_t cuid = player.character->Cuid();
    if (Raid* raid = RaidOf(player.server, cuid)) raid->Find(cuid)->isBack = true;
}};
void WelcomeBack(PracticeServer& server, Raid& raid) {
    for (Raid::Member& member : raid.members) {
        Player* player = member.isBack ? server.game.FindPlayer(member.cuid) : nullptr;
        if (!player || !ActorOf(*player)) continue;
        // Cleared as the raid is sent, so each new line gets it once. Until he has an actor the
        // mark stays and the next round tries again.
        member.isBack = false;
        ResGuildRaiderEnter notice;
        notice.GuildRaidInfo = InfoOf(server, raid);
        player->Send(std::move(notice));
    }
}

// Shared targets, by whoever leads the party or the raid.
ShareWith party{TST_GuildRaidParty, [](Player& leader) {
                    Raid& raid = OwnRaid(leader);
                    const Raid::Member& member = *raid.Find(leader.character->Cuid());
                    // A party's target is for its slot 0 to share, while the whole raid's, below,
                    // takes the raid's master.
                    Require(!member.slot, Raid_NotEnoughAuthority);
                    return PlayersOf(leader.server, raid, member.party);
                }};
ShareWith all{TST_GuildRaid, [](Player& leader) { return PlayersOf(leader.server, LedRaid(leader)); }};
HeardBy raiders{projectvosk_enum::eChattingType::eChattingType_Raid,
                [](Player& speaker) { return PlayersOf(speaker.server, OwnRaid(speaker)); }};

// Whoever is gone, has left the guild or plays in a party is no raider any more. The others see each other's health.
Tick follow{1, [](PracticeServer& server, double) {
                auto& all = server.parts.Get<Raids>().all;
                for (Raid& raid : all) {
                    const Guild* guild = Guilds::Of(server).Find(raid.guild);
                    // Collected first and removed after the loop, because LeaveRaid erases from
                    // the very vector being walked.
                    std::vector<uint64_t> gone;
                    for (Raid::Member& member : raid.members) {
                        // If the guild itself is no more, all its raiders go, and the emptied raid
                        // falls to the removal at the end.
                        if (IsGone(server, member.cuid, member.seenAt) || !guild || !guild->Find(member.cuid) ||
                            PartyOf(server, member.cuid))
                            gone.push_back(member.cuid);
                    }
                    for (const uint64_t cuid : gone) LeaveRaid(server, raid, cuid);
                    // After the removals, so that nobody gets a raid he was just taken out of, nor
                    // an outdated list of members.
                    WelcomeBack(server, raid);
                    for (Raid::Member& member : raid.members) {
                        Actor* actor = WhereIs(server, member.cuid).actor;
                        if (!actor) continue;
                        const auto& health = HealthOf(*actor);
                        // Only changes are told. A newcomer is stored with 0 and 0, so his real
                        // health goes out the first time he is seen with an actor.
                        if (health.CurHp == member.hp && health.CurMp == member.mp) continue;
                        member.hp = health.CurHp;
                        member.mp = health.CurMp;
                        NotiUpdateGuildRaidPlayerInfo notice;
                        notice.GuildRaidPartyIndex = uint32_t(member.party);
                        notice.GuildRaidPartyPlayerIndex = member.slot;
                        notice.ChracterInfo = InfoOf(server, member)->ChracterInfo;
                        TellRaid(server, raid, notice);
                    }
                }
                // Holds for an empty raid too, so one that everybody left is dropped here, as is
                // one with nobody but neighbours. A single other member keeps it.
                all.remove_if([](const Raid& raid) {
                    return std::ranges::all_of(raid.members, [](const auto& each) { return FindNeighbour(each.cuid); });
                });
            }};

}  // namespace

// The same raid is enough, the parties may differ. False if the first is in none.
bool RaidTogether(PracticeServer& server, uint64_t one, uint64_t other) {
    Raid* raid = RaidOf(server, one);
    return raid && raid->Find(other);
}

Company RaidPartyOf(PracticeServer& server, uint64_t cuid) {
    Raid* raid = RaidOf(server, cuid);
    if (!raid) return {};
    const int32_t party = raid->Find(cuid)->party;
    Raid::Sharing& sharing = raid->sharing[party];
    // Hands out a pointer to the raid's own counter, so whoever advances it does so for the whole
    // party. It must not be kept beyond the raid, which follow may drop.
    Company company{{}, sharing.rule, &sharing.nextLooter, uint32_t(party)};
    for (const Raid::Member& member : raid->members)
        if (member.party == party) company.members.push_back(member.cuid);
    return company;
}

}  // namespace practice
