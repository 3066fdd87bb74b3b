/*
 * Plays 3600 seconds of game time in three stretches and compares a diary with the expected order
 * of events. Ships and the storm act through routines, the lighthouse through timers that outlast
 * scene loads. Each entry carries the whole minute since the start, so the test pins down both
 * when and in which order things happen.
 */
#include <gmock/gmock.h>

#include "platform/scene/Answer.h"
#include "platform/scene/Scene.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

// An hour at a small harbour: objects, routines, timers and scenes together, in the order that everything relies on.
namespace {

double began;
std::vector<std::string> diary;

void Note(const std::string& what) {
    // The 0.01 keeps a time just short of a full minute, through rounding, from counting as the
    // minute before: 599.99 s gives 10, while 1490 s still gives 24.
    diary.push_back(std::to_string(int((Clock::Time() - began) / 60 + 0.01)) + ": " + what);
}

struct Ship : Component {
    void WakeUp() override { Note(Owner()->Name() + " arrives"); }
    void OnStart() override { Run(Unload()); }
    void OnDisable() override { Note(Owner()->Name() + " leaves"); }
    Routine Unload() {
        for (int crate = 1; crate <= 2; ++crate) {
            co_await Seconds(600);
            Note(Owner()->Name() + " unloads crate " + std::to_string(crate));
        }
        // Only marks the ship; it leaves at the end of the frame, when this routine is already
        // over.
        Owner()->Destroy();
    }
};

struct Lighthouse : Component {
    int turns = 0;
    void WakeUp() override {
        Owner()->SurviveSceneLoads();
        Every(1, "turn", [this] { ++turns; });
        Every(1500, "bell", [] { Note("the bell rings"); });
    }
};

struct Storm : Component {
    void OnStart() override { Run(Blow()); }
    Routine Blow() {
        Note("a storm comes up");
        // The condition never holds, so the wait ends after 900 s with false.
        bool calm = co_await Until([] { return false; }, 900);
        Note(calm ? "it never was one" : "the storm is over");
        // Destroys the storm while its own routine is running. The routine is then only marked as
        // stopping, so the next line is still written.
        Scenes::Load("HourHarbour");
        Note("the storm's last words, before its next wait");
    }
};

SceneContent harbour{"HourHarbour", [] {
                         Object::Create("the brig")->Add<Ship>();
                         // The lighthouse survived the first harbour, so loading it again must not
                         // make a second one.
                         if (!Object::Find("lighthouse")) Object::Create("lighthouse")->Add<Lighthouse>();
                     }};
SceneContent open{"HourOpenSea", [] { Object::Create("storm")->Add<Storm>(); }};

}  // namespace

TEST(Hour, PassesInOrder) {
    diary.clear();
    TestWorld world;
    began = Clock::Time();
    ASSERT_TRUE(Scenes::Load("HourHarbour"));
    world.Play(1490, 0.1);
    // Arrives at 1490 s and unloads at 2090 s; its second crate would be due at 2690 s, but the
    // open sea is loaded at 2200 s.
    Object::Create("the sloop")->Add<Ship>();
    world.Play(710, 0.1);
    Scenes::Load("HourOpenSea");
    world.Play(1400, 0.1);

    EXPECT_THAT(diary,
                testing::ElementsAre("0: the brig arrives", "10: the brig unloads crate 1",
                                     "20: the brig unloads crate 2", "20: the brig leaves", "24: the sloop arrives",
                                     "25: the bell rings", "34: the sloop unloads crate 1", "36: the sloop leaves",
                                     "36: a storm comes up", "50: the bell rings", "51: the storm is over",
                                     "51: the brig arrives", "51: the storm's last words, before its next wait"));
    EXPECT_NEAR(Object::Find("lighthouse")->Get<Lighthouse>()->turns, 3600, 2);
    EXPECT_EQ(Routines::Count(), 3);  // two timers and the brig
}
