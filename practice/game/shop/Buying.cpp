// Buying at all shops: of the village, for diamonds, and for an event's money.
#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MailTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/shop/Limits.h"
#include "practice/game/shop/Purchase.h"
#include "practice/game/social/Mails.h"
#include "protocol/message_contents.h"
#include "rules/shop/Buying.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using razevazurov_urediv::ShopBuyInfo;

namespace {

// Both ends belong to the range, and an upper bound of 0 leaves it open: {10, 20} takes 10 to 20,
// {10, 0} takes 10 and above.
bool IsWithin(gamedata::List<uint8_t> bounds, uint32_t level) {
    return level >= bounds.Get(0) && (!bounds.Get(1) || level <= bounds.Get(1));
}

// As bits: 1 without a guild, then 2, 4 and 8.
uint32_t PositionOf(const Character& character) {
    // The position is the number of the bit: position 2 gives 1 << 2 = 4. A character missing from
    // the member list is treated as one without a guild.
    if (const auto& guild = character.state.GuildTotalInfo)
        for (const auto& member : guild->Members)
            if (member->Cuid == character.Cuid()) return 1u << uint32_t(member->GuildPosition);
    return 1;
}

// Holds the rules that can be judged before anything is taken or given. The first rule that fails
// decides which error the client gets, so the order of the lines is part of the behaviour.
void Check(Player& player, const Shop_InfoTable& product, uint32_t count) {
    using enum eServerErrorCode;
    const Character& character = *player.character;
    const auto& guild = character.state.GuildTotalInfo;
    Require(product.ProductOnFlag, Shop_ProductOnFlag);
    Require(IsOfferedOn(uint32_t(player.serverId), product.ServerApplyGroup, NoServers::Everywhere),
            Shop_NoServerApplyGroup);
    Require(IsWithin(product.BuyLimitPlayerLevel, LevelOf(character)), Shop_LevelLimmit);
    // Without a guild the level counts as 0, so a lower bound of 1 shuts out those who have none,
    // while {0, 0} lets everybody through.
    Require(IsWithin(product.BuyLimitGuildLevel, guild && guild->GuildInfo ? uint32_t(guild->GuildInfo->Level) : 0),
            Shop_GuildLevelLimmit);
    // A mask of the bits from PositionOf: 12 admits positions 4 and 8 only, and 0 asks for
    // nothing.
    Require(!product.BuyLimitPlayerType || (product.BuyLimitPlayerType & PositionOf(character)),
            Shop_BuyLimmitPlayerType);
    // Refuses a count of 0 and bounds the count from above before it is added to earlier purchases
    // below.
    Require(count && count <= product.PurchasesAtOneTimeLimitCount, Shop_BuyLimmitCount);
    // A limit of 0 means none. With a limit of 5 and 3 already bought, 2 more pass and 3 are
    // refused.
    Require(!product.BuyLimitCount || CountBought(player, product) + count <= product.BuyLimitCount,
            Shop_BuyLimmitCount);
    // When no product is found under this id there is nothing to have bought first, and the
    // condition falls away.
    const Shop_InfoTable* before = GetShopInfoTableByID(product.ConditoinPrePurchasedProduct);
    Require(!before || CountBought(player, *before) >= product.ConditionPrePurchasedProductCount,
            Shop_PrePurchaseCondition);
    // Other rules hook in here, such as the one that a limited offer must still stand. They run
    // last, when the plain conditions already hold.
    BeforePurchase::RunAll(player, product);
}

Shared<razevazurov_urediv::StackableItemCountInfo> Total(const StackableItemInfo& stack) {
    auto total = protocol::New<razevazurov_urediv::StackableItemCountInfo>();
    total->Tid = stack.Tid;
    total->Cnt = stack.Cnt;
    return total;
}

// The client picks which of the allowed items it pays with. Its place in the list of cost items
// also finds the price, so the two lists must stay in the same order. A free product takes nothing
// and adds no used stack to the answer.
void Pay(Player& player, const Shop_InfoTable& product, const ReqShopBuy& request, ResShopBuy& answer) {
    if (product.BuyType == ShopHelper::kFree) return;
    const auto& costs = product.BuyCostItem;
    const auto price = std::ranges::find(costs, request.cost_item_tid);
    Require(price != costs.end(), eServerErrorCode::Shop_ItemCategory);
    // Kept in 64 bits so that the product below is too: 3,000,000 * 2,000 = 6,000,000,000 would
    // not fit in 32.
    const uint64_t each = product.BuyCostItemCnt.Get(size_t(price - costs.begin()));
    answer.used_stack_item.push_back(Total(*TakeStack(player, *price, each * request.buy_count)));
}

// Goods go one of three ways: an entry gives nothing here, a product with a known mail row sends
// its goods as letters, and the rest go straight to the character. The mileage bonus belongs to
// the last way only, as the mail branch returns before it.
void Deliver(Player& player, const Shop_InfoTable& product, uint32_t count, ResShopBuy& answer) {
    constexpr uint32_t kEntry = 2;  // into a contest, which counts it itself
    if (product.ProductKind == kEntry) return;
    if (const MailTable* row = GetMailInfoByTid(product.MailID)) {
        constexpr uint8_t kOfCharacter = 1;
        auto& letters = row->MailType == kOfCharacter ? answer.character_mail : answer.account_mail;
        // Each row of goods becomes a letter of its own, holding the amount for the whole
        // purchase: 5 a piece, bought 3 times, makes one letter with 15.
        for (const Shop_ProductListTable* goods : GetShopProductListTablesByGroup(product.ProductListID))
            letters.push_back(
                SendMail(player, {row->TID, goods->ItemID, uint64_t(goods->ItemCount) * count, goods->EnchanteGrade}));
        return;
    }
    // Gathers what every row gives, so the answer is filled once after the loop.
    ResultGetItem got;
    for (const Shop_ProductListTable* goods : GetShopProductListTablesByGroup(product.ProductListID))
        GiveItem(player, goods->ItemID, goods->ItemCount * count, got, goods->EnchanteGrade);
    for (const auto& stack : got.recv_stackitem_array) answer.RewardStackItems.push_back(Total(*stack));
    answer.RewardEquips = got.recv_equip_array;
    answer.RewardUniqueItems = got.recv_uniqueitem_array;
    answer.RewardRunes = got.recv_rune_array;
    answer.RewardAccessories = got.recv_accessory_array;
    answer.RewardCrests = got.recv_crest_array;
    // Items and amounts are matched by index, and an item id of 0 marks an unused place. A bonus
    // of 10 bought 3 times gives 30.
    for (size_t at = 0; at < product.GetMileageItem.size(); ++at)
        if (const uint32_t bonus = product.GetMileageItem[at])
            answer.mileage_stack_item.push_back(
                Total(*GiveStack(player, bonus, uint64_t(product.GetMileageItemCnt.Get(at)) * count)));
}

// One purchase counts twice over: by product under its kind of shop, and by each of its goods.
// Buying 2 of a product that holds 5 potions adds 2 to the first objective and 10 to the second.
void TellQuests(Player& player, const Shop_InfoTable& product, uint32_t count) {
    using enum eQuestObjectiveType;
    const bool isCash = product.ShopType == ShopHelper::kCashShop;
    CountForQuests(player, isCash ? QuestObjectiveType_CashShopBuy : QuestObjectiveType_NPCShopBuy, product.TID, count);
    for (const Shop_ProductListTable* goods : GetShopProductListTablesByGroup(product.ProductListID))
        CountForQuests(player, QuestObjectiveType_Purchase, goods->ItemID, uint32_t(goods->ItemCount) * count);
}

// The order keeps a refused purchase free of charge: product, rules and room in the bag are
// checked before Pay takes anything, and delivery follows payment. The purchase is counted only
// afterwards, because Check compares the count of earlier purchases plus this one with the limit.
On<ReqShopBuy> buy{[](Player& player, auto& request, auto& answer) {
    const Shop_InfoTable* product = GetShopInfoTableByID(request.shop_info_tid);
    Require(product, eServerErrorCode::Shop_TDataNotFound);
    const uint32_t count = request.buy_count;
    Check(player, *product, count);
    std::vector<Gain> gains;
    for (const Shop_ProductListTable* goods : GetShopProductListTablesByGroup(product->ProductListID))
        gains.push_back({goods->ItemID, goods->ItemCount * count});
    // Mailed goods don't enter the bag now, so they need no room in it.
    if (!product->MailID) RequireRoom(*player.character, gains);
    Pay(player, *product, request, answer);
    Deliver(player, *product, count, answer);

    const int64_t now = Accounts::Now();
    answer.shop_buy_limmit_info = CountPurchase(player, *product, count);
    auto& all = player.State().listShopBuyInfo;
    // A second tally beside the one for limits: it only grows and knows no reset, with one record
    // for each product.
    const auto known = std::ranges::find_if(all, [&](const auto& one) { return one->product_id == product->TID; });
    ShopBuyInfo& total = known == all.end() ? protocol::Add(all) : **known;
    total.unit_gsn = player.character->Cuid();
    total.product_id = product->TID;
    total.total_buy_cnt = total.total_buy_cnt + count;
    total.last_buy_dt = now;
    // A copy, so that later purchases changing the kept record leave this answer as it was.
    answer.shop_buy_info = Shared<ShopBuyInfo>(new ShopBuyInfo(total));

    // Runs when the purchase is already counted and the answer filled, so the hooks find both
    // complete.
    Purchase::RunAll(player, *product, count, answer);
    TellQuests(player, *product, count);
    player.Remember();
}};

On<ReqShopLimitProductLog> seen{[](Player&, auto&, auto&) {}};

}  // namespace
