// What the server answers about buying and selling.
#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "client/model/shop/Passes.h"
#include "client/model/social/Mail.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/Seen.h"
#include "client/requests/Trade.h"
#include "client/time/ServerTime.h"
#include "features/shop/products/Doors.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_LimitProductTable.h"
#include "login/flow/Account.h"
#include "protocol/message_contents.h"
#include "rules/items/Gains.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Shop.h"
#include "ui/message/Messages.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using RecvHandler::On;
using Slots = std::vector<InvenSlotData>;

namespace {

// Merges by tid, so two pieces of the same gear make one slot with a count of 2.
void Add(Slots& came, uint32_t tid, uint64_t count) {
    const auto same = std::ranges::find(came, tid, &InvenSlotData::tid);
    if (same != came.end())
        same->cnt += count;
    else
        came.emplace_back(tid, count);
}

// Stores each record through keep, announces it in the chat and counts it as one piece. It serves
// goods that have a record for each piece, unlike stacks, whose amounts go through KeepStacks.
template <class List, class Keep>
void KeepAll(Slots& came, const List& records, Keep keep) {
    for (const auto& record : records) {
        keep(record);
        UILogic::ShowItemGetChatMsg(record->Tid, 1);
        Add(came, record->Tid, 1);
    }
}

// The counts are new totals, so only the model knows what came.
void KeepStacks(Slots* came, const auto& records) {
    for (const auto& stack : records) {
        // The result is the difference: a stack of 100 that the answer sets to 150 gives 50.
        const int64_t more = NetData::AddItemData(stack->Tid, stack->Cnt, false);
        if (more <= 0) continue;
        UILogic::ShowItemGetChatMsg(stack->Tid, uint64_t(more));
        // A null came keeps the stacks out of the list for the popup, though the chat still tells
        // of them.
        if (came) Add(*came, stack->Tid, uint64_t(more));
    }
}

// Writes the goods of the answer into the model and returns what the result popup may list.
// Mileage and account mail are stored but left out of that list; what a character's mail holds is
// included.
Slots TakeGoods(ResShopBuy& answer) {
    Slots came;
    KeepAll(came, answer.RewardEquips, [](auto& item) {
        NetData::AddEquipmentInfo(item, true);
        NetData::AddSortItem(item->Tid, item->Gsn);
    });
    KeepAll(came, answer.RewardUniqueItems, NetData::AddUniqueItemInfo);
    KeepStacks(&came, answer.RewardStackItems);
    KeepStacks(nullptr, answer.mileage_stack_item);
    KeepAll(came, answer.RewardRunes, NetData::AddRuneInfoData);
    KeepAll(came, answer.RewardAccessories, NetData::AddAccessoryInfoData);
    KeepAll(came, answer.RewardCrests, NetData::AddCrestInfoData);
    // These are the totals left after paying, so they are set without any message.
    for (const auto& paid : answer.used_stack_item) NetData::AddItemData(paid->Tid, paid->Cnt, false);
    for (const auto& mail : answer.character_mail) {
        NetData::AddCharacterMailInfo(mail);
        Add(came, uint32_t(mail->ContentsGsn), mail->ContentsCnt);
    }
    for (const auto& mail : answer.account_mail) NetData::AddAccountMailInfo(mail);
    if (const auto& attendance = answer.RewardAccountAttendance) {
        NetData::AddAccountAttendanceInfo(attendance);
        Tell(events::DailyCheckUpdateByRedDot, eRedDotContentsUpdateType::Add, attendance->AttendanceTid);
    }
    // Sent once at the end, so listeners find every kind of goods already stored.
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
    return came;
}

void Count(const ResShopBuy& answer) {
    NetData::ShopBuyInfoDataAdd(answer.shop_buy_info);
    const auto& limit = answer.shop_buy_limmit_info;
    if (!limit) return;
    NetData::ShopBuylimitInfoDataAdd(limit, true);
    NetData::LimitProductRemove(*limit);
    NetData::SetShopBuylimitInfoDataAdd(*limit, uint32_t(NetData::buyCount));
}

// Some products are bought to be used.
bool UseAtOnce(const Shop_InfoTable& product) {
    // ItemBuyAutoUse is the tid of the item to use, with 0 for none. It has to be held already,
    // which is why TakeGoods runs before this.
    if (!product.ItemBuyAutoUse || !NetData::GetStackableItemCount(product.ItemBuyAutoUse)) return false;
    UILogic::OnTypeActionUse(product.ItemBuyAutoUse, 1, 0);
    return true;
}

// Goods and limits are stored first, even if the answer has no purchase record; only then come the
// display steps, which can stop at several points. Goods sent to the account's mail give a message
// in place of a result popup, and a product used at once opens no result popup either.
On<ResShopBuy> bought{[](ResShopBuy& answer) {
    Slots came = TakeGoods(answer);
    Count(answer);
    if (!answer.shop_buy_info) return;
    const uint32_t tid = answer.shop_buy_info->product_id;
    NetData::LastShopBuyProductId = tid;
    const Shop_InfoTable* product = GetShopInfoTableByID(tid);
    const bool isUsed = product && UseAtOnce(*product);
    // Sent before the returns below, so open shop views can refresh even if no popup follows.
    Tell(events::ShopRefresh, *answer.shop_buy_info);
    if (!MClient::isCash) return;
    if (!answer.account_mail.empty()) return UIMgr::Refuse("CommonSMG_0046");
    if (isUsed || !product) return;
    constexpr uint32_t kEntry = 2;
    if (product->ProductKind == kEntry)
        UIMgr::OpenPanel<UIPurchaseCompletePopUp>(tid, *NetData::buyCount);
    else
        UIMgr::OpenPanel<UIShopItemBuyPopUp>(tid, std::move(came), *NetData::buyCount);
}};

// Money and stacks arrive as totals, so both go through AddItemData, while single pieces are
// removed by serial. The closing message appears only if the answer names a stack or piece that
// was sold.
On<ResSellItem> sold{[](ResSellItem& answer) {
    for (const auto& money : answer.RewardStackItems) NetData::AddItemData(money->Tid, money->Cnt, false);
    for (const auto& left : answer.RemoveStackItems) NetData::AddItemData(left->Tid, left->Cnt, false);
    bool isAnyGone = !answer.RemoveStackItems.empty();
    const auto remove = [&](const auto& serials, auto from) {
        for (const uint64_t gsn : serials) from(gsn);
        isAnyGone |= !serials.empty();
    };
    remove(answer.RemoveUniqueGsns, NetData::DeleteUniqueItemInfo);
    remove(answer.RemoveEquipGsns, NetData::DeleteEquipmentInfo);
    remove(answer.RemoveRuneGsns, NetData::DeleteRuneInfoData);
    remove(answer.RemoveAccessoryGsns, NetData::DeleteAccessoryInfo);
    remove(answer.RemoveCrestGsns, NetData::DeleteCrestInfo);
    NetData::TriggerGlobalEvent(GlobalEventType::Goods);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
    if (isAnyGone) UIPopUp::SetPopup(GetLocaleByTid("CommonUI_0986"), PopUpBtnStyle::OK);
}};

// ---- offers for a limited time

SeenIds announced{"Shop_Offers_"};  // the server tells of each at every login

// Its window opens by itself only once.
void Announce(uint32_t offer, uint64_t id, uint32_t product) {
    // The id joins the offer with its expiry, so the same offer with a new date is announced
    // again.
    if (announced.IsSeen(id)) return;
    Record_MessageInfo message(eMessageTypeNew::LimitProductPopup);
    message.lifeTime = Record_MessageInfo::kUntilClosed;
    message.openView = [=]() -> UIBasePanel* {
        // over, bought, or opened after another login, since it waited
        if (!NetData::GetLimitProductData(offer) || announced.IsSeen(id)) return nullptr;
        UIBasePanel* popup = UIMgr::OpenPanel<UIShopInfoBuyPopUp>(product, true).Base();
        if (!popup) return nullptr;
        // Marked only once the popup has opened; if it didn't, a later notice can announce the
        // offer again.
        announced.Add({id});
        MClient::OnReqShopLimitProductLog(product, ServerTime::NowMilliseconds(), NetworkLogic::LastLoginAccountID());
        return popup;
    };
    UIUpdate::instance()->AddMessage(std::move(message), eMsgPriority::LastIndex);
}

On<NotiLimitProduct> offered{[](NotiLimitProduct& notice) {
    const auto* offer = notice.Product ? GetShopLimitProductListTableByID(notice.Product->Tid) : nullptr;
    const Shop_InfoTable* product = offer ? GetShopInfoTableByID(offer->LimitProduct) : nullptr;
    if (!product || !IsOfferedHere(product->ServerApplyGroup, NoServers::Everywhere)) return;
    const auto* bought = NetData::GetShopBuylimitData(product->TID, NetData::BuyLimitType(product->BuyLimitType));
    // An offer bought up to its limit is neither stored nor announced.
    if (bought && (*bought)->buy_cnt == product->BuyLimitCount) return;
    // Stored before Announce, because openView gives up when GetLimitProductData doesn't find the
    // offer.
    NetData::ShopLimitProductDataAdd(notice.Product);
    Tell(events::limitedGoods);
    Announce(offer->TID, SeenIds::Dated(offer->TID, notice.Product->ExpireDt), product->TID);
}};

}  // namespace
