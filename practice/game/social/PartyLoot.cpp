// Where a party's loot goes round, each find is the next member's who is there.
#include <algorithm>

#include "practice/game/Giving.h"
#include "practice/game/settings/PickUp.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"

using namespace practice;

// Leaving isTaken alone lets the find go its usual way to the finder. That happens for somebody
// alone, under another distribution, or when it is his own turn.
static Loot inTurn{[](Player& finder, uint32_t itemTid, uint64_t count, bool& isTaken) {
    PracticeServer& server = finder.server;
    const uint64_t me = finder.character->Cuid();
    const Company company = CompanyOf(server, me);
    std::vector<uint64_t> here = company.members;
    if (here.empty() || company.distribution != projectvosk_enum::ePartyItemDistributionType::ePIDT_Sequential) return;
    // Only members on the finder's stage take part; this trims a copy, not the party.
    std::erase_if(here, [&](uint64_t cuid) { return WhereIs(server, cuid).stage != StageOf(finder); });
    if (here.empty()) return;
    // The counter belongs to the party and keeps growing; only the remainder picks. At 4 with
    // three here, the member at index 1 is next and the counter becomes 5.
    const uint64_t next = here[(*company.nextLooter)++ % here.size()];
    projectvosk_messages::NotiPartyBroadcast notice;
    using enum projectvosk_enum::ePartyBroadcastType;
    using enum projectvosk_enum::eTargetShareType;
    notice.broadcast_type = company.raidParty ? ePartyBroadcastType_RaidDropItem : ePartyBroadcastType_PartyDropItem;
    notice.shareType = company.raidParty ? TST_GuildRaidParty : TST_Party;
    if (company.raidParty) notice.raid_party_no = *company.raidParty;
    notice.nickName = MemberInfo(server, next).NickName;
    notice.item_tid = itemTid;
    notice.item_count = uint32_t(count);
    TellParty(server, company, notice);
    if (next == me) return;
    // Set before the drop, so a neighbour's turn uses up the find too.
    isTaken = true;
    Player* player = server.game.FindPlayer(next);
    if (player && PicksUp(*player->character, itemTid)) DropItem(*player, itemTid, count);
}};
