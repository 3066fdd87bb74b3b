#include "rules/shop/ShopDetailItem.h"

#include <tuple>

int Record_ShopDetailItem::CompareTo(const Record_ShopDetailItem& other) const {
    // Where more comes first, the sides change places.
    const auto order = [](const Record_ShopDetailItem& here, const Record_ShopDetailItem& there) {
        using Key = std::tuple<uint32_t, uint32_t, uint32_t, uint64_t, uint32_t>;
        switch (here.SortType) {
            case 1:
                return Key(there.Grade, there.EnchantGrade, 0, 0, here.ItemTid);
            case 2:
                return Key(there.Grade, here.itemKind, 0, there.ItemCount, here.ItemTid);
            case 3:
                return Key(there.Grade, there.StarGrade, 0, 0, here.ItemTid);
            default:
                return Key(0, 0, 0, 0, here.ItemTid);
        }
    };
    if (SortType != other.SortType) return int(SortType) - int(other.SortType);
    const auto mine = order(*this, other), its = order(other, *this);
    return mine < its ? -1 : mine > its ? 1 : 0;
}
