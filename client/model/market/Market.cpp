/*
 * Keeps the character's own listings, purchases and settled sales in one shared model and answers
 * queries about them. The login answer goes through the same Add functions that take single
 * records, so every record kept also sends its badge event. Whether a listing is still waiting or
 * already on sale follows from the server clock: readers that depend on it first bring the stored
 * type up to date.
 */
#include "client/model/market/Market.h"


#include "client/reddot/BadgeEvents.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "platform/text/Json.h"
#include "protocol/message_character.h"

using namespace NetData;
using enum projectvosk_enum::eTradeType;

namespace {

// Listings and purchases are found by their trade_market_gsn. The settled sales are a plain list
// in order of arrival, where a repeated record simply stands twice.
struct State {
    Records<&TradeMarketData::trade_market_gsn> listings;
    Records<&TradeMarketBuyHistoryData::trade_market_gsn> bought;
    RecordList<TradeMarketCalculateHistoryData> settled;
};
ModelPart<State> model;

bool IsClosed(const TradeMarketData& listing) {
    return listing.trade_type == TradeType_SellComplete || listing.trade_type == TradeType_Cancle;
}
// Writes into the kept record itself. With trade_possible_dt at 1'001'000 a listing is Ready at
// 1'000'999 and Sell from 1'001'000 on. Closed listings must be passed over, or the clock would
// put something sold or cancelled back on sale.
void OpenInTime(TradeMarketData& listing) {
    if (IsClosed(listing)) return;
    listing.trade_type = ServerTime::NowMilliseconds() < listing.trade_possible_dt ? TradeType_Ready : TradeType_Sell;
}

template <class History>
MagicOptions HistoryOptions(const History& item) {
    return {{{item.item_option_id_1, item.item_option_value_1},
             {item.item_option_id_2, item.item_option_value_2},
             {item.item_option_id_3, item.item_option_value_3},
             {item.item_option_id_4, item.item_option_value_4}}};
}

}  // namespace

// Adds to what is already kept without clearing it, so applying the same answer twice would double
// the settled sales.
void NetData::SetExchangeMarketData(const projectvosk_messages::ResCharacterLogin& answer) {
    for (const auto& bought : answer.listTradeMarketBuyHistoryInfo) AddTradeMarketBuyHistoryInfo(bought);
    for (const auto& settled : answer.listTradeMarketCalculateHistoryInfo) AddTradeMarketCalculateHistoryInfo(settled);
    for (const auto& listing : answer.listTradeMarketInfo) AddTradeMarketInfo(listing);
    auto bookmarks = platform::ReadJson(*answer.strTradeBookMark);
    // Converting an element that isn't a number would throw, so all are checked beforehand.
    // Anything but an array of unsigned numbers leaves the old bookmarks in place, while an empty
    // array passes the check and clears them.
    if (bookmarks.is_array() && std::ranges::all_of(bookmarks, [](auto& tid) { return tid.is_number_unsigned(); }))
        bookMarkTidList = bookmarks.get<std::vector<uint32_t>>();
}

void NetData::AddTradeMarketInfo(const protocol::Shared<TradeMarketData>& record) {
    if (!record) return;
    model->listings.Keep(record);
    Tell(events::ExchangeMarketAddOrUpdateByRedDot, eRedDotContentsUpdateType::Update, record->trade_market_gsn);
}
void NetData::RemoveTradeMarketInfo(uint64_t gsn) {
    model->listings.Remove(gsn);
    Tell(events::ExchangeMarketAddOrUpdateByRedDot, eRedDotContentsUpdateType::Delete, gsn);
}
TradeMarketData* NetData::GetTradeMarketInfo(uint64_t gsn) {
    TradeMarketData* listing = model->listings.Find(gsn);
    if (listing) OpenInTime(*listing);
    return listing;
}
RecordList<TradeMarketData> NetData::GetTradeMarketInfos() {
    model->listings.ForEach(OpenInTime);
    return model->listings.All();
}
RecordList<TradeMarketData> NetData::GetValidTradeMarketSellInfos() {
    model->listings.ForEach(OpenInTime);
    return model->listings.Where([](auto& listing) {
        return !IsClosed(listing) && listing.state_type == projectvosk_enum::eTradeState::TradeState_Enable;
    });
}
RecordList<TradeMarketData> NetData::GetTradeMarketChargeInfos() {
    // The clock needn't be asked here, as OpenInTime neither sets nor changes
    // TradeType_SellComplete.
    return model->listings.Where([](auto& listing) {
        return listing.trade_type == TradeType_SellComplete &&
               listing.state_type == projectvosk_enum::eTradeState::TradeState_Enable &&
               listing.addfare_type == projectvosk_enum::eTradeAddfareType::TradeAddfareType_Selled;
    });
}
bool NetData::IsSellRegTimeOver(const TradeMarketData& listing) {
    // Widened before the multiplication, so that the milliseconds are worked out in 64 bits.
    const int64_t life = int64_t(GameCoreGroupLowData::GetConfigValue1_Tid(config::MarketOfferSeconds)) * 1000;
    // A life of 100 seconds is over once exactly 100'000 ms have passed since the listing opened.
    // Before the opening the difference is negative.
    return ServerTime::NowMilliseconds() - listing.trade_possible_dt >= life;
}

void NetData::AddTradeMarketBuyHistoryInfo(const protocol::Shared<TradeMarketBuyHistoryData>& record) {
    if (!record) return;
    model->bought.Keep(record);
    Tell(events::ExchangeMarketBuyHistoryAddByReddot, record->trade_market_gsn);
}
RecordList<TradeMarketBuyHistoryData> NetData::GetTradeMarketBuyHistoryInfos() { return model->bought.All(); }
void NetData::AddTradeMarketCalculateHistoryInfo(const protocol::Shared<TradeMarketCalculateHistoryData>& record) {
    if (!record) return;
    model->settled.push_back(record);
    Tell(events::ExchangeMarketSellHistoryAddByReddot, record->trade_market_gsn);
}
const RecordList<TradeMarketCalculateHistoryData>& NetData::GetTradeMarketCalculateHistoryInfos() {
    return model->settled;
}

MagicOptions NetData::GetMagicOptions(const TradeMarketData& listing) {
    return {{{listing.sell_info_item_option_id_1, listing.sell_info_item_option_value_1},
             {listing.sell_info_item_option_id_2, listing.sell_info_item_option_value_2},
             {listing.sell_info_item_option_id_3, listing.sell_info_item_option_value_3},
             {listing.sell_info_item_option_id_4, listing.sell_info_item_option_value_4}}};
}
MagicOptions NetData::GetMagicOptions(const TradeMarketBuyHistoryData& bought) { return HistoryOptions(bought); }
MagicOptions NetData::GetMagicOptions(const TradeMarketCalculateHistoryData& settled) {
    return HistoryOptions(settled);
}
