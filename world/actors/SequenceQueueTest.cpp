/*
 * Checks the order in which SequenceQueue enters, updates and leaves its sequences. They write to
 * their actor's one string, + on entering, - on leaving and ~ when asked for again, so a single
 * comparison shows the whole course.
 */
#include "world/actors/SequenceQueue.h"

#include <gtest/gtest.h>

namespace {

struct Actor {
    std::string told;
};

struct Deed final : Sequence<Actor> {
    Deed(std::string name, int steps) : name(std::move(name)), steps(steps) {}
    void Tell(const std::string& what) const { owner->told += what + name + " "; }
    void OnEnter(const std::any& parameter) override {
        left = steps;
        Tell("+");
        // The parameter must hold an int; any_cast throws for another type.
        if (parameter.has_value()) owner->told += std::to_string(std::any_cast<int>(parameter)) + " ";
    }
    void OnLeave() override { Tell("-"); }
    void OnUpdate() override { --left; }
    bool IsFinished() const override { return left == 0; }
    void OnChangedParameter(const std::any&) override { Tell("~"); }
    std::string name;
    int steps, left = 0;
};

enum Key { Idle, Walk, Strike, Jump };
struct Sequences : testing::Test {
    Sequences() {
        queue.Add(Idle, std::make_unique<Deed>("idle", 100), true);
        queue.Add(Walk, std::make_unique<Deed>("walk", 2));
        queue.Add(Strike, std::make_unique<Deed>("strike", 1));
    }
    // Declared before the queue, so that it outlives the sequences that point to it.
    Actor actor;
    SequenceQueue<Actor> queue{actor};
};

}  // namespace

TEST_F(Sequences, EachWaitsItsTurnAndTheDefaultOneComesBack) {
    queue.SetNext(Idle);
    queue.SetNext(Walk, 1);  // the default one gives way
    queue.SetNext(Strike, 2);
    queue.SetNext(Strike, 3);  // once, as it was last asked for
    EXPECT_EQ(queue.Waiting(), 1);
    // Asking for the running one only changes its parameter, even when urgent, so strike still
    // waits.
    queue.SetNext(Walk, 4, true);  // it runs already
    // Walk takes two updates and strike the third, after which the queue is empty and idle is
    // entered.
    for (int i = 0; i < 3; ++i) queue.Update();
    EXPECT_EQ(actor.told, "+idle -idle +walk 1 ~walk -walk +strike 3 -strike +idle ");
}

TEST_F(Sequences, OneCanNameWhatFollowsItAsItEnds) {
    struct Leaping final : Sequence<Actor> {
        explicit Leaping(SequenceQueue<Actor>& queue) : queue(queue) {}
        void OnEnter(const std::any&) override { owner->told += "+jump "; }
        void OnLeave() override {
            owner->told += "-jump ";
            // The queue is leaving jump at this moment, so this drops those that wait and lines
            // strike up; it is entered once jump is off the queue.
            queue.SetNext(Strike, 5, true);
        }
        bool IsFinished() const override { return true; }
        SequenceQueue<Actor>& queue;
    };
    queue.Add(Jump, std::make_unique<Leaping>(queue));
    queue.SetNext(Jump);
    queue.SetNext(Walk);
    queue.Update();
    EXPECT_EQ(actor.told, "+jump -jump +strike 5 ");
    queue.SetNext(Jump, {}, true);
    // Jump's end lines strike up again, but the queue is cleared after that and only walk is
    // entered.
    queue.SetNext(Walk, {}, true);  // who replaces it has the last word
    EXPECT_EQ(actor.told, "+jump -jump +strike 5 -strike +jump -jump +walk ");
    EXPECT_EQ(queue.Waiting(), 0);
}

TEST_F(Sequences, AnUrgentOneReplacesAllAndAnUnknownOneNone) {
    queue.SetNext(Walk);
    queue.SetNext(Strike);
    // The key is looked up before anything is changed, so walk runs on and strike still waits.
    EXPECT_THROW(queue.SetNext(Key(7), {}, true), std::out_of_range);
    EXPECT_EQ(*queue.Current(), Walk);
    EXPECT_TRUE(queue.Find(Strike));
    EXPECT_FALSE(queue.Find(Key(7)));
    queue.SetNext(Idle, {}, true);
    EXPECT_EQ(queue.Waiting(), 0);
    EXPECT_EQ(actor.told, "+walk -walk +idle ");
}
