#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_guild.h"

// The storage that a guild shares.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqGuildStorageTotalList = Queued(&ReqGuildStorageGetTotalList::GuildGsn);
inline constexpr auto OnReqGuildStorageSellList = Queued(&ReqGuildStorageGetSellList::GuildGsn);
inline constexpr auto OnReqGuildStorageSellHistoryList = Queued(&ReqGuildStorageGetSellHistoryList::GuildGsn);
inline constexpr auto OnReqGuildStorageAcquireReceive = Queued(&ReqGuildStorageAcquireReceive::GuildStorageAcquireGsn);
inline constexpr auto OnReqGuildStorageItemSell =
    Queued(&ReqGuildStorageItemSell::ItemType, &ReqGuildStorageItemSell::ItemGsn, &ReqGuildStorageItemSell::ItemTid,
           &ReqGuildStorageItemSell::ItemCnt, &ReqGuildStorageItemSell::PriceItemCnt);
inline constexpr auto OnReqGuildStorageItemSellCancel = Queued(&ReqGuildStorageItemSellCancel::GuildStorageSellGsn);
inline constexpr auto OnReqGuildStorageItemAddfare = Queued(&ReqGuildStorageItemSellAddfare::GuildStorageSellGsn);
inline constexpr auto OnReqGuildStorageItemBuy = Queued(&ReqGuildStorageItemBuy::GuildStorageSellGsn);
inline constexpr auto OnReqGuildStorageItemDelete =
    Queued(&ReqGuildStorageItemDelete::ItemType, &ReqGuildStorageItemDelete::ItemGsn,
           &ReqGuildStorageItemDelete::ItemTid, &ReqGuildStorageItemDelete::ItemCnt);
inline constexpr auto OnReqGuildStorageProfitDistribution =
    Queued(&ReqGuildStorageProfitDistribution::ItemTid, &ReqGuildStorageProfitDistribution::ItemCnt,
           &ReqGuildStorageProfitDistribution::MemberCuids);
inline constexpr auto OnReqGuildStorageAddSlot = Queued(&ReqGuildStorageAddSlot::AddSlotCnt);
inline constexpr auto OnReqGuildStorageAcquireHistoryList = Queued<ReqGuildStorageAcquireHistoryList>();
inline constexpr auto OnReqGuildMonsterContributionUnitList =
    Queued(&ReqGuildMonsterContributionUnitList::MonsterContributionGsn);

}  // namespace MClient
