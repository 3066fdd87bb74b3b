/*
 * Works out which places in the shop get a dot and remembers what the player has looked at.
 * ShopNews is run by the rule on its events and collects free products, unseen ticket counts and
 * the account's box. The two look functions first mark things as seen and then send one of the
 * rule's events, so the dots are worked out anew.
 */
#include "features/shop/products/ShopBadges.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "rules/shop/Buying.h"
#include "rules/social/Community.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

SeenToday gifts{"CashShopReddotDt_"};
SeenToday tickets{"CashShopTickets_"};

struct Summons {
    uint64_t shop, count;
    // The shop fills the upper 32 bits and the count the lower, so 3 and 4 tickets for one shop
    // are different ids.
    uint64_t Id() const { return shop << 32 | count; }  // more of them are news
};
std::vector<Summons> OpenSummons() {
    std::vector<Summons> open;
    const auto add = [&](eContentsType content, uint32_t shop, uint32_t ticket) {
        // The cap keeps the count inside its half of the id.
        const Summons now{shop, std::min<uint64_t>(NetData::GetStackableItemCount(ticket), UINT32_MAX)};
        // Ids above the present count are forgotten: after going from 5 tickets to 2, having 5
        // again is news.
        if (now.count < UINT32_MAX) tickets.Forget(now.Id() + 1, now.shop << 32 | UINT32_MAX);
        if (now.count && GetContentsIsOpenByContentsType(content)) open.push_back(now);
    };
    add(eContentsType::Polymorph, NetData::AvatarSummonShopTID(), NetData::AvatarSummonTicketItemTID());
    add(eContentsType::Pet, NetData::ServantSummonShopTID(), NetData::ServantSummonTicketItemTID());
    return open;
}

ReddotMgr::Values ShopNews() {
    ReddotMgr::Values values;
    if (!GetContentsIsOpenByContentsType(eContentsType::CashShop)) return values;
    // One look hides the gifts all together, not each by itself.
    if (!gifts.IsSeen())
        for (const Shop_InfoTable* product : GetShopInfoByShopType(ShopHelper::kCashShop))
            if (product->BuyType == ShopHelper::kFree && !GetBuyCashType(product->TID) && product->ProductOnFlag &&
                !ShopHelper::MayBuy(*product).IsRefused())
                values.main.push_back(product->TID);
    for (const Summons& summons : OpenSummons())
        if (!tickets.IsSeen(summons.Id())) values.main.push_back(summons.shop);
    if (!MailHelper::GetAccountMailData().empty()) values.main.push_back(ShopBadges::BoxTab());
    return values;
}
ReddotMgr::Rule news{
    eReddotContentsType::Shop,
    {TimeUpdate, LevelUp, CashShopCheckAdd, CashShopCheckUpdate, CashShopCheckMoney, CashShopheckDelete, ItemUpdate},
    ShopNews};

void AskAgain() { ReddotMgr::SendEvent(eReddotContentsType::Shop, {CashShopCheckUpdate}); }

}  // namespace

void ShopBadges::LookAtGifts() {
    gifts.Look();
    AskAgain();
}
void ShopBadges::LookAtSummons() {
    for (const Summons& summons : OpenSummons()) tickets.Look(summons.Id());
    AskAgain();
}
// One past the number of main categories: with 6 of them the box has 7.
uint64_t ShopBadges::BoxTab() { return GetMainCategoryNameList(ShopHelper::kCashShop).size() + 1; }
