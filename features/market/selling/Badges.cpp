/*
 * Decides when the market's tabs show a red dot and supplies the record lists behind them. Four
 * rules gather the ids that deserve a dot; three of them leave out what has been seen. The LookAt
 * functions add to those seen ids and then have the dot worked out again. Rules and LookAt
 * functions go through the same list functions, so what is marked as seen is just what was
 * counted.
 */
#include "features/market/selling/Badges.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Contents.h"
#include "ui/doors/Testers.h"

using Place = eReddotContentsType;
using NetData::TradeMarketBuyHistoryData;
using NetData::TradeMarketCalculateHistoryData;
using enum eEventType;

namespace {

constexpr size_t kListed = 100;
// One set for each list, so a trade seen in one of them is still new in the others.
SeenIds seenSales{"Exchange_Charge_Reddot_"}, seenPurchases{"Exchange_BuyHistory_Reddot_"},
    seenSettled{"Exchange_SellHistroy_Reddot_"};

bool IsOpen() { return GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::ExchangeMarket); }

std::vector<uint64_t> IdsOf(const auto& records) {
    std::vector<uint64_t> ids;
    for (const auto& record : records) ids.push_back(record->trade_market_gsn);
    return ids;
}
// Sorts its own copy by the given date, newest first, and cuts it to 100: of 120 records the 20
// oldest fall away. The sort is stable, so records of the same date keep their order and the cut
// doesn't waver between calls.
template <auto date>
auto Newest(auto records) {
    std::ranges::stable_sort(records, std::greater(), [](const auto& record) { return int64_t((*record).*date); });
    if (records.size() > kListed) records.resize(kListed);
    return records;
}

// What nobody bought in time waits to be taken back.
ReddotMgr::Rule unsold{
    Place::ExchangeMarketSell, {LevelUp, TimeUpdate, ExchangeMarketDataAddOrUpdate, ExchangeMarketDataDelete}, [] {
        constexpr double kPause = 10;
        // Running out of time sends no event of its own, so the rule asks to be run again after
        // this pause. It is set before the check for a closed market, which therefore keeps being
        // looked at too.
        ReddotMgr::Values values{.NextUpdateTime = kPause};
        if (!IsOpen()) return values;
        // No seen ids are consulted here: the dot stays for as long as the expired offer does.
        for (const auto& offer : NetData::GetValidTradeMarketSellInfos())
            if (NetData::IsSellRegTimeOver(*offer)) values.main.push_back(offer->trade_market_gsn);
        return values;
    }};
// The tab keeps its dot until all is collected.
ReddotMgr::Rule sold{Place::ExchangeMarketCharge,
                     {LevelUp, ExchangeMarketDataAddOrUpdate, ExchangeMarketDataDelete},
                     [] {
                         // A closed market counts as one without sales, which puts out both kinds
                         // of dot.
                         const auto sales = IsOpen() ? IdsOf(MarketBadges::OwnSales()) : std::vector<uint64_t>();
                         // The second list holds a single 0 whether one sale waits or fifty, and
                         // doesn't depend on what was seen.
                         return ReddotMgr::Values{seenSales.Unseen(sales),
                                                  sales.empty() ? std::vector<uint64_t>() : std::vector<uint64_t>{0}};
                     }};
ReddotMgr::Rule bought{Place::ExchangeMarketBuyHistory, {ExchangeMarketBuyHistoryDataAdd}, [] {
                           return ReddotMgr::Values{
                               IsOpen() ? seenPurchases.Unseen(IdsOf(MarketBadges::Purchases())) : ReddotMgr::Ids(),
                               {}};
                       }};
ReddotMgr::Rule settled{
    Place::ExchangeMarketSellHistory, {ExchangeMarketSellHistoryDataAdd}, [] {
        return ReddotMgr::Values{IsOpen() ? seenSettled.Unseen(IdsOf(MarketBadges::Settled())) : ReddotMgr::Ids(), {}};
    }};

// The ids are added before the event goes out, so that a rule run by it already finds them seen.
void Look(SeenIds& seen, const auto& records, eReddotContentsType place) {
    seen.Add(IdsOf(records));
    ReddotMgr::SendEvent(place, {LevelUp});
}

// Makes both histories count as unseen again and then has their dots renewed. The seen sales
// aren't touched.
platform::Bind lightAgain{
    ports::RemoveShown, [] {
        seenPurchases.ForgetAll();
        seenSettled.ForgetAll();
        for (const Place place : {Place::ExchangeMarketBuyHistory, Place::ExchangeMarketSellHistory})
            ReddotMgr::SendEvent(place, {CachingData});
    }};

}  // namespace

// Drops the sales of other characters. CollectAll walks the same list, so the dot and the
// collecting button agree on what is waiting.
RecordList<NetData::TradeMarketData> MarketBadges::OwnSales() {
    auto sales = NetData::GetTradeMarketChargeInfos();
    std::erase_if(sales, [](const auto& sale) { return sale->sell_info_unit_gsn != NetData::GetCharInfoCuid(); });
    return sales;
}
RecordList<TradeMarketBuyHistoryData> MarketBadges::Purchases() {
    return Newest<&TradeMarketBuyHistoryData::list_reg_dt>(NetData::GetTradeMarketBuyHistoryInfos());
}
RecordList<TradeMarketCalculateHistoryData> MarketBadges::Settled() {
    return Newest<&TradeMarketCalculateHistoryData::trade_complete_dt>(NetData::GetTradeMarketCalculateHistoryInfos());
}

void MarketBadges::LookAtSales() { Look(seenSales, OwnSales(), Place::ExchangeMarketCharge); }
void MarketBadges::LookAtPurchases() { Look(seenPurchases, Purchases(), Place::ExchangeMarketBuyHistory); }
void MarketBadges::LookAtSettled() { Look(seenSettled, Settled(), Place::ExchangeMarketSellHistory); }
