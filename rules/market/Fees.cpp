/*
 * Computes fees as exact fractions and rounds down once, at the end, so that the binary error of a
 * float rate doesn't reach the amount. Market rates are read from the configuration on each call,
 * and a missing row means a rate of 0.
 */
#include "rules/market/Fees.h"

#include "gamedata/lookups/Config.h"
#include "gamedata/rows/ConfigTable.h"
#include "platform/math/Exact.h"
#include "platform/text/Decimal.h"

using platform::Exact;

// 0.05 is meant, not what binary makes of it.
static Exact Meant(float rate) {
    const auto digits = platform::Decimal::OfFloat(rate);
    Exact number = 0, scale = 1;
    // Place 1 is the units, 0 the first decimal. For 0.05 the last place is -1, which leaves
    // number 5 and scale 100.
    for (int place = digits.IntegerDigits(); place > -digits.Decimals(); --place) {
        number = number * 10 + (digits.Digit(place) - '0');
        if (place <= 0) scale = scale * 10;
    }
    return number / scale;
}

static float Rate(uint32_t tid) {
    const ConfigTable* row = GameCoreGroupLowData::GetConfigByTid(tid);
    return row ? float(row->ConfigValue_2.Get(0)) : 0;
}

uint64_t MarketFees::Of(uint64_t price, float rate) { return uint64_t((Exact(price) * Meant(rate)).Floor()); }
// Rounded separately from the fee, so the two can fall short of the price: 999 at 0.05 gives 49
// and 949, together 998.
uint64_t MarketFees::WithoutIt(uint64_t price, float rate) {
    return uint64_t((Exact(price) * (Exact(1) - Meant(rate))).Floor());
}
double MarketFees::CommissionPercent() { return double(Rate(config::MarketCommission)) * 100; }
uint64_t MarketFees::Registration(uint64_t price) { return Of(price, Rate(config::MarketFee)); }
uint64_t MarketFees::Commission(uint64_t price) { return Of(price, Rate(config::MarketCommission)); }
uint64_t MarketFees::Proceeds(uint64_t price) { return WithoutIt(price, Rate(config::MarketCommission)); }
