#include "features/shop/products/ShopBadges.h"

#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "rules/shop/Buying.h"
#include "rules/social/Community.h"

using namespace GameCoreGroupLowData;

namespace {

SeenToday gifts{"CashShopReddotDt_"};
SeenIds tickets{"CashShopTickets_"};

struct Summons {
    uint64_t shop, count;
    uint64_t Id() const { return shop << 32 | count; }  // another count is news
};
std::vector<Summons> OpenSummons() {
    std::vector<Summons> open;
    const auto add = [&](eContentsType content, uint32_t shop, uint32_t ticket) {
        const uint64_t count = NetData::GetStackableItemCount(ticket);
        if (count && GetContentsIsOpenByContentsType(content)) open.push_back({shop, count});
    };
    add(eContentsType::Polymorph, NetData::AvatarSummonShopTID(), NetData::AvatarSummonTicketItemTID());
    add(eContentsType::Pet, NetData::ServantSummonShopTID(), NetData::ServantSummonTicketItemTID());
    return open;
}

ReddotMgr::Values ShopNews() {
    ReddotMgr::Values values;
    if (!GetContentsIsOpenByContentsType(eContentsType::CashShop)) return values;
    if (!gifts.IsSeen())
        for (const Shop_InfoTable* product : GetShopInfoByShopType(ShopHelper::kCashShop))
            if (product->BuyType == ShopHelper::kFree && !GetBuyCashType(product->TID) && product->ProductOnFlag &&
                !ShopHelper::MayBuy(*product).IsRefused())
                values.main.push_back(product->TID);
    for (const Summons& summons : OpenSummons())
        if (!tickets.Unseen({summons.Id()}).empty()) values.main.push_back(summons.shop);
    if (!MailHelper::GetAccountMailData().empty()) values.main.push_back(ShopBadges::BoxTab());
    return values;
}
ReddotMgr::Rule news{eReddotContentsType::Shop, {eEventType::ItemUpdate}, ShopNews};

void AskAgain() { ReddotMgr::SendEvent(eReddotContentsType::Shop, {eEventType::CashShopCheckUpdate}); }

}  // namespace

void ShopBadges::LookAtGifts() {
    gifts.Look();
    AskAgain();
}
void ShopBadges::LookAtSummons() {
    std::vector<uint64_t> seen;
    for (const Summons& summons : OpenSummons()) seen.push_back(summons.Id());
    tickets.Add(seen);
    AskAgain();
}
uint64_t ShopBadges::BoxTab() { return GetMainCategoryNameList(ShopHelper::kCashShop).size() + 1; }
