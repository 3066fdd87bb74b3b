/*
 * Brings three kinds of market record into one PricedItem, so that a list can draw an offer, a
 * purchase or a settled sale in the same way. The price is carried over as the record has it, with
 * no fee taken off.
 */
#include "features/market/selling/Records.h"

PricedItem PricedOf(const NetData::TradeMarketData& offer) {
    return {.item = InvenSlotData(offer.sell_info_item_id, offer.sell_info_item_cnt, offer.sell_info_item_gsn,
                                  offer.sell_info_item_enchant_grade, offer.sell_info_item_power_id),
            .magicOptions = NetData::GetMagicOptions(offer),
            .elementType = offer.sell_info_item_element_type,
            .elementGrade = offer.sell_info_item_element_grade,
            .currency = offer.sell_info_purchase_item_id,
            .price = offer.sell_info_purchase_price};
}

// Both history types use these field names, but each calls the power something else, so the caller
// passes it in.
template <class History>
static PricedItem PricedOfHistory(const History& record, uint32_t power) {
    // The third argument is the gsn, as for the offer above. A history line gives 0, so it cannot
    // be matched to one particular item by it.
    return {.item = InvenSlotData(record.item_id, record.ullItemCount, 0, record.item_enchant_grade, power),
            .magicOptions = NetData::GetMagicOptions(record),
            .elementType = record.item_element_type,
            .elementGrade = record.item_element_grade,
            .currency = record.purchase_item_id,
            .price = record.ullPurchasePrice};
}
PricedItem PricedOf(const NetData::TradeMarketBuyHistoryData& bought) {
    return PricedOfHistory(bought, bought.item_power_id);
}
PricedItem PricedOf(const NetData::TradeMarketCalculateHistoryData& settled) {
    return PricedOfHistory(settled, settled.sell_info_item_power_id);
}
