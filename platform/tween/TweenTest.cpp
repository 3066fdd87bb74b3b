/*
 * Runs tweens in a test world in frames of a tenth of a second and compares the values they leave
 * behind. Watch writes ten times the value after each frame, rounded, so that a whole course fits
 * in one string. The first frame shows the start, hence a tween of 0.4 seconds arrives in the
 * fifth. The last test checks the eases by themselves, without a world.
 */
#include "platform/tween/Tween.h"

#include <gtest/gtest.h>

#include <string>

#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

namespace platform {
namespace {

struct Tweening : testing::Test {
    // What a value is after each tenth of a second.
    std::string Watch(int tenths) {
        std::string seen;
        for (int i = 0; i < tenths; ++i) {
            world.Frame(0.1);
            // Halves are rounded away from zero: 0.25 is seen as 3 and 0.75 as 8.
            seen += std::to_string(int(std::lround(value * 10))) + " ";
        }
        return seen;
    }
    Callback<void(float)> Set() {
        return [this](float to) { value = to; };
    }
    TestWorld world;
    Object* owner = Object::Create("owner");
    // Outside the range of the tweens, so that -10 in a string means no step was made yet.
    float value = -1;
};

TEST_F(Tweening, RunsWaitsLoopsAndTurnsBack) {
    struct Case {
        const char* what;
        void (*change)(Tween);
        std::string_view seen;
    } cases[] = {
        {"once", [](Tween t) { t.With(Ease::Linear); }, "0 3 5 8 10 10 10 10 10 10 "},
        {"late", [](Tween t) { t.With(Ease::Linear).After(0.2); }, "-10 -10 0 3 5 8 10 10 10 10 "},
        {"twice", [](Tween t) { t.With(Ease::Linear).Loop(2); }, "0 3 5 8 0 3 5 8 10 10 "},
        {"there and back", [](Tween t) { t.With(Ease::Linear).PingPong(2); }, "0 3 5 8 10 8 5 3 0 0 "},
        {"for ever", [](Tween t) { t.With(Ease::Linear).PingPong(); }, "0 3 5 8 10 8 5 3 0 3 "},
        {"by keys",
         [](Tween t) {
             // The tangents are 0, so it levels out at each key. At 0.25 it is half way from 1 to
             // 3, seen as 20, and at 0.75 half way from 3 to 2, seen as 25.
             t.With(Curve{{{0, 1}, {0.5f, 3}, {1, 2}}});
         },
         "10 20 30 25 20 20 20 20 20 20 "},
    };
    for (const Case& t : cases) {
        value = -1;
        Tween tween = Tween::Number(owner, 0, 1, 0.4, Set());
        t.change(tween);
        EXPECT_EQ(Watch(10), t.seen) << t.what;
        EXPECT_EQ(tween.IsRunning(), std::string_view(t.what) == "for ever");
        // The endless one would otherwise go on setting the value during the next case.
        tween.Stop();
    }
}

TEST_F(Tweening, EndsWithItsOwnerOrWhenStopped) {
    int ended = 0;
    Tween first = Tween::Number(owner, 0, 1, 1, Set()).Then([&] { ++ended; });
    Watch(3);
    first.Stop();
    float stopped = value;
    Watch(3);
    EXPECT_EQ(value, stopped);

    Tween second = Tween::Number(owner, 0, 1, 1, Set()).Then([&] { ++ended; });
    Watch(3);
    // Jumps to exactly 1 and tells its end at once, without a frame. The one stopped before told
    // nothing, so the count is 1.
    second.Finish();
    EXPECT_EQ(value, 1);
    EXPECT_EQ(ended, 1);

    Tween::Number(owner, 0, 1, 1, Set()).Then([&] { ++ended; });
    Watch(3);
    owner->DestroyNow();
    stopped = value;
    Watch(10);
    EXPECT_EQ(value, stopped);
    EXPECT_EQ(ended, 1);

    Object* moved = Object::Create("moved");
    Object* other = Object::Create("other");
    // The two parts have different owners. When moved is destroyed its part is no longer found,
    // while the sequence, which belongs to other, carries on.
    Sequence(other).Add(MoveTo(moved, {1, 0, 0}, 0.3)).Join(Tween::Number(other, 0, 1, 0.3, Set()));
    Tween last = Tween::Start(other, 0.5, [&](float share) {
        // The share is exactly 1 in the last step alone, so the owner disappears between that step
        // and the telling of the end.
        if (share == 1) other->DestroyNow();
    });
    last.Then([&] { ++ended; });
    Watch(2);
    moved->DestroyNow();
    Watch(10);
    EXPECT_EQ(value, 1) << "the others of a sequence go on";
    EXPECT_EQ(ended, 1) << "nobody is left to tell";
    EXPECT_FALSE(last.IsRunning());
}

TEST_F(Tweening, ASequencePlaysInOrderAndBesideEachOther) {
    std::string heard;
    float other = 0;
    auto make = [&] {
        // What is returned is a handle; the record stays with the running tweens. The parts start
        // at 0, 0.2 for the call, and 0.3 for the last two, and the whole lasts 0.5.
        return Sequence(owner)
            .Add(Tween::Number(owner, 0, 1, 0.2, Set()).With(Ease::Linear))
            .Call([&] { heard += "a"; })
            .Pause(0.1)
            .Add(Tween::Number(owner, 1, 0, 0.2, Set()).With(Ease::Linear))
            .Join(Tween::Number(owner, 0, 5, 0.1, [&](float to) { other = to; }).Then([&] { heard += "b"; }));
    };
    make().Then([&] { heard += "c"; });
    EXPECT_EQ(Watch(7), "0 5 10 10 5 0 0 ");
    EXPECT_EQ(heard, "abc");
    EXPECT_EQ(other, 5);
    heard.clear();
    Tween looping = make().Loop();
    // At 0.5 it turns back to 0. The later part shows its start of 1 first, then the first part
    // sets 0, and that is what remains.
    EXPECT_EQ(Watch(10), "0 5 10 10 5 0 5 10 10 5 ");
    EXPECT_EQ(heard, "abab");
    looping.Stop();
    EXPECT_EQ(Watch(2), "5 5 ");
}

TEST_F(Tweening, StartsFromWhereTheObjectThenIs) {
    MoveTo(owner, {10, 0, 0}, 0.2).After(0.2).With(Ease::Linear);
    // Moved during the wait: the start is read at the first step, after 0.2, so it runs from 4 to
    // 10 and is at 7 half way.
    owner->SetLocalPosition({4, 0, 0});
    world.Play(0.3, 0.1);
    world.Frame(0.1);
    EXPECT_NEAR(owner->Local().position.x, 7, 0.01);
}

TEST(Ease, EveryKindStartsAndEndsWhereItShould) {
    for (int kind = 0; kind <= int(Ease::InOutBounce); ++kind) {
        EXPECT_NEAR(Eased(Ease(kind), 0), 0, 0.001) << kind;
        EXPECT_NEAR(Eased(Ease(kind), 1), 1, 0.001) << kind;
    }
    // Pins the number itself, as the numbers stand in stored settings.
    EXPECT_EQ(int(Ease::InOutQuint), 16);
    // The first half is In at double time, halved: 0.5 to the fifth, by 2, is the same 1/64.
    EXPECT_FLOAT_EQ(Eased(Ease::InOutQuint, 0.25f), 16 * 0.25f * 0.25f * 0.25f * 0.25f * 0.25f);
    EXPECT_LT(Eased(Ease::InBack, 0.4f), -0.05f);
    EXPECT_GT(Eased(Ease::OutBack, 0.6f), 1.05f);
    EXPECT_FLOAT_EQ(Eased(Ease::OutCubic, 0.5f), 0.875f);
    // The bounce first touches its end here, long before its time is over.
    EXPECT_FLOAT_EQ(Eased(Ease::OutBounce, 1 / 2.75f), 1);
}

}  // namespace
}  // namespace platform
