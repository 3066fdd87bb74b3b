/*
 * Runs routines and the things they wait for in a world that the tests step by hand with Frame and
 * Play. Steps append to the string said, so one comparison checks both what ran and in which
 * order. Where Routines::Count() is compared with 0, no routine may be left behind. The fixture
 * supplies the world, a component as host and the string.
 */
#include "platform/scene/Routine.h"

#include <gmock/gmock.h>

#include "platform/scene/Answer.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

namespace {

struct Host : Component {};

class RoutineTest : public testing::Test {
protected:
    TestWorld world;
    Host* host = Object::Create("host")->Add<Host>();
    std::string said;

    Routine SayLater(double seconds, const char* what) {
        co_await Seconds(seconds);
        said += what;
    }
};

}  // namespace

TEST_F(RoutineTest, TheFirstStepRunsAtOnceAndTheRestWhenItsTimeComes) {
    // Has a name because the captures of a coroutine lambda stay in the lambda object, not in the
    // coroutine's frame. The object must outlive the last step that reads said.
    auto routine = [&]() -> Routine {
        said += "a";
        co_await Until([] { return true; });
        said += "b";  // a wait that is already over costs no frame
        co_await NextFrame();
        said += "c";
        co_await Seconds(0);
        said += "d";
        co_await Seconds(1);
        said += "e";
    };
    host->Run(routine());
    EXPECT_EQ(said, "ab");
    world.Frame();
    EXPECT_EQ(said, "abc");
    world.Frame();
    EXPECT_EQ(said, "abcd");
    world.Play(0.9);
    EXPECT_EQ(said, "abcd");
    world.Play(0.2);
    EXPECT_EQ(said, "abcde");
    EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(RoutineTest, EachKindOfWaitEndsInItsPlaceOfTheFrame) {
    auto wait = [&](auto what, const char* name) -> Routine {
        co_await what;
        said += name;
    };
    // Started in the reverse of the expected order, so the order of starting can't produce the
    // result.
    host->Run(wait(EndOfFrame(), "end "));
    host->Run(wait(NextFrame(), "frame "));
    host->Run(wait(FixedStep(), "fixed "));
    world.Frame();
    EXPECT_EQ(said, "fixed frame end ");
}

TEST_F(RoutineTest, StoppingTakesWhatIsAwaitedWithIt) {
    struct Leaves {
        std::string& said;
        ~Leaves() { said += "left "; }
    };
    auto inner = [&]() -> Routine {
        Leaves leaves{said};
        co_await Seconds(5);
        said += "never ";
    };
    // The awaited Task is a temporary in outer's frame. Destroying that frame runs ~Task, which
    // destroys inner's frame and with it leaves.
    auto outer = [&]() -> Routine { co_await inner(); };
    RoutineHandle handle = host->Run(outer(), "outer");
    EXPECT_TRUE(host->IsRunning("outer"));
    handle.Stop();
    handle.Stop();
    EXPECT_EQ(said, "left ");
    EXPECT_FALSE(host->IsRunning("outer"));

    host->Run(outer(), "outer");
    host->StopRoutine("outer");
    EXPECT_EQ(said, "left left ");

    auto selfish = [&]() -> Routine {
        Leaves leaves{said};
        // Stops the routine from within. Its frame can't go while its code runs, so it ends at the
        // next suspension and NextFrame never resumes it.
        host->StopRoutines();
        said += "goes on to its next wait ";
        co_await NextFrame();
        said += "never ";
    };
    said.clear();
    host->Run(selfish());
    EXPECT_EQ(said, "goes on to its next wait left ");
}

TEST_F(RoutineTest, AConditionMayStopTheRoutineThatAsks) {
    auto wait = [&]() -> Routine {
        bool asked = false;
        // The first question comes from await_ready and only sets asked; the second, a frame
        // later, stops the routine from inside its own condition. mark is too long to fit in the
        // string object itself, so reading it afterwards would touch freed memory if the condition
        // had been destroyed by then.
        co_await Until([&, mark = std::string(100, 'x')] {
            if (std::exchange(asked, true)) host->StopRoutines();
            return mark.empty();
        });
        said += "never";
    };
    host->Run(wait());
    world.Frame();
    EXPECT_EQ(Routines::Count(), 0);
    EXPECT_EQ(said, "");
}

TEST_F(RoutineTest, RoutinesEndWithTheirObjectAndNotWithTheirComponentsSwitch) {
    host->Run(SayLater(0.1, "a"));
    host->SetEnabled(false);
    world.Play(0.2);
    EXPECT_EQ(said, "a");
    host->After(0.1, "timer", [&] { said += "t"; });
    host->Run(SayLater(0.1, "c"));
    host->StopRoutines();
    // Started after StopRoutines, so b can only be silenced by SetActive(false).
    host->Run(SayLater(0.1, "b"));
    host->Owner()->SetActive(false);
    world.Play(0.2);
    EXPECT_EQ(said, "at");  // a timer survives both
    host->After(0.1, "timer", [&] { said += "u"; });
    host->Owner()->DestroyNow();
    world.Play(0.2);
    EXPECT_EQ(said, "at");
    EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(RoutineTest, ARepeatingCallRunsUntilItIsCancelled) {
    // Play(5) has room for about ten calls. The second throws and the calls go on; the fourth
    // cancels by name from inside the call, which leaves four dots.
    host->Every(0.5, "tick", [&] {
        said += ".";
        if (said.size() == 2) throw std::runtime_error("on purpose");
        if (said.size() == 4) host->StopRoutine("tick");
    });
    world.Play(5);
    EXPECT_EQ(said, "....");
}

TEST_F(RoutineTest, AnAnswerComesOnceOrTheTimeRunsOut) {
    Answer<int> quick, slow, early;
    early.Give(3);
    auto ask = [&](Answer<int> answer) -> Routine {
        said += std::to_string((co_await answer.Wait(1)).value_or(-1)) + " ";
    };
    // ask gets copies, yet Give on the originals reaches them, so copies share one state. early
    // writes 3 inside Run, quick writes 1 inside Give without a frame, and slow gets nothing
    // within its second and writes -1.
    for (auto& answer : {quick, slow, early}) host->Run(ask(answer));
    quick.Give(1);
    quick.Give(2);
    EXPECT_EQ(said, "3 1 ");
    world.Play(1.1);
    EXPECT_EQ(said, "3 1 -1 ");
    slow.Give(4);
    EXPECT_EQ(said, "3 1 -1 ");
}

TEST_F(RoutineTest, ManyRunSideBySideAndAnswerInTheirOrder) {
    auto answerAfter = [this](double seconds) -> Task<double> {
        if (seconds < 0) throw std::runtime_error("no time");
        co_await Seconds(seconds);
        said += 'x';
        co_return seconds;
    };
    auto ask = [&](std::vector<double> waits) -> Routine {
        std::vector<Task<double>> tasks;
        for (double seconds : waits) tasks.push_back(answerAfter(seconds));
        try {
            for (double answer : co_await All(std::move(tasks))) said += std::to_string(int(answer));
        } catch (const std::runtime_error&) {
            said += "error";
        }
    };
    host->Run(ask({3, 1, 2}));
    // 3.1 is enough only if the waits overlap, as one after another they need 6. They end as 1, 2,
    // 3, but the answers keep the order of the tasks.
    world.Play(3.1);
    EXPECT_EQ(said, "xxx312");

    said.clear();
    // The wait of 5 would end within the 6.5 seconds played, so its missing x shows that the
    // failure of -1 ended it.
    host->Run(ask({0, -1, 5}));
    RoutineHandle stopped = host->Run(ask({1, 2}));
    world.Play(0.5);
    stopped.Stop();
    world.Play(6);
    EXPECT_EQ(said, "xerror");
    EXPECT_EQ(Routines::Count(), 0);

    said.clear();
    for (int freed = 0; freed < 4; ++freed) Routines::Start(SayLater(1, ""));
    Routines::Clear();  // from here on parts may stand before what waits for them
    Routines::Start(ask({1, 2}));
    Routines::Clear();
    host->Run(ask({1, 2}));
    host->Owner()->DestroyNow();
    EXPECT_EQ(said, "") << "none goes on without its parts";
}

TEST_F(RoutineTest, RetryPausesAndGivesUp) {
    int attempts = 0;
    std::vector<double> at;
    auto step = [&]() -> Task<bool> {
        ++attempts;
        at.push_back(Clock::Time());
        if (attempts == 1) throw std::runtime_error("on purpose");
        // Longer than the 5 that Retry allows an attempt, so the next one comes 5 + 2 = 7 later.
        // The first attempt throws at once and is followed after the pause of 2 alone.
        if (attempts == 2) co_await Seconds(100);  // hangs
        co_return attempts == 4;
    };
    std::optional<bool> result;
    auto run = [&](int limit) -> Routine { result = co_await Retry({limit, 2, 5}, step); };
    host->Run(run(3));
    world.Play(20);
    EXPECT_EQ(result, false);
    EXPECT_NEAR(at[1] - at[0], 2, 0.1);
    EXPECT_NEAR(at[2] - at[1], 7, 0.1);
    result.reset();
    // attempts isn't reset, so this run begins with the fourth, which answers true inside Run
    // without a frame.
    host->Run(run(3));
    EXPECT_EQ(result, true);
}

TEST_F(RoutineTest, OnlySoManyEnterAtOnce) {
    Limiter limiter(2);
    auto work = [&](char name) -> Routine {
        auto place = co_await limiter.Enter();
        said += name;
        co_await Seconds(1);
    };
    RoutineHandle third;
    for (char name : {'a', 'b'}) host->Run(work(name));
    third = host->Run(work('c'));
    host->Run(work('d'));
    EXPECT_EQ(said, "ab");
    third.Stop();  // gives up while waiting
    // a and b leave after 1, and a free place goes to d, as c no longer waits.
    world.Play(1.1);
    EXPECT_EQ(said, "abd");
    world.Play(1.1);
    EXPECT_EQ(Routines::Count(), 0);
}

TEST_F(RoutineTest, WorkOfAnotherThreadComesBackWithItsErrors) {
    auto run = [&]() -> Routine {
        said += std::to_string(co_await Work([] { return 6 * 7; }));
        try {
            co_await Work([]() -> int { throw std::runtime_error(" failed"); });
        } catch (const std::runtime_error& error) {
            said += error.what();
        }
    };
    RoutineHandle handle = host->Run(run());
    // The work takes real time, not game time, so frames alternate with pauses of 1 ms. The limit
    // turns work that never ends into a failed comparison instead of a hang.
    for (int i = 0; i < 5000 && handle.IsRunning(); ++i) {
        world.Frame();
        struct timespec pause {
            0, 1'000'000
        };
        nanosleep(&pause, nullptr);
    }
    EXPECT_EQ(said, "42 failed");
}
