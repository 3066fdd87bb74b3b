/*
 * Checks the registered panels with PanelCheck, and checks PanelCheck itself with a panel that can
 * be broken on purpose. UIBuffInfo reads its static `fault` while it is built, opened and closed;
 * with None it must pass, and with any other value PanelCheck must report matching words. The
 * fixture supplies the theme, the main screen and the captions, and resets the fault afterwards,
 * so the panel is sound again for the next test.
 */
#include "ui/panel/PanelCheck.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/scene/TestWorld.h"
#include "platform/ui/List.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUpPanel.h"
#include "ui/theme/BrassTheme.h"

// A sound panel, until it is broken in one way or another.
class UIBuffInfo : public UIBasePanel {
public:
    enum class Fault {
        None,
        Lost,
        Covered,
        Cut,
        SticksOut,
        RowIsCut,
        TextIsCovered,
        StaysOpen,
        StaysAlive,
        LeavesAnother,
        LeavesPicture,
        ClosesAtOnce
    };
    // Static because the factory makes the panel: the test has no object to set it on and must
    // choose the fault before opening.
    static inline Fault fault = Fault::None;

    ui::Text titleText{this, "titleText", "Buffs"}, powerTitle{this, "powerTitle", "Power"}, power{this, "power"};
    ui::Button okBtn{this, "okBtn", "Fine"}, closeBtn{this, "closeBtn"};
    struct Row : ui::View {
        // Runs as the list makes its rows, so this fault appears only once PanelCheck has filled
        // the empty list with samples.
        Row() {
            if (fault == Fault::RowIsCut) useBtn.Set(std::string(200, 'm'));
        }
        ui::Text nameText{this, "nameText"};
        ui::Button useBtn{this, "useBtn", "Use"};
    };
    ui::List<Row> buffs{this, "buffs"};
    // Static so that it outlives the panel. LeavesPicture hangs it in the main frame, where it
    // must still be found after the panel has gone.
    static inline ui::Picture curtain{nullptr, "curtain"};
    ui::Icon sign{nullptr, "sign"};
    ui::Effect stage{nullptr, "stage"};

    // Closes the panel while it is still being opened, so PanelCheck finds it inactive at its
    // first look.
    void LateInit() {
        if (fault != Fault::ClosesAtOnce) return;
        NowClosePanel = true;
        Close();
    }
    void OnLate() override {
        UIBasePanel::OnLate();
        if (fault == Fault::Lost) okBtn.SetParent(nullptr);
        if (fault == Fault::Covered) {
            curtain.SetCatchesPointer(true);
            curtain.SetParent(this);
        }
        if (fault == Fault::TextIsCovered) LayOverPower(sign);
        if (fault == Fault::None) {  // what passes by covers it only for a moment
            LayOverPower(stage);
            // The sign covers `power` here just as in TextIsCovered, but it hangs in an effect,
            // and this must not be reported.
            sign.SetParent(&stage);
            sign.Place({0, 0, power.Size().x, power.Size().y});
        }
        if (fault == Fault::Cut) titleText.Set(std::string(200, 'm'));
        if (fault == Fault::SticksOut) okBtn.SetWish({.width = 2000});
    }
    void Close(float delayTime = 0) override {
        // Refuses both the cross and the back key. PanelCheck sets NowClosePanel for its last
        // attempt, which gets through, so the check can finish.
        if (fault == Fault::StaysOpen && !NowClosePanel) return;
        if (fault == Fault::LeavesPicture) curtain.SetParent(UIMgr::GetUIMainFrame());
        if (fault == Fault::LeavesAnother) UIMgr::OpenPanel<class UIHelpPanel>();
        // Switched off but not destroyed: the panel looks closed, yet the object is still there,
        // which is what "still there" has to catch.
        if (fault == Fault::StaysAlive)
            Owner()->SetActive(false);
        else
            UIBasePanel::Close(delayTime);
    }

private:
    // Makes the node a sibling of `power`, keeps it out of the layout and gives it the same
    // rectangle, so that it covers the text exactly.
    void LayOverPower(ui::Node& node) {
        node.SetParent(power.Parent());
        node.SetWish({.ignored = true});
        node.Place(power.InParent());
    }
};
// Registers the panel, which is how PanelCheck::All comes across it; the last test hands it to
// FaultsOf directly.
static PanelFactory<UIBuffInfo> factory;

struct EveryPanel : testing::Test {
    EveryPanel() {
        ui::Theme::Use(&ui::BrassTheme());
        ui::Screen::Main(&screen);
        // About as long as most captions are.
        ui::TextOfKey.SetFunction([](std::string_view) { return std::string("Eleven more"); });
    }
    // Undoes what the constructor set, while `screen` still exists.
    ~EveryPanel() override {
        UIBuffInfo::fault = UIBuffInfo::Fault::None;
        ui::TextOfKey.SetFunction(nullptr);
        ui::Screen::Main(nullptr);
        ui::Theme::Use(nullptr);
    }
    ui::Screen screen;
};

TEST_F(EveryPanel, ShowsAllThatItHasAndCloses) {
    // Each window size gets a world of its own, and all panels are opened anew in it.
    for (auto [width, height] : {std::pair{800, 600}, std::pair{1280, 720}}) {
        screen.SetWindow(width, height);
        platform::TestWorld world;
        EXPECT_THAT(PanelCheck(world).All(), testing::IsEmpty()) << width << " by " << height;
    }
}

// The same popup, first with a word and then with a page.
TEST_F(EveryPanel, FitsWhateverItSays) {
    platform::TestWorld world;
    screen.SetWindow(1280, 720);
    // The word with its space has 12 characters, so the texts have 12, 240 and 10,800.
    for (int words : {1, 20, 900}) {
        std::string text;
        while (words-- > 0) text += "maintenance ";
        UIPopUpPanel* popup = UIPopUp::SetPopup(text, PopUpBtnStyle::YESNO);
        world.Frame();
        EXPECT_THAT(ui::test::FaultsIn(*popup, popup->GetFrame().form), testing::IsEmpty()) << text.size();
    }
}

TEST_F(EveryPanel, IsCaughtWhenItIsBroken) {
    using enum UIBuffInfo::Fault;
    // Covered stands here twice because one break has to be told from both sides: the button lies
    // under something, and the curtain covers something. Other faults may be reported besides,
    // since Contains asks for just one match.
    for (auto [fault, words] :
         {std::pair{Lost, "stands nowhere"}, std::pair{Covered, "lies under"}, std::pair{Covered, "curtain covers"},
          std::pair{Cut, "has no room for"}, std::pair{SticksOut, "sticks out"},
          std::pair{RowIsCut, "useBtn has no room for"}, std::pair{TextIsCovered, "power is covered by"},
          std::pair{StaysOpen, "isn't closed by the back key"}, std::pair{StaysAlive, "still there"},
          std::pair{LeavesAnother, "leaves other panels"}, std::pair{LeavesPicture, "leaves something on the screen"},
          std::pair{ClosesAtOnce, "as soon as it opens"}}) {
        platform::TestWorld world;
        UIBuffInfo::fault = fault;
        EXPECT_THAT(PanelCheck(world).FaultsOf(factory), testing::Contains(testing::HasSubstr(words)));
    }
}
