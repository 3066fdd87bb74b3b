/*
 * Checks the ordered map helpers, the array helpers and the two pools. The pool tests compare
 * addresses to tell a reused object from a new one, and work on shared instances, so what they
 * leave there outlives the test.
 */
#include "libs/common/Pools.h"

#include <gmock/gmock.h>

#include <string>

#include "libs/common/DictionaryExtension.h"
#include "platform/base/Callback.h"

using namespace platform;
using testing::ElementsAre;
using testing::Pair;

TEST(DictionaryExtensionTest, AddsKeepsReplacesAndSearchesInOrder) {
    OrderedMap<int, std::string> map{{7, "seven"}, {3, "three"}, {9, "nine"}};
    DictionaryExtension::ContainsKeyAdd(map, 3, "other", false);
    DictionaryExtension::ContainsKeyAdd(map, 9, "other", true);
    EXPECT_THAT(map, ElementsAre(Pair(7, "seven"), Pair(3, "three"), Pair(9, "other")));
    auto isLong = [](const std::string& text) { return text.size() == 5; };
    // "three" and "other" have five letters too; "seven" wins because it was put in first, though
    // its key isn't the smallest.
    EXPECT_EQ(DictionaryExtension::Find(map, isLong), "seven");
    EXPECT_THAT(DictionaryExtension::FindListAll(map, isLong), ElementsAre("seven", "three", "other"));
    EXPECT_EQ(DictionaryExtension::Find(map, Callback<bool(const std::string&)>()), "");
}

TEST(ArrayHelperTest, ShufflesByOneDrawLessThanThereAre) {
    std::vector<int> array{1, 2, 3, 4}, ends;
    // The draw records its upper bound and picks index 0 each time, which makes the shuffle
    // predictable.
    ArrayHelper::Shuffle([&](int end) { return ends.push_back(end), 0; }, array);
    EXPECT_THAT(ends, ElementsAre(4, 3, 2));
    // Swapping the first element with the last of the remaining range gives 4 2 3 1, then 3 2 4 1,
    // then 2 3 4 1.
    EXPECT_THAT(array, ElementsAre(2, 3, 4, 1));
    // Three bounds were recorded, so four can't be copied.
    EXPECT_THROW(ArrayHelper::Copy(ends, array, 4), std::out_of_range);
}

TEST(PoolsTest, GiveBackTheSameObjectCleared) {
    auto* arrays = ArrayPool<int>::Instance();
    auto array = arrays->Copy({1, 2, 3});
    const auto* place = array.get();
    arrays->Free(std::move(array));
    arrays->Free(std::make_unique<std::vector<int>>(3));  // a foreign one isn't taken in
    EXPECT_NE(arrays->Get(4).get(), place);
    array = arrays->Get(3);
    // The pool hands out the latest return first, so a foreign array taken in would turn up here
    // instead.
    EXPECT_EQ(array.get(), place);
    EXPECT_THAT(*array, ElementsAre(0, 0, 0));
    EXPECT_NE(arrays->Get(3).get(), place);

    struct Record : IPoolable {
        int value = 5;
        void Clear() override { value = 0; }
    };
    auto* records = ReferenceObjectPool<Record>::Instance();
    auto record = records->Get();
    // A new record is cleared as well, hence 0 and not the initial 5.
    EXPECT_EQ(record->value, 0);
    const auto* same = record.get();
    record->value = 7;
    records->Free(std::move(record));
    // Null is logged and dropped; if it were kept, the next Get would return it.
    records->Free(nullptr);
    record = records->Get();
    EXPECT_EQ(record.get(), same);
    EXPECT_EQ(record->value, 0);
}
