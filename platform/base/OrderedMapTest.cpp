/*
 * Pins down what callers may rely on in OrderedMap: the order of a walk, the reuse of freed
 * places, addresses that stay put, and changes made from within a walk or from the destructor of a
 * value. The last test compares it with std::map over a long random run.
 */
#include "platform/base/OrderedMap.h"

#include <gmock/gmock.h>

#include <map>
#include <memory>
#include <random>
#include <string>

using namespace platform;
using testing::ElementsAre;
using testing::Pair;

TEST(OrderedMapTest, KeepsTheOrderOfInsertionAndReusesTheLastFreedPlaceFirst) {
    OrderedMap<std::string, int> map{{"a", 1}, {"b", 2}, {"c", 3}, {"d", 4}};
    EXPECT_FALSE(map.Add("b", 9));
    EXPECT_EQ(map.Get("b"), 2);
    map.Set("b", 5);
    map.Remove("a");
    map.Remove("c");
    // The places are now [free, b, free, d]. The third was freed last, so x goes there, y then
    // takes the first, and z, with no place left, goes to the end.
    map["x"] = 6;
    EXPECT_THAT(map, ElementsAre(Pair("b", 5), Pair("x", 6), Pair("d", 4)));
    map["y"] = 7;
    map["z"] = 8;
    EXPECT_THAT(map, ElementsAre(Pair("y", 7), Pair("b", 5), Pair("x", 6), Pair("d", 4), Pair("z", 8)));
}

TEST(OrderedMapTest, MayChangeWhileItIsWalkedAndValuesStayWhereTheyAre) {
    OrderedMap<int, std::unique_ptr<int>> map;
    map.Add(0, std::make_unique<int>(0));
    const auto* first = map.Find(0);
    int seen = 0, last = 0;
    auto add = [&] {
        ++last;
        map.Add(last, std::make_unique<int>(last));
    };
    // The map grows under this walk. Keys 3, 7, 11 and so on are removed while they are visited,
    // after their last use, since key refers into the map.
    for (auto& [key, value] : map) {
        ++seen;
        EXPECT_EQ(*value, key);
        if (last >= 600) continue;
        if (key % 4 == 3) map.Remove(key);
        add();
        add();
    }
    // Two keys a step bring last from 0 to 600 in 300 steps, so more than 300 shows that the walk
    // also reaches entries added on the way.
    EXPECT_GT(seen, 300);
    // Key 0 is not removed by the walk, as 0 % 4 is 0, so its value must have kept its address
    // through the growth.
    EXPECT_EQ(map.Find(0), first);

    std::vector<int> keys;
    for (auto& [key, value] : map) {
        keys.push_back(key);
        if (keys.size() > 1) continue;
        // The walk stands on the first place. After the clearing, -1 fills that place, which is
        // already passed, so just -2 and -3 are still met.
        map.Clear();
        for (int fresh = -1; fresh > -4; --fresh) map[fresh];
    }
    EXPECT_THAT(keys, ElementsAre(0, -2, -3));
}

TEST(OrderedMapTest, TheEndOfAValueMayClearTheMap) {
    struct Cleaner {
        OrderedMap<int, std::shared_ptr<Cleaner>>& map;
        ~Cleaner() { map.Clear(); }
    };
    OrderedMap<int, std::shared_ptr<Cleaner>> map;
    for (int key = 0; key < 3; ++key) map[key] = std::make_shared<Cleaner>(map);
    // Destroying this value clears the map while Remove is still running, and the values destroyed
    // by that call Clear again, nested.
    map.Remove(1);
    EXPECT_TRUE(map.IsEmpty());
    // These values are null pointers, so no Cleaner runs when the map itself ends.
    for (int key = 3; key < 9; ++key) map[key];
    EXPECT_EQ(std::distance(map.begin(), map.end()), 6);
}

TEST(OrderedMapTest, TheEndOfAValueMayFillTheMap) {
    // Static, so that add can use it without capturing it.
    static OrderedMap<int, std::shared_ptr<void>> map;
    const auto add = [](int from, int count) {
        for (int key = from; key < from + count; ++key) map[key];
    };
    // A shared_ptr made with a deleter runs it even for a null pointer, so removing -1 adds 500
    // keys in the middle of Remove.
    map[-1] = std::shared_ptr<void>(nullptr, [&](void*) { add(1000, 500); });
    add(0, 100);
    map.Remove(-1);
    // 100 plain keys and the 500 from the deleter; -1 is gone.
    EXPECT_EQ(map.Count(), 600);
    EXPECT_FALSE(map.Contains(-1));
    add(2000, 500);  // the freed place, too
    int walked = 0;
    for (auto& [key, value] : map) {
        EXPECT_EQ(map.Find(key), &value);
        ++walked;
    }
    EXPECT_EQ(walked, 1100);
    map.Clear();
}

TEST(OrderedMapTest, AgreesWithAPlainMapOverManyRandomChanges) {
    OrderedMap<std::pair<uint32_t, std::string>, int> map;
    std::map<std::pair<uint32_t, std::string>, int> expected;
    std::mt19937 random(7);
    for (int i = 0; i < 20'000; ++i) {
        // 40 * 40 = 1,600 possible keys over 20,000 steps, so keys are overwritten, removed and
        // added again many times. The numbers have their low 20 bits zero.
        std::pair key{random() % 40 << 20, std::to_string(random() % 40)};
        if (random() % 2) {
            map[key] = i;
            expected[key] = i;
        } else {
            EXPECT_EQ(map.Remove(key), expected.erase(key) == 1);
        }
    }
    // Copied before the clearing, so the checks below also show that the copy stands on its own.
    auto copy = map;
    map.Clear();
    EXPECT_TRUE(map.begin() == map.end());
    EXPECT_EQ(copy.Count(), int(expected.size()));
    // Stored values are 0 or more, so -1 gives away a missing key. With equal counts this proves
    // both maps hold the same entries.
    for (auto& [key, value] : expected) EXPECT_EQ(copy.Get(key, -1), value);
}
