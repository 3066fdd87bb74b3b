/*
 * Offers the requests for a guild's shared storage as constants that fill their message members in
 * order. Lists and histories are Queued, and the contribution list is Indicated; the requests that
 * move items or money are Owning, some with the indicator. A sale, once made, goes by its own gsn
 * and no longer by that of the item.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_guild.h"

// The storage that a guild shares.
namespace MClient {

using namespace projectvosk_messages;

// The total, sale and sale history lists name the guild, while the acquisition history below takes
// no argument.
inline constexpr auto OnReqGuildStorageTotalList = Queued(&ReqGuildStorageGetTotalList::GuildGsn);
inline constexpr auto OnReqGuildStorageSellList = Queued(&ReqGuildStorageGetSellList::GuildGsn);
inline constexpr auto OnReqGuildStorageSellHistoryList = Queued(&ReqGuildStorageGetSellHistoryList::GuildGsn);
inline constexpr auto OnReqGuildStorageAcquireReceive = Owning(&ReqGuildStorageAcquireReceive::GuildStorageAcquireGsn);
// The count for sale comes before the price: 10 items priced at 300 give ItemCnt 10 and
// PriceItemCnt 300.
inline constexpr auto OnReqGuildStorageItemSell = OwningIndicated(
    &ReqGuildStorageItemSell::ItemType, &ReqGuildStorageItemSell::ItemGsn, &ReqGuildStorageItemSell::ItemTid,
    &ReqGuildStorageItemSell::ItemCnt, &ReqGuildStorageItemSell::PriceItemCnt);
// Cancelling, adding fare and buying all take GuildStorageSellGsn, so a caller has to keep it from
// the sale list.
inline constexpr auto OnReqGuildStorageItemSellCancel =
    OwningIndicated(&ReqGuildStorageItemSellCancel::GuildStorageSellGsn);
inline constexpr auto OnReqGuildStorageItemAddfare = Owning(&ReqGuildStorageItemSellAddfare::GuildStorageSellGsn);
inline constexpr auto OnReqGuildStorageItemBuy = Owning(&ReqGuildStorageItemBuy::GuildStorageSellGsn);
// Takes the same first four members as selling, without a price.
inline constexpr auto OnReqGuildStorageItemDelete =
    Owning(&ReqGuildStorageItemDelete::ItemType, &ReqGuildStorageItemDelete::ItemGsn,
           &ReqGuildStorageItemDelete::ItemTid, &ReqGuildStorageItemDelete::ItemCnt);
// One tid and one count go with the whole list of members.
inline constexpr auto OnReqGuildStorageProfitDistribution =
    OwningIndicated(&ReqGuildStorageProfitDistribution::ItemTid, &ReqGuildStorageProfitDistribution::ItemCnt,
                    &ReqGuildStorageProfitDistribution::MemberCuids);
inline constexpr auto OnReqGuildStorageAddSlot = OwningIndicated(&ReqGuildStorageAddSlot::AddSlotCnt);
inline constexpr auto OnReqGuildStorageAcquireHistoryList = Queued<ReqGuildStorageAcquireHistoryList>();
// Only reads, so it shows the indicator without the mark for owned things.
inline constexpr auto OnReqGuildMonsterContributionUnitList =
    Indicated(&ReqGuildMonsterContributionUnitList::MonsterContributionGsn);

}  // namespace MClient
