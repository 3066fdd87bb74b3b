/*
 * Tests of the two-key map, the reference cache and the scheduler. The scheduler's test plays a
 * simulated world forward and reads what its schedulables wrote into a string, so one comparison
 * covers the kind, the time and the order of the calls.
 */
#include <gmock/gmock.h>

#include <string>

#include "libs/common/QVMultipleKeyDictionary.h"
#include "libs/common/QVReferenceCache.h"
#include "libs/common/QVScheduler.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/ObjectFormat.h"
#include "platform/text/Format.h"

using testing::ElementsAre;

TEST(QVMultipleKeyDictionaryTest, KeepsPairsAndDropsAFirstKeyWithItsLastValue) {
    QVMultipleKeyDictionary<std::string, int, std::string> map;
    EXPECT_TRUE(map.Add("a", 1, "x") && map.Add("a", 2, "y") && map.Add("b", 1, "z"));
    // A pair that exists is refused, and its old value "x" stays, as the next line shows.
    EXPECT_FALSE(map.Add("a", 1, "other"));
    EXPECT_THAT(map.Values(), ElementsAre("x", "y", "z"));
    EXPECT_THAT(map.TMinorKeys(), ElementsAre(1, 2, 1));
    // Two first keys and three pairs make 5, so this isn't the number of values.
    EXPECT_EQ(map.Count(), 5);
    EXPECT_THAT(platform::ReadObject<decltype(map)>(platform::WriteObject(map))->Values(), ElementsAre("x", "y", "z"));
    EXPECT_TRUE(map.Remove("b", 1));
    EXPECT_FALSE(map.Remove("b", 1));
    EXPECT_EQ(map.majorKeyCount(), 1);
    EXPECT_THROW(map.At("b", 1), std::out_of_range);
}

TEST(QVReferenceCacheTest, GivesTheOldestFirstAndMakesWhatIsMissing) {
    struct Thing {
        int number;
    } first{1}, second{2}, made{3};
    QVReferenceCache cache;
    int popped = 0;
    using Package = QVReferencePackage<Thing*>;
    cache.CreatePackage(
        7, std::make_unique<Package>(
               7, [&](QVReferenceKey) { return &made; }, nullptr, [&](Thing* const&, QVReferenceKey) { ++popped; }));
    // A second package for key 7 must not replace the first: this one has no maker, yet the third
    // pop below still gets `made`.
    cache.CreatePackage(7, std::make_unique<Package>(7, nullptr, nullptr, nullptr));
    cache.PushReference(7, &first);
    cache.PushReference(7, &second);
    EXPECT_EQ(cache.PopReference<Thing*>(7), &first);
    EXPECT_EQ(cache.PopReference<Thing*>(7), &second);
    EXPECT_EQ(cache.PopReference<Thing*>(7), &made);
    // The callback also runs for the thing that had to be made, hence 3 and not 2.
    EXPECT_EQ(popped, 3);
    EXPECT_EQ(cache.PopReference<Thing*>(8), nullptr);
}

namespace {

// Records its calls: "i" with the time for an interval, "d" for the duration. The test must set
// `key` after adding it, because removesItself uses that key from within the callback.
struct Countdown : QVISchedulable {
    Countdown(float interval, float duration) : interval(interval), duration(duration) {}
    float GetIntervalTime() override { return interval; }
    float GetDurationTime() override { return duration; }
    void OnScheduleEvent(ScheduleEventType type, float time) override {
        said += platform::Format("{0}{1:0.0} ", type == ScheduleEventType::Type_Interval ? "i" : "d", time);
        if (removesItself) QVScheduler::Instance()->RemoveSchedule(key);
    }
    void OnRemove() override { said += "removed "; }
    float interval, duration;
    bool removesItself = false;
    int32_t key = 0;
    std::string said;
};

}  // namespace

TEST(QVSchedulerTest, CountsIntervalsAndDurationsDown) {
    platform::TestWorld world;
    auto* scheduler = QVScheduler::Instance();
    // `both` reports at 0.5 and 1.0 and ends at 1.2, before a third interval would be full. A
    // duration of 0 means no end, so `endless` reports three times in 3.2 seconds.
    Countdown both(0.5f, 1.2f), endless(1, 0), leaving(0.5f, 0);
    auto gone = std::make_unique<Countdown>(0.1f, 0);
    both.key = scheduler->AddSchedule(&both);
    endless.key = scheduler->AddSchedule(&endless);
    leaving.key = scheduler->AddSchedule(&leaving);
    leaving.removesItself = true;
    scheduler->AddSchedule(gone.get());
    EXPECT_EQ(scheduler->GetSchedule<Countdown>(endless.key), &endless);
    // Destroyed while still scheduled; playing on must cope with that, though its interval of 0.1
    // would have passed many times.
    gone.reset();
    world.Play(3.2);
    EXPECT_EQ(both.said, "i0.5 i0.5 d1.2 removed ");
    EXPECT_EQ(endless.said, "i1.0 i1.0 i1.0 ");
    EXPECT_EQ(leaving.said, "i0.5 removed ");
    scheduler->RemoveSchedule(endless.key);
    // Removing it again must do nothing: "removed" appears once in the text below.
    scheduler->RemoveSchedule(endless.key);
    EXPECT_EQ(endless.said, "i1.0 i1.0 i1.0 removed ");
    EXPECT_EQ(scheduler->GetSchedule<Countdown>(endless.key), nullptr);
}
