/*
 * Plays the message queue, the request indicator, the back key, the schedule and the movement keys
 * through simulated time and checks what is open afterwards. The fixture gives each test a screen
 * and a world; a test queues messages through UIMgr or Queue(), lets seconds pass with world.Play,
 * and then asks Shows or IsWaiting. The played seconds add up within a test, so changing one Play
 * moves the moment of the checks after it.
 */
#include "ui/message/UIUpdate.h"

#include <gtest/gtest.h>

#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "platform/display/ScreenInput.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"
#include "startup/scenes/Ports.h"
#include "ui/message/Indicator.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUpPanel.h"

using enum eMessageTypeNew;

namespace {

// Takes one character for each call that reaches the stick's ports. The functions that
// HeldKeysMoveTheStick sets capture nothing, so they need a variable outside the test, which
// clears it first.
std::string stick;

// The screen has to be the main one before UIMgr::Init runs. The destructor's body runs while the
// members still exist, so the main screen is taken back before `screen` is destroyed.
struct Messages : testing::Test {
    Messages() {
        ui::Screen::Main(&screen);
        UIMgr::Init();
        // SetFunction hands back the function that stood there, and the destructor puts it in
        // again, so later tests don't find themselves on a stage.
        before = ports::IsStage.SetFunction([] { return true; });
    }
    ~Messages() override {
        ports::IsStage.SetFunction(before);
        ui::Screen::Main(nullptr);
    }
    static UIUpdate& Queue() { return *UIUpdate::instance(); }
    // A message of the given kind that opens UIHelpPanel in place of its own view. Its life has no
    // practical end, so time alone doesn't take it away, and Shows<UIHelpPanel>() tells whether it
    // came.
    static Record_MessageInfo Popup(eMessageTypeNew type) {
        Record_MessageInfo record(type);
        record.lifeTime = Record_MessageInfo::kUntilClosed;
        record.openView = [] { return UIMgr::OpenPanel<class UIHelpPanel>().Base(); };
        return record;
    }
    template <class View>
    static bool Shows() {
        return UIMgr::isOpenPanel<View>();
    }
    ui::Screen screen;
    platform::TestWorld world;
    bool (*before)();
};

// By the played clock "one" is repeated at 0.9 s, while it shows. At 1.5 s, past the one second
// that it was given, "two" must still wait. At 2.3 s "two" shows, and at 3.8 s nothing does; had
// the second "two" been queued as well, a toast would still be there.
TEST_F(Messages, ToastsTakeTurnsAndRepeatsOnlyStayLonger) {
    for (const char* text : {"one", "two", "two"}) UIMgr::ShowToastMessage(eToastType::Type_Normal, text);
    world.Play(0.3);
    EXPECT_TRUE(Shows<UIToastMessage>());
    world.Play(0.6);
    UIMgr::ShowToastMessage(eToastType::Type_Normal, "one");
    world.Play(0.6);
    EXPECT_TRUE(Queue().IsWaiting(Toast)) << "the first still shows";
    world.Play(0.8);
    EXPECT_FALSE(Queue().IsWaiting(Toast));
    EXPECT_TRUE(Shows<UIToastMessage>());
    world.Play(1.5);
    EXPECT_FALSE(Shows<UIToastMessage>()) << "the second came once";
}

// The first toast has ten seconds, so only the error can have ended it after 0.6. The normal toast
// that comes after the error waits until the error's time is over.
TEST_F(Messages, AnErrorEndsAToast) {
    UIMgr::ShowToastMessage(eToastType::Type_Normal, "all is well", eMsgPriority::LastIndex, 10);
    world.Play(0.3);
    UIMgr::ShowToastMessage(eToastType::Type_Error, "no");
    UIMgr::ShowToastMessage(eToastType::Type_Normal, "later");
    world.Play(0.3);
    EXPECT_TRUE(Shows<UIToastErrorMassage>());
    EXPECT_FALSE(Shows<UIToastMessage>());
    world.Play(1.5);
    EXPECT_TRUE(Shows<UIToastMessage>());
}

TEST_F(Messages, TitlesOfWindowsStayReadable) {
    UIMgr::ShowToastMessage(eToastType::Type_Normal, "Oswin has joined the party.", eMsgPriority::LastIndex, 10);
    world.Play(0.3);
    // Looks the toast up anew at each call and reads where its first child stands. The toast lives
    // ten seconds, far beyond the 0.9 that are played, so all three readings find it open.
    const auto top = [] { return UIMgr::GetPanel<UIToastMessage>()->Children().front()->Position().y; };
    const float alone = top();
    UIMgr::OpenPanel<UIHelpPanel>();
    world.Play(0.3);
    EXPECT_GT(top(), alone) << "it makes way";
    UIMgr::Close<UIHelpPanel>();
    world.Play(0.3);
    EXPECT_EQ(top(), alone);
}

// All three are queued before the first frame. The reward goes first, then the broadcast, then the
// system message, each held back while the one before it shows.
TEST_F(Messages, KindsWaitForThoseThatGoFirst) {
    Queue().AddMessage(Popup(RewardPopup), eMsgPriority::LastIndex);
    UIMgr::ShowBroadCastMessage("a dragon fell");
    UIMgr::ShowSystemMessage("Maintenance at noon");
    world.Play(1);
    EXPECT_FALSE(Shows<UIBroadCastMessage>());
    // The popup has no time that runs out, so the queue has to be told that it is over before the
    // broadcast can come.
    Queue().ClosePanel(RewardPopup);
    world.Play(0.5);
    EXPECT_TRUE(Shows<UIBroadCastMessage>());
    EXPECT_FALSE(Shows<UISystemMessagePanel>());
    world.Play(3);
    EXPECT_TRUE(Shows<UISystemMessagePanel>());
}

// The offer's view is a UIHelpPanel too. The one opened by hand keeps the offer waiting; once that
// is closed, a UIHelpPanel that shows again can only be the offer, and now the second broadcast
// waits for it.
TEST_F(Messages, AnOfferThatWaitsForAFreePlayerHoldsNobodyUp) {
    UIMgr::OpenPanel<UIHelpPanel>();
    Queue().AddMessage(Popup(LimitProductPopup), eMsgPriority::LastIndex);
    UIMgr::ShowBroadCastMessage("a dragon fell");
    world.Play(0.5);
    EXPECT_TRUE(Shows<UIBroadCastMessage>());
    world.Play(3);
    UIMgr::ShowBroadCastMessage("another one");
    UIMgr::Close<UIHelpPanel>();
    world.Play(0.5);
    EXPECT_TRUE(Shows<UIHelpPanel>()) << "now it goes first";
    EXPECT_FALSE(Shows<UIBroadCastMessage>());
}

// However the popup was closed, what waits behind it comes.
TEST_F(Messages, APopupThatWasClosedMakesRoom) {
    Queue().AddMessage(Popup(RewardPopup), eMsgPriority::LastIndex);
    world.Play(0.5);
    ASSERT_TRUE(Queue().HasMessageTypeData(RewardPopup));
    // Closes the popup as a player would, without a call of ClosePanel by the test. If the queue
    // kept the reward as shown, the system message below would never come.
    ASSERT_TRUE(UIMgr::CloseLastPanel());
    UIMgr::ShowSystemMessage("Maintenance at noon");
    world.Play(0.5);
    EXPECT_TRUE(Shows<UISystemMessagePanel>());
}

// The texts are 400 letters wide, so the lifetime given to a message is a lower bound here: the
// toast still shows after five seconds and the system message after ten.
TEST_F(Messages, LongTextsMoveAndStayUntilTheyAreRead) {
    std::string longText(400, 'm');
    UIMgr::ShowToastMessage(eToastType::Type_Normal, longText);
    world.Play(5);
    EXPECT_TRUE(Shows<UIToastMessage>()) << "longer than the second that it was given";
    UIMgr::ShowSystemMessage("Notice", longText);
    world.Play(10);
    EXPECT_TRUE(Shows<UISystemMessagePanel>()) << "longer than the two seconds that it was given";
}

// Three requests are open at first, and the panel may go only with the third answer. The chat
// entry begins and ends with different capitals, and it must not keep the panel open once
// res_guild is answered.
TEST_F(Messages, TheIndicatorStaysUntilTheLastAnswer) {
    ports::EnableIndicatorByServer(true, "res_mail", 0.5);  // as a request does
    EXPECT_TRUE(Shows<UIIndicatorPanel>());
    UIMgr::EnableIndicatorByServer(true, "res_guild");
    UIMgr::EnableIndicatorByServer(true, "Noti_chat");
    world.Play(1);
    UIMgr::EnableIndicatorByServer(false, "res_mail");
    EXPECT_TRUE(Shows<UIIndicatorPanel>());
    UIMgr::EnableIndicatorByServer(false, "noti_chat");
    EXPECT_TRUE(Shows<UIIndicatorPanel>());
    UIMgr::EnableIndicatorByServer(false, "res_guild");
    EXPECT_FALSE(Shows<UIIndicatorPanel>());

    // res_lost never gets its answer. After six seconds it no longer counts, so the answer to
    // res_late closes the panel; begun again alone, it is given up within eleven seconds.
    UIMgr::EnableIndicatorByServer(true, "res_lost");
    UIMgr::EnableIndicatorByServer(true, "res_late");
    world.Play(6);
    UIMgr::EnableIndicatorByServer(false, "res_late");
    EXPECT_FALSE(Shows<UIIndicatorPanel>()) << "what is that old holds nobody up";
    UIMgr::EnableIndicatorByServer(true, "res_lost");
    world.Play(11);
    EXPECT_FALSE(Shows<UIIndicatorPanel>()) << "it gives up by itself";
}

TEST_F(Messages, TheBackKeyAsksToLeaveOnlyWithNothingToClose) {
    // One whole press, with a frame after the key goes down and another after it comes up. The
    // presses below act in turn: the first leaves the text field, the second closes the panel, the
    // third asks whether to leave, and the fourth dismisses that question.
    auto press = [&] {
        platform::Input::Push({.kind = platform::InputEvent::Kind::KeyDown, .key = platform::Key::Escape});
        world.Frame();
        platform::Input::Push({.kind = platform::InputEvent::Kind::KeyUp, .key = platform::Key::Escape});
        world.Frame();
    };
    Queue();
    platform::ScreenInput keyboard;
    ui::InputField note{screen, "note"};
    UIMgr::OpenPanel<class UIHelpPanel>();
    world.Frame();
    note.Focus();
    press();
    EXPECT_FALSE(note.IsFocused());
    EXPECT_TRUE(Shows<class UIHelpPanel>()) << "half a letter isn't lost";
    press();
    EXPECT_FALSE(Shows<class UIHelpPanel>());
    EXPECT_FALSE(Shows<UIPopUpPanel>());
    press();
    EXPECT_TRUE(Shows<UIPopUpPanel>());
    press();
    EXPECT_FALSE(Shows<UIPopUpPanel>()) << "asked again, it means no";
    UIPopUp::SetPopup("Signed in elsewhere", PopUpBtnStyle::OK);
    // A popup with this flag ignores the back key. The title is compared because a mere check for
    // an open popup would also pass if the question about leaving had replaced it.
    UIMgr::GetPanel<UIPopUpPanel>()->isBlockPrevBtn = true;
    press();
    EXPECT_EQ(UIMgr::GetPanel<UIPopUpPanel>()->titleText.Value(), "Signed in elsewhere") << "it has to be answered";
    UIMgr::Close<UIPopUpPanel>();
    UIMgr::EnableIndicator(true);
    press();
    EXPECT_FALSE(Shows<UIPopUpPanel>()) << "not while the game waits";
    EXPECT_FALSE(platform::FrameLoop::IsAskedToQuit());
}

// An action runs one second after its moment. 'a' is long overdue and runs at once; 'b' and 'c'
// share a moment, fall due at 4 s and have run, in the order they were added, by 4.4 s. 'd' would
// fall due at 7 s, but the schedule is cleared before.
TEST_F(Messages, ScheduledActionsRunASecondAfterTheirTime) {
    ServerTime::InitServerTime(1'700'000'000'000);
    std::string ran;
    auto at = [&](int seconds, char name) {
        Queue().AddDtActionDic(ServerTime::Now() + platform::TimeSpan::FromSeconds(seconds),
                               {&Queue(), [&ran, name] { ran += name; }});
    };
    at(-10, 'a');
    at(3, 'b');
    at(3, 'c');
    at(6, 'd');
    world.Play(0.1);
    EXPECT_EQ(ran, "a");
    world.Play(4.2);
    EXPECT_EQ(ran, "abc");
    Queue().ClearDtActionDic();
    world.Play(5);
    EXPECT_EQ(ran, "abc");
}

TEST_F(Messages, HeldKeysMoveTheStick) {
    stick.clear();
    ports::BeginJoyStickEvent.SetFunction([] { stick += '<'; });
    ports::EndJoyStick.SetFunction([] { stick += '>'; });
    ports::PhotoModeJoyStick.SetFunction([](float across, float up) {
        // Sideways movement is looked at first, so a slanting direction would be written as 'l' or
        // 'r'.
        stick += across < 0 ? 'l' : across > 0 ? 'r' : up > 0 ? 'u' : 'd';
    });
    auto key = [&](const char* name) {
        EventListner::TriggerEvent(Event<>(name));
        world.Frame();
    };
    ports::AddJoystickInputEvent(true);  // as the stage does
    // The key pressed last wins: left gives "<l", right adds "r", letting go of right returns to
    // the held left with "l", and letting go of left ends the stick with ">".
    key("SendKeySetDataUpdate_StartMoveLeft");
    key("SendKeySetDataUpdate_StartMoveRight");
    key("SendKeySetDataUpdate_StopMoveRight");
    EXPECT_TRUE(Queue().isJoystickMove());
    key("SendKeySetDataUpdate_StopMoveLeft");
    EXPECT_EQ(stick, "<lrl>");
    key("SendKeySetDataUpdate_StartMoveForward");
    // Forward is still held here. Losing the focus has to end the stick, since no event for its
    // release is sent.
    platform::FrameLoop::Focus(false);
    world.Frame();
    EXPECT_EQ(stick, "<lrl><u>");
    ports::BeginJoyStickEvent.SetFunction(nullptr);
    ports::EndJoyStick.SetFunction(nullptr);
    ports::PhotoModeJoyStick.SetFunction(nullptr);
}

}  // namespace
