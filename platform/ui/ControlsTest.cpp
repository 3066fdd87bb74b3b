/*
 * Drives the controls through a whole screen, mostly with pointer and keyboard events as a player
 * would cause them, and checks what was heard, where things stand and what is drawn. Controls
 * gives each test a fresh screen with one panel and records the sounds; Lists adds a list of 1000
 * rows that counts its fills. The tests rely on sizes given in Place and on Step to let time pass,
 * so the expected numbers can be worked out by hand.
 */
#include <gtest/gtest.h>

#include "platform/base/TestBind.h"
#include "platform/draw/DrawList.h"
#include "platform/ui/Hand.h"
#include "platform/ui/List.h"
#include "platform/ui/Picture.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Theme.h"

namespace ui {
namespace {

using test::Press;

// Outside the fixture, because the function that answers PlaySound captures nothing. It outlives
// each test and so has to be cleared for the next.
std::vector<uint32_t> sounds;

struct Controls : testing::Test, platform::TestBinds {
    Controls() {
        Screen::Main(&screen);
        sounds.clear();
        Answer(PlaySound, [](uint32_t sound) { sounds.push_back(sound); });
    }
    Screen screen;
    // Declared after the screen, so it is destroyed before its parent.
    Group panel{&screen, "Panel"};
};

TEST_F(Controls, AButtonSoundsThenActs) {
    Button ok{panel, "okBtn", "Take"};
    ok.Place({100, 100, 120, 40});
    int clicks = 0;
    // Adds the number of sounds so far: 1 shows that the sound came before the action, 0 would
    // show the reverse.
    ok.OnClick(40003, [&] { clicks += int(sounds.size()); });
    Press(ok);
    EXPECT_EQ(clicks, 1);
    ok.AddClick([&] { clicks += 10; });
    Press(ok);
    // The second press adds 2 for the sounds and 10 for the added listener: 1 + 2 + 10 = 13.
    EXPECT_EQ(clicks, 13);
    // A listener that puts another in its own place, as every refresh of a list's row does.
    ok.OnClick([&] { ok.OnClick([&] { clicks = -1; }); });
    // The first press runs the outer listener, which is replaced while it runs; the second runs
    // its replacement.
    Press(ok);
    Press(ok);
    EXPECT_EQ(clicks, -1);
    auto gone = std::make_unique<Button>(&panel, "gone");
    gone->Place({300, 100, 100, 40});
    // The button dies inside its own click, so nothing on the way back may touch it.
    gone->OnClick([&] { gone.reset(); });
    Press(*gone);
    EXPECT_FALSE(gone);
}

TEST_F(Controls, HoverFollowsWhatComesUnderAPointerThatIsThere) {
    Button under{panel, "under"}, over{panel, "over"};
    // Both lie in the same place, and the later child is on top.
    for (Button* button : {&under, &over}) button->Place({100, 100, 100, 40});
    test::Hover(over);
    EXPECT_TRUE(over.State().hover && !under.State().hover);
    over.SetActive(false);
    // No pointer event is sent here. The step alone has to notice that something else now lies
    // under the pointer.
    screen.Step(0.02);
    EXPECT_TRUE(under.State().hover);
    screen.PointerLeave(0);
    // The small move gives the screen a reason to look again; with no pointer there, it must not
    // bring the hover back.
    under.SetPosition(under.Position() + Vector2{1, 0});
    screen.Step(0.02);
    EXPECT_FALSE(under.State().hover) << "the mouse left the window";

    auto next = std::make_unique<Button>(panel, "next");
    next->Place({300, 100, 100, 40});
    // Leave is told before Enter, and here it destroys the very button that would be entered next.
    under.Listen(PointerAct::Leave, [&](const PointerEvent&) { next.reset(); });
    test::Hover(under);
    test::Hover(*next);
    EXPECT_FALSE(next) << "what is left may take away what is reached";
}

TEST_F(Controls, ADeadButtonStillCoversAndAMissNamesWhatCovers) {
    int world = 0, clicks = 0;
    screen.world.Listen(PointerAct::Click, [&](const PointerEvent&) { ++world; });
    Button under{panel, "under"}, over{panel, "over"};
    under.Place({100, 100, 100, 40});
    under.OnClick([&] { ++clicks; });
    over.Place({90, 90, 120, 60});
    over.SetInteractable(false);
    // The message names the one that covers first, then the target with its place and size.
    EXPECT_EQ(test::CoverOf(under), "Panel > over covers Panel > under at 100, 100 (100 x 40)");
    EXPECT_THROW(Press(under), test::Missed);
    // The press lands on the button that is off: neither the one beneath nor the world may get it.
    Press(over);
    EXPECT_EQ(clicks + world, 0);

    over.SetActive(false);
    Press(under);
    EXPECT_EQ(clicks, 1);
    panel.SetActive(false);
    EXPECT_EQ(test::CoverOf(under), "Panel > under doesn't show: Panel is hidden");
    // Pointer positions count y from the bottom, Place from the top, so this is the spot where the
    // hidden button was. With the whole panel hidden the click goes through to the world.
    screen.PointerDown(0, {150, 600});
    screen.PointerUp(0, {150, 600});
    EXPECT_EQ(world, 1);
}

TEST_F(Controls, TwoFingersDoTwoThings) {
    Group stick{&panel, "stick"};
    stick.Place({0, 500, 200, 200});
    Vector2 moved;
    std::string heard;
    stick.Listen(PointerAct::Drag, [&](const PointerEvent& event) { moved += event.delta; });
    stick.Listen(PointerAct::Up, [&](const PointerEvent& event) { heard += "up"; });
    Button attack{panel, "attack"};
    attack.Place({1000, 500, 100, 100});
    attack.OnClick([&] { heard += "hit"; });

    screen.PointerDown(1, {100, 100});
    screen.PointerMove(1, {130, 140});
    // The second finger presses while the first still drags; each must keep its own target.
    screen.PointerDown(2, {1050, 170});
    screen.PointerMove(1, {500, 140});  // it keeps what it dragged
    screen.PointerUp(2, {1050, 170});
    // The two moves add up: (30, 40) and (370, 0). The second went far outside the stick.
    EXPECT_EQ(moved, (Vector2{400, 40}));
    EXPECT_EQ(heard, "hit");
    screen.PointerDown(2, {1050, 170});
    // Both fingers are lifted at once. The stick hears its Up, but the held attack button must not
    // count as clicked.
    screen.PointerCancel();
    EXPECT_EQ(heard, "hitup") << "losing the window presses nothing";
    // This finger was already let go by the cancel, so its late Up reaches nobody.
    screen.PointerUp(1, {500, 140});
    EXPECT_EQ(heard, "hitup");
}

TEST_F(Controls, AHoleShowsAndReachesWhatLiesUnderIt) {
    Button target{panel, "target"}, other{panel, "other"};
    target.Place({100, 100, 100, 40});
    other.Place({300, 100, 100, 40});
    Picture dim{panel, "dim"};
    dim.SetCatchesPointer(true);
    Picture shape{dim, "shape"};
    // Ten wider than the target on each side, so the target lies wholly within the hole and the
    // other button wholly outside.
    shape.Place({90, 90, 120, 60});
    EXPECT_NE(test::CoverOf(target), "");
    dim.SetHole(&shape);
    EXPECT_EQ(test::CoverOf(target), "");
    EXPECT_EQ(test::CoverOf(other), "Panel > dim covers Panel > other at 300, 100 (100 x 40)");
    // The hole lets through what lies under dim, but its shape is a node too and covers the target
    // once it catches the pointer itself.
    shape.SetCatchesPointer(true);
    EXPECT_EQ(test::CoverOf(target), "Panel > dim > shape covers Panel > target at 100, 100 (100 x 40)");
}

TEST_F(Controls, WhatIsCutOffIsNeitherSeenNorPressed) {
    Group box{panel, "box"};
    box.Place({100, 100, 100, 100});
    Button inside{box, "inside"}, outside{box, "outside"};
    inside.Place({20, 20, 40, 40});
    outside.Place({300, 20, 40, 40});
    auto reach = [&](const Button& button) { return test::CoverOf(button).empty(); };
    auto commands = [&] { return screen.Draw().commands.size(); };
    // The box ends at 100, so the child at 300 is wholly outside it. The Outside mask turns the
    // result round, and clipping must agree with the Inside mask.
    box.SetMask(Node::Mask::Inside);
    EXPECT_TRUE(reach(inside) && !reach(outside));
    box.SetMask(Node::Mask::Outside);
    EXPECT_TRUE(!reach(inside) && reach(outside));
    box.SetMask(Node::Mask::None);
    box.SetClips(true);
    EXPECT_TRUE(reach(inside) && !reach(outside));
    EXPECT_EQ(commands(), 1u);
    // A mirrored box is still upright, so it needs no more commands than before.
    box.SetScale({-1, 1});
    EXPECT_EQ(commands(), 1u) << "mirrored";
    box.SetRotation(30);
    EXPECT_EQ(commands(), 3u) << "a turned one is cut by the stencil";
    EXPECT_TRUE(reach(inside) && !reach(outside));
}

TEST_F(Controls, TogglesOfAGroupTakeTurns) {
    Many<Toggle, 3> tabs{&panel, "tabs"};
    // Destroyed before the toggles, whose pointers to it are cleared by its destructor.
    ToggleGroup group;
    std::string heard;
    for (int i = 0; i < 3; ++i) {
        tabs[i].Place({float(i) * 100, 0, 90, 40});
        tabs[i].OnChange(40018, [&heard, i](bool on) { heard += (on ? "+" : "-") + std::to_string(i); });
        group.Add(tabs[i]);
    }
    tabs[0].SetOnSilent(true);
    EXPECT_EQ(heard, "");
    Press(tabs[2]);
    // The one that goes off reports first, so a listener doesn't see two on when the new one
    // speaks.
    EXPECT_EQ(heard, "-0+2");
    Press(tabs[2]);  // one stays on
    EXPECT_EQ(group.On(), &tabs[2]);
    EXPECT_EQ(heard, "-0+2");
    group.AllowNone(true);
    Press(tabs[2]);
    EXPECT_EQ(group.On(), nullptr);
    // Three presses, three sounds: the refused one sounds as well, and the silent change made
    // none.
    EXPECT_EQ(sounds.size(), 3u);
}

TEST_F(Controls, ASliderFollowsThePointerInItsSteps) {
    Slider slider{panel, "slider"};
    slider.Place({100, 100, 200, 20});
    slider.SetRange(0, 10, true);
    int changes = 0;
    slider.OnChange([&](float) { ++changes; });
    // 61 of 200 is nearest to step 3 of 10.
    Press(slider, {61, 10});
    EXPECT_EQ(slider.Value(), 3);
    // Far beyond the end, and off the slider sideways: the value stops at 10 and the drag goes on.
    test::Drag(slider, {500, 80});
    EXPECT_EQ(slider.Value(), 10);
    slider.SetInteractable(false);
    Press(slider);
    EXPECT_EQ(slider.Value(), 10);
    slider.SetValueSilent(4.4f);
    // 4.4 is rounded to the step 4 when set by code too, which is a share of 0.4.
    EXPECT_EQ(slider.Share(), 0.4f);
    // One change to reach 3 and at most seven from there to 10. Moves within a step must not
    // report.
    EXPECT_LE(changes, 8);
}

TEST_F(Controls, AFieldTakesWhatItMay) {
    InputField field{panel, "name", "Your name"};
    field.Place({100, 100, 200, 36});
    std::string heard;
    field.OnChange([&] { heard += "c"; });
    field.OnEnd([&] { heard += "e"; });
    field.OnSubmit([&] { heard += "s"; });
    field.SetLimit(4);
    test::Type(field, "한글ABC");
    // The limit counts letters, not bytes: two syllables and two Latin letters make four.
    EXPECT_EQ(field.Value(), "한글AB");
    field.Press(EditKey::Backspace);
    field.Press(EditKey::Home);
    field.Press(EditKey::Delete);
    EXPECT_EQ(field.Value(), "글A");
    // What the input method is still making is not part of the value until it is typed.
    field.Compose("ㅎ");
    EXPECT_EQ(field.Value(), "글A");
    EXPECT_TRUE(field.Press(EditKey::Backspace)) << "the input method's own";
    EXPECT_EQ(field.Value(), "글A");
    // The finished syllable goes in where the caret stood, at the start, and the caret ends up
    // behind it.
    field.Type("하");
    EXPECT_EQ(field.Value(), "하글A");
    // With true the key selects as it moves.
    field.Press(EditKey::Right, true);
    EXPECT_EQ(field.Selected(), "글");
    field.Press(EditKey::Enter);
    EXPECT_FALSE(field.IsFocused());
    // Four changes: the typing as a whole, Backspace, Delete and the finished syllable. Moving the
    // caret, composing and the Backspace kept by the input method add none; submit comes before
    // end.
    EXPECT_EQ(heard, "ccccse");

    // The last syllable is still being made when the player presses something else.
    test::Type(field, "가나다");
    // Selects the first syllable, so that composing has something to replace.
    field.Press(EditKey::Home);
    field.Press(EditKey::Right, true);
    field.Compose("라");
    EXPECT_EQ(field.Value(), "나다") << "it takes the place of what was selected";
    field.OnEnd([&] { heard = field.Value(); });
    // A press elsewhere ends the field. The syllable in the making has to be taken in before OnEnd
    // runs, or the listener would read a value without it.
    screen.PointerDown(0, {900, 10});
    screen.PointerUp(0, {900, 10});
    EXPECT_EQ(heard, "라나다");

    field.SetAccepts(InputField::Accepts::Digits);
    // The comma and the blank are dropped one by one, and the digits around them stay.
    test::Type(field, "1,2 3");
    EXPECT_EQ(field.Value(), "123");
    panel.SetActive(false);
    screen.Step(0.02);
    EXPECT_EQ(screen.Focused(), nullptr) << "a hidden field lets go of the keyboard";
}

TEST_F(Controls, AFieldShowsItsBeginningUntilSomebodyWrites) {
    InputField field{panel, "notice"};
    field.SetLines(true);
    field.Place({100, 100, 200, 60});
    field.SetSilent("1\n2\n3\n4\n5\n6\n7");
    // The caret stands at the end of the text, so seeing its upper edge within the field means
    // that the end shows.
    const auto showsEnd = [&] { return field.CaretBounds().y < field.Bounds().y + field.Bounds().height; };
    EXPECT_FALSE(showsEnd());
    test::Wheel(field, -20);
    EXPECT_TRUE(showsEnd()) << "the rest can be read";
    field.SetSilent(field.Value() + "\n8");
    EXPECT_FALSE(showsEnd()) << "another text begins at its beginning";
    field.Focus();
    // Focus has to bring the caret into view, and losing it returns to the beginning.
    EXPECT_TRUE(showsEnd());
    field.Unfocus();
    EXPECT_FALSE(showsEnd());
}

// ---- scrolling

struct Row : View {
    Text title{this, "title"};
    Button take{this, "take"};
    Row() {
        SetLayout({.flow = Flow::Row, .spacing = 8});
        // In a row 400 wide the button takes 80 and the gap 8, which leaves 312 to the title.
        title.SetWish({.height = 40, .grow = 1});
        take.SetWish({.width = 80, .height = 40});
    }
};

struct Lists : Controls {
    Lists() {
        // A view 400 high and rows of 40: ten show at a time.
        list.Place({0, 0, 400, 400});
        list.Fill(1000, [this](int index, Row& row) {
            ++fills;
            row.title.Set(std::to_string(index));
            row.take.OnClick([this, index] { taken = index; });
        });
    }
    List<Row> list{panel, "list"};
    int fills = 0, taken = -1;
};

TEST_F(Lists, MakeOnlyTheRowsThatShow) {
    ASSERT_TRUE(list.At(0));
    EXPECT_EQ(list.Rows().size(), 10u);
    EXPECT_EQ(fills, 11) << "one to measure";
    // 1000 rows of 40, though hardly any of them exist.
    EXPECT_EQ(list.content.Size().y, 40000);
    list.ScrollTo(500);
    EXPECT_EQ(list.FirstVisible(), 500);
    EXPECT_EQ(list.At(500)->title.Value(), "500");
    EXPECT_EQ(list.At(500)->Bounds(), (Rect{0, 0, 400, 40}));
    EXPECT_EQ(list.At(0), nullptr);
    EXPECT_EQ(list.content.Children().size(), 10u) << "the same rows, filled again";
    list.ScrollTo(999);
    // Row 999 can't stand at the top, as nothing follows it: the last ten begin at 990.
    EXPECT_EQ(list.FirstVisible(), 990) << "the end stays at the view's end";

    int before = fills;
    list.SetOffset({0, 1000});
    // At 1000 the rows 25 to 34 show, at 1010 row 35 as well. Eleven fills mean that rows which
    // stay in view are not filled again.
    list.SetOffset({0, 1010});
    list.Size();
    EXPECT_EQ(fills, before + 11);
    list.Refresh(26);
    EXPECT_EQ(fills, before + 12);
    // Row 3 is out of view, so there is nothing to fill.
    list.Refresh(3);
    EXPECT_EQ(fills, before + 12);
    list.Clear();
    EXPECT_EQ(list.FirstVisible(), -1);
    EXPECT_TRUE(list.Rows().empty());
}

TEST_F(Lists, AreFilledAgainUnderThePlayersFinger) {
    // One row near the start and one that is reached by scrolling.
    for (int row : {3, 17}) {
        list.ScrollTo(row - 2);
        test::Hold(list.At(row)->take);
        // The refill comes between press and release. The held row must stay with its index, or
        // the release would find a different button and no click would follow.
        list.Fill(900, [this](int index, Row& row) { row.take.OnClick([this, index] { taken = index; }); });
        screen.Step(0.02);
        test::Release();
        EXPECT_EQ(taken, row);
    }
}

TEST_F(Lists, ADragThatBeganOnAButtonScrollsAndDoesNotPress) {
    Press(list.At(3)->take);
    EXPECT_EQ(taken, 3);
    // Begins on a button and moves 100 upwards: the list takes the drag over and the button must
    // not click.
    test::Drag(list.At(5)->take, {0, 100});
    EXPECT_EQ(taken, 3);
    EXPECT_NEAR(list.Offset().y, 100, 0.01);
    list.SetLocked(true);
    test::Drag(list.At(5)->take, {0, 100});
    EXPECT_NEAR(list.Offset().y, 100, 0.01);
    list.SetLocked(false);
    list.SetOffset({0, 0});
    test::Wheel(list, -2);
    // Two notches of the wheel, 60 each.
    EXPECT_EQ(list.Offset().y, 120);

    // The clock stands still here, so any drag is a flick.
    EXPECT_EQ(list.Velocity().y, 0);
    test::Drag(list.At(5)->title, {0, 100});
    EXPECT_EQ(list.Velocity().y, 500);

    // Pulled beyond its start it follows less, and comes back when it is let go.
    list.SetOffset({0, 0});
    test::Hold(*list.At(1));
    screen.PointerMove(0, {100, 340});
    // 200 down from the last position. The offset goes negative, but by less than the finger
    // moved.
    screen.PointerMove(0, {100, 140});
    EXPECT_LT(list.Offset().y, -50);
    EXPECT_GT(list.Offset().y, -200);
    screen.PointerUp(0, {100, 140});
    // 60 steps of 0.02 are 1.2 seconds, within which it must be back at exactly 0.
    for (int i = 0; i < 60; ++i) screen.Step(0.02);
    EXPECT_EQ(list.Offset().y, 0);
}

TEST_F(Lists, RowsOfTheirOwnLengthKeepTheViewStill) {
    list.SetVarying(true);
    list.Fill(1000, [](int index, Row& row) { row.title.SetWish({.height = float(20 + index % 3 * 20), .grow = 1}); });
    EXPECT_EQ(list.At(0)->Size().y, 40);  // its button is that high
    EXPECT_EQ(list.At(2)->Size().y, 60);
    // The rows passed over were not measured, so their lengths are a guess.
    list.ScrollTo(500);
    EXPECT_EQ(list.FirstVisible(), 500);
    EXPECT_NEAR(list.At(500)->Bounds().y, 0, 0.01);
    float y = list.At(501)->Bounds().y;
    list.SetOffset(list.Offset() - Vector2{0, 30});  // rows come in above that are longer than thought
    // It moves by the 30 scrolled and no more; the difference between guessed and true lengths
    // goes into the offset instead of pushing the rows.
    EXPECT_NEAR(list.At(501)->Bounds().y, y + 30, 0.01);
}

TEST_F(Lists, PreferTheRoomOfAllTheirRows) {
    Group column{panel, "column"};
    column.Place({500, 0, 300, 600});
    column.SetLayout({.flow = Flow::Column});
    Text below{column, "below"};
    list.SetParent(&column, 0);
    list.Fill(3, [](int, Row&) {});
    // The list has no fixed size in the column, so the text after it shows how high it wants to
    // be: three rows of 40.
    EXPECT_EQ(below.InParent().y, 120);
    list.SetColumns(2);
    // Three rows in two columns make two lines.
    EXPECT_EQ(below.InParent().y, 80);
    list.Fill(1, [](int, Row&) {});
    EXPECT_EQ(below.InParent().y, 40);
}

TEST_F(Lists, OneFromItsEndStaysThereUntilThePlayerLeaves) {
    list.SetFromEnd(true);
    list.SetVarying(true);
    int lines = 200;
    auto fill = [&] {
        list.Fill(lines, [](int index, Row& row) {
            row.title.Set(std::to_string(index));
            row.title.SetWish({.height = float(20 + index % 4 * 30), .grow = 1});
        });
    };
    // The last row's lower edge meets the view's, give or take rounding.
    auto isLast = [&](int index) { return list.At(index) && std::abs(list.At(index)->Bounds().Bottom() - 400) < 0.1; };
    fill();
    EXPECT_TRUE(isLast(199));
    // One past the last that shows.
    EXPECT_EQ(list.EndVisible(), 200);
    lines = 203;
    fill();
    EXPECT_TRUE(isLast(202));
    // A smaller view keeps the end in sight, not the beginning.
    list.Place({0, 0, 400, 250});
    EXPECT_EQ(list.At(202)->Bounds().Bottom(), 250);
    list.Place({0, 0, 400, 400});

    test::Drag(*list.At(200), {0, -320});
    // Stops the flick, so that later movement can only come from the refill.
    list.StopMovement();
    int first = list.FirstVisible();
    float y = list.At(first)->Bounds().y;
    // Makes sure the list really left its end; otherwise it would follow the new lines.
    ASSERT_LT(first, 198);
    lines = 210;
    fill();
    EXPECT_EQ(list.FirstVisible(), first) << "what is being read doesn't move";
    EXPECT_NEAR(list.At(first)->Bounds().y, y, 0.1);
    list.ScrollToStart();
    // For a list that runs from its end, the start is the newest line.
    EXPECT_TRUE(isLast(209));
}

TEST_F(Lists, StandStillWhileATutorialPointsAtTheirRows) {
    // Static, so that the function below can read it without a capture; set apart from its
    // declaration so that a repeated run starts the same.
    static bool holds;
    holds = true;
    platform::TestBind before{HoldsLists, [] { return holds; }};
    test::Drag(list.At(5)->take, {0, 100});
    test::Wheel(list, -2);
    EXPECT_EQ(list.Offset().y, 0);
    // Held lists don't scroll, but their buttons still work.
    Press(list.At(5)->take);
    EXPECT_EQ(taken, 5);
    holds = false;
    test::Wheel(list, -2);
    EXPECT_EQ(list.Offset().y, 120);
}

TEST_F(Lists, GridsPlaceTheirCells) {
    list.SetColumns(0);
    list.SetCell({90, 90});
    list.SetSpacing(10);
    // With 0 columns as many as fit are used: (400 + 10) / (90 + 10) gives 4. Index 5 is then the
    // second cell of the second line.
    EXPECT_EQ(list.At(5)->Bounds(), (Rect{100, 100, 90, 90}));
    EXPECT_EQ(list.Columns(), 4);
    list.SetSharing(true);
    // Shared out, the cells are (400 - 30) / 4 = 92.5, and the height grows with them; the second
    // starts at 92.5 + 10.
    EXPECT_EQ(list.At(5)->Bounds(), (Rect{102.5f, 102.5f, 92.5f, 92.5f}));
    list.SetSharing(false);
    list.SetColumns(1);
    list.SetCell({0, 50});
    list.SetSpacing(0);
    list.SetHorizontal(true);
    // A 0 across the direction of scrolling fills the view, here 400 high.
    list.SetCell({100, 0});
    list.ScrollTo(0);
    EXPECT_EQ(list.At(2)->Bounds(), (Rect{200, 0, 100, 400}));
    test::Drag(list.At(2)->title, {-150, 0});
    EXPECT_NEAR(list.Offset().x, 150, 0.01);
}

TEST_F(Controls, AContentScrollsByItsLayout) {
    ScrollArea area{panel, "area"};
    area.Place({0, 0, 200, 100});
    area.SetContentLayout({.flow = Flow::Column, .spacing = 10});
    Many<Button, 5> buttons{&area.content, "button"};
    for (Button& button : buttons) button.SetWish({.height = 40});
    // Five buttons of 40 and four gaps of 10, in a view 100 high.
    EXPECT_EQ(area.content.Size(), (Vector2{200, 240}));
    EXPECT_NE(test::CoverOf(buttons[4]), "") << "it is cut off";
    area.CentreOn(buttons[2]);
    // The third button covers 100 to 140 in the content. Its middle at 120 goes to the view's
    // middle at 50, an offset of 70.
    EXPECT_EQ(buttons[2].Bounds().y, 30);
    area.SetNormalizedPosition({0, 1});
    EXPECT_EQ(test::CoverOf(buttons[4]), "");
    buttons[0].SetActive(false);
    // The content shrinks from 240 to 190, so the offset has to come down from 140 to 90.
    EXPECT_EQ(buttons[4].Bounds().Bottom(), 100) << "a content that shrank doesn't leave a gap";

    Slider slider{&area.content, "slider"};
    slider.SetWish({.height = 40});
    area.SetNormalizedPosition({0, 1});
    const float end = area.Offset().y;
    // Mostly along the slider, so the slider keeps the drag and the list must stand still.
    test::Drag(slider, {80, 9});
    EXPECT_NEAR(slider.Value(), 0.94f, 0.01f);
    EXPECT_EQ(area.Offset().y, end);
    test::Drag(slider, {9, -30});
    EXPECT_NEAR(area.Offset().y, end - 30, 0.01f) << "across it, the list scrolls";
}

// ---- drawing

TEST_F(Controls, OnlyWhatChangedIsDrawnAgain) {
    Text text{panel, "text"};
    text.Place({10, 10, 200, 30});
    text.Set("<b>Hello</b> 안녕");
    const platform::DrawList& list = screen.Draw();
    size_t letters = list.vertices.size();
    // Seven letters with four corners each. The tags are not drawn.
    EXPECT_GE(letters, 7u * 4);
    ASSERT_EQ(list.commands.size(), 1u);
    float x = list.vertices[0].x;
    const auto* kept = list.vertices.data();
    screen.Draw();
    // Nothing changed, so the vertices stay where they were in memory.
    EXPECT_EQ(list.vertices.data(), kept);
    text.SetPosition(text.Position() + Vector2{5, 0});
    screen.Draw();
    // The list is held by reference and shows each new drawing; the move carries the vertices
    // along by 5.
    EXPECT_EQ(list.vertices[0].x, x + 5);
    text.SetColor(Color::Hex(0xFF0000));
    screen.Draw();
    EXPECT_EQ(list.vertices.back().color, Color::Hex(0xFF0000));
    text.SetAlpha(0);
    screen.Draw();
    // What is fully transparent adds no commands at all.
    EXPECT_TRUE(list.IsEmpty());
}

TEST_F(Controls, ATextTakesTheStyleOfItsNewLook) {
    struct BigTitles : Theme {
        TextStyle StyleOf(const Text& text) const override {
            return {.size = std::string_view(text.Look()) == "title" ? 40.f : 15.f};
        }
        void Paint(const Node&, platform::Canvas&) const override {}
        void PaintSprite(const char*, const Rect&, Color, platform::Canvas&) const override {}
    } theme;
    Theme::Use(&theme);
    Text text{panel, "text"};
    text.Set("Guild");
    float small = text.PreferredWidth();
    text.SetLook("title");
    // A new look must throw away the old measurement. From 15 to 40 is more than two and a half
    // times, so twice leaves some margin.
    EXPECT_GT(text.PreferredWidth(), small * 2);
    // The theme lives in this test alone, so it is taken out of use before it goes.
    Theme::Use(nullptr);
}

}  // namespace
}  // namespace ui
