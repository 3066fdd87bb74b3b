/*
 * Tests the event bus with listeners that append to one string, so that a single comparison shows
 * who heard and in which order. The three events share a name and differ only in their arguments.
 * Their tables outlive each test, so the fixture empties them at its end. Two short tests of
 * EventChannel and Publisher follow, which use counters instead.
 */
#include "core/EventListner.h"

#include <gtest/gtest.h>

#include <string>

#include "core/EventChannel.h"

using platform::Method;

namespace {

// An Entity, so that it can own callbacks; said belongs to the fixture and must outlive it.
struct Listener : platform::Entity {
    std::string& said;
    explicit Listener(std::string& said) : said(said) {}
    void OnPlain() { said += "p"; }
    void OnNumber(const int& value) { said += std::to_string(value); }
};

const Event<> plain{"TestEvent"};
const Event<int> number{"TestEvent"};
const Event<uint64_t> wide{"TestEvent"};

class EventListnerTest : public testing::Test {
protected:
    std::string said;
    Listener a{said}, b{said}, c{said};
    ~EventListnerTest() {
        // Reset passes over wide, whose only argument is a uint64_t, so its listeners are taken
        // out owner by owner.
        for (Listener* listener : {&a, &b, &c}) EventListner::RemoveEvent(wide, listener);
        EventListner::Reset();
    }
    // The lambdas made here all have one type; the owner and the captured values tell them apart
    // when RegisterListner looks for an equal one.
    auto Say(Listener& owner, const char* what) {
        return platform::Bound<void(const int&)>{&owner, [this, what](int) { said += what; }};
    }
};

}  // namespace

TEST_F(EventListnerTest, ShapesOfOneNameDontHearEachOther) {
    EventListner::RegisterListner(plain, {&a, Method<&Listener::OnPlain>(&a)});
    EventListner::RegisterListner(wide, {&a, [this](uint64_t) { said += "w"; }});
    EventListner::TriggerEvent(number, 7);
    EXPECT_EQ(said, "");
    EventListner::TriggerEvent(Event<>("TestEvent"));  // declared again elsewhere, still the same event
    EventListner::TriggerEvent(wide, 1);
    EXPECT_EQ(said, "pw");
    // Takes out the listener of plain but spares the one of wide, so the two raises below add a
    // single w.
    EventListner::Reset();
    EventListner::TriggerEvent(plain);
    EventListner::TriggerEvent(wide, 1);
    EXPECT_EQ(said, "pww");
}

TEST_F(EventListnerTest, OnlyCallbacksWithoutArgumentsStandTwice) {
    for (int i = 0; i < 2; ++i) {
        EventListner::RegisterListner(plain, {&a, Method<&Listener::OnPlain>(&a)});
        EventListner::RegisterListner(number, {&a, Method<&Listener::OnNumber>(&a)});
    }
    // The plain callback was added twice and is heard twice. For number the second registration
    // first removed the equal one, so 5 appears once.
    EventListner::TriggerEvent(plain);
    EventListner::TriggerEvent(number, 5);
    EXPECT_EQ(said, "pp5");
    // Removal by callback takes out one of the two equal registrations; the other still adds the
    // last p.
    EventListner::RemoveEvent(plain, {&a, Method<&Listener::OnPlain>(&a)});
    EventListner::TriggerEvent(plain);
    EXPECT_EQ(said, "pp5p");
}

TEST_F(EventListnerTest, ARepeatedRegistrationMovesToTheEnd) {
    // The list grows to A, then A B; the third registration removes the first A and adds it behind
    // B.
    for (const char* order : {"A", "B", "A"}) EventListner::RegisterListner(number, Say(*order == 'A' ? a : b, order));
    EventListner::TriggerEvent(number, 0);
    EXPECT_EQ(said, "BA");
}

TEST_F(EventListnerTest, OneLambdaThatHoldsDifferentThingsIsSeveral) {
    for (int slot = 0; slot < 2; ++slot)
        for (std::string_view mark : {"x", "y"}) {
            EventListner::RegisterListner(number, {&a, [this, slot](int) { said += std::to_string(slot); }});
            EventListner::RegisterListner(number, {&a, [this, mark](int) { said += mark; }});
        }
    EventListner::TriggerEvent(number, 0);
    // The slot lambda isn't recognised as a repeat even with the same slot, so all four of its
    // registrations stay. The mark lambda is, and moves to the end: 0 x 0 y 1 x 1 y is left as 0 0
    // 1 x 1 y.
    EXPECT_EQ(said, "001x1y");
}

TEST_F(EventListnerTest, ARaiseReachesWhatStoodThereWhenItBegan) {
    // During the first raise this removes c and adds d, yet c is still heard and d isn't.
    // EventChannel::Broadcast differs here: it skips a handler that was removed before its turn.
    EventListner::RegisterListner(number, {&a, [this](int) {
                                               said += "a";
                                               EventListner::RemoveEvent(number, &c);
                                               EventListner::RegisterListner(number, Say(b, "d"));
                                           }});
    EventListner::RegisterListner(number, {&c, [this](int) { said += "c"; }});
    EventListner::TriggerEvent(number, 0);
    EXPECT_EQ(said, "ac");
    // Now a and d stand there. The callback of a replaces d with an equal one during the raise,
    // and d is still heard exactly once.
    EventListner::TriggerEvent(number, 0);
    EXPECT_EQ(said, "acad");
}

TEST_F(EventListnerTest, AnErrorEndsTheRaiseAndReachesWhoRaised) {
    bool fails = true;
    EventListner::RegisterListner(number, {&a, [&](int) {
                                               if (fails) throw std::runtime_error("on purpose");
                                           }});
    EventListner::RegisterListner(number, Say(b, "b"));
    EXPECT_THROW(EventListner::TriggerEvent(number, 0), std::runtime_error);
    EXPECT_EQ(said, "");
    fails = false;
    // The failed raise left both registrations in place, so this one passes the first listener and
    // reaches b.
    EventListner::TriggerEvent(number, 0);
    EXPECT_EQ(said, "b");
}

TEST_F(EventListnerTest, AListenerEndsWithItsOwner) {
    {
        Listener gone{said};
        EventListner::RegisterListner(number, Say(gone, "gone"));
        // Heard while the owner lives. The raise after the block adds nothing, though nobody
        // called RemoveEvent.
        EventListner::TriggerEvent(number, 0);
    }
    EventListner::TriggerEvent(number, 0);
    EXPECT_EQ(said, "gone");
}

TEST_F(EventListnerTest, AllCanGoAtOnceThoughSomeOwnersAreGone) {
    // Each turn destroys an owner whose callback was registered, so RemoveAll has to cope with
    // entries that have no living owner.
    for (int i = 0; i < 3; ++i) {
        Listener gone{said};
        EventListner::RegisterListner(number, Say(gone, "gone"));
        EventListner::RegisterListner(number, Say(a, "a"));
        EventListner::RegisterListner(plain, {&a, Method<&Listener::OnPlain>(&a)});
    }
    EventListner::RemoveAll(number);
    // Removal by owner takes all three registrations of the same callback, where removal by
    // callback would take one.
    EventListner::RemoveEvent(plain, &a);
    EventListner::TriggerEvent(number, 0);
    EventListner::TriggerEvent(plain);
    EXPECT_EQ(said, "");
}

TEST(EventChannel, OnlyEnabledHandlersHear) {
    struct Handler : IEventHandler {
        int heard = 0;
        void OnEvent(IBaseEvent&) override { ++heard; }
    } first, second;
    EventChannel channel;
    channel.AddHandler(&first);
    channel.AddHandler(&second);
    // Has to follow AddHandler, which sets the flag to true.
    second.IsEnabled = false;
    IBaseEvent event;
    channel.Broadcast(event);
    EXPECT_EQ(first.heard, 1);
    EXPECT_EQ(second.heard, 0);
}

TEST(Publisher, KeepsTheFirstObserverOfAKey) {
    struct Counter : Observer {
        int told = 0;
        void UpdateObserver() override { ++told; }
    } first, second;
    Publisher<int> publisher;
    EXPECT_TRUE(publisher.AddObserver(1, &first));
    // The key is taken, so the call changes nothing and first stays its observer.
    EXPECT_FALSE(publisher.AddObserver(1, &second));
    publisher.NotifyObserver();
    // Removal by observer takes the key along, so the removal by key below finds nothing and the
    // second notification reaches nobody.
    EXPECT_TRUE(publisher.DeleteObserver(&first));
    EXPECT_FALSE(publisher.DeleteObserver(1));
    publisher.NotifyObserver();
    EXPECT_EQ(first.told, 1);
    EXPECT_EQ(second.told, 0);
}
