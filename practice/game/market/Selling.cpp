// Selling on the players' market. What costs no more than a tenth above the usual is soon bought by a neighbour: after
// the fees, nobody gains by selling again what others sell.
#include <algorithm>

#include "client/model/items/ItemHelper.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/market/Market.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_social.h"
#include "rules/items/ItemLimits.h"
#include "rules/market/Fees.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using enum projectvosk_enum::eTradeType;
using enum projectvosk_enum::eTradeAddfareType;
using enum projectvosk_enum::eTradeItemType;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemPosition;
using razevazurov_urediv::TradeMarketInfo;

namespace {

// The second time starts where the first ends. An offer registered at 100,000 goes on sale at
// 110,000 and is bought by a neighbour from 125,000 on.
constexpr int64_t kUntilOnSale = 10'000, kUntilBought = 15'000;  // milliseconds

uint32_t Currency() { return ConfigNumber(config::MarketCurrency); }

// Who sells, so that offers are found while nobody plays them.
struct Sellers {
    static constexpr std::string_view kName = "marketSellers";
    std::set<uint64_t> cuids;
    void Keep(Keeper& keep) { keep("cuids", cuids); }
};

// An offer whose time is over still counts as open: it takes up a place and can be taken back,
// though PlayersOffers no longer shows it to buyers.
bool IsOpen(const TradeMarketInfo& offer) {
    return offer.trade_type != TradeType_SellComplete && offer.trade_type != TradeType_Cancle;
}
// Gives the entry in the player's own list, so changes to it are kept; the reference ends with the
// entry. An unknown gsn is refused by an exception, so callers needn't check.
TradeMarketInfo& OwnOffer(Player& player, uint64_t gsn) {
    for (const auto& offer : player.State().listTradeMarketInfo)
        if (offer->trade_market_gsn == gsn) return *offer;
    throw Refused{eServerErrorCode::ItemDataNotFound};
}
// Counts from the moment the offer went on sale, not from its registration. The setting is in
// seconds and the clock in milliseconds, so it is widened before it is multiplied.
bool IsOver(const TradeMarketInfo& offer) {
    return Accounts::Now() - offer.trade_possible_dt >= int64_t(GetConfigValue1_Tid(config::MarketOfferSeconds)) * 1000;
}

// The offer gets its own copy of the traits because the piece itself is erased when it is sold,
// while the history is written later, from the offer alone.
void Describe(TradeMarketInfo& offer, const EquipmentInfo& item) {
    offer.sell_info_item_type = TradeItemType_Equip;
    offer.sell_info_item_gsn = item.Gsn;
    offer.sell_info_item_enchant_grade = item.EnchantGrade;
    offer.sell_info_item_expire_dt = item.ExpireDT;
    GearTraits(item).Fill(offer);
}

On<ReqTradeAdd> add{[](Player& player, auto& request, auto& answer) {
    const uint32_t tid = uint32_t(request.ItemTid);
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    Require(row, eServerErrorCode::ItemDataNotFound);
    const auto kinds = GetExchangeMarketAllItemKindList();
    auto& offers = player.State().listTradeMarketInfo;
    // Sold offers stay in the list until they are collected, but take up no place. With two open
    // and one sold, this is 2.
    const auto open = std::ranges::count_if(offers, [](const auto& offer) { return IsOpen(*offer); });
    Require(std::ranges::find(kinds, row->ItemKind) != kinds.end() && open < GetConfigValue1_Tid(89910) &&
                int64_t(request.Price) >= GetConfigValue1_Tid(config::MarketLeastPrice) &&
                int64_t(request.Price) <= GetConfigValue1_Tid(config::MarketHighestPrice),
            eServerErrorCode::GameServerError);

    auto offer = protocol::New<TradeMarketInfo>();
    const uint32_t fee = ConfigNumber(config::MarketFeeItem);
    // Checked before the goods are touched, though it is paid after them: otherwise a player
    // without the fee would lose his goods to a request that is then refused.
    Require(CountOf(*player.character, fee) >= MarketFees::Registration(request.Price),
            eServerErrorCode::NotEnoughStackItem);
    // A Gsn means a single piece of gear; 0 means a number of things from a stack.
    if (request.ItemGsn) {
        EquipmentInfo& item = Owned(player.State().EquipmentInfos, request.ItemGsn);
        // Tid and Gsn both come from the request and must belong together, since the kind was
        // checked by the tid. A worn or locked piece, or one that isn't in the bag, can't be
        // offered.
        Require(item.Tid == tid && eItemPosition(item.ItemPosition) == eItemPosition::ItemPosition_Inventory &&
                    !IsWorn(*player.character, item.Gsn) &&
                    ItemHelper::ReturnTradePossible(tid, row->ItemCategory, item.EnchantGrade, item.IsLock),
                eServerErrorCode::IsLocked);
        // Gear stays among the seller's pieces and merely changes its place, which also keeps it
        // from being offered twice. It is moved before it is copied, so that the answer shows the
        // new place.
        item.ItemPosition = std::decay_t<decltype(item.ItemPosition)>(eItemPosition::ItemPosition_Trade);
        Describe(*offer, item);
        answer.RemoveEquipmentInfo = Shared<EquipmentInfo>(new EquipmentInfo(item));
    } else {
        Require(request.ItemCnt && ItemHelper::ReturnTradePossible(tid, row->ItemCategory, 0, false),
                eServerErrorCode::IsLocked);
        // A stack leaves the bag at once. From here on the offer's tid and number are all that is
        // left of it, and taking it back makes it anew.
        answer.RemoveItemInfo = TakeStack(player, tid, request.ItemCnt);
        offer->sell_info_item_type = TradeItemType_StackItem;
    }
    answer.enroll_charge_item = TakeStack(player, fee, MarketFees::Registration(request.Price));

    const int64_t now = Accounts::Now();
    offer->trade_market_gsn = player.server.accounts.NewSerial();
    offer->sell_info_item_id = tid;
    // Gear counts as one, whatever number the request gives.
    offer->sell_info_item_cnt = request.ItemGsn ? 1 : uint32_t(request.ItemCnt);
    offer->sell_info_purchase_item_id = Currency();
    offer->sell_info_purchase_price = uint32_t(request.Price);
    offer->sell_info_server_id = uint32_t(player.serverId);
    offer->sell_info_account_gsn = player.account->auid;
    offer->sell_info_unit_gsn = player.character->Cuid();
    offer->trade_reg_dt = now;
    offer->trade_possible_dt = now + kUntilOnSale;
    offers.push_back(offer);
    answer.TradeMarketinfo = offer;
    // Without this PlayersOffers would never look at the character. It is a set, so a second offer
    // changes nothing.
    player.server.accounts.shared.Get<Sellers>().cuids.insert(player.character->Cuid());
    player.Remember();
}};

On<ReqTradeCancel> takeBack{[](Player& player, auto& request, auto& answer) {
    // A copy, unlike in collect: the entry is erased below, while its gsn is still compared during
    // that and put into the answer afterwards.
    const TradeMarketInfo offer = OwnOffer(player, request.TradeMarketGsn);
    // What is sold can't be taken back, just collected.
    Require(IsOpen(offer), eServerErrorCode::ItemDataNotFound);
    // Comes before any change, so a full bag leaves the offer as it was. The fee isn't given back.
    RequireRoom(*player.character, {{offer.sell_info_item_id, offer.sell_info_item_cnt}});
    if (offer.sell_info_item_gsn) {
        EquipmentInfo& item = Owned(player.State().EquipmentInfos, offer.sell_info_item_gsn);
        item.ItemPosition = std::decay_t<decltype(item.ItemPosition)>(eItemPosition::ItemPosition_Inventory);
        answer.AddEquipmentInfo = Shared<EquipmentInfo>(new EquipmentInfo(item));
    } else
        answer.AddItemInfo = GiveStack(player, offer.sell_info_item_id, offer.sell_info_item_cnt);
    std::erase_if(player.State().listTradeMarketInfo,
                  [&](const auto& each) { return each->trade_market_gsn == offer.trade_market_gsn; });
    answer.TradeMarketGsn = offer.trade_market_gsn;
    player.Remember();
}};

On<ReqTradeCalculate> collect{[](Player& player, auto& request, auto& answer) {
    TradeMarketInfo& offer = OwnOffer(player, request.TradeMarketGsn);
    // Settling sets the second of these to Complete, so the same offer can't be paid out twice.
    Require(offer.trade_type == TradeType_SellComplete && offer.addfare_type == TradeAddfareType_Selled,
            eServerErrorCode::ItemDataNotFound);
    offer.addfare_type = TradeAddfareType_Complete;
    offer.addfare_complete_dt = Accounts::Now();
    const uint64_t price = offer.sell_info_purchase_price;
    // A price of 70 pays 63, as the market's test has it. The market's share is reported beside it
    // and isn't taken from the bag.
    answer.AddItemInfo = GiveStack(player, ConfigNumber(config::MarketProceedsItem), MarketFees::Proceeds(price));
    auto& commission = answer.CommisionInfo.Ensure();
    commission.Tid = Currency();
    commission.Cnt = MarketFees::Commission(price);
    // Copied after the offer is marked Complete, as the client has to see that state, and before
    // the entry goes.
    answer.TradeMarketinfo = Shared<TradeMarketInfo>(new TradeMarketInfo(offer));

    // The lasting record of the sale. Everything the history shows has to be copied now, because
    // the offer is erased below.
    auto& settled = protocol::Add(player.State().listTradeMarketCalculateHistoryInfo);
    settled.trade_market_gsn = offer.trade_market_gsn;
    settled.item_type = uint32_t(projectvosk_enum::eTradeItemType(offer.sell_info_item_type));
    settled.item_id = offer.sell_info_item_id;
    settled.item_enchant_grade = offer.sell_info_item_enchant_grade;
    settled.ullItemCount = offer.sell_info_item_cnt;
    settled.purchase_item_id = Currency();
    settled.ullPurchasePrice = price;
    // Offers keep milliseconds, the history whole seconds: 125,999 becomes 125.
    settled.list_reg_dt = offer.trade_reg_dt / 1000;
    settled.trade_complete_dt = offer.trade_complete_dt / 1000;
    GearTraits(offer).Fill(settled);
    answer.TradeMarketCalculateHistoryinfo = player.State().listTradeMarketCalculateHistoryInfo.back();
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_TradeCalculate, settled.item_id);
    // Has to stay behind the last use of `offer`, which refers to an entry of this very list.
    std::erase_if(player.State().listTradeMarketInfo,
                  [&](const auto& each) { return each->addfare_type == TradeAddfareType_Complete; });
    player.Remember();
}};

Tick neighbours{5, [](PracticeServer& server, double) {
                    for (const MarketOffer& offer : PlayersOffers(server)) {
                        // The usual price is for one, the offer's price for all of them. Three
                        // things that usually cost 100 each are bought for up to 330.
                        const double usual = UsualPrice(*GetItemInfoByTid(offer.tid), offer.enchantGrade);
                        if (Accounts::Now() - offer.from >= kUntilBought &&
                            double(offer.price) <= 1.1 * usual * double(offer.count))
                            SellOffer(server, offer);
                    }
                }};

}  // namespace

std::vector<MarketOffer> practice::PlayersOffers(PracticeServer& server) {
    std::vector<MarketOffer> offers;
    // Finds the piece itself, which is still with its seller while it is on offer. For a stack
    // nothing matches and the result is empty.
    const auto gear = [](const Character& seller, uint64_t gsn) {
        for (const auto& item : seller.state.EquipmentInfos)
            if (item->Gsn == gsn) return item;
        return Shared<EquipmentInfo>();
    };
    // Goes by characters and not by who is playing. A cuid whose character no longer exists is
    // passed over.
    for (const uint64_t cuid : server.accounts.shared.Get<Sellers>().cuids)
        if (const Character* seller = server.accounts.FindCharacter(cuid))
            for (const auto& offer : seller->state.listTradeMarketInfo)
                if (IsOpen(*offer) && !IsOver(*offer))
                    offers.push_back({.gsn = offer->trade_market_gsn,
                                      .tid = offer->sell_info_item_id,
                                      .enchantGrade = offer->sell_info_item_enchant_grade,
                                      .count = offer->sell_info_item_cnt,
                                      .price = offer->sell_info_purchase_price,
                                      .from = offer->trade_possible_dt,
                                      .isGear = offer->sell_info_item_type == TradeItemType_Equip,
                                      .seller = cuid,
                                      .account = offer->sell_info_account_gsn,
                                      .gear = gear(*seller, offer->sell_info_item_gsn)});
    return offers;
}

void practice::SellOffer(PracticeServer& server, const MarketOffer& sold) {
    // The offer passed in is a snapshot, so the seller and the entry are looked up again by their
    // numbers. If either is gone, nothing happens.
    Character* seller = server.accounts.FindCharacter(sold.seller);
    if (!seller) return;
    for (const auto& offer : seller->state.listTradeMarketInfo) {
        if (offer->trade_market_gsn != sold.gsn) continue;
        // These two states together are what collect asks for. The seller isn't paid here, but
        // when he collects.
        offer->trade_type = TradeType_SellComplete;
        offer->addfare_type = TradeAddfareType_Selled;
        offer->trade_complete_dt = Accounts::Now();
        // The piece leaves the seller for good; for a stack there is none to find.
        std::erase_if(seller->state.EquipmentInfos,
                      [&](const auto& item) { return item->Gsn == offer->sell_info_item_gsn; });
        server.accounts.MarkChanged();
        // A seller who isn't in the game gets no message; his saved offer already says that it is
        // sold.
        if (Player* player = server.game.FindPlayer(sold.seller, Step::CharacterSelected)) {
            NotiTardeMarketInfo notice;
            notice.TradeMarketinfo = offer;
            player->Send(notice);
        }
    }
}
