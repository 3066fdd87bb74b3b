#pragma once

struct Shop_InfoTable;

namespace ShopHelper {

// Some products open one after another. True while an earlier one hasn't been bought often enough, and for one that
// left the list when it was bought out.
bool ConditoinPrePurchasedProductData(const Shop_InfoTable& product);

// Whether something waits at a daily check-in of this server.
bool DailyCheckData();

}  // namespace ShopHelper
