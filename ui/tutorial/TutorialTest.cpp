/*
 * Drives the tutorial through its ports, as the game does, and checks what the player can still
 * press and which step is on. The fixture sets up a screen, two groups of tutorial texts and three
 * buttons, then each test starts one of the two scripts below. Nothing moves by itself: a step
 * gives way to the next only when the test plays frames of its world, so every input is followed
 * by a Play or a Frame before the result is asked for.
 */
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/requests/Ports.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Button.h"
#include "platform/ui/Hand.h"
#include "platform/ui/ScrollArea.h"
#include "platform/ui/Theme.h"
#include "platform/window/Input.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"
#include "ui/tutorial/TutorialMgr.h"
#include "ui/tutorial/TutorialPanel.h"

using enum eTutorialReadyEventType;

namespace {

// One step for each of four ways to end: a press on the craft button, a tap anywhere, the item
// that the script chose, and a message by name. Only the first two show a text, rows 0 and 1 of
// the group.
constexpr TutorialStep kSteps[] = {
    {0, ButtonClk, "Test_Btn_Craft", "test_craft"},
    {1, EmptyClk, "", "test_note", TextSide::Right},
    {-1, SelectItem, "", "test_note"},
    {-1, CustomEventMsg, "Test_Done", "test_craft"},
};
// The 2 must match the two rows that the fixture gives group 999100, or the script won't begin.
const TutorialScript script{999'100, 2, kSteps, [](TutorialRun& run) {
                                // The SelectItem step waits for this number, so the test offers 41
                                // first and sees that it changes nothing.
                                run.item = 42;
                                return true;
                            }};
// The second step would take 1000 seconds by itself, far more than the test plays, so only a limit
// from outside can end it there.
constexpr TutorialStep kTalk[] = {
    {-1, CustomEventMsg, "Test_Gone", ""},
    {-1, CustomEventUpdate, "", "", {}, [](TutorialRun&) -> platform::Routine { co_await platform::Seconds(1000); }},
};
// The one row of this group is shown by no step. It carries the 6 that the stage test asks for as
// the person to talk to.
const TutorialScript talk{999'200, 1, kTalk, [](TutorialRun& run) {
                              run.SetSelectPossibleNPCTid();
                              return true;
                          }};

struct Tutorial : testing::Test {
    // Theme, main screen and panels are set before the tables and the marks. The widgets already
    // exist by then, as members are built before this body runs.
    Tutorial() {
        ui::Theme::Use(&ui::BrassTheme());
        ui::Screen::Main(&screen);
        screen.SetWindow(1280, 720);
        UIMgr::Init();
        tables.Set(
            "Quest_Tutorial",
            R"([{"TID": 1, "Group": 999100, "TutorialDes": "Craft"}, {"TID": 2, "Group": 999100, "TutorialDes": "Note"},
                                         {"TID": 3, "Group": 999200, "ActionType": 3, "FunctionValue1": "6", "TutorialDes": "0"}])");
        tables.Set(
            "Locale",
            R"([{"TID": "Craft", "Text": "Press here to make things."}, {"TID": "Note", "Text": "Read this."}])");
        craft.Place({200, 100, 120, 40});
        other.Place({500, 100, 120, 40});
        note.Place({200, 400, 300, 80});
        // The button id is what ends a ButtonClk step, the tag is how a step finds the widget to
        // point at. The note gets a tag only, and the other button gets neither, so it shows what
        // the cover does to the rest of the screen.
        ui::MarkForTutorial(craft, {.button = "Test_Btn_Craft", .tag = "test_craft"});
        ui::MarkForTutorial(note, {.tag = "test_note"});
        craft.OnClick([this] { ++crafted; });
        // It counts into the same number as the craft button, so a press that got through to the
        // note would show up in the checks for 1.
        note.OnClick([this] { ++crafted; });
    }
    // The main screen and the theme are let go here, before the members that they point to or use
    // are destroyed.
    ~Tutorial() override {
        ui::Screen::Main(nullptr);
        ui::Theme::Use(nullptr);
    }

    platform::TestBind<bool()> stage{ports::IsInGameActive, [] { return true; }};
    // -1 stands for no tutorial, since the events count from 0 and EmptyClk would otherwise look
    // the same.
    int Step() {
        return ports::IsTutorialActive() ? int(TutorialMgr::instance()->GetCurrentTutorialReadyEventType()) : -1;
    }

    ui::Screen screen;
    platform::TestWorld world;
    gamedata::TestTables tables;
    ui::Button craft{&screen, "craftBtn"}, other{&screen, "otherBtn"}, note{&screen, "noteBtn"};
    int crafted = 0;
};

}  // namespace

TEST_F(Tutorial, LeadsFromOneWidgetToTheNext) {
    ports::StartTutorial(999'100);
    world.Frame();
    ui::test::SavePicture(screen, "Tutorial");
    EXPECT_NE(ui::test::CoverOf(other), "") << "only what it points at can be reached";
    // The button moves while the step points at it, so the opening in the cover has to follow
    // before the press can land.
    craft.Place({240, 300, 120, 40});
    world.Frame();
    ui::test::Press(craft);
    EXPECT_EQ(crafted, 1);
    EXPECT_THROW(ui::test::Press(craft), ui::test::Missed) << "nothing until the next step shows";
    world.Play(0.1);
    ASSERT_EQ(Step(), int(EmptyClk));
    ui::test::SavePicture(screen, "TutorialNote");
    EXPECT_NE(ui::test::CoverOf(note), "") << "a tap is enough, and presses nothing";
    // The corner lies outside all three buttons: the tap ends the step by being a tap, not by what
    // it hits.
    screen.PointerDown(0, {5, 5});
    screen.PointerUp(0, {5, 5});
    world.Play(0.1);
    ASSERT_EQ(Step(), int(SelectItem));
    ui::PickedForTutorial(41);
    world.Play(0.1);
    ASSERT_EQ(Step(), int(SelectItem));
    ui::PickedForTutorial(42);
    world.Play(0.1);
    ports::CallTutorialInputData(ports::kTutorialMessage, std::string_view("test_done"));
    world.Play(0.1);
    ASSERT_EQ(Step(), int(CustomEventMsg)) << "names keep their letters";
    ports::CallTutorialInputData(ports::kTutorialMessage, std::string_view("Test_Done"));
    world.Play(0.1);
    EXPECT_FALSE(ports::IsTutorialActive());
    EXPECT_EQ(ui::test::CoverOf(other), "");
    EXPECT_EQ(crafted, 1);
}

TEST_F(Tutorial, EndsWhenWhatItPointsAtDoesNotCome) {
    craft.SetActive(false);
    ports::StartTutorial(999'100);
    // The wait for a missing widget must last longer than 9 seconds and be over by 11.
    world.Play(9);
    EXPECT_TRUE(ports::IsTutorialActive());
    world.Play(2);
    EXPECT_FALSE(ports::IsTutorialActive());
    craft.SetActive(true);
    world.Frame();
    EXPECT_EQ(ui::test::CoverOf(craft), "");
}

// The button lies 600 down in a view that is 200 high, so it can't be pressed until the tutorial
// has scrolled to it. It takes over the id and tag of the craft button, which is switched off so
// that the step finds this one.
TEST_F(Tutorial, ScrollsToWhatItPointsAt) {
    ui::ScrollArea list(&screen, "list");
    list.Place({200, 100, 200, 200});
    list.content.SetSizeDelta({0, 800});
    ui::Button low{&list.content, "low"};
    low.Place({0, 600, 200, 40});
    craft.SetActive(false);
    ui::MarkForTutorial(low, {.button = "Test_Btn_Craft", .tag = "test_craft"});
    world.Frame();
    ASSERT_NE(ui::test::CoverOf(low), "");
    ports::StartTutorial(999'100);
    world.Play(0.1);
    ui::test::Press(low);
}

TEST_F(Tutorial, EndsWhenItIsPressedAgainAndAgainInVain) {
    craft.SetInteractable(false);
    ports::StartTutorial(999'100);
    world.Frame();
    const auto press = [&](ui::Vector2 at) {
        platform::Input::Push({.kind = platform::InputEvent::Kind::PointerUp, .position = at});
        world.Frame();
    };
    // Nine presses beside the button don't count. On the button itself four are borne and the
    // fifth ends the tutorial; if both kinds counted, 9 + 4 would have ended it before the check.
    for (int i = 0; i < 9; ++i) press({5, 5});
    for (int i = 0; i < 4; ++i) press(craft.ToCanvas({60, 20}));
    EXPECT_TRUE(ports::IsTutorialActive());
    press(craft.ToCanvas({60, 20}));
    EXPECT_FALSE(ports::IsTutorialActive());
}

TEST_F(Tutorial, GoesOnInAnotherStageOnlyToTalkToSomebody) {
    ports::StartTutorial(999'100);
    TutorialMgr::instance()->OnStageLoaded();
    EXPECT_FALSE(ports::IsTutorialActive());

    ports::StartTutorial(999'200);
    auto* manager = TutorialMgr::instance();
    EXPECT_TRUE(manager->isContainsNPCTalkTutorial(6));
    manager->OnStageLoaded();
    world.Play(0.1);
    EXPECT_EQ(Step(), int(CustomEventMsg)) << "another stage is no answer";
    ports::CallTutorialInputData(ports::kTutorialMessage, std::string_view("Test_Gone"));
    // The same limits as for a missing widget: still there after 9 seconds, gone after 11, though
    // the step's own routine has hardly begun.
    world.Play(9);
    EXPECT_EQ(Step(), int(CustomEventUpdate));
    world.Play(2);
    EXPECT_FALSE(ports::IsTutorialActive()) << "nobody sits in the dark";
}
