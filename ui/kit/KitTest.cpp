/*
 * Tests the kit's widgets by driving them as a player would, with presses, drags, game events and
 * passing time, and then reading what they show and whom they told. The fixture gives each test
 * its own screen and world, and replaces the lookups for badges and for the player's level by
 * fakes that read `dots` and `level`. A change to those two reaches a widget when the matching
 * event is triggered or the widget is set anew. Where a widget reacts over time, the test has to
 * let frames or seconds pass through `world` before it looks.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/InventoryItem.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotState.h"
#include "client/requests/Growth.h"
#include "client/requests/TestServer.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "platform/ui/Theme.h"
#include "rules/quest/QuestEvents.h"
#include "ui/kit/CoolTimeButton.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/DropDown.h"
#include "ui/kit/HudMenuButton.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/ThumbStick.h"
#include "ui/kit/UICharacterDrag.h"
#include "ui/kit/UICheckBox.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/kit/UIPortrait.h"
#include "ui/kit/older/DelayActiveButton.h"
#include "ui/kit/older/ObjectItems.h"
#include "ui/kit/older/UIDynamicButton.h"
#include "ui/kit/older/UIPanel.h"
#include "ui/kit/older/UITween.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"
#include "ui/theme/Looks.h"

constexpr auto Mail = eReddotContentsType::Mail, Friend = eReddotContentsType::Friend;

namespace {

// The dots that are lit, as content, value and whether it is a sub value. The fake HasReddotValue
// searches them.
std::set<std::tuple<eReddotContentsType, uint64_t, bool>> dots;
uint32_t level;

// The screen and the world are members, so they outlive the widgets that a test body makes. The
// constructor sets globals, and the destructor has to undo each of them, or they would reach into
// the next test.
struct Kit : testing::Test {
    Kit() {
        ui::Screen::Main(&screen);
        dots.clear();
        level = 1;
        // Content and kind of value must match exactly, while an asked value of 0 matches
        // whichever value is lit. The fakes capture nothing, which is why their data lies outside
        // the fixture.
        ports::HasReddotValue.SetFunction([](eReddotContentsType content, uint64_t value, bool isSub) {
            return std::ranges::any_of(dots, [&](const auto& dot) {
                return std::get<0>(dot) == content && std::get<2>(dot) == isSub &&
                       (value == 0 || std::get<1>(dot) == value);
            });
        });
        // SetFunction hands back the function that was bound before, which the destructor puts
        // back.
        levelBefore = ports::CharacterLevel.SetFunction([] { return level; });
    }
    ~Kit() override {
        ports::HasReddotValue.SetFunction(nullptr);
        ports::CharacterLevel.SetFunction(levelBefore);
        // Runs before the members are destroyed, so the main screen never points to one that is
        // gone.
        ui::Screen::Main(nullptr);
    }
    ui::Screen screen;
    platform::TestWorld world;
    uint32_t (*levelBefore)();
};

// The count changes while the panel is hidden, so the text can only be right if opening reads it
// again.
TEST_F(Kit, CurrenciesAreRightWhenTheirPanelOpensAgain) {
    gamedata::TestTables tables;
    // The config row names item 7, whose count of 250 then appears in the ticket text.
    tables.Set("Config", R"([{"TID": 190011, "ConfigValue_1": "7"}])").Set("Item_Info", R"([{"TID": 7}])");
    NetData::AddItemData(7, 250, false);
    UITopGoods goods{&screen, "topGoods"};
    EXPECT_EQ(goods.avatarTicketText.Value(), "250");
    world.Frame();
    goods.SetActive(false);
    // This frame lets the panel go through being hidden before the items are emptied.
    world.Frame();
    NetData::DestroyGameObject();  // a new login begins
    goods.SetActive(true);
    world.Frame();
    EXPECT_EQ(goods.avatarTicketText.Value(), "0");
}

// Turning adds up in `told`, and the model has to turn by the same angle that the callback hears.
TEST_F(Kit, OneFingerTurnsAModel) {
    UICharacterDrag area{&screen, "characterDragBox"};
    area.modelTr = platform::Object::Create("model");
    float told = 0;
    area.deleAction = [&](float degrees) { told += degrees; };
    ui::test::Drag(area, {150, 40});
    EXPECT_NEAR(told, -90, 0.1);  // its face follows the finger
    // A quarter turn to the left takes the forward direction to -x.
    EXPECT_NEAR((area.modelTr->Rotation() * platform::Vector3::Forward()).x, -1, 0.01);

    // With a second pointer down, the drag of the first one turns nothing, so the sum stays at
    // -90.
    area.OnPointer(ui::PointerAct::Down, {});
    area.OnPointer(ui::PointerAct::Down, {.pointer = 1});
    area.OnPointer(ui::PointerAct::Drag, {.delta = {50, 0}});
    EXPECT_NEAR(told, -90, 0.1);
}

// Goes through the ways a badge can match: by listed values, by sub values, by anything, and by
// nothing.
TEST_F(Kit, ABadgeShowsWhatItWatches) {
    ui::Button button{&screen, "mailBtn"};
    ReddotObject* badge = UIMgr::CreateReddotObject(&button, {Mail, Friend}, {7, 7, 9});
    // The second call finds the badge among the button's children and sets it up again, now with
    // the values 7 and 9.
    EXPECT_EQ(UIMgr::CreateReddotObject(&button, {Mail, Friend}, {7, 9}), badge) << "one a button";
    auto shows = [&](eReddotContentsType content, uint64_t value, bool isSub = false) {
        // Leaves just this one dot lit and triggers the event, since the badge doesn't look at
        // `dots` by itself.
        dots = {{content, value, isSub}};
        EventListner::TriggerEvent(events::ReddotUpdate, content);
        return badge->IsSwitchedOn();
    };
    EXPECT_FALSE(shows(Mail, 3));
    EXPECT_TRUE(shows(Mail, 9));
    // Unless told otherwise, a badge counts sub values as well as main ones.
    EXPECT_TRUE(shows(Friend, 7, true));
    badge->SetContenstValue({0});
    EXPECT_TRUE(shows(Mail, 3)) << "0 asks for anything";
    // Not all values are 0 now, so the 0 is skipped and only 7 is looked for; 3 doesn't match.
    badge->SetContenstValue({0, 7});
    EXPECT_FALSE(shows(Mail, 3)) << "beside others it is a value like them";
    // No values means anything again, but the lit dot is a main value and only sub values count
    // here.
    badge->Init({Mail}, {}, eCheckValueType::SubValue);
    EXPECT_FALSE(shows(Mail, 3));
    // None in the first place keeps the badge dark, though the dot for Mail is still lit.
    badge->Init({eReddotContentsType::None});
    EXPECT_FALSE(badge->IsSwitchedOn());
}

// A tab has a position in the row and an Index of its own: here 0, 1, 2 and 10, 20, 30. Callbacks
// and PrevIndex speak of the Index.
TEST_F(Kit, TabsKeepTheirIndexAndTheirLocks) {
    gamedata::TestTables tables;
    UIDynamicTab tabs{&screen, "tabs"};
    tabs.Place({0, 0, 600, 40});
    std::vector<int> told;
    std::vector<Record_DyanmicTabInfo> infos = {{.TabName = "a", .Index = 10},
                                                {.TabName = "b", .Index = 20},
                                                {.TabName = "c", .Index = 30, .openConditionLv = 30}};
    // Asks for the Index 99, which no tab has. The first tab is chosen instead and the callback
    // hears 10.
    tabs.OnInit(
        infos, [&](int index) { told.push_back(index); }, 99);
    EXPECT_EQ(tabs.PrevIndex(), 10) << "the first, when there is no such index";
    ui::test::Press(tabs[1]);
    ui::test::Press(tabs[1]);
    ui::test::Press(tabs[2]);
    // 10 came from OnInit and 20 from the first press. The second press hit the open tab, and the
    // third a tab locked until level 30 while the level is 1.
    EXPECT_EQ(told, (std::vector<int>{10, 20}));
    EXPECT_TRUE(tabs[1].State().selected);
    EXPECT_FALSE(tabs[2].State().selected);
    EXPECT_NE(tabs[2].Value().find("Lv.30"), std::string::npos);
    world.Play(0.3);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIToastErrorMassage>()) << "it says what is missing";
    level = 30;
    // The tab drops its "Lv.30" on this event; setting `level` alone tells nobody.
    EventListner::TriggerEvent(events::LevelUp);
    EXPECT_EQ(tabs[2].Value(), "c");
    // Takes the position 2, whereas PrevIndex answers with that tab's Index, 30.
    tabs.SetTabSelectByIdx(2);
    EXPECT_EQ(tabs.PrevIndex(), 30);
}

// The button is locked when it is set up and has to open on the quest's event, without another
// SetInit.
TEST_F(Kit, AQuestOpensWhatWaitedForIt) {
    // Static because the fake below can't capture a local variable. It keeps its value between
    // runs, hence the reset.
    static bool isDone;
    isDone = false;
    const platform::TestBind quests{ports::IsQuestComplete, [](uint32_t quest) { return quest == 8 && isDone; }};
    gamedata::TestTables tables;
    // The row's ContentsType 120 is the one given to the button, and its value 8 is the quest that
    // the fake answers for.
    tables.Set("ContentsMenuOpen", R"([{"TID": 1, "ContentsType": 120, "OpenCoditionType": 4, "OpenCoditionValue": 8,
                                        "ContentsMenuPreInfo": 1}])");
    HudMenuButton button{&screen, "button", 120};
    button.SetInit(0, [] {});
    EXPECT_FALSE(button.IsOpen());
    isDone = true;
    EventListner::TriggerEvent(events::OnResQuestComplete, 8);
    EXPECT_TRUE(button.IsOpen());
}

// Each record holds the item, the cost and what one has: 250 of 1,000 is too little and is
// coloured, 1,000 of 1,000 is enough and stays plain.
TEST_F(Kit, CostsStandInRows) {
    RondoRect<UISimpleCostGroup> costs{&screen, "costs"};
    costs.SetCell({0, 40});
    costs.SetScrollItems(std::vector<UISimpleCostGroup::Record_SimpleCostGroup>{{7, 1000, 250}, {7, 1000, 1000}});
    // Compares only the end, so the test doesn't depend on the colour that stands in the opening
    // tag.
    EXPECT_TRUE(costs.At(0)->costText.Value().ends_with(">250</color> / 1,000")) << costs.At(0)->costText.Value();
    EXPECT_EQ(costs.At(1)->costText.Value(), "1,000 / 1,000");
}

// Upper case letters are buttons switched on, lower case ones are buttons switched off, so `told`
// shows who was called and in which order.
TEST_F(Kit, OfAGroupsButtonsOneIsOn) {
    std::string told;
    ui::Many<UIDynamicButton, 3> pages{&screen, "page"};
    UIDynamicButtonGroup group;
    for (int i = 0; i < 3; ++i) {
        pages[i].Place({float(i) * 100, 0, 90, 40});
        pages[i].OnCallback([&told, i] { told += char('A' + i); });
        pages[i].OffCallback([&told, i] { told += char('a' + i); });
        group.InitGroup({&pages[i], &pages[i]});
    }
    // Returns what was told since the last call and empties it.
    auto heard = [&] { return std::exchange(told, ""); };
    ui::test::Press(pages[1]);
    // The pressed button is told first, then the others in their order, though neither of them was
    // on.
    EXPECT_EQ(heard(), "Bac");
    ui::test::Press(pages[1]);
    EXPECT_EQ(heard(), "ac") << "it was on already";
    // With false the states change but no callback runs.
    group.OnBtnEnable(2, false);
    EXPECT_EQ(heard(), "");
    EXPECT_TRUE(pages[2].isOn());
    EXPECT_FALSE(pages[1].isOn());
    // -1 switches all three off, and each hears it, also those that were off already.
    group.OnBtnEnable(-1);
    EXPECT_EQ(heard(), "abc");
    // There is no button 3, so nothing happens.
    group.OnBtnEnable(3);
    EXPECT_EQ(heard(), "");
}

// Potion gives the same 2 seconds whenever it is asked, so the falling countdown must come from
// the cell's own counting since Initialize.
TEST_F(Kit, ASlotCountsDownUntilItsThingCanBeUsedAgain) {
    struct Potion : IActivatableFrame {
        float GetRemainTime() const override { return 2; }
        float GetDurationTime() const override { return 4; }
    };
    struct Cell : UIPortraitFrame {
        using UIPortraitFrame::UIPortraitFrame;
        int pressed = 0;
        void SlotCallBackEvent() override { ++pressed; }
    };
    UIPortraitSlot slot{&screen, "slot"};
    slot.Place({0, 0, 62, 62});
    Cell cell{&slot, "icon"};
    slot.SetPrtraitFrame(&cell);
    cell.Initialize(std::make_shared<Potion>());
    // 2 seconds left of 4 make 0.5.
    EXPECT_FLOAT_EQ(cell.Face().waiting, 0.5f);
    EXPECT_EQ(cell.Face().countdown, "2");
    world.Play(1.2);
    // 0.8 seconds are left, which are rounded up: 0 never shows while one still has to wait.
    EXPECT_EQ(cell.Face().countdown, "1");
    world.Play(1);
    EXPECT_EQ(cell.Face().countdown, "");
    EXPECT_EQ(cell.Face().waiting, 0);
    // The press lands on the slot, which passes it on to the cell that it holds.
    ui::test::Press(slot);
    EXPECT_EQ(cell.pressed, 1);
}

// The push is measured against half the stick's width and half its height, and its length is
// limited to 1.
TEST_F(Kit, AStickFollowsTheFingerWithinItsCircle) {
    UISpotStick stick{&screen, "joyStick"};
    stick.Place({100, 100, 200, 100});
    std::string told;
    ui::Vector2 last;
    stick.SetHandleCallback([&](ui::Vector2 push) { last = push; }, [&] { told += '<'; }, [&] { told += '>'; });
    ui::Rect place = stick.Bounds();
    // Pointers count their y from the bottom of the screen, bounds count theirs from the top,
    // hence the subtraction.
    ui::Vector2 middle{place.x + 100, screen.Size().y - place.y - 50};
    screen.PointerDown(0, middle);
    // 50 of 100 across and 25 of 50 up make (0.5, 0.5).
    screen.PointerMove(0, middle + ui::Vector2{50, 25});
    world.Frame();
    EXPECT_NEAR(last.x, 0.5f, 0.01);
    EXPECT_NEAR(last.y, 0.5f, 0.01);
    // This would be (0.5, 1), whose length is 1.118. Divided by that, it becomes (0.447, 0.894),
    // which keeps the direction.
    screen.PointerMove(0, middle + ui::Vector2{50, 50});
    EXPECT_NEAR(stick.GetCurrentInputLoc().x, 0.447f, 0.01);
    EXPECT_NEAR(stick.GetCurrentInputLoc().y, 0.894f, 0.01);
    // In the middle this finger would bring the push to zero if it were heeded.
    screen.PointerDown(1, middle);
    screen.PointerUp(1, middle);
    EXPECT_NEAR(stick.GetCurrentInputLoc().y, 0.894f, 0.01) << "a second finger changes nothing";
    screen.PointerUp(0, middle);
    EXPECT_EQ(stick.GetCurrentInputLoc(), ui::Vector2());
    EXPECT_EQ(told, "<>");
    // The stick was let go already, so ending it again must not tell a second end.
    stick.OnEndJoystickSetting();
    EXPECT_EQ(told, "<>");
    // Gives the stick time to fade back to its faint resting look.
    world.Play(0.5);
    EXPECT_NEAR(stick.Alpha(), 0.1f, 0.01);
}

// The stick is 200 wide, so a push is full at 100 from the centre of its base.
TEST_F(Kit, AFloatingStickComesToTheFingerAndATracingOneFollowsIt) {
    UITraceStick stick{&screen, "stick"};
    stick.SetAnchors({0, 0});
    stick.SetPivot({0, 0});
    stick.SetSizeDelta({200, 200});
    EXPECT_NEAR(stick.Alpha(), 0.1f, 0.01);
    screen.PointerDown(0, {150, 60});
    EXPECT_EQ(stick.GetCurrentInputLoc(), ui::Vector2()) << "the base is under the finger";
    EXPECT_GT(stick.Alpha(), 0.8f);
    // The finger goes 200 to the right, twice the reach. The push stops at 1 and the base follows
    // by the other 100, to x = 250.
    screen.PointerMove(0, {350, 60});
    EXPECT_EQ(stick.GetCurrentInputLoc(), ui::Vector2(1, 0));
    // From the moved base at 250 this is 50, half a push. From the old one at 150 it would still
    // be a full push.
    screen.PointerMove(0, {300, 60});
    EXPECT_NEAR(stick.GetCurrentInputLoc().x, 0.5f, 0.01) << "it had come along";
    screen.PointerUp(0, {300, 60});
    EXPECT_NEAR(stick.Alpha(), 0.1f, 0.01);
}

// Building the tree sorts the children by depth; equals keep the order in which they were made,
// and the later one moves up a step.
TEST_F(Kit, FramesLieInTheOrderOfTheirDepth) {
    QVUIFrame root{&screen, "root"}, a{&root, "a"}, b{&root, "b"}, c{&root, "c"};
    a.SetDepthIndex(3);
    b.SetDepthIndex(3);
    c.SetDepthIndex(1);
    c.SetFrameKind(7);
    QVUIFrameHelper::BuildFrameTrees(root, true);
    EXPECT_EQ(root.ChildFrames(), (std::vector<QVUIFrame*>{&c, &a, &b}));
    // a and b both asked for 3. a keeps it and b gets 4, so no two share a depth.
    EXPECT_EQ(b.DepthIndex(), 4);
    EXPECT_EQ(c.SiblingIndex(), 0);
    EXPECT_EQ(root.FindFrameByKind(7), std::vector<QVUIFrame*>{&c});
    EXPECT_EQ(root.FindFrameByUID(b.FrameUID(), false), &b);
    // The second call finds c no longer among the children and answers null; c stays where the
    // first one put it.
    EXPECT_EQ(root.DetachChildFrame(&c, &screen), &c);
    EXPECT_EQ(root.DetachChildFrame(&c, &screen), nullptr);
    EXPECT_EQ(c.Parent(), &screen);
}

// Follows one page through two ways of closing: OnClickBtn_Close puts it away for later use,
// OnClickBtn_PopClose destroys it.
TEST_F(Kit, AFrameKeepsWhatItPutAwayForTheNextOfItsKind) {
    struct Page : UIPanel {
        using UIPanel::UIPanel;
        ui::Button closeBtn{this, "closeBtn"};
    };
    constexpr uint32_t kPage = 7;
    UIPanel book{&screen, "book"}, other{&screen, "other"};
    QVUIFrame* first = book.CreatePanel<Page>("page", book, kPage);
    EXPECT_EQ(book.CreatePanel<Page>("page", book, kPage), first) << "it is open already";
    // The page is hidden and leaves the book's children but still exists, so `first` may be used
    // on.
    static_cast<Page*>(first)->OnClickBtn_Close();
    EXPECT_FALSE(first->IsVisible());
    EXPECT_TRUE(book.ChildFrames().empty());
    // What was put away is found by its kind, 7, also from another panel, and gets that panel as
    // its parent.
    EXPECT_EQ(other.CreatePanel<Page>("page", other, kPage), first);
    EXPECT_TRUE(first->IsVisible());
    EXPECT_EQ(first->Parent(), &other);

    // Turns false once the page is destroyed. After the press it is the only thing here that may
    // still be asked, as `page` and `first` dangle.
    ui::NodeRef gone(first);
    Page& page = static_cast<Page&>(*first);
    page.closeBtn.Place({0, 0, 90, 40});
    // The page goes away within the click of its own button, which the press has to survive.
    page.closeBtn.OnClick([&page] { page.OnClickBtn_PopClose(); });
    ui::test::Press(page.closeBtn);
    EXPECT_FALSE(gone);
    EXPECT_TRUE(other.ChildFrames().empty());
}

// Covers three tweens: one that runs while its widget shows, one that starts from a given place,
// and one that hides its widget at the end.
TEST_F(Kit, MovementsBeginAndEndWithTheSightOfTheirWidget) {
    ui::Icon lamp{&screen, "lamp"};
    UITweenAlpha blink{lamp};
    blink.IsEnableStart = true;
    blink.ToValue = 0;
    blink.EnableDuration = 1;
    blink.PlayStyle = UITweenAlpha::ePlayStyle::PingPong;
    // Half of the one second takes alpha from 1 to about 0.5 on its way to 0.
    world.Play(0.5);
    EXPECT_NEAR(lamp.Alpha(), 0.5f, 0.1);
    lamp.SetActive(false);
    // The tween may need a frame to notice that the lamp is hidden, so the value to compare is
    // taken after it.
    world.Play(0.1);
    const float stopped = lamp.Alpha();
    world.Play(0.3);
    EXPECT_EQ(lamp.Alpha(), stopped);

    ui::Icon arrow{&screen, "arrow"};
    UITweenPosition slide{arrow};
    // With isFrom the given position is the start, and the movement ends where the arrow stood, at
    // 0.
    slide.TweenInfos = {{.isFrom = true, .position = {100, 0}, .duration = 1}};
    // There is just one entry, number 0, so this call is passed over.
    slide.TweenPosition(1);
    slide.TweenPosition(0);
    EXPECT_EQ(arrow.Position().x, 100);
    world.Play(1.2);
    EXPECT_EQ(arrow.Position().x, 0);

    UITweenScale burst{arrow};
    burst.TweenInfos = {{.scale = {2, 2}, .duration = 0.5f}};
    burst.TweenScale(0);
    // 0.7 seconds reach past the half second. By then the scale is back at 1 and the arrow is
    // switched off.
    world.Play(0.7);
    EXPECT_EQ(arrow.Scale(), ui::Vector2(1, 1));
    EXPECT_FALSE(arrow.IsSwitchedOn());
}

// A click counts only once the button has been visible for a moment, and each new showing starts
// that wait again.
TEST_F(Kit, ATapMeantForWhatWasThereBeforeDoesNothing) {
    DelayActiveButton next{&screen, "nextBtn"};
    int pressed = 0;
    next.OnClick([&pressed] { ++pressed; });
    // Comes right after the button was made and is dropped; the one 0.6 seconds later is the first
    // to count.
    next.Click();
    world.Play(0.6);
    next.Click();
    EXPECT_EQ(pressed, 1);
    next.SetActive(false);
    // The button has to be seen hidden for a frame, or showing it again would not be a change.
    world.Frame();
    next.SetActive(true);
    world.Frame();
    next.Click();
    world.Play(0.6);
    next.Click();
    EXPECT_EQ(pressed, 2);
}

// Opens the list four times and closes it in four ways, of which only the choice of a row may
// reach the callback.
TEST_F(Kit, ADropDownClosesWithAChoiceAPressElsewhereOrItsWindow) {
    ui::Group panel{&screen, "panel"};
    // Hides the file's `level` within this test.
    ui::DropDown level{panel, "level"};
    level.Place({100, 600, 200, 38});
    std::vector<int> chosen;
    level.SetNames({"20", "30", "40"}, [&](int index) { chosen.push_back(index); });
    // The frame after the press gives the rows their places, which the next steps read and press.
    const auto open = [&] {
        ui::test::Press(level);
        world.Frame();
        return level.IsOpen();
    };
    ASSERT_TRUE(open());
    EXPECT_LT(level.Row(2)->Bounds().Bottom(), level.Bounds().y) << "there is no room below";
    ui::test::Press(*level.Row(2));
    EXPECT_EQ(level.Value(), "40");
    EXPECT_FALSE(level.IsOpen());
    ASSERT_TRUE(open());
    screen.PointerDown(0, {900, 300});
    screen.PointerUp(0, {900, 300});
    EXPECT_FALSE(level.IsOpen());
    ASSERT_TRUE(open());
    // Answers whether a list was open, so the second call says no.
    EXPECT_TRUE(ui::DropDown::CloseOpen());
    EXPECT_FALSE(ui::DropDown::CloseOpen());
    ASSERT_TRUE(open());
    panel.SetActive(false);
    world.Frame();
    EXPECT_FALSE(level.IsOpen());
    // Only the press on row 2 was told; the other three ways of closing chose nothing.
    EXPECT_EQ(chosen, std::vector{2});
}

// While resting, the button shows something other than its caption and can't be pressed. Both
// return by themselves after the 2 seconds.
TEST_F(Kit, AButtonRestsAfterItsUse) {
    CoolTimeButton refresh{&screen, "refreshBtn", "Refresh"};
    const std::string caption = refresh.Value();
    refresh.Rest(2);
    world.Frame();
    EXPECT_FALSE(refresh.IsInteractable());
    refresh.SetUsable(true);
    EXPECT_FALSE(refresh.IsInteractable()) << "what allows it doesn't end its rest";
    EXPECT_NE(refresh.Value(), caption);
    world.Play(2.1);
    EXPECT_TRUE(refresh.IsInteractable());
    EXPECT_EQ(refresh.Value(), caption);
}

// Ends one request by a refusal and one by a restart. Either way `done` runs, the sign goes and
// another request may be sent.
TEST_F(Kit, OneRequestIsOutUntilItEndsHoweverThatIs) {
    TestServer server;
    int drawn = 0, done = 0;
    OneRequest asking{[&drawn] { ++drawn; }};
    const auto ask = [&] {
        return asking.Run([] { return MClient::OnReqRestoreEquipment(3); }, [&](const auto&) { ++done; });
    };
    EXPECT_TRUE(ask());
    // Turned away before the request is even made, and without a redraw.
    EXPECT_FALSE(ask());
    world.Frame();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIIndicatorPanel>());
    server.Refuse("req_RestoreEquipment", {});
    world.Frame();
    EXPECT_FALSE(asking);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIIndicatorPanel>());
    EXPECT_TRUE(ask());
    // Ends the request that is still out, so its answer need not come from the server.
    MClient::ReStart();
    world.Play(0.1);
    EXPECT_FALSE(asking);
    EXPECT_EQ(done, 2);
    // Each of the two requests redraws once when it is sent and once when it has ended.
    EXPECT_EQ(drawn, 4);
}

// Destroys the OneRequest while it waits. Its routine goes on, finds it gone and leaves out
// `done`, while the sign is still taken away.
TEST_F(Kit, ARequestOutlivesItsWindowAndItsSignGoesWithTheAnswer) {
    bool isAnswered = false;
    // The flag is a parameter, not a capture: a coroutine keeps its parameters, but captures would
    // belong to the lambda object, which may be gone when it resumes.
    const auto answer = [](bool& isAnswered) -> platform::Task<bool> {
        co_await platform::Until([&isAnswered] { return isAnswered; });
        co_return true;
    };
    auto asking = std::make_unique<OneRequest>([] {});
    asking->Run([&] { return answer(isAnswered); }, [](bool) { FAIL() << "there is no window to tell"; });
    asking.reset();
    world.Frame();
    EXPECT_TRUE(UIMgr::isOpenPanel<UIIndicatorPanel>());
    isAnswered = true;
    world.Frame();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIIndicatorPanel>());
}

// SelectSilent opens tab 0 without telling. Of the presses 0, 1, 1, 0 only the second and the last
// change the tab.
TEST_F(Kit, APressOnTheOpenTabDoesNothing) {
    ui::Tabs tabs{&screen, "tabs"};
    tabs.Place({0, 0, 400, 40});
    std::vector<int> told;
    tabs.SetNames({"a", "b"}, [&](int tab) { told.push_back(tab); });
    tabs.SelectSilent(0);
    for (const int tab : {0, 1, 1, 0}) ui::test::Press(tabs[tab]);
    EXPECT_EQ(told, (std::vector{1, 0}));
    // Select tells the callback even for the tab that is open, which makes the third entry.
    tabs.Select(0);
    EXPECT_EQ(told.size(), 3u) << "code may";
}

// Ticking makes the box swell for a moment; taking the tick away doesn't.
TEST_F(Kit, ABoxShowsThatItWasTicked) {
    UICheckBox again{&screen, "again"};
    again.Place({0, 0, 200, 40});
    auto press = [&] {
        ui::test::Press(again);
        // Short enough to catch the swelling, which is over after another 0.3 seconds.
        world.Play(0.06);
        return again.Scale().x;
    };
    EXPECT_GT(press(), 1);
    world.Play(0.3);
    EXPECT_EQ(again.Scale().x, 1);
    EXPECT_EQ(press(), 1) << "it is off again";
}

// The list only grows: spare widgets are switched off and serve again when more are needed.
TEST_F(Kit, AsManyWidgetsShowAsAreNeeded) {
    std::vector<ui::Icon*> stars;
    std::vector<ui::Item*> items;
    ui::Group row{&screen, "row"};
    auto shown = [&row] { return std::ranges::count_if(row.Children(), &ui::Node::IsSwitchedOn); };
    UIMgr::CreateObjectItem(stars, 3, &row);
    UIMgr::CreateObjectItem(stars, 1, &row);
    EXPECT_EQ(shown(), 1);
    UIMgr::CreateObjectItem(stars, 2, &row);
    UIMgr::CreateObjectItem(items, 1, &row, 0.5f);
    EXPECT_EQ(stars.size(), 3u);
    // Two of the three stars and the one item, as each list looks after its own widgets in the
    // shared row.
    EXPECT_EQ(shown(), 3);
}

}  // namespace

// Selects each tab in turn and checks that it is at least as wide as it then wants to be.
TEST_F(Kit, AChosenTabHasRoomForItsBoldName) {
    ui::Theme::Use(&ui::BrassTheme());
    ui::Tabs tabs{&screen, "tabs"};
    tabs.SetLook(ui::look::kFullTabs);
    tabs.SetSpread(false);
    tabs.Place({0, 0, 600, 40});
    tabs.SetNames({"First", "The traits of a later class"});
    for (const int tab : {0, 1}) {
        tabs.SelectSilent(tab);
        world.Frame();
        EXPECT_GE(tabs[tab].Size().x, tabs[tab].Preferred().x) << tab;
    }
    // The theme is global and the fixture doesn't reset it, so it must be given back here.
    ui::Theme::Use(nullptr);
}
