#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/model/items/MagicOption.h"
#include "platform/scene/Routine.h"

struct PricedItem;

// What all players offer on their market is asked of the trade server. Its answers are kept for a while, so that it
// isn't asked at every step; a question that gets no answer answers none.
namespace UIExchangeMarketMgr {

// How many of an item are offered, and for how little each; in the list of one item, by its enchant grade.
struct ExchangeItemInfo {
    uint32_t item_id = 0, enchant_grade = 0;
    uint64_t count = 0;
    double min_price = 0;
};

struct ExchangeDetailItemInfo {
    uint64_t trade_market_gsn = 0;
    uint32_t sell_info_item_id = 0;
    uint64_t sell_info_item_gsn = 0, sell_info_item_cnt = 0;
    uint32_t sell_info_item_enchant_grade = 0, sell_info_item_power_id = 0;
    uint32_t sell_info_item_element_type = 0, sell_info_item_element_grade = 0;
    uint32_t sell_info_item_option_id_1 = 0, sell_info_item_option_value_1 = 0;
    uint32_t sell_info_item_option_id_2 = 0, sell_info_item_option_value_2 = 0;
    uint32_t sell_info_item_option_id_3 = 0, sell_info_item_option_value_3 = 0;
    uint32_t sell_info_item_option_id_4 = 0, sell_info_item_option_value_4 = 0;
    uint32_t sell_info_purchase_item_id = 0;
    uint64_t sell_info_purchase_price = 0, sell_info_account_gsn = 0;
    uint32_t trade_type = 0;
    std::string trade_possible_dt;  // in the server's time

    PricedItem Offer() const;
    int64_t Power() const;
};

using platform::Task;
constexpr uint32_t kPage = 20;  // offers

// Three that the market recommends to a class; 0 for none.
Task<std::optional<std::vector<uint32_t>>> GetMainItemData(uint32_t classType);
Task<std::optional<std::vector<ExchangeItemInfo>>> GetCategoryItemDatas();
Task<std::optional<std::vector<ExchangeItemInfo>>> GetEnchantItemDatas(uint32_t itemTid);
Task<std::optional<std::vector<ExchangeDetailItemInfo>>> GetDetailItemDatas(uint32_t itemTid, uint32_t enchantGrade,
                                                                            uint32_t page);

// Whether the kept list is still new enough; for an item, of its enchant grades.
bool IsRenewCooltime(uint32_t itemTid = 0);
void SetRenewCoolTimeZeroAll();  // what is kept is no longer true

}  // namespace UIExchangeMarketMgr
