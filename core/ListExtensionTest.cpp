/*
 * Runs one list of ten numbers through shuffling, replacing or appending, and removal during a
 * backward walk.
 */
#include <gmock/gmock.h>

#include <string>

#include "core/ListExtension.h"

using namespace platform;
using testing::ElementsAre;

TEST(ListExtensionTest, RemovesWhileWalkingBackwardsAndShufflesWithoutLosingAny) {
    std::vector<int> list{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, seen;
    IListExtension::Shuffle(list);
    EXPECT_THAT(list, testing::UnorderedElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9));
    IListExtension::ChangeOrAdd(
        list, [](int n) { return n == 4; }, 40);
    // The 4 became 40 in the call before, so nothing matches now and 41 is appended as the
    // eleventh element.
    IListExtension::ChangeOrAdd(
        list, [](int n) { return n == 4; }, 41);
    EXPECT_EQ(list.back(), 41);
    // Erasing at `index` moves only elements already visited, so none is skipped.
    ListExtension::InverseFor(list, [&](int index, int element) {
        seen.push_back(element);
        list.erase(list.begin() + index);
    });
    EXPECT_EQ(seen.size(), 11u);
    EXPECT_TRUE(list.empty());
}
