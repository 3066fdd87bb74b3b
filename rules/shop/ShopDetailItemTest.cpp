#include "rules/shop/ShopDetailItem.h"

#include <gtest/gtest.h>

// Checks CompareTo for each pair of a list that is written down in the wanted order, in both
// directions and against itself.
TEST(ShopDetailItem, PutsTheBestOfEachSortFirst) {
    using Item = Record_ShopDetailItem;
    const Item inOrder[] = {
        {.SortType = 1, .ItemTid = 9, .Grade = 4},
        {.SortType = 1, .ItemTid = 5, .Grade = 3, .EnchantGrade = 7},
        {.SortType = 1, .ItemTid = 4, .Grade = 3},
        {.SortType = 2, .ItemTid = 8, .Grade = 2, .itemKind = 1, .ItemCount = 50},
        {.SortType = 2, .ItemTid = 1, .Grade = 2, .itemKind = 1, .ItemCount = 10},
        {.SortType = 2, .ItemTid = 2, .Grade = 2, .itemKind = 3, .ItemCount = 99},
        {.SortType = 3, .ItemTid = 7, .StarGrade = 2, .Grade = 5},
        {.SortType = 3, .ItemTid = 3, .StarGrade = 1, .Grade = 5},
        {.SortType = 4, .ItemTid = 1, .Grade = 1},
        {.SortType = 4, .ItemTid = 2, .Grade = 6},
    };
    for (const Item& one : inOrder)
        for (const Item& other : inOrder) {
            // Both pointers lie in one array, so comparing addresses compares positions.
            const int wanted = &one < &other ? -1 : &one > &other;
            const int got = one.CompareTo(other);
            // Just the sign matters: sort types 1 and 4 give -3, not -1.
            EXPECT_EQ(got < 0 ? -1 : got > 0, wanted) << &one - inOrder << " and " << &other - inOrder;
        }
}
