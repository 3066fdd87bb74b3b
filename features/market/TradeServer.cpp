/*
 * Asks the trade server over HTTP for market lists and keeps some of the answers. Ask sends each
 * question and unwraps the reply; GetList puts a store in front of it for item lists, and
 * GetMainItemData does the same for recommendations, while pages of single offers are asked for
 * afresh each time. Whatever fails on the way reaches the caller as nullopt, which is not the same
 * as an empty list. The two conversions at the end turn an offer's flat fields into what the rest
 * of the game works with.
 */
#include "features/market/TradeServer.h"

#include <map>

#include "client/model/Model.h"
#include "client/time/ServerTime.h"
#include "core/GameCoreSetting.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/http/JsonServer.h"
#include "rules/items/CombatPower.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Market.h"

using namespace UIExchangeMarketMgr;
using GameCoreGroupLowData::GetConfigValue1_Tid;
using Json = nlohmann::ordered_json;

namespace UIExchangeMarketMgr {

struct MainItems {
    uint32_t item_id_1 = 0, item_id_2 = 0, item_id_3 = 0;
};
// The envelope around each answer: the payload sits under "result". Its from_json has to stay in
// this namespace, because nlohmann finds it by argument-dependent lookup.
template <class T>
struct Result {
    T result;
};

JSON_READS(MainItems, item_id_1, item_id_2, item_id_3)
JSON_READS(ExchangeItemInfo, item_id, enchant_grade, count, min_price)
JSON_READS(ExchangeDetailItemInfo, trade_market_gsn, sell_info_item_id, sell_info_item_gsn, sell_info_item_cnt,
           sell_info_item_enchant_grade, sell_info_item_power_id, sell_info_item_element_type,
           sell_info_item_element_grade, sell_info_item_option_id_1, sell_info_item_option_value_1,
           sell_info_item_option_id_2, sell_info_item_option_value_2, sell_info_item_option_id_3,
           sell_info_item_option_value_3, sell_info_item_option_id_4, sell_info_item_option_value_4,
           sell_info_purchase_item_id, sell_info_purchase_price, sell_info_account_gsn, trade_type, trade_possible_dt)
template <class T>
static void from_json(const Json& from, Result<T>& to) {
    // at throws when "result" is missing, so a reply without it can't pass for an empty answer.
    from.at("result").get_to(to.result);
}

}  // namespace UIExchangeMarketMgr

namespace {

// The time is that of the answer's arrival, not of the question, so a slow reply doesn't use up
// its own keeping time.
template <class T>
struct Kept {
    T answer;
    int64_t at = 0;  // milliseconds
};
struct State {
    std::map<uint32_t, Kept<std::vector<uint32_t>>> main;           // by class
    std::map<uint32_t, Kept<std::vector<ExchangeItemInfo>>> lists;  // by item; 0 for all of them
};
ModelPart<State> model;

// The config value is in seconds, the clock in milliseconds. With a value of 30, an answer 30000
// ms old still counts as new, and one of 30001 ms doesn't.
bool IsNew(int64_t at, uint32_t coolTime) {
    return ServerTime::NowMilliseconds() - at <= int64_t(GetConfigValue1_Tid(coolTime)) * 1000;
}

template <class Answer>
Task<std::optional<Answer>> Ask(const char* path, Json question) {
    const GameCoreGroupAuth* auth = GameCoreManager::instance()->GetGameCoreGroupAuth();
    // Without the login's auth object there is no address to ask, so nothing is sent.
    if (!auth) co_return std::nullopt;
    Json whole{{"server_id", ports::LastLoginServerID()}};
    // update overwrites keys of the same name, so a question that held its own "server_id" would
    // win over the one set here.
    whole.update(question);
    const auto reply = co_await platform::AskInTime(
        {.address = auth->TradeUrl() + path,
         .headers = {"Content-Type: application/json", "api-key: " + GameCoreSetting::instance()->TradeServerKey},
         .body = whole.dump(),
         .method = "POST"});
    if (!reply.IsGood()) {
        platform::Log::Warning("Market", "{} got no answer: {}", path, reply.error);
        co_return std::nullopt;
    }
    auto answer = platform::ReadAnswer<Result<Answer>>("Market", reply.body);
    if (!answer) co_return std::nullopt;
    co_return std::move(answer->result);
}

// A new enough list is copied out without asking. Otherwise the answer is stored and returned; on
// failure the older entry stays in the store, but the caller gets nullopt and not the old list.
Task<std::optional<std::vector<ExchangeItemInfo>>> GetList(uint32_t itemTid, const char* path, Json question) {
    if (IsRenewCooltime(itemTid)) co_return model->lists[itemTid].answer;
    auto answer = co_await Ask<std::vector<ExchangeItemInfo>>(path, std::move(question));
    // The entry is looked up anew after the wait, since the store may have been cleared meanwhile.
    if (answer) model->lists[itemTid] = {*answer, ServerTime::NowMilliseconds()};
    co_return answer;
}

}  // namespace

Task<std::optional<std::vector<uint32_t>>> UIExchangeMarketMgr::GetMainItemData(uint32_t classType) {
    const auto kept = model->main.find(classType);
    if (kept != model->main.end() && IsNew(kept->second.at, config::MarketMainCoolTime)) co_return kept->second.answer;
    const auto answer = co_await Ask<MainItems>("/exchange/main/list", {{"char_class", classType}});
    if (!answer) co_return std::nullopt;
    // There are always three entries, in the server's order, and a 0 keeps its place among them.
    std::vector<uint32_t> items{answer->item_id_1, answer->item_id_2, answer->item_id_3};
    model->main[classType] = {items, ServerTime::NowMilliseconds()};
    co_return items;
}

Task<std::optional<std::vector<ExchangeItemInfo>>> UIExchangeMarketMgr::GetCategoryItemDatas() {
    // The empty object is deliberate: update in Ask throws when it is given a null Json. The list
    // goes under key 0, so no item may use that id.
    return GetList(0, "/exchange/category/listall", Json::object());
}
Task<std::optional<std::vector<ExchangeItemInfo>>> UIExchangeMarketMgr::GetEnchantItemDatas(uint32_t itemTid) {
    return GetList(itemTid, "/exchange/category/item2", {{"item_id", itemTid}});
}
// These pages aren't kept, so turning back to one asks the server again. An item without a row in
// the table is sent with type 0. The server wants an offset in offers: page 2 becomes 2 * 20 = 40.
Task<std::optional<std::vector<ExchangeDetailItemInfo>>> UIExchangeMarketMgr::GetDetailItemDatas(uint32_t itemTid,
                                                                                                 uint32_t enchantGrade,
                                                                                                 uint32_t page) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(itemTid);
    return Ask<std::vector<ExchangeDetailItemInfo>>("/exchange/item/dblist",
                                                    {{"item_id", itemTid},
                                                     {"item_type", row ? uint32_t(row->ItemType) : 0},
                                                     {"enchant_grade", enchantGrade},
                                                     {"offset", page * kPage}});
}

bool UIExchangeMarketMgr::IsRenewCooltime(uint32_t itemTid) {
    const auto kept = model->lists.find(itemTid);
    return kept != model->lists.end() && IsNew(kept->second.at, config::MarketListCoolTime);
}
// Only the item lists are dropped; the recommendations stay until their own time is over.
void UIExchangeMarketMgr::SetRenewCoolTimeZeroAll() { model->lists.clear(); }

// Reckoned from the item's id, enchant grade and power id alone; the offer's options and element
// aren't passed on.
int64_t ExchangeDetailItemInfo::Power() const {
    return ItemHelper::GetItemCombatPower(sell_info_item_id, sell_info_item_enchant_grade, {}, {}, 0,
                                          sell_info_item_power_id)
        .Round();
}
// Gathers the four numbered option pairs in their order, each id with its own value. The price is
// that of the whole offer, not of one piece.
PricedItem ExchangeDetailItemInfo::Offer() const {
    return {.item = InvenSlotData(sell_info_item_id, sell_info_item_cnt, sell_info_item_gsn,
                                  sell_info_item_enchant_grade, sell_info_item_power_id),
            .magicOptions = {{{sell_info_item_option_id_1, sell_info_item_option_value_1},
                              {sell_info_item_option_id_2, sell_info_item_option_value_2},
                              {sell_info_item_option_id_3, sell_info_item_option_value_3},
                              {sell_info_item_option_id_4, sell_info_item_option_value_4}}},
            .elementType = sell_info_item_element_type,
            .elementGrade = sell_info_item_element_grade,
            .currency = sell_info_purchase_item_id,
            .price = sell_info_purchase_price};
}
