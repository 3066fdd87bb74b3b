/*
 * Plays short timelines in a test world and compares what their clips have told. The kind
 * registered here, say, writes its word when it acts and the same word with a minus when it ends,
 * so one string shows both what happened and in which order.
 */
#include "platform/timeline/TimelinePlayer.h"

#include <gtest/gtest.h>

#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

namespace {

std::string told;

struct Say final : TimelineClip {
    explicit Say(std::string word) : word(std::move(word)) {}
    End Act(Object&) const override {
        told += word + " ";
        // The end refers to the clip itself, so the clip has to live until its end was called.
        return [this] { told += "-" + word + " "; };
    }
    std::string word;
};
TimelineClip::Kind say{"say", [](std::istream& words) -> std::unique_ptr<TimelineClip> {
                           std::string word;
                           if (!(words >> word)) throw std::runtime_error("say what?");
                           return std::make_unique<Say>(word);
                       }};

struct TimelineTest : testing::Test {
    // The string is shared by the tests, so each begins with an empty one.
    TimelineTest() { told.clear(); }
    TestWorld world;
    TimelinePlayer& player = *Object::Create("model")->Add<TimelinePlayer>();
};

}  // namespace

TEST_F(TimelineTest, ClipsActAtTheirMomentAndEndAtTheirs) {
    // At 0.5 the clips are visited in the order of their lines: b acts, a ends, and c acts
    // although its 0.31 is past. At 0.9 b ends, and with it the timeline of 0.7.
    player.Play(Timeline::Read("0.2 0.7 say b\n0 0.1 say a\n0.3 0.31 say c"));
    world.Frame(0.1);
    EXPECT_EQ(told, "a ");
    world.Frame(0.5);  // a long frame skips none
    EXPECT_EQ(told, "a b -a c ");
    world.Frame(0.1);
    EXPECT_EQ(told, "a b -a c -c ");
    world.Frame(0.3);
    EXPECT_EQ(told, "a b -a c -c -b ");
    EXPECT_FALSE(player.Playing());
}

TEST_F(TimelineTest, WhatWasStartedEndsWithTheModelOrTheNextOne) {
    player.Play(Timeline::Read("0 9 say swing"));
    world.Frame(0.1);
    player.Play(Timeline::Read("0 9 say cast"));
    world.Frame(0.1);
    player.Owner()->SetActive(false);
    EXPECT_EQ(told, "swing -swing cast -cast ");
}

TEST_F(TimelineTest, PlaysOneGroupInLoopsAndSomeClipsEachFrame) {
    player.Play(Timeline::Read("0 0.1 say all\ngroup Bow\n0 0.1 say bow\ngroup Axe\n0 0.25 always say axe"),
                {.loops = true, .groups = {"Axe"}});
    // The frames stand at 0, 0.1, 0.2, 0.3 and, after the turn, 0.15. An axe acts in three frames
    // and so has three ends to call at 0.3.
    for (int i = 0; i < 5; ++i) world.Frame(0.1);
    EXPECT_EQ(told, "all axe axe -all axe -axe -axe -axe all axe ");
}

TEST(Timeline, NamesTheLineThatIsWrong) {
    // In turn: a missing second moment, an end before its beginning, an unknown kind, and a kind
    // that misses its own word.
    for (const char* text : {"0 say a", "0.5 0.2 say a", "0 1 sing a", "0 1 say"}) {
        try {
            Timeline::Read(std::string("0 1 say a\n") + text);
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(text), std::string::npos);
        }
    }
}
