/*
 * Opens popups through UIPopUp, the ports or UIMgr, presses their buttons with the test pointer
 * and checks what the callbacks were told. Most answers are letters added to one string, so a
 * comparison shows which callbacks ran, in what order and how often. The fixture supplies a
 * screen, a world whose time the test moves by hand, and 250 pieces of item 7 as the player's
 * purse. A popup has to be fetched through Open after it is asked for, because that runs the frame
 * which lays it out.
 */
#include <gtest/gtest.h>

#include "client/model/items/Items.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "platform/text/Format.h"
#include "platform/ui/Hand.h"
#include "platform/window/Input.h"
#include "startup/core/Popup.h"
#include "ui/message/MessageViews.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UICountSetPopup.h"
#include "ui/popup/UIInventoryExpandPopup.h"
#include "ui/popup/UIKeyPadPopup.h"
#include "ui/popup/UIPopUPTextInput.h"
#include "ui/popup/UIPopUpPanel.h"
#include "ui/popup/UIRewardPopup.h"

using ui::test::Press;

namespace {

// The purse of 250 is what the cost and count tests below reckon with. The item's table row is set
// before the item is added.
struct Popups : testing::Test {
    Popups() {
        ui::Screen::Main(&screen);
        tables.Set("Item_Info", R"([{"TID": 7, "ItemKind": 7, "InventoryType": 1}])");
        NetData::AddItemData(7, 250, true);
    }
    // The body runs before the members are destroyed, so the global screen pointer is cleared
    // while the screen still exists.
    ~Popups() override {
        NetData::DestroyGameObject();
        ui::Screen::Main(nullptr);
    }
    // The open one of that class, laid out.
    template <class T>
    T& Open() {
        // The frame comes first, since a press needs the popup laid out. A popup that isn't open
        // throws, which fails the test at once instead of handing out a bad reference.
        world.Frame();
        T* popup = UIMgr::GetPanel<T>();
        if (!UIMgr::IsEnablePanel(popup)) throw std::runtime_error("the popup isn't open");
        return *popup;
    }
    // Bound to the life of the fixture's screen, so the answer can still be given until the test
    // is over.
    UIPopUp::Action Say(char what) {
        return {screen.Life(), [this, what] { said += what; }};
    }
    ui::Screen screen;
    platform::TestWorld world;
    std::string said;
    gamedata::TestTables tables;
};

// Yes and no each give their own letter, and closing without a button counts as no. That is why
// the third question adds a second n.
TEST_F(Popups, AQuestionIsAnsweredOnceHoweverItCloses) {
    UIPopUp::SetPopup("Leave?", PopUpBtnStyle::YESNO, Say('y'), Say('n'));
    Press(Open<UIPopUpPanel>().twoBtnYesComp);
    EXPECT_EQ(said, "y");
    UIPopUp::SetPopup("Leave?", PopUpBtnStyle::YESNO, Say('y'), Say('n'));
    Press(Open<UIPopUpPanel>().twoBtnNoComp);
    EXPECT_EQ(said, "yn");
    UIPopUp::SetPopup("Leave?", PopUpBtnStyle::YESNO, Say('y'), Say('n'));
    Open<UIPopUpPanel>();
    UIMgr::CloseLastPanel();
    EXPECT_EQ(said, "ynn");
    // The second question takes the place of the first, and neither action of the first runs: a 1
    // in the string would show that one did.
    UIPopUp::SetPopup("First", PopUpBtnStyle::YESNO, Say('1'), Say('1'));
    UIPopUp::SetPopup("Second", PopUpBtnStyle::OK, Say('2'));
    Press(Open<UIPopUpPanel>().onBtnComp);
    EXPECT_EQ(said, "ynn2");
}

// Both popups are bound to the asker's life. They stay open for 0.3 seconds while it lives, which
// shows that its end is what closes them and not the time.
TEST_F(Popups, AQuestionGoesWithWhoeverAskedIt) {
    auto asker = std::make_unique<platform::Entity>();
    UIPopUp::SetPopup("Join?", PopUpBtnStyle::YESNO, {asker.get(), [] {}});
    UIPopUp::SetKeyPadPopup(9, {asker.get(), [](uint64_t) {}});
    world.Play(0.3);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIPopUpPanel>() && UIMgr::isOpenPanel<UIKeyPadPopup>());
    asker.reset();
    world.Play(0.3);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIPopUpPanel>() || UIMgr::isOpenPanel<UIKeyPadPopup>());
}

TEST_F(Popups, AReplacedQuestionMeansNo) {
    // The string is a parameter and not a capture: the lambda itself is gone after this statement,
    // while its routine still waits for the answer and would read a dead capture.
    platform::Object::Create("asker")->Add<platform::Component>()->Run([](std::string& said) -> platform::Routine {
        said += co_await AskPlayer("May be destroyed, go on?") ? 'y' : 'n';
    }(said));
    EXPECT_EQ(said, "");
    // No frame runs between this call and the check, so the waiting routine must get its no during
    // the replacement itself.
    UIPopUp::SetPopup("Another", PopUpBtnStyle::OK);
    EXPECT_EQ(said, "n") << "or its window would wait for ever";
}

// With needsButton neither closing the last panel nor a tap near the corner of the screen answers,
// and the question is still there to be pressed afterwards.
TEST_F(Popups, OnlyAButtonEndsTheGame) {
    ports::SetPopup(
        {.text = "Download?", .style = PopUpBtnStyle::YESNO, .ok = Say('y'), .no = Say('n'), .needsButton = true});
    Open<UIPopUpPanel>();
    world.Play(0.5);
    UIMgr::CloseLastPanel();
    screen.PointerDown(0, {3, 3});
    screen.PointerUp(0, {3, 3});
    EXPECT_EQ(said, "");
    Press(Open<UIPopUpPanel>().twoBtnNoComp);
    EXPECT_EQ(said, "n");
}

// What a confirmation asks next isn't wiped by the end of the first question.
TEST_F(Popups, AnAnswerMayAskAgain) {
    // The new question is opened from inside the answer to the old one. Its text and its yes
    // action must both still be there when the first press has ended.
    UIPopUp::SetPopup("Delete?", PopUpBtnStyle::YESNO,
                      {screen.Life(), [this] { UIPopUp::SetPopup("Really?", PopUpBtnStyle::YESNO, Say('y')); }});
    Press(Open<UIPopUpPanel>().twoBtnYesComp);
    EXPECT_EQ(Open<UIPopUpPanel>().titleText.Value(), "Really?");
    Press(Open<UIPopUpPanel>().twoBtnYesComp);
    EXPECT_EQ(said, "y");
}

// The callback learns whether the cost can be paid. With 250 owned, costs of 0 and 250 give a plus
// and 251 gives a minus, so an exact match is enough.
TEST_F(Popups, ACostTellsWhetherItIsOwned) {
    auto tell = [this] {
        return UIPopUp::CostAction{screen.Life(), [this](bool isEnough) { said += isEnough ? '+' : '-'; }};
    };
    for (uint64_t cost : {0, 250, 251}) {
        UIPopUp::SetCostPopup("Pay?", {.itemTid = 7, .itemCnt = cost, .isShowMyCostItem = true}, tell(), Say('n'));
        auto& popup = Open<UIPopUpMoneyPanel>();
        if (cost) EXPECT_EQ(popup.countText.Value(), "250/" + std::to_string(cost));
        Press(popup.twoBtnYesComp);
    }
    EXPECT_EQ(said, "++-");
    // Here the amount at hand is passed in instead of read from the purse: 3 of 1,000 is too
    // little, hence the minus, although 250 are owned.
    UIPopUp::SetNeedCostPopup("Give?", {.itemTid = 7, .itemCnt = 3}, 1000, tell());
    EXPECT_EQ(Open<UIPopUpMoneyPanel>().countText.Value(), "3/1,000");
    Press(Open<UIPopUpMoneyPanel>().twoBtnYesComp);
    EXPECT_EQ(said, "++--");
    UIPopUp::SetCostPopup("Pay?", {.itemTid = 7, .itemCnt = 1}, tell(), Say('n'));
    Open<UIPopUpMoneyPanel>();
    UIMgr::CloseLastPanel();
    EXPECT_EQ(said, "++--") << "only its button says no to a cost";
}

TEST_F(Popups, ACountStaysInItsRangeAndWithinWhatOneOwns) {
    uint64_t chosen = 0;
    UIPopUp::CountAction choose{screen.Life(), [&](uint64_t count) { chosen = count; }};
    // At most 30, at 10 of item 7 apiece. The 99 asked for as a start is cut to 30, which is why
    // plus is already off.
    UIPopUp::SetCountAndCostPopup("How many?", 30, 99, 7, 10, std::move(choose));
    auto& popup = Open<UICountSetPopup>();
    EXPECT_EQ(popup.CurCnt(), 30u);
    EXPECT_FALSE(popup.btnPlus.IsInteractable());
    // The refused press leaves the popup open with its callback in place, so the same popup can
    // still confirm a smaller count below.
    Press(popup.okBtn);
    EXPECT_EQ(chosen, 0u) << "300 are more than 250";
    Press(popup.clearBtn);
    EXPECT_EQ(popup.CurCnt(), 1u);
    ui::test::Hold(popup.btnPlus);
    world.Play(3.2);  // ten times, ever faster, then twenty a second
    // The bounds leave room for how the frames fall. Even 21, the highest count they allow, costs
    // 210 and can be paid from 250, so the confirmation below goes through.
    EXPECT_GT(popup.CurCnt(), 10u);
    EXPECT_LT(popup.CurCnt(), 22u);
    ui::test::Release();
    uint64_t count = popup.CurCnt();
    world.Play(1);
    EXPECT_EQ(popup.CurCnt(), count);
    Press(popup.okBtn);
    EXPECT_EQ(chosen, count);

    // Too large a cost doesn't turn into a small one.
    UIPopUp::SetCountAndCostPopup("How many?", 1ull << 40, 1ull << 40, 7, 1ull << 40, {});
    // The product would be 2 to the power of 80, far beyond 64 bits, and a plain multiplication
    // would wrap round to 0.
    EXPECT_EQ(Open<UICountSetPopup>().TotalCost(), UINT64_MAX);
}

TEST_F(Popups, WhoAskedHowManySlotsOpensThem) {
    // The first row names the item that pays, the second the price of one slot.
    tables.Set("Config", R"([{"TID": 4203, "ConfigValue_1": "7"}, {"TID": 4204, "ConfigValue_1": "500"}])");
    std::string told;
    const auto open = [&]() -> UIInventoryExpandPopup& {
        UIMgr::OpenPanel<UIInventoryExpandPopup>();
        return Open<UIInventoryExpandPopup>();
    };
    const auto buy = [&](uint64_t money) {
        auto& popup = open();
        popup.SetExpandAction({screen.Life(), [&](int32_t count, uint64_t price) {
                                   told = platform::Format("{0} for {1} each", count, price);
                               }});
        popup.Init(ExpandType::STORAGE, 8, money);
        world.Frame();
        // One press on plus makes the count 2.
        Press(popup.btnPlus);
        Press(popup.okBtn);
    };
    buy(499);
    EXPECT_EQ(told, "") << "not enough for a single one";
    // Two slots cost 1000, yet 500 is enough to be told: the popup only asks for the price of one
    // and leaves the total to whoever opens the slots.
    buy(500);
    EXPECT_EQ(told, "2 for 500 each");
    auto& popup = open();
    popup.SetCountAction(
        {screen.Life(), [&](uint32_t item, uint64_t count) { told = platform::Format("{0} of {1}", count, item); }});
    // At most 8, starting at 4, of item 7. This kind has no price, so the cost group is hidden and
    // the count action answers instead of the expand action.
    popup.InitShop(ExpandType::DELETE_PANEL, 8, 4, 7);
    world.Frame();
    EXPECT_FALSE(popup.costGroup.IsVisible());
    Press(popup.okBtn);
    EXPECT_EQ(told, "4 of 7");
}

TEST_F(Popups, AKeypadSpellsANumber) {
    std::vector<uint64_t> told;
    UIPopUp::CountAction tell{screen.Life(), [&](uint64_t count) { told.push_back(count); }};
    UIPopUp::SetKeyPadPopup(250, std::move(tell));
    auto& pad = Open<UIKeyPadPopup>();
    auto after = [&](ui::Button& key) {
        Press(key);
        return pad.CurrentCount();
    };
    // The digit keys start at 1, so index 2 types a 3.
    EXPECT_EQ(after(pad.pad.digits[2]), 3u);
    EXPECT_EQ(after(pad.pad.zeroBtn), 30u);
    // 300 is over the limit and becomes 250. The 5 after it would make 2505 and is cut the same
    // way.
    EXPECT_EQ(after(pad.pad.zeroBtn), 250u);
    EXPECT_EQ(after(pad.pad.digits[4]), 250u);
    EXPECT_EQ(after(pad.pad.deleteBtn), 25u);
    EXPECT_EQ(after(pad.pad.maxBtn), 250u);
    // After the max button a digit starts a new number: added to the old one, this zero would have
    // given 2500, cut to 250, and not 0.
    EXPECT_EQ(after(pad.pad.zeroBtn), 0u);
    Press(pad.okBtn);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIKeyPadPopup>()) << "0 is less than 1";
    Press(pad.pad.digits[0]);
    Press(pad.okBtn);
    // The refused 0 was told as well. What sets the two presses apart is that only the 1 closes
    // the keypad.
    EXPECT_EQ(told, (std::vector<uint64_t>{0, 1}));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIKeyPadPopup>());
}

TEST_F(Popups, AKeypadHearsTheKeyboardUnlessSomethingCoversIt) {
    using platform::Key;
    UIPopUp::SetKeyPadPopup(2500, {screen.Life(), [](uint64_t) {}});
    auto& pad = Open<UIKeyPadPopup>();
    const auto after = [&](Key key) {
        platform::Input::Push({.kind = platform::InputEvent::Kind::KeyDown, .key = key});
        world.Frame();
        // A key the keypad has used no longer counts as pressed for others. Once the question
        // covers the keypad, the key passes by it and does count.
        EXPECT_EQ(platform::Input::WentDown(key), UIMgr::isOpenPanel<UIPopUpPanel>()) << "no quick slot hears it";
        platform::Input::Push({.kind = platform::InputEvent::Kind::KeyUp, .key = key});
        return pad.CurrentCount();
    };
    EXPECT_EQ(after(Key::Alpha9), 9u);
    EXPECT_EQ(after(Key::Keypad0), 90u);
    EXPECT_EQ(after(Key::Backspace), 9u);
    UIPopUp::SetPopup("Leave?", PopUpBtnStyle::YESNO, Say('y'), Say('n'));
    Open<UIPopUpPanel>();
    // Had the covered keypad heard the key, the count would now be 91.
    EXPECT_EQ(after(Key::Alpha1), 9u);
}

// By default the button stays off until something is typed. With the last argument true it can be
// pressed at once, and the suggested text is what comes back.
TEST_F(Popups, ATextIsAskedFor) {
    std::string text;
    auto take = [&] {
        return UIPopUp::Bound<void(std::string)>{screen.Life(), [&](std::string typed) { text = typed; }};
    };
    UIPopUp::SetInputPopup("Name?", "Wanderer", take());
    auto& popup = Open<UIPopUPTextInput>();
    EXPECT_FALSE(popup.notiButton.IsInteractable());
    ui::test::Type(popup.inputText, "Isolde");
    Press(popup.notiButton);
    EXPECT_EQ(text, "Isolde");
    UIPopUp::SetInputPopup("Name?", "Wanderer", take(), true);
    Press(Open<UIPopUPTextInput>().notiButton);
    EXPECT_EQ(text, "Wanderer");
}

TEST_F(Popups, ABoxIsTickedAndATitleStandsAbove) {
    // The callback gets the state of the box at the moment of the yes, so a tick followed by yes
    // gives 1.
    UIPopUp::SetCheckBoxPopup("Sell?", "Don't ask again", {screen.Life(), [this](bool on) { said += on ? '1' : '0'; }});
    Press(Open<UICheckPopup>().checkBox);
    Press(Open<UICheckPopup>().YesComp);
    EXPECT_EQ(said, "1");
    UIPopUp::SetTitlePopup("Language", "Restart?", PopUpBtnStyle::OK, Say('o'));
    EXPECT_FALSE(Open<UITitleMovePopup>().NoButton.IsVisible());
    Press(Open<UITitleMovePopup>().OkButton);
    EXPECT_EQ(said, "1o");
}

// A press after 0.2 seconds is ignored and one after 0.8 closes the popup and hands over quest 5.
// The system message waits all that time and appears only after the close.
TEST_F(Popups, ARewardIsSeenBeforeItCloses) {
    std::vector<uint32_t> closed;
    tables.Set("Quest_Info", R"([{"TID": 5, "QuestType": 12}])");
    UIRewardPopup::Show("Daily", "", {{.sprite = "ring"}}, RewardType::Quest, 5,
                        {screen.Life(), [&](uint32_t quest) { closed.push_back(quest); }});
    UIMgr::ShowSystemMessage("Later");
    world.Play(0.2);
    auto& popup = Open<UIRewardPopup>();
    EXPECT_STREQ(popup.rewardIcon.Sprite(), "icon_mission_reward");
    Press(popup.horizontalScroll);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIRewardPopup>()) << "a tap that was meant for what it covered";
    world.Play(0.6);
    EXPECT_FALSE(UIMgr::isOpenPanel<UISystemMessagePanel>());
    Press(popup.horizontalScroll);
    EXPECT_EQ(closed, (std::vector<uint32_t>{5}));
    world.Play(0.3);
    EXPECT_TRUE(UIMgr::isOpenPanel<UISystemMessagePanel>()) << "it made room";

    auto ranked = UIMgr::OpenPanel<UIRewardPopup>();
    // The two ranks lie on either side of a border: 3 is shown by an icon, 4 by text. Both use the
    // same open popup, so the second pass also proves that the icon is switched off again.
    for (int rank : {3, 4}) {
        ranked->InitRankRewardPopup(projectvosk_enum::eRankingType::RankingType_PVP, rank, {});
        EXPECT_EQ(ranked->rankIcon.IsSwitchedOn(), rank == 3);
        EXPECT_EQ(ranked->rankText.IsSwitchedOn(), rank == 4);
        EXPECT_FALSE(ranked->rankTypeLocaleText.IsSwitchedOn());
    }
}

// The fade lasts 2 seconds: nothing is told after 1.8, and after 2.1 the action has run and the
// panel has closed itself.
TEST_F(Popups, AFadeEndsByItself) {
    FadeInOut* fade = UIMgr::OpenPanel<FadeInOut>();
    fade->completeAction = [this] { said += 'd'; };
    fade->StartFadeIn(2);
    world.Play(1.8);
    EXPECT_EQ(said, "");
    world.Play(0.3);
    EXPECT_EQ(said, "d");
    EXPECT_FALSE(UIMgr::isOpenPanel<FadeInOut>());
}

}  // namespace
