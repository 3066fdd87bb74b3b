// The window of an item, and who it belongs to.
#include "practice/game/items/BagPlay.h"
#include "ui/popup/UICountSetPopup.h"
#include "ui/popup/UIPopUp.h"

class UIMailPanel;

namespace {

struct ItemWindowTest : BagPlay {
    static bool IsOpen() { return UIMgr::isOpenPanel<UIItemInfoPanel>(); }
};

TEST_F(ItemWindowTest, GoesWithTheWindowFromWhichItWasOpened) {
    UIMgr::OpenPanel<UIMailPanel>();
    PressFirst("mailIcon");
    ASSERT_TRUE(IsOpen());
    Wait();
    EXPECT_TRUE(IsOpen());
    ui::test::Press(*UIMgr::GetPanel<UIMailPanel>().Base()->Find("closeBtn"));
    Wait(0.1);
    EXPECT_FALSE(IsOpen());
}

// A question that can't be paid closes as it shows where to get what is missing: for the window behind it.
TEST_F(ItemWindowTest, WithItsSourcesItGoesWithTheWindowThatNeedsIt) {
    const auto ask = [this] {
        UIPopUp::SetPopup("Pay?", PopUpBtnStyle::OK, {this, [] { ports::ShowGetItemContentsLinkPanel(kPotion); }});
        Press("onBtnComp");
        Wait();
        EXPECT_TRUE(IsOpen());
        EXPECT_TRUE(UIMgr::isOpenPanel<SourceInfoPanel>());
    };
    ask();
    UIMgr::Close<UIItemInfoPanel>();
    for (const bool isAnswered : {false, true}) {  // or it comes with a series that runs out of it
        UIMgr::OpenPanel<UIMailPanel>();
        Wait();
        isAnswered ? ports::ShowGetItemContentsLinkPanel(kPotion) : ask();
        Wait();
        EXPECT_TRUE(IsOpen());
        UIMgr::Close<UIMailPanel>();
        Wait(0.1);
        EXPECT_FALSE(IsOpen());
    }
    UIMgr::OpenPanel<UIMailPanel>();
    UIPopUp::SetCountAndCostPopup("How many?", 1, 1, kPotion, 1'000'000, {this, [](uint64_t) {}});
    Press("okBtn");
    Wait();
    UIMgr::Close<UICountSetPopup>();
    Wait();
    EXPECT_TRUE(IsOpen()) << "though the question is closed";
    UIMgr::Close<UIMailPanel>();
    Wait(0.1);
    EXPECT_FALSE(IsOpen());
}

}  // namespace
