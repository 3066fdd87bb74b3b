/*
 * Fills the world with guilds that no player founded, and gives the neighbours a life in them and
 * in the guilds of players. InventGuilds works once per server: it adds the guilds that are not
 * there yet, puts an absent master over one of them and marks players as away. From then on the
 * Ticks work on the same Guilds: neighbours answer invitations and ask to join, their own guilds
 * admit applicants, one guild invites players, and signed-in neighbours attend and donate. A guild
 * with members counts as the neighbours' while its master has no character in the accounts.
 */
#include "practice/game/guild/Invented.h"

#include <algorithm>

#include "gamedata/Types.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/rows/Guild_DonationTable.h"
#include "gamedata/rows/Guild_LvTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/guild/People.h"
#include "practice/game/guild/Storage.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_guild.h"

using namespace projectvosk_messages;
using namespace razevazurov_urediv;
using enum projectvosk_enum::eGuildPosition;

namespace practice {

namespace {

// These numbers go into GuildInfo::JoinType, and Joining.cpp compares them with an enum of its
// own, so both must keep Direct at 0 and Application at 1.
enum JoinType : uint32_t { Direct, Application };
constexpr int64_t kDay = 86'400'000;

// AddNeighbours looks these up by exact name. A neighbours' guild that is not listed starts with 0
// exp and gets neither a JoinType nor an introduction from here.
struct Invented {
    const char* name;
    JoinType joinType;
    uint64_t exp;
    const char* introduce;
};
constexpr Invented kGuilds[] = {{"Lantern Watch", Direct, 2600, "All are welcome."},
                                {"Wolves of Crow Wood", Application, 9200, "We hunt together"},
                                {"Anvil and Oak", Application, 5200, "Smiths and cooks"}};
constexpr const char* kInviting = "Anvil and Oak";

// The ids of the full guilds count up from here, one for each row of kFull: 12 rows give
// 1'900'000'101 to 1'900'000'112. Saved guilds are found again by id, so a row that changes its
// place does not rename them.
constexpr uint32_t kFirstFull = 1'900'000'101;
constexpr const char* kFull[][2] = {
    {"Silver Heron", "Aldis"},  {"The Long Table", "Brenner"}, {"Saltmarsh", "Ceola"},     {"Nine Candles", "Dorn"},
    {"Old Bridge", "Elfrida"},  {"Red Kiln", "Falko"},         {"Quiet Hounds", "Gisela"}, {"North Mill", "Hartwin"},
    {"Glass Garden", "Ingrun"}, {"Last Ferry", "Jorg"},        {"Thornfield", "Kunna"},    {"Grey Feathers", "Lothar"}};

// The reference stays good while more guilds are added, because Guilds::all is a list.
Guild& Add(Guilds& guilds, uint64_t id, std::string_view name, uint64_t exp) {
    Guild& guild = guilds.all.emplace_back();
    GuildInfo& info = guild.info.Ensure();
    info.Gsn = id;
    info.Name = name;
    info.Notice = "";
    info.Introduce = "";
    info.MasterNickName = "";
    info.RegDT = Accounts::Now() - 200 * kDay;
    GiveGuildExp(guild, exp);
    return guild;
}

void AddNeighbours(PracticeServer& server, Guilds& guilds, const NeighbourGuild& from) {
    const auto row =
        std::ranges::find(kGuilds, std::string_view(from.name), [](auto& each) { return std::string_view(each.name); });
    const bool isListed = row != std::end(kGuilds);
    Guild& guild = Add(guilds, from.id, from.name, isListed ? row->exp : 0);
    GuildInfo& info = *guild.info;
    info.MarkIconId = from.mark;
    info.MarkBackgroundId = from.background;
    if (isListed) {
        info.JoinType = row->joinType;
        info.Introduce = row->introduce;
    }
    for (const Neighbour& neighbour : AllNeighbours())
        if (neighbour.guild && neighbour.guild->id == from.id) {
            // All begin as plain members, since the ranks depend on the sort below. The level
            // decides the rest: at level 20 he joined 30 days ago, has contributed 800 and holds
            // 80 points.
            auto member = NewMember(server, {nullptr, &neighbour}, GuildPosition_Member);
            member->JoinDT = Accounts::Now() - (10 + int64_t(neighbour.level)) * kDay;
            member->TotalContribution = 40 * neighbour.level;
            member->GuildPoint = 4 * neighbour.level;
            guild.members.push_back(member);
        }
    // Nobody could lead an empty guild, and members[0] below would not exist.
    if (guild.members.empty()) return;
    std::ranges::sort(guild.members, std::greater(), [](const auto& member) { return uint32_t(member->Level); });
    guild.members[0]->GuildPosition = GuildPosition_Master;
    guild.members[0]->Comment = "At the well most evenings.";
    // The second highest level becomes deputy, but only from four members on.
    if (guild.members.size() > 3) guild.members[1]->GuildPosition = GuildPosition_SubMaster;
    info.MasterCuid = guild.members[0]->Cuid;
    info.MasterNickName = guild.members[0]->Nickname;
    info.MemberCnt = uint32_t(guild.members.size());
    Stock(server, guild);
}

// Nobody ever meets him, so whoever joins his guild can take his place.
void GiveAbsentMaster(PracticeServer& server, Guild& guild) {
    const Neighbour& absent = *FindNeighbour("Ulric");
    GuildInfo& info = *guild.info;
    // Only a neighbour gives up his place: where a player has become master, former is null and
    // nothing changes. Looking for the absent one as well keeps a saved guild from getting him
    // twice.
    GuildMemberInfo* former = FindNeighbour(uint64_t(info.MasterCuid)) ? guild.Find(info.MasterCuid) : nullptr;
    if (!former || guild.Find(absent.id)) return;
    former->GuildPosition = GuildPosition_SubMaster;
    auto master = NewMember(server, {nullptr, &absent}, GuildPosition_Master);
    master->JoinDT = info.RegDT;
    // The days he has been away count for the replace request in Members.cpp, by which another
    // member takes over.
    master->LastConnDT = Accounts::Now() - 40 * kDay;
    guild.members.push_back(master);
    info.MasterCuid = master->Cuid;
    info.MasterNickName = master->Nickname;
    info.MemberCnt = uint32_t(guild.members.size());
}

// As the server begins no player is there, whatever held when it ended.
void SendPlayersAway(PracticeServer& server, Guild& guild) {
    for (const auto& member : guild.members)
        if (const Character* character = server.accounts.FindCharacter(member->Cuid)) {
            Follow(server, guild, *member);
            // Only those still marked as playing need a new time. If the mark stayed, the follow
            // tick in Members.cpp would see them leave and write the current time over their real
            // last visit.
            if (std::exchange(member->IsPlay, false)) member->LastConnDT = character->lastConnDT;
        }
}

struct AreThere {
    bool done = false;
};

}  // namespace

void InventGuilds(PracticeServer& server, Guilds& guilds) {
    // The mark is set before the work begins, so a call made in the course of it returns at once.
    if (std::exchange(server.parts.Get<AreThere>().done, true)) return;
    // Neighbours can share a guild: the first one adds it, and the others find its id. Guilds that
    // were saved are found too and stay as they are.
    for (const Neighbour& neighbour : AllNeighbours())
        if (neighbour.guild && !guilds.Find(neighbour.guild->id)) AddNeighbours(server, guilds, *neighbour.guild);
    for (size_t i = 0; i < std::size(kFull); ++i) {
        if (guilds.Find(kFirstFull + i)) continue;
        // Earlier rows get more exp: the first has 20'000 + 7'000 * 12 = 104'000, the last 27'000.
        Guild& guild = Add(guilds, kFirstFull + i, kFull[i][0], 20'000 + 7'000 * (std::size(kFull) - i));
        guild.info->MasterNickName = kFull[i][1];
        // Five icons against four backgrounds repeat as a pair only after 20 guilds, so these 12
        // all look different.
        guild.info->MarkIconId = uint32_t(101 + i % 5);
        guild.info->MarkBackgroundId = uint32_t(201 + i % 4);
        guild.info->JoinType = Application;
        // Only the number is full: members stays empty. Whoever needs to know that there is no
        // room must read MemberCnt here, not members.size().
        guild.info->MemberCnt = guild.Capacity();
    }
    if (Guild* guild = guilds.FindByName(kInviting)) GiveAbsentMaster(server, *guild);
    for (Guild& guild : guilds.all) SendPlayersAway(server, guild);
}

// The full guilds have no members and so are not meant, which keeps the read tick away from their
// applicants. A guild also drops out once a player becomes its master.
bool IsNeighbours(PracticeServer& server, const Guild& guild) {
    return !guild.members.empty() && !server.accounts.FindCharacter(guild.info->MasterCuid);
}

uint32_t FormerRankOf(const Guild& guild, uint32_t now) {
    if (guild.Id() < kFirstFull) return 0;  // founded since
    return std::max(1u, now + uint32_t(guild.Id() % 5) - 2);
}

namespace {

// Kept with the character, so the inviting guild asks each one once and not again after a restart.
struct Asked {
    static constexpr std::string_view kName = "guild's invitation";
    bool isDone = false;
    void Keep(Keeper& keep) { keep("isDone", isDone); }
};

// Neighbours answer invitations, and ask players' guilds to take them.
Tick join{5, [](PracticeServer& server, double) {
              Guilds& guilds = Guilds::Of(server);
              for (Guild& guild : guilds.all) {
                  const auto invited = guild.invited;
                  // At most one invited neighbour enters each guild per turn. Letters to players
                  // are passed over, as players answer for themselves.
                  for (const auto& letter : invited) {
                      const Neighbour* neighbour = FindNeighbour(uint64_t(letter->GuildInvitationInfo->Cuid));
                      if (!neighbour || guilds.FindOf(neighbour->id) || guild.members.size() >= guild.Capacity())
                          continue;
                      Admit(server, guild, {nullptr, neighbour});
                      break;
                  }
                  // Answering invitations is for all guilds, but asking to join is only for
                  // players' guilds with somebody in the world.
                  if (IsNeighbours(server, guild) || MembersInWorld(server, guild).empty()) continue;
                  const auto free = std::ranges::find_if(AllNeighbours(), [&](const Neighbour& neighbour) {
                      // Whoever stands in leftDT is passed over however long ago he left; the
                      // pause itself is not measured here.
                      return !guilds.FindOf(neighbour.id) && !guilds.leftDT.contains(neighbour.id) &&
                             std::ranges::none_of(guild.applicants, [&](const auto& each) {
                                 return each->GuildRequireInfo->Cuid == neighbour.id;
                             });
                  });
                  if (free == AllNeighbours().end()) continue;
                  if (guild.info->JoinType == Direct && guild.members.size() < guild.Capacity())
                      Admit(server, guild, {nullptr, &*free});
                  else if (guild.info->JoinType == Application)
                      Apply(server, guild, {nullptr, &*free});
              }
          }};

// Their own guilds read who wants to join, after a while, and tell those who are there.
Tick read{5, [](PracticeServer& server, double) {
              constexpr int64_t kWhile = 60'000;
              for (Guild& guild : Guilds::Of(server).all) {
                  if (!IsNeighbours(server, guild)) continue;
                  // A copy, because admitting somebody can change guild.applicants during the
                  // loop.
                  const auto applicants = guild.applicants;
                  for (const auto& each : applicants) {
                      Player* player = server.game.FindPlayer(each->GuildRequireInfo->Cuid);
                      // An applicant who is not in the world, or for whom there is no room, stays
                      // on the list for a later turn. One who asked at 500'000 can be admitted
                      // from 560'000 on.
                      if (player && ActorOf(*player) && guild.members.size() < guild.Capacity() &&
                          Accounts::Now() >= each->GuildRequireInfo->RegDT + kWhile)
                          Admit(server, guild, {player->character});
                  }
              }
          }};

// One guild would like to have whoever is new.
Tick invite{10, [](PracticeServer& server, double) {
                Guilds& guilds = Guilds::Of(server);
                Guild* guild = guilds.FindByName(kInviting);
                if (!guild) return;
                for (const Player* player : server.game.Players()) {
                    const uint64_t cuid = player->character->Cuid();
                    Asked& asked = player->character->kept.Get<Asked>();
                    if (asked.isDone || guilds.FindOf(cuid) || guild->Takes(cuid) ||
                        !LetsInvite(*player->character, Invitation::Guild, guild->info->MasterCuid, guild->Id()))
                        continue;
                    // Set only once all tests are passed, so a player who is in a guild now, or
                    // does not let himself be invited, can still be asked later.
                    asked.isDone = true;
                    Invite(server, *guild, {player->character}, guild->info->MasterCuid);
                }
            }};

// Those of them who are signed in come to the players' guilds each day.
Tick attend{20, [](PracticeServer& server, double) {
                for (Guild& guild : Guilds::Of(server).all)
                    for (const auto& member : guild.members) {
                        const Neighbour* neighbour = FindNeighbour(uint64_t(member->Cuid));
                        if (!neighbour || !member->IsPlay || !HasReset(eResetTimeType::Day, member->AttendanceDT))
                            continue;
                        Attend(server, guild, *member);
                        NotiGuildAttendanceCntInfo notice;
                        notice.GuildAttendanceCntinfo = AttendanceOf(guild);
                        notice.Cuid = member->Cuid;
                        TellGuild(server, guild, notice);
                        // One visit per guild and turn, so that they come one after another. This
                        // relies on Attend renewing AttendanceDT; otherwise the same member would
                        // be picked again.
                        break;
                    }
            }};

// And they donate once, one after the other.
Tick donate{25, [](PracticeServer& server, double) {
                const Guild_DonationTable* row =
                    GameCoreGroupLowData::GetGuildDonationDataByDonationType(eGuildDonationType::Normal);
                for (Guild& guild : Guilds::Of(server).all) {
                    const auto member = std::ranges::find_if(guild.members, [](const auto& each) {
                        return FindNeighbour(uint64_t(each->Cuid)) && each->IsPlay &&
                               HasReset(eResetTimeType::Day, each->LastNormalDonationDT);
                    });
                    // No row for the normal donation means that nobody donates. Otherwise the
                    // first signed-in neighbour whose last one lies before the daily reset does.
                    if (row && member != guild.members.end()) Donate(server, guild, **member, *row);
                }
            }};

}  // namespace

}  // namespace practice
