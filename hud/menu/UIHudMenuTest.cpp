/*
 * Plays the whole way out, from the menu's quit button to the popup's yes, and expects a quit
 * request and the stored sign-out mark.
 */
#include "hud/panel/TestHud.h"
#include "platform/scene/FrameLoop.h"
#include "platform/storage/StoredSettings.h"
#include "platform/ui/Hand.h"
#include "ui/popup/UIPopUpPanel.h"

TEST_F(TestHud, SignsOutWhoQuits) {
    Open().menu.Button("menuQuitBtn").Click();
    world.Play(0.5);
    ui::test::Press(UIMgr::GetPanel<UIPopUpPanel>()->twoBtnYesComp);
    EXPECT_TRUE(platform::FrameLoop::IsAskedToQuit());
    EXPECT_EQ(platform::StoredSettings::GetInt("LocalPlayerSignedOut"), 1);
}
