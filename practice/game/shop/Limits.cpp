/*
 * Keeps the account's tally of purchases, on which the shop's limits rest. Records lie with the
 * account but name their buyer and server, so one list can serve limits by character, by server
 * and by account. CountPurchase writes them, CountBought sums those that a limit covers, and the
 * login answer hands the list to the client. Lapsed counts are not swept away at a reset; they are
 * passed over when read and zeroed at the next purchase.
 */
#include "practice/game/shop/Limits.h"

#include <algorithm>

#include "gamedata/rows/Shop_InfoTable.h"
#include "practice/game/Hooks.h"
#include "practice/game/Player.h"
#include "practice/game/Resets.h"
#include "protocol/message_character.h"
#include "protocol/record_item.h"

using practice::HasReset;
using protocol::Shared;
using razevazurov_urediv::ShopBuylimitInfo;

namespace {

struct Purchases {
    static constexpr std::string_view kName = "purchases";
    std::vector<Shared<ShopBuylimitInfo>> counts;  // for each buyer and product
    void Keep(Keeper& keep) { keep("counts", counts); }
};

// The player is const but the list is not: it belongs to the account, and callers change it
// through this reference.
auto& CountsOf(const Player& player) { return player.account->kept.Get<Purchases>().counts; }

practice::LoginAnswer tell{[](Player& player, projectvosk_messages::ResCharacterLogin& answer) {
    answer.listShopBuylimitInfo = CountsOf(player);
}};

// They were the characters' own.
practice::AccountRead takeOver{[](Account& account) {
    // Moves records found with the characters over to the account. Clearing the old list keeps
    // them from being added again at the next reading.
    auto& counts = account.kept.Get<Purchases>().counts;
    for (const auto& character : account.characters) {
        auto& own = character->state.listShopBuylimitInfo;
        counts.insert(counts.end(), own.begin(), own.end());
        own.clear();
    }
}};

}  // namespace

// The product's limit type decides whose records count: 3 takes this character's, 2 those made on
// this server, and any other value the whole account's.
uint32_t practice::CountBought(const Player& player, const Shop_InfoTable& product) {
    constexpr uint8_t kCharacter = 3, kServer = 2;
    uint32_t sum = 0;
    for (const auto& each : CountsOf(player)) {
        if (each->product_id != product.TID) continue;
        if (product.BuyLimitType == kCharacter && each->unit_gsn != player.character->Cuid()) continue;
        if (product.BuyLimitType == kServer && each->server_id != uint32_t(player.serverId)) continue;
        if (!HasReset(eResetTimeType(product.BuyLimitCountResetType), each->last_buy_dt)) sum += each->buy_cnt;
    }
    return sum;
}

// Keeps one record for each pair of product and character, and adds to it on later purchases.
Shared<ShopBuylimitInfo> practice::CountPurchase(Player& player, const Shop_InfoTable& product, uint32_t count) {
    auto& counts = CountsOf(player);
    const uint64_t cuid = player.character->Cuid();
    const auto known = std::ranges::find_if(
        counts, [&](const auto& each) { return each->product_id == product.TID && each->unit_gsn == cuid; });
    ShopBuylimitInfo& own = known == counts.end() ? protocol::Add(counts) : **known;
    own.unit_gsn = cuid;
    own.account_gsn = player.account->auid;
    own.server_id = uint32_t(player.serverId);
    own.product_id = product.TID;
    // Must look at the old date before it is overwritten below. With 5 bought before the reset and
    // 2 now, the count becomes 2; without this line it would be 7.
    if (HasReset(eResetTimeType(product.BuyLimitCountResetType), own.last_buy_dt)) own.buy_cnt = 0;
    own.buy_cnt = own.buy_cnt + count;
    own.last_buy_dt = Accounts::Now();
    return Shared<ShopBuylimitInfo>(new ShopBuylimitInfo(own));
}

// Looks past resets: a lapsed count stays in its record until the next purchase, so it still
// answers yes.
bool practice::HasBought(const Player& player, uint32_t product) {
    return std::ranges::any_of(CountsOf(player),
                               [=](const auto& each) { return each->product_id == product && each->buy_cnt; });
}

void practice::ForgetPurchases(Player& player, uint32_t product) {
    std::erase_if(CountsOf(player), [=](const auto& each) { return each->product_id == product; });
}
