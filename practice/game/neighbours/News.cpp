// Now and then the neighbours, or somebody on another server, are lucky, and everybody hears of it.
#include "gamedata/rows/ServerListTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "practice/PracticeServer.h"
#include "practice/game/Hooks.h"
#include "practice/game/neighbours/Neighbours.h"
#include "protocol/message_social.h"

using platform::Random;
using practice::AllNeighbours;
using projectvosk_enum::eBroadCastConditionType;

static practice::Tick news{90, [](PracticeServer& server, double) {
                               const auto neighbours = AllNeighbours();
                               constexpr uint32_t kCaptain = 1014;
                               const auto servers = gamedata::All<ServerListTable>();
                               const uint32_t rare = uint32_t(Random::Range(101, 109)) * 1000 + 3;  // the best weapons
                               projectvosk_messages::NotiBroadCast notice;
                               notice.NickName = neighbours[size_t(Random::Range(0, int(neighbours.size())))].name;
                               notice.ServerId =
                                   int32_t(servers[size_t(Random::Range(0, int(servers.size())))]->ServerId);
                               notice.BroadCastTid = 0;  // the first of its kind
                               if (Random::Range(0, 2)) {
                                   notice.Type = eBroadCastConditionType::BroadCastType_Drop;
                                   notice.Drop_MonsterTid = kCaptain;
                                   notice.Drop_ItemTid = rare;
                                   notice.Drop_ItemCount = 1;
                               } else {
                                   notice.Type = eBroadCastConditionType::BroadCastType_EnchantEquip;
                                   notice.EnchantEquip_ItemTid = rare;
                                   notice.EnchantEquip_Enchant = uint32_t(Random::Range(6, 10));
                               }
                               for (Player* player : server.game.Players()) player->Send(notice);
                           }};
