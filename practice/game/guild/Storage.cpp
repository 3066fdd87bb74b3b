// What a guild owns together: its things, what its raids brought, and what members sell each other. Counts in its
// records are what is left, those of the bag what was spent or gained.
#include "practice/game/guild/Storage.h"

#include <algorithm>
#include <set>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Drop.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/Drop_ExtraTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "platform/math/Random.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/dungeon/DungeonRun.h"
#include "practice/game/guild/People.h"
#include "protocol/message_gm.h"
#include "protocol/message_guild.h"
#include "rules/guild/GuildShelves.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using namespace razevazurov_urediv;
using projectvosk_enum::eItemCategory;
using enum eServerErrorCode;
using enum GuildAuthorityType;

namespace {

// The item that sales are priced in. AddToStorage lets it in even when no slot is free.
constexpr uint32_t kMoney = 2;
// Gone marks loot that was taken in and sales that were settled. Such records stay in their lists
// until tidy erases them, so whoever looks one up must check its state as well.
enum State : uint32_t { Here, Gone };

// Dates count in milliseconds, the setting in seconds. With 60 seconds and a start at 1'000'000
// this holds up to 1'059'999 and no longer at 1'060'000.
bool IsWithin(int64_t since, uint32_t secondsTid) {
    return Accounts::Now() < since + int64_t(ConfigNumber(secondsTid)) * 1000;
}

// Refuses with the given error if no record has the wanted key. The result shares ownership, so
// callers may erase the record from its list and still read it afterwards.
template <class T, class Key>
Shared<T> Find(const std::vector<Shared<T>>& records, Key T::*key, uint64_t wanted, eServerErrorCode otherwise) {
    const auto found = std::ranges::find_if(records, [&](const auto& record) { return (*record).*key == wanted; });
    Require(found != records.end(), otherwise);
    return *found;
}

// What drops, sales and their histories tell alike of the thing.
void Copy(auto& to, const auto& from) {
    to.ItemType = from.ItemType;
    to.ItemGsn = uint64_t(from.ItemGsn);
    to.ItemId = from.ItemId;
    // Decided when compiling: a record type without a PowerId simply goes without it, and the same
    // function serves the others.
    if constexpr (requires { to.PowerId = from.PowerId; }) to.PowerId = from.PowerId;
    to.EnchantGrade = from.EnchantGrade;
    to.ElementType = from.ElementType;
    to.ElementGrade = from.ElementGrade;
    to.ItemCnt = from.ItemCnt;
    to.ItemRegDT = from.ItemRegDT;
    to.ItemExpireDT = from.ItemExpireDT;
}

size_t SlotsLeft(const Guild& guild) {
    const size_t open = guild.info->StorageSlotCnt + ConfigNumber(config::GuildStorageSlots);
    const size_t used = guild.storage.items.size() + guild.storage.equipment.size();
    // More can be in use than is open, since money takes a slot but doesn't need a free one. With
    // 30 open and 31 used, a plain subtraction of unsigned numbers would wrap to a huge count;
    // this gives 0.
    return open > used ? open - used : 0;
}

// Into the storage, as a stack or as itself.
template <class Thing, class Answer>
void PutBack(Guild& guild, const Thing& thing, Answer& answer) {
    // A serial of zero means a stack, which is merged with what is there. Anything else is a
    // single piece and gets a record of its own.
    if (!thing.ItemGsn) {
        answer.GuildStorageItemInfo = AddToStorage(guild, thing.ItemId, thing.ItemCnt);
        return;
    }
    // Refuses before anything is added. Callers rely on it: they call PutBack first and mark or
    // erase their own record afterwards, so a full storage leaves the sale or the loot where it
    // was.
    Require(SlotsLeft(guild), Guild_StorageFull);
    auto& item = protocol::Add(guild.storage.equipment);
    item.GuildGsn = uint32_t(guild.Id());
    item.EquipmentGsn = uint64_t(thing.ItemGsn);
    item.EquipmentId = thing.ItemId;
    item.PowerId = thing.PowerId;
    item.EnchantGrade = thing.EnchantGrade;
    item.ElementType = thing.ElementType;
    item.ElementGrade = thing.ElementGrade;
    item.EquipmentRegDT = thing.ItemRegDT;
    item.EquipmentExpireDT = thing.ItemExpireDT;
    item.GuildStorageRegDT = item.LastUpdDT = Accounts::Now();
    item.GuildStorageDelDT = kNoDate;
    answer.GuildStorageEquipmentInfo = guild.storage.equipment.back();
}

// Its price, less the commission, comes into the storage.
template <class Answer>
void Settle(Guild& guild, const Shared<GuildStorageSellInfo>& sale, Answer& answer) {
    constexpr uint64_t kWhole = 10'000;
    const uint64_t price = sale->PurchasePrice, rate = ConfigNumber(config::GuildSaleCommission);
    // The rate counts in ten-thousandths. The price is split so that price times rate can't
    // overflow for a high price. For 12'345 at a rate of 500: 1 * 500 = 500, then 2'345 * 500 /
    // 10'000 = 117, together 617, and the guild gets 11'728. Fractions are dropped in the guild's
    // favour.
    const uint64_t commission = price / kWhole * rate + price % kWhole * rate / kWhole;
    answer.AddGuildStorageItemInfo = AddToStorage(guild, sale->PurchaseItemId, price - commission);
    // From here on SaleOf refuses this sale, so it can't be paid out twice.
    sale->StateType = Gone;
    // Sold sets 1, for a price that waits to be collected; 2 says that it has been.
    sale->AddfareType = 2;
    sale->AddfareCompleteDT = sale->LastUpdDT = Accounts::Now();
    auto& settled = protocol::Add(guild.storage.settled);
    Copy(settled, *sale);
    settled.GuildStorageSellGsn = sale->GuildStorageSellGsn;
    settled.GuildGsn = sale->GuildGsn;
    settled.PurchaseItemId = settled.TotalCommissionItemId = settled.AddfareItemId = uint32_t(sale->PurchaseItemId);
    settled.PurchasePrice = price;
    settled.TotalCommission = commission;
    settled.AddfarePrice = price - commission;
    settled.SellRegDT = sale->SellRegDT;
    settled.ListRegDT = Accounts::Now();
    answer.AddGuildStorageSellInfo = sale;
    answer.AddGuildStorageAddfareInfo = guild.storage.settled.back();
}

template <class Answer>
void TakeIn(Guild& guild, const Shared<GuildStorageAcquireInfo>& drop, Answer& answer) {
    // Has to come first: if there is no room it throws, and the loot is still Here for a later
    // attempt.
    PutBack(guild, *drop, answer);
    drop->StateType = Gone;
    drop->LastUpdDT = Accounts::Now();
    auto& record = protocol::Add(guild.storage.received);
    Copy(record, *drop);
    record.MonsterContributionGsn = drop->MonsterContributionGsn;
    record.GuildGsn = drop->GuildGsn;
    record.DropMonsterId = drop->DropMonsterId;
    record.GuildStorageAcquireGsn = drop->GuildStorageAcquireGsn;
    record.AcquireRegDT = drop->AcquireRegDT;
    record.ListRegDT = record.AcquireDelDT = record.LastUpdDT = Accounts::Now();
    answer.GuildStorageAcquireinfo = drop;
}

// ---- what nobody did in time

bool IsOnOffer(const GuildStorageSellInfo& sale) {
    return !sale.SellType && sale.StateType == Here && IsWithin(sale.SellRegDT, config::SecondsOfGuildSale);
}
// The time to collect runs from the purchase, not from the offer, so it is read from the sale's
// record in the history. Without such a record the sale does not count as forgotten.
bool IsForgotten(const Guild& guild, const GuildStorageSellInfo& sale) {
    return std::ranges::any_of(guild.storage.sold, [&](const auto& record) {
        return record->GuildStorageSellGsn == sale.GuildStorageSellGsn &&
               !IsWithin(record->ListRegDT, config::SecondsOfGuildProceeds);
    });
}

// Things that nobody bought, money that nobody collected and loot that nobody took in come into the storage by
// themselves, as soon as there is room.
void BringHome(PracticeServer& server, Guild& guild) {
    const auto bring = [&](const auto& record, auto way) {
        try {
            // A refusal ends just this one record's way home. The next ones are still tried, as a
            // stack that already lies in the storage needs no new slot.
            way(record);
            server.accounts.MarkChanged();
        } catch (const Refused&) {  // it is full
        }
    };
    // Walks a copy, because unsold things are erased from the real list on the way. The copy also
    // keeps the record alive that is being erased.
    const auto sales = guild.storage.sales;
    for (const auto& sale : sales) {
        if (sale->StateType != Here || IsOnOffer(*sale)) continue;
        // It is not on offer any more and nobody bought it, so its time has run out and the thing
        // itself goes back. For a bought one the price comes in instead, through Settle.
        if (!sale->SellType)
            bring(sale, [&](const auto& unsold) {
                // PutBack, Settle and TakeIn fill in an answer as they work. Here nobody asked, so
                // it is thrown away.
                ResGuildStorageItemSellCancel untold;
                PutBack(guild, *unsold, untold);
                std::erase(guild.storage.sales, unsold);
            });
        else if (IsForgotten(guild, *sale))
            bring(sale, [&](const auto& sold) {
                ResGuildStorageItemSellAddfare untold;
                Settle(guild, sold, untold);
            });
    }
    // No copy is needed here: TakeIn marks the loot as Gone and adds to another list, but leaves
    // this one's length alone.
    for (const auto& drop : guild.storage.drops)
        if (drop->StateType == Here && !IsWithin(drop->AcquireRegDT, config::SecondsOfGuildLoot))
            bring(drop, [&](const auto& loot) {
                ResGuildStorageAcquireReceive untold;
                TakeIn(guild, loot, untold);
            });
}

// ---- lists

Guild& Asked(const Player& player, uint64_t id) {
    // Membership is enough to look, no special right is asked for. The id must be that of the
    // player's own guild.
    Guild& guild = OwnGuild(player);
    Require(guild.Id() == id, Guild_NotFound);
    // Comes before the lists are read, so that the answer already shows expired offers, proceeds
    // and loot in the storage.
    BringHome(player.server, guild);
    return guild;
}

On<ReqGuildStorageGetTotalList> shelves{[](Player& player, auto& request, auto& answer) {
    const GuildStorage& storage = Asked(player, request.GuildGsn).storage;
    answer.listGuildStorageItemInfo = storage.items;
    answer.listGuildStorageEquipmentInfo = storage.equipment;
    answer.listGuildStorageAcquireInfo = storage.drops;
}};
On<ReqGuildStorageGetSellList> sales{[](Player& player, auto& request, auto& answer) {
    answer.listGuildStorageSellInfo = Asked(player, request.GuildGsn).storage.sales;
}};
On<ReqGuildStorageGetSellHistoryList> sold{[](Player& player, auto& request, auto& answer) {
    const GuildStorage& storage = Asked(player, request.GuildGsn).storage;
    answer.listGuildStorageSellHistoryInfo = storage.sold;
    answer.listGuildStorageAddfareInfo = storage.settled;
}};
On<ReqGuildStorageAcquireHistoryList> received{[](Player& player, auto&, auto& answer) {
    answer.GuildStorageAcquireHistoryInfos = OwnGuild(player).storage.received;
}};
On<ReqGuildMonsterContributionUnitList> contributions{[](Player& player, auto& request, auto& answer) {
    answer.MonsterContributionGsn = request.MonsterContributionGsn;
    // If no fight has this serial, the answer carries the serial and no members.
    for (const auto& fight : OwnGuild(player).storage.fights)
        if (fight.gsn == request.MonsterContributionGsn) answer.GuildMonsterContributionInfos = fight.members;
}};

// ---- what raids brought

On<ReqGuildStorageAcquireReceive> receive{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildStorageReceive);
    const auto drop = Find(guild.storage.drops, &GuildStorageAcquireInfo::GuildStorageAcquireGsn,
                           request.GuildStorageAcquireGsn, Guild_StorageAcquireNotFound);
    // Loot already taken in is still in the list until tidy runs, hence the check of its state.
    // Once its time is over it can't be received by hand, and BringHome takes it in.
    Require(drop->StateType == Here && IsWithin(drop->AcquireRegDT, config::SecondsOfGuildLoot),
            Guild_StorageAcquireNotFound);
    TakeIn(guild, drop, answer);
    player.Remember();
}};

// One of its members has to take it in.
Shared<GuildStorageAcquireInfo> Drop(PracticeServer& server, Guild& guild, uint32_t item, uint64_t count) {
    auto& drop = protocol::Add(guild.storage.drops);
    const Item_InfoTable* row = GetItemInfoByTid(item);
    drop.ItemType = row ? row->ItemCategory : eItemCategory::ItemCategory_None;
    drop.GuildStorageAcquireGsn = server.accounts.NewSerial();
    drop.GuildGsn = uint32_t(guild.Id());
    drop.ItemId = item;
    drop.ItemCnt = count;
    drop.AcquireRegDT = drop.LastUpdDT = Accounts::Now();
    drop.ItemExpireDT = drop.AcquireDelDT = kNoDate;
    // The serial given here is what PutBack later goes by to tell a piece from a stack. Stacks
    // keep none and get no power.
    if (GetItemEquipByTid(item)) {  // a piece with a serial
        drop.ItemGsn = uint32_t(server.accounts.NewSerial());
        drop.PowerId = DrawPower(item);
        drop.ItemRegDT = Accounts::Now();
    }
    return guild.storage.drops.back();
}

On<ReqGMCommand_AddStackableItemToGuildAcquire> stackForTesters{[](Player& player, auto& request, auto& answer) {
    Require(player.server.isForTesters, LoginError_InvalidParameter);
    answer.Info = Drop(player.server, OwnGuild(player), request.Tid, request.Cnt);
}};
On<ReqGMCommand_AddEquipToGuildAcquire> gearForTesters{[](Player& player, auto& request, auto& answer) {
    Require(player.server.isForTesters, LoginError_InvalidParameter);
    answer.Info = Drop(player.server, OwnGuild(player), request.Tid, 1);
    answer.Info->PowerId = uint32_t(request.PowerId);
    answer.Info->EnchantGrade = uint32_t(request.EnchantGrade);
}};

// ---- sales

// What nobody has bought yet.
Shared<GuildStorageSellInfo> Offer(PracticeServer& server, Guild& guild, const GuildStorageSellInfo& thing,
                                   uint64_t price) {
    auto sale = protocol::New<GuildStorageSellInfo>();
    *sale = thing;
    const Item_InfoTable* row = GetItemInfoByTid(sale->ItemId);
    sale->ItemType = row ? row->ItemCategory : eItemCategory::ItemCategory_None;
    sale->GuildStorageSellGsn = server.accounts.NewSerial();
    sale->GuildGsn = guild.Id();
    sale->PurchaseItemId = kMoney;
    sale->PurchasePrice = price;
    sale->SellRegDT = sale->LastUpdDT = Accounts::Now();
    sale->AddfareCompleteDT = sale->SellDelDT = kNoDate;
    guild.storage.sales.push_back(sale);
    return sale;
}

On<ReqGuildStorageItemSell> sell{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildStorageSell);
    // Both limits are themselves allowed as a price. A count of zero is refused here too, before
    // the storage is touched.
    Require(request.PriceItemCnt >= ConfigNumber(config::GuildSaleLeastPrice) &&
                request.PriceItemCnt <= ConfigNumber(config::GuildSaleHighestPrice) && request.ItemCnt,
            Guild_StorageSellNotFound);
    // The opposite of the condition in share: what can be handed out to members can't be put up
    // for sale.
    Require(!UIGuildManager::CanBeShared(request.ItemTid), Guild_StorageSellNotFound);
    GuildStorageSellInfo thing;
    thing.ItemId = request.ItemTid;
    thing.ItemCnt = request.ItemCnt;
    thing.ItemExpireDT = kNoDate;
    if (request.ItemGsn) {
        const auto item = Find(guild.storage.equipment, &GuildStorageEquipmentInfo::EquipmentGsn, request.ItemGsn,
                               Guild_StorageSellNotFound);
        // For a piece the storage's own record decides what is offered, and the count is 1
        // whatever the request says.
        thing.ItemId = item->EquipmentId;
        thing.ItemGsn = item->EquipmentGsn;
        thing.ItemCnt = 1;
        thing.PowerId = item->PowerId;
        thing.EnchantGrade = item->EnchantGrade;
        thing.ElementType = item->ElementType;
        thing.ElementGrade = item->ElementGrade;
        thing.ItemRegDT = item->EquipmentRegDT;
        std::erase(guild.storage.equipment, item);
        answer.RemoveGuildStorageEquipmentGsn = uint64_t(item->EquipmentGsn);
    } else {
        // Refuses if the stack is too small, so no offer comes about without its goods.
        answer.RemoveGuildStorageItemInfo = TakeFromStorage(guild, request.ItemTid, request.ItemCnt);
    }
    answer.AddGuildStorageSellInfo = Offer(player.server, guild, thing, request.PriceItemCnt);
    player.Remember();
}};

Shared<GuildStorageSellInfo> SaleOf(Guild& guild, uint64_t gsn) {
    const auto sale =
        Find(guild.storage.sales, &GuildStorageSellInfo::GuildStorageSellGsn, gsn, Guild_StorageSellNotFound);
    // A bought sale is still Here until its price is collected. Callers that need an unsold one
    // have to check that as well.
    Require(sale->StateType == Here, Guild_StorageSellNotFound);
    return sale;
}

On<ReqGuildStorageItemSellCancel> cancel{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildStorageSell);
    const auto sale = SaleOf(guild, request.GuildStorageSellGsn);
    // Once bought, the thing belongs to the buyer, and just the price is left to collect. An
    // unsold offer may be cancelled even after its time has run out, if BringHome has not fetched
    // it yet.
    Require(!sale->SellType, Guild_StorageSellNotFound);
    // Before the erasing, so that an offer is not lost when the storage is full.
    PutBack(guild, *sale, answer);
    std::erase(guild.storage.sales, sale);
    answer.RemoveGuildStorageSellGsn = request.GuildStorageSellGsn;
    player.Remember();
}};

On<ReqGuildStorageItemBuy> buy{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildStorageBuy);
    const auto sale = SaleOf(guild, request.GuildStorageSellGsn);
    Require(IsOnOffer(*sale), Guild_StorageSellNotFound);
    // Room in the bag is checked before the price is taken, so that nobody pays for something that
    // does not fit.
    RequireRoom(*player.character, {{sale->ItemId, sale->ItemCnt}});
    TakeStack(player, sale->PurchaseItemId, sale->PurchasePrice);
    answer.UseItemInfo.Ensure().Tid = sale->PurchaseItemId;
    answer.UseItemInfo->Cnt = sale->PurchasePrice;
    if (sale->ItemGsn)
        answer.AddEquipmentInfo = GiveEquipment(player, sale->ItemId, sale->EnchantGrade, sale->PowerId);
    else
        answer.AddItemInfo = GiveStack(player, sale->ItemId, sale->ItemCnt);
    // The price does not reach the storage yet. Sold marks the sale as bought, and the money comes
    // in with Settle, on request or through BringHome.
    answer.GuildStorageSellHistoryinfo = Sold(guild, sale, {player.character});
    answer.GuildStorageSellinfo = sale;
    player.Remember();
}};

On<ReqGuildStorageItemSellAddfare> settle{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildStorageSellAddfare);
    const auto sale = SaleOf(guild, request.GuildStorageSellGsn);
    const auto record = Find(guild.storage.sold, &GuildStorageSellHistoryInfo::GuildStorageSellGsn,
                             request.GuildStorageSellGsn, Guild_StorageCannotSellAddfare);
    // Type 1 is what Sold sets. The time runs from the purchase; after it BringHome collects the
    // price by itself.
    Require(sale->AddfareType == 1 && IsWithin(record->ListRegDT, config::SecondsOfGuildProceeds),
            Guild_StorageCannotSellAddfare);
    Settle(guild, sale, answer);
    player.Remember();
}};

// ---- what else is done with it

On<ReqGuildStorageItemDelete> remove{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildStorageDel);
    if (request.ItemGsn) {
        const auto item = Find(guild.storage.equipment, &GuildStorageEquipmentInfo::EquipmentGsn, request.ItemGsn,
                               Guild_StorageSellNotFound);
        std::erase(guild.storage.equipment, item);
        // The piece has left the list, but the shared record still holds its serial.
        answer.RemoveGuildStorageEquipmentGsn = uint64_t(item->EquipmentGsn);
    } else {
        answer.RemoveGuildStorageItemInfo = TakeFromStorage(guild, request.ItemTid, request.ItemCnt);
    }
    player.Remember();
}};

On<ReqGuildStorageProfitDistribution> share{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildStorageProfitDistribution);
    Require(UIGuildManager::CanBeShared(request.ItemTid), Guild_StorageProfitWrongItem);
    std::vector<uint64_t> members(request.MemberCuids.begin(), request.MemberCuids.end());
    // Sorted so that unique finds repeated ids side by side. A member named twice gets one share
    // and is paid for once.
    std::ranges::sort(members);
    members.erase(std::unique(members.begin(), members.end()), members.end());
    // Each id is checked before anything is taken, so one stranger in the list refuses the whole
    // request.
    for (const uint64_t cuid : members) Require(guild.Find(cuid), Guild_TargetIsNotMember);
    // The highest share whose total still fits into 64 bits. For two members and a share of 2^63
    // the total would wrap to 0 and cost nothing; the limit of 2^63 - 1 refuses it. Without
    // members the limit is 0, which no count above zero can meet.
    const uint64_t most = members.empty() ? 0 : ~0ull / members.size();
    Require(request.ItemCnt && request.ItemCnt <= most, Guild_StorageNotEnoughStackItem);
    answer.GuildStorageIteminfo = TakeFromStorage(guild, request.ItemTid, request.ItemCnt * members.size());
    for (const uint64_t cuid : members) {
        // Members in the world get their share through their Player, the others straight on their
        // stored character.
        if (Player* member = player.server.game.FindPlayer(cuid, Step::CharacterSelected))
            DropItem(*member, request.ItemTid, request.ItemCnt);
        else if (Character* character = player.server.accounts.FindCharacter(cuid))
            GiveStack({player.server, *character}, request.ItemTid, request.ItemCnt);
    }
    player.Remember();
}};

On<ReqGuildStorageAddSlot> grow{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildStorageAddSlot);
    // The guild's record holds just the slots added so far; those of the settings come on top.
    // With 30 from the settings, 10 added and a limit of 50, up to 10 more can be asked for.
    const uint64_t now = guild.info->StorageSlotCnt + ConfigNumber(config::GuildStorageSlots),
                   most = ConfigNumber(config::GuildStorageMostSlots);
    Require(request.AddSlotCnt && now + request.AddSlotCnt <= most, Guild_StorageMaxSlotCnt);
    answer.GuildStorageItemInfo =
        TakeFromStorage(guild, ConfigNumber(config::GuildStorageSlotCostItem),
                        uint64_t(ConfigNumber(config::GuildStorageSlotCost)) * request.AddSlotCnt);
    guild.info->StorageSlotCnt = guild.info->StorageSlotCnt + request.AddSlotCnt;
    answer.GuildInfo = guild.info;
    player.Remember();
}};

// Loot that was taken in and sales that are settled go, with the histories that nobody reads any more.
LoginGain tidy{[](Player& player) {
    Guild* guild = GuildOf(player);
    if (!guild) return;
    GuildStorage& storage = guild->storage;
    const auto isGone = [](const auto& record) { return record->StateType == Gone; };
    std::erase_if(storage.drops, isGone);
    std::erase_if(storage.sales, isGone);
    // The two histories are cut before the serials are gathered below. The other way round,
    // purchases and fights would be kept for entries that have just gone.
    KeepNewest(storage.received);
    KeepNewest(storage.settled);
    std::set<uint64_t> sales, fights;
    for (const auto& sale : storage.sales) sales.insert(sale->GuildStorageSellGsn);
    for (const auto& sale : storage.settled) sales.insert(sale->GuildStorageSellGsn);
    for (const auto& drop : storage.drops) fights.insert(drop->MonsterContributionGsn);
    for (const auto& drop : storage.received) fights.insert(drop->MonsterContributionGsn);
    // A purchase stays as long as its sale waits or its settlement is still listed. Settle and
    // IsForgotten read the time of purchase from it, so it must not go before the sale does.
    std::erase_if(storage.sold, [&](const auto& each) { return !sales.contains(each->GuildStorageSellGsn); });
    // A fight's contributions stay while loot from it is waiting or is still in the history of
    // what was received.
    std::erase_if(storage.fights, [&](const auto& each) { return !fights.contains(each.gsn); });
}};

// Neighbours buy what their guild offers, once in a while.
Tick buyThere{30, [](PracticeServer& server, double) {
                  constexpr int64_t kWhile = 60'000;
                  for (Guild& guild : Guilds::Of(server).all) {
                      // Guilds with none of their members in the world are passed over.
                      if (MembersInWorld(server, guild).empty()) continue;
                      // The first offer in the list that has stood for more than a minute and is
                      // still open. At most one is bought per guild on each pass.
                      const auto sale = std::ranges::find_if(guild.storage.sales, [](const auto& each) {
                          return IsOnOffer(*each) && Accounts::Now() > each->SellRegDT + kWhile;
                      });
                      const auto buyer = std::ranges::find_if(
                          guild.members, [](const auto& member) { return FindNeighbour(uint64_t(member->Cuid)); });
                      if (sale != guild.storage.sales.end() && buyer != guild.members.end())
                          Sold(guild, *sale, {nullptr, FindNeighbour(uint64_t((*buyer)->Cuid))});
                  }
              }};

}  // namespace

void practice::Stock(PracticeServer& server, Guild& guild) {
    constexpr uint32_t kScroll = 210201, kSmallPotion = 220101, kWolfOfRaids = 1181;
    // What lies in the storage and what is on offer are separate: the 20 potions offered below
    // don't come out of these 300.
    AddToStorage(guild, kMoney, 60'000);
    AddToStorage(guild, kScroll, 12);
    AddToStorage(guild, kSmallPotion, 300);
    GuildStorageSellInfo thing;
    thing.ItemExpireDT = kNoDate;
    thing.ItemId = kSmallPotion, thing.ItemCnt = 20;
    Offer(server, guild, thing, 150);
    thing.ItemId = kScroll, thing.ItemCnt = 2;
    Offer(server, guild, thing, 90);

    std::map<uint64_t, uint64_t> shares;
    // Makes up contributions that grow with the level: 3'000 for a member of level 10.
    for (const auto& member : guild.members) shares[uint64_t(member->Cuid)] = 300 * uint64_t(member->Level);
    AddLoot(server, guild, kWolfOfRaids, shares);
}

void practice::AddLoot(PracticeServer& server, Guild& guild, uint32_t monster,
                       const std::map<uint64_t, uint64_t>& shares) {
    const MonsterTable* boss = GetMonsterByTid(monster);
    // An unknown monster leaves no trace, since the fight is recorded after this.
    if (!boss) return;
    // The reference stays good to the end because nothing below adds another fight, which could
    // move the list's elements.
    GuildStorage::Fight& fight = guild.storage.fights.emplace_back();
    fight.gsn = server.accounts.NewSerial();
    for (const auto& [cuid, contribution] : shares) {
        const GuildMemberInfo* member = guild.Find(cuid);
        // Whoever is not in the guild is left out of the list of contributions.
        if (!member) continue;
        auto& share = protocol::Add(fight.members);
        share.Cuid = cuid;
        share.CharacterTid = member->CharacterTid;
        share.NickName = member->Nickname;
        share.GuildPosition = member->GuildPosition;
        share.Contribution = contribution;
        share.ListRegDT = Accounts::Now();
    }
    const auto drop = [&](uint32_t item, uint64_t count) {
        // The storage's list holds the record too, so the reference outlives the returned pointer.
        GuildStorageAcquireInfo& loot = *Drop(server, guild, item, count);
        loot.DropMonsterId = monster;
        loot.MonsterContributionGsn = fight.gsn;
    };
    for (const Gain& gain : DrawDrops(boss->ItemDropID)) drop(gain.tid, gain.count);
    // Each extra is drawn for itself, so several or none may drop. The rate counts in millionths:
    // 250'000 is about one time in four.
    for (const auto* extra : GetDropExtrasByGroup(boss->BossExtraDropGroup))
        if (platform::Random::Range(0, 1'000'000) < int(extra->ExtraDropRate))
            drop(extra->ExtraRewardID, extra->ExtraRewardCount);
    server.accounts.MarkChanged();
}

void GuildStorage::Keep(Keeper& keep) {
    keep("items", items);
    keep("equipment", equipment);
    keep("drops", drops);
    keep("received", received);
    keep("sales", sales);
    keep("sold", sold);
    keep("settled", settled);
    keep("fights", fights);
}

uint64_t practice::CountInStorage(const Guild& guild, uint32_t tid) {
    for (const auto& item : guild.storage.items)
        if (item->ItemId == tid) return item->ItemCnt;
    // An emptied stack is erased by TakeFromStorage, so having none and having no record come to
    // the same.
    return 0;
}

// Keeps one stack for each item id, so adding to a stack that is there needs no slot. A new one
// does, except for money, which is why the proceeds of a sale can come into a full storage.
Shared<GuildStorageItemInfo> practice::AddToStorage(Guild& guild, uint32_t tid, uint64_t count) {
    auto& items = guild.storage.items;
    auto found = std::ranges::find_if(items, [=](const auto& item) { return item->ItemId == tid; });
    if (found == items.end()) {
        Require(tid == kMoney || SlotsLeft(guild), Guild_StorageFull);
        auto& item = protocol::Add(items);
        item.GuildGsn = uint32_t(guild.Id());
        item.ItemId = tid;
        item.ItemExpireDT = kNoDate;
        // Adding may have moved the list's elements, so the old iterator can't be used any more.
        // The new record is the last.
        found = items.end() - 1;
    }
    (*found)->ItemCnt = (*found)->ItemCnt + count;
    (*found)->LastUpdDT = Accounts::Now();
    return *found;
}

Shared<GuildStorageItemInfo> practice::TakeFromStorage(Guild& guild, uint32_t tid, uint64_t count) {
    auto& items = guild.storage.items;
    const auto item = Find(items, &GuildStorageItemInfo::ItemId, tid, Guild_StorageNotEnoughStackItem);
    // A shortage refuses before the stack is changed, so nothing is ever taken in part.
    Require(item->ItemCnt >= count, Guild_StorageNotEnoughStackItem);
    item->ItemCnt = item->ItemCnt - count;
    item->LastUpdDT = Accounts::Now();
    // Frees the slot. The returned record lives on with a count of 0, which tells the client that
    // nothing is left.
    if (!item->ItemCnt) std::erase(items, item);
    return item;
}

Shared<GuildStorageSellHistoryInfo> practice::Sold(Guild& guild, const Shared<GuildStorageSellInfo>& sale,
                                                   const Somebody& buyer) {
    // Marks the sale as bought, with its price still to be collected. StateType stays Here, as
    // SaleOf would otherwise refuse the settlement.
    sale->SellType = sale->AddfareType = 1;
    sale->LastUpdDT = Accounts::Now();
    auto& record = protocol::Add(guild.storage.sold);
    Copy(record, *sale);
    record.GuildStorageSellGsn = sale->GuildStorageSellGsn;
    record.GuildGsn = sale->GuildGsn;
    record.PurchaseItemId = sale->PurchaseItemId;
    record.PurchasePrice = sale->PurchasePrice;
    record.BuyerGsn = buyer.Cuid();
    // The buyer is either a neighbour or a character. The neighbour is asked first, because the
    // character may be null then, as it is in buyThere.
    record.BuyerName =
        buyer.neighbour ? std::string_view(buyer.neighbour->name) : std::string_view(buyer.character->Info().NickName);
    record.BuyerCharacterTid =
        buyer.neighbour ? buyer.neighbour->character : uint32_t(buyer.character->Info().CharacterTid);
    record.SellRegDT = sale->SellRegDT;
    // The time to collect the price is counted from this date, in settle as well as in
    // IsForgotten.
    record.ListRegDT = Accounts::Now();
    return guild.storage.sold.back();
}
