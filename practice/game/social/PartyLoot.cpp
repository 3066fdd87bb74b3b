// Where a party's loot goes round, each find is the next member's who is there.
#include <algorithm>

#include "practice/game/Giving.h"
#include "practice/game/settings/PickUp.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"

using namespace practice;

static Loot inTurn{[](Player& finder, uint32_t itemTid, uint64_t count, bool& isTaken) {
    PracticeServer& server = finder.server;
    const uint64_t me = finder.character->Cuid();
    Party* party = PartyOf(server, me);
    if (!party || party->distribution != projectvosk_enum::ePartyItemDistributionType::ePIDT_Sequential) return;
    std::vector<uint64_t> here = party->members;
    std::erase_if(here, [&](uint64_t cuid) { return WhereIs(server, cuid).stage != StageOf(finder); });
    if (here.empty()) return;
    const uint64_t next = here[party->nextLooter++ % here.size()];
    projectvosk_messages::NotiPartyBroadcast notice;
    notice.broadcast_type = projectvosk_enum::ePartyBroadcastType::ePartyBroadcastType_PartyDropItem;
    notice.shareType = projectvosk_enum::eTargetShareType::TST_Party;
    notice.nickName = MemberInfo(server, next).NickName;
    notice.item_tid = itemTid;
    notice.item_count = uint32_t(count);
    TellParty(server, *party, notice);
    if (next == me) return;
    isTaken = true;
    Player* player = server.game.FindPlayer(next);
    if (player && PicksUp(*player->character, itemTid)) DropItem(*player, itemTid, count);
}};
