// Now and then the neighbours, or somebody on another server, are lucky, and everybody hears of it.
#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/ServerListTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "practice/PracticeServer.h"
#include "practice/game/Hooks.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_social.h"
#include "protocol/message_world.h"

using platform::Random;
using practice::AllNeighbours;
using projectvosk_enum::eBroadCastConditionType;

// One piece of news is drawn for everybody, so all players read the same names and numbers.
// Nothing behind it happens: no item is given and no monster dies.
static practice::Tick news{
    90, [](PracticeServer& server, double) {
        const auto neighbours = AllNeighbours();
        constexpr const char* kStrangers[] = {"Ysolt", "Harke", "Vanora", "Quillon", "Sigrun"};
        const auto servers = gamedata::All<ServerListTable>();
        // Range leaves out its upper bound, as its use for indexes below shows, so this is true
        // half the time. An empty server table forces it, because the other branch picks a row
        // from that table.
        const bool isFromHere = servers.empty() || Random::Range(0, 2) == 0;
        constexpr uint32_t kCaptain = 1014;
        // Gives 101003, 102003 and so on up to 108003.
        const uint32_t rare = uint32_t(Random::Range(101, 109)) * 1000 + 3;  // the best weapons
        projectvosk_messages::NotiBroadCast notice;
        // Name and server are chosen by the same flag. A neighbour is thus always reported from
        // his home server, and a stranger from some row of the server table.
        notice.NickName = isFromHere ? neighbours[size_t(Random::Range(0, int(neighbours.size())))].name
                                     : kStrangers[Random::Range(0, int(std::size(kStrangers)))];
        notice.ServerId = int32_t(isFromHere ? practice::HomeServer(server)
                                             : servers[size_t(Random::Range(0, int(servers.size())))]->ServerId);
        notice.BroadCastTid = 0;  // the first of its kind
        if (Random::Range(0, 2)) {
            notice.Type = eBroadCastConditionType::BroadCastType_Drop;
            notice.Drop_MonsterTid = kCaptain;
            notice.Drop_ItemTid = rare;
            notice.Drop_ItemCount = 1;
        } else {
            notice.Type = eBroadCastConditionType::BroadCastType_EnchantEquip;
            notice.EnchantEquip_ItemTid = rare;
            // From 6 to 9, as 10 is left out.
            notice.EnchantEquip_Enchant = uint32_t(Random::Range(6, 10));
        }
        for (Player* player : server.game.Players()) player->Send(notice);
    }};

void practice::TellOfFind(Player& finder, uint32_t monsterTid, uint32_t itemTid, uint64_t count) {
    constexpr uint32_t kDrop = 1;  // its row of BroadCast_Info
    const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(itemTid);
    // An unknown item, or one whose row asks for no broadcast, ends it here, before either message
    // is made.
    if (!item || !item->BoardCastType) return;
    // The option has to be both listed and non-zero, the same reading that LetsInvite uses.
    const bool isUnnamed = std::ranges::any_of(finder.State().listGameOptionInfo, [](const auto& option) {
        return option->GameOptionType == projectvosk_enum::eGameOptionType::eGameOptionType_HideNickname &&
               option->OptionValue;
    });
    projectvosk_messages::NotiBroadCast notice;
    // Just the name is withheld; the server, the monster and the item are still told.
    notice.NickName = isUnnamed ? std::string() : std::string(finder.character->Info().NickName);
    notice.ServerId = finder.character->server;
    notice.BroadCastTid = 0;  // the first of its kind
    notice.Type = eBroadCastConditionType::BroadCastType_Drop;
    notice.Drop_MonsterTid = monsterTid;
    notice.Drop_ItemTid = itemTid;
    notice.Drop_ItemCount = uint32_t(count);
    // The finder is among them, so he gets the news like the rest.
    for (Player* player : finder.server.game.Players()) player->Send(notice);
    // The effect needs the id of his actor, so a finder who is on no stage at the moment goes
    // without it.
    if (const practice::Actor* actor = practice::ActorOf(finder)) {
        projectvosk_messages::NotiBroadCastEffect joy;
        joy.actor_oid = int64_t(actor->Id());
        joy.broadcast_tid = kDrop;
        finder.Send(joy);
    }
}
