#include "hud/panel/UIHUDPanel.h"
#include "practice/PlayTest.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"

// The HUD leads where its buttons say, and is whole again after a visit to the characters.
TEST_F(PlayTest, TheHudLeadsToTheBagAndStaysWhole) {
    ASSERT_TRUE(practice.GoToTown());
    for (int visit : {1, 2}) {
        SCOPED_TRACE(visit);
        Press("invenIcon");
        EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<InventoryPanelNew>(); }));
        practice.world.Play(0.5);
        ui::test::SavePicture(*ui::Screen::Main(), "TownWithBag");
        UIMgr::PanelsAllClose();
        EXPECT_GT(UIMgr::GetPanel<UIHUDPanel>()->charInfo.hpBar.Share(), 0);
        GoBack();
        Press("loginButton");
    }
}
