/*
 * Tests the way from pushed events to what Input, components and listeners report, the order in
 * which TypingOrder passes on composed text, and the numbers and names of keys. The input tests
 * push events, let a frame pass so that Input takes them in, and then look at the result. Nothing
 * pushed shows before that frame.
 */
#include <gtest/gtest.h>

#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "platform/window/Input.h"
#include "platform/window/SdlKeys.h"
#include "platform/window/TypingOrder.h"

namespace platform {
namespace {

using Kind = InputEvent::Kind;

// Input's state belongs to the whole program, so it is cleared before and after, and no test
// inherits held keys from another.
class InputTest : public testing::Test {
protected:
    InputTest() { Input::Reset(); }
    ~InputTest() override { Input::Reset(); }
    TestWorld world;
};

TEST_F(InputTest, AKeyGoesDownAndUpInOneFrameEach) {
    Input::Push({.kind = Kind::KeyDown, .key = Key::W});
    world.Frame();
    EXPECT_TRUE(Input::WentDown(Key::W) && Input::IsDown(Key::W));
    // Another KeyDown without a KeyUp between: the key stays down but doesn't go down again.
    Input::Push({.kind = Kind::KeyDown, .key = Key::W, .repeated = true});
    world.Frame();
    EXPECT_TRUE(!Input::WentDown(Key::W) && Input::IsDown(Key::W));
    Input::Push({.kind = Kind::KeyUp, .key = Key::W});
    world.Frame();
    EXPECT_TRUE(Input::WentUp(Key::W) && !Input::IsDown(Key::W));
    // Both within a frame still count.
    Input::Push({.kind = Kind::KeyDown, .key = Key::Escape});
    // The key is up again when the frame's events are done, yet both the press and the release are
    // reported.
    Input::Push({.kind = Kind::KeyUp, .key = Key::Escape});
    world.Frame();
    EXPECT_TRUE(Input::WentDown(Key::Escape) && Input::WentUp(Key::Escape));
}

TEST_F(InputTest, LosingTheFocusLetsGoOfHeldKeys) {
    struct Watcher : Component {
        void OnFocus(bool focused) override { heard.push_back(focused); }
        std::vector<bool> heard;
    };
    auto* watcher = Object::Create("watcher")->Add<Watcher>();
    Input::Push({.kind = Kind::KeyDown, .key = Key::W});
    world.Frame();
    // No KeyUp is ever pushed for W here; the loss of focus alone has to release it.
    Input::Push({.kind = Kind::Focus, .on = false});
    world.Frame();
    EXPECT_TRUE(Input::WentUp(Key::W) && !Input::IsDown(Key::W) && !Input::HasFocus());
    Input::Push({.kind = Kind::Focus, .on = true});
    world.Frame();
    // Focus is there from the start, so the loss is the first thing heard.
    EXPECT_EQ(watcher->heard, (std::vector<bool>{false, true}));
}

TEST_F(InputTest, APauseIsToldOnceAndItsEndToo) {
    struct Watcher : Component {
        void OnPause(bool paused) override { heard.push_back(paused); }
        std::vector<bool> heard;
    };
    auto* watcher = Object::Create("watcher")->Add<Watcher>();
    // The first false changes nothing, as nothing is paused, and the second true repeats the
    // first. What is left to tell is true, then false.
    for (bool on : {false, true, true, false}) Input::Push({.kind = Kind::Pause, .on = on});
    world.Frame();
    EXPECT_EQ(watcher->heard, (std::vector<bool>{true, false}));
}

TEST_F(InputTest, PointersMoveByWhatTheyMovedInTheFrame) {
    Input::Push({.kind = Kind::PointerDown, .pointer = 1, .position = {50, 60}});
    // Pushed after pointer 1 and yet listed first, since pointers are sorted by number.
    // MousePosition relies on that.
    Input::Push({.kind = Kind::PointerMove, .pointer = 0, .position = {10, 10}});
    Input::Push({.kind = Kind::PointerMove, .pointer = 1, .position = {55, 60}});
    Input::Push({.kind = Kind::PointerMove, .pointer = 1, .position = {57, 58}});
    world.Frame();
    ASSERT_EQ(Input::Pointers().size(), 2u);
    EXPECT_EQ(Input::MousePosition(), (Vector2{10, 10}));
    // Pointer 1 begins at (50, 60) and ends at (57, 58). Its first event only sets where it starts
    // from.
    EXPECT_EQ(Input::Pointers()[1].delta, (Vector2{7, -2}));
    // The primary button is number 0, which is the lowest bit.
    EXPECT_EQ(Input::Pointers()[1].buttons, 1);
    Input::Push({.kind = Kind::PointerUp, .pointer = 1, .position = {57, 58}});
    // The release by itself clears the button but keeps the pointer; leaving is what removes it.
    Input::Push({.kind = Kind::PointerLeave, .pointer = 1});
    world.Frame();
    EXPECT_EQ(Input::Pointers().size(), 1u);
}

// As a Korean input method and the window library tell it. "~" is what is being composed, "!" a key, "." the next poll.
TEST_F(InputTest, WhatWasComposedComesBeforeTheKeyThatEndedIt) {
    struct Watcher : Entity {
        Watcher() {
            Input::Listen({this, [this](const InputEvent& event) {
                               if (event.kind == Kind::KeyUp) return;
                               // A text gets no mark of its own, so "~가 가 ! " reads: composing,
                               // written, then a key. A bare "~" is a composition that became
                               // empty.
                               heard += event.kind == Kind::Compose ? "~" : event.kind == Kind::KeyDown ? "!" : "";
                               heard += event.text + " ";
                           }});
        }
        std::string heard;
    } watcher;
    // `told` is fed to a TypingOrder, `heard` is what must reach Input. With a blank, the key is
    // told before the text it ended, and the text has to overtake it. Where the key ends nothing,
    // it comes out by itself after some polls, ahead of the later text. After "abandon" the
    // composed 가 never arrives, even if the input method still sends it; after "keep" it arrives
    // once, and the later copy is swallowed.
    struct {
        const char* what;
        std::vector<std::string> told;
        std::string heard;
    } cases[] = {
        {"no input method", {"!", "a", "!", "b"}, "! a ! b "},
        {"the next syllable ends one", {"~ㄱ", "~간", "가", "~나"}, "~ㄱ ~간 가 ~나 "},
        {"a blank ends it", {"~가", "!", "_", "가", "~"}, "~가 가 ! _ ~ "},
        {"likewise, by another input method", {"~가", "!", "_", "~", "가", "~"}, "~가 ~ 가 ! _ ~ "},
        {"Return ends it, and a second key follows", {"~가", "!", "!", "1", "가", "~", "!"}, "~가 가 ! ! 1 ~ ! "},
        {"it is wiped, then the letter before it", {"~ㄱ", "!", "~", ".", ".", "!"}, "~ㄱ ~ ! ! "},
        {"the key ends nothing", {"~ㄱ", "!", ".", ".", ".", ".", ".", ".", "가", "~"}, "~ㄱ ! 가 ~ "},
        {"another field was pressed", {"~가", "abandon", "~", "~나"}, "~가 ~ ~나 "},
        {"likewise, by another input method", {"~가", "abandon", "~", "가", "~", "~나"}, "~가 ~ ~ ~나 "},
        {"another window was", {"~가", "keep", "~", "가", "~나", "나"}, "~가 가 ~ ~나 나 "},
    };
    for (const auto& c : cases) {
        watcher.heard.clear();
        // New for each case, so that nothing held back runs into the next one.
        TypingOrder order;
        for (const std::string& told : c.told) {
            if (told == ".")
                order.EndPoll();
            else if (told == "abandon")
                order.Abandon();
            else if (told == "keep")
                order.Keep();
            else if (told[0] == '~')
                order.Add({.kind = Kind::Compose, .text = told.substr(1)});
            else if (told == "!")
                order.Add({.kind = Kind::KeyDown, .key = Key::Return});
            else
                order.Add({.kind = Kind::Text, .text = told});
        }
        // Delivers what has reached Input's queue to the watcher. Whatever the order still holds
        // back is missing from `heard`.
        world.Frame();
        EXPECT_EQ(watcher.heard, c.heard) << c.what;
    }
}

// The window library's numbers: what the key writes, and where it is.
TEST(Keys, HaveTheNumbersOfStoredBindings) {
    // Bit 30 marks a key that writes no character, with its place in the lower bits: 1 << 30 | 98
    // is place 98, the keypad's 0. The German z keeps its character's number 122 although its
    // place is another letter's elsewhere. The French & and the Hangul letter go by place, giving
    // 49 and 116. A place that nobody lists gives 0.
    struct {
        const char* what;
        int32_t character, place;
        int number;
        const char* name;
    } cases[] = {
        {"t", 't', 23, 116, "T"},
        {"z on a German keyboard", 'z', 28, 122, "Z"},
        {"t while writing Hangul", 0x3145, 23, 116, "T"},
        {"1", '1', 30, 49, "Alpha1"},
        {"1 on a French keyboard", '&', 30, 49, "Alpha1"},
        {"0", '0', 39, 48, "Alpha0"},
        {"back quote", '`', 53, 96, "BackQuote"},
        {"tab", '\t', 43, 9, "Tab"},
        {"space", ' ', 44, 32, "Space"},
        {"escape", 27, 41, 27, "Escape"},
        {"keypad 0", 1 << 30 | 98, 98, 256, "Keypad0"},
        {"keypad 5", 1 << 30 | 93, 93, 261, "Keypad5"},
        {"left arrow", 1 << 30 | 80, 80, 276, "LeftArrow"},
        {"F1", 1 << 30 | 58, 58, 282, "F1"},
        {"F15", 1 << 30 | 106, 106, 296, "F15"},
        {"a multimedia key", 1 << 30 | 127, 127, 0, "None"},
    };
    for (const auto& c : cases) {
        Key key = KeyOf(c.character, c.place);
        EXPECT_EQ(int(key), c.number) << c.what;
        // The names are checked along with the numbers, so that a renamed key fails here too.
        EXPECT_EQ(NameOf(key), c.name) << c.what;
    }
    // A number without a key has an empty name.
    EXPECT_EQ(NameOf(Key(70)), "");
}

}  // namespace
}  // namespace platform
