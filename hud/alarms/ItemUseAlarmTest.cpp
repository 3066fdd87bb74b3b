/*
 * Plays visits to the field against small tables and reads the card's texts. The fixture sets up
 * tables, theme, screen and goods; Own changes a count, Offered lets time pass and reads the card,
 * and TurnDown presses its close button.
 */
#include "hud/alarms/ItemUseAlarm.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "platform/ui/Theme.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"
#include "world/HudPorts.h"

namespace {

// Boxes 1 and 2 are offered, 3 isn't.
struct ItemUseAlarmTest : testing::Test {
    ItemUseAlarmTest() {
        tables.Set("Item_Info", R"([
            {"TID": 1, "ItemCategory": 2, "ItemGrade": 3, "UseClass": 1, "ItemName": "Box", "Icon": "Box_1"},
            {"TID": 2, "ItemCategory": 2, "ItemGrade": 1, "UseClass": 1, "ItemName": "Chest", "Icon": "Box_2"},
            {"TID": 3, "ItemCategory": 2, "UseClass": 1}])");
        tables.Set("Character", R"([{"TID": 1, "ClassType": 1}])").Set("Level", R"([{"TID": 1, "Level": 1}])");
        NetData::GetCharInfo().CharacterTid = 1;
        tables.Set("Item_Normal", R"([{"TID": 1, "AutoOpen": 1}, {"TID": 2, "AutoOpen": 1}, {"TID": 3}])");
        tables.Set("Locale", R"([{"TID": "Box", "Text": "Hunter's box"}, {"TID": "Chest", "Text": "Old chest"},
            {"TID": "CommonUI_0366", "Text": "Owned"}, {"TID": "CommonUI_1390", "Text": "Use"}])");
        ui::Theme::Use(&ui::BrassTheme());
        ui::Screen::Main(&screen);
        screen.SetWindow(1280, 720);
        UIMgr::Init();
        // Kind 3 is owned as well, to show that a row without AutoOpen is passed over.
        for (const uint32_t tid : {3, 1, 2}) Own(tid, 5);
    }
    ~ItemUseAlarmTest() override {
        // The panels go first, while screen and theme are still set. Screen and theme are then
        // unset because the screen is a member and dies with the fixture.
        UIMgr::DestroyAllPanels();
        platform::FrameLoop::Reset();
        ui::Screen::Main(nullptr);
        ui::Theme::Use(nullptr);
        NetData::DestroyGameObject();
    }

    static void Own(uint32_t tid, uint64_t count) { NetData::AddItemData(tid, count, false); }
    // "Hunter's box 5", or nothing.
    std::string Offered() {
        world.Play(0.1);
        const auto* panel = UIMgr::isOpenPanel<ItemUseAlarm>() ? &*UIMgr::GetPanel<ItemUseAlarm>() : nullptr;
        return panel ? std::string(panel->itemNameText.Value()) + " " + std::string(panel->haveCntText.Value()) : "";
    }
    void TurnDown() { ui::test::Press(UIMgr::GetPanel<ItemUseAlarm>()->closeBtn); }

    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
    ui::Screen screen;
};

TEST_F(ItemUseAlarmTest, OffersOneKindAfterTheOtherOnceAVisit) {
    // Not a return, so isDue stays false and nothing opens.
    Tell(ports::EnteredField, false);
    EXPECT_EQ(Offered(), "") << "it has no reason to look yet";
    Tell(ports::EnteredField, true);
    EXPECT_EQ(Offered(), "Hunter's box 5");
    EXPECT_TRUE(ui::test::FaultsIn(*UIMgr::GetPanel<ItemUseAlarm>(), ui::Form::Hud).empty());
    ui::test::SavePicture(screen, "ItemUseAlarm");
    // The count replaces the old one: 5 becomes 4, not 9.
    Own(1, 4);
    EXPECT_EQ(Offered(), "Hunter's box 4");
    // Kind 1 joins those turned down, and the open card changes to kind 2.
    TurnDown();
    EXPECT_EQ(Offered(), "Old chest 5");
    // With none of kind 2 left and kind 1 turned down, there is nothing to go on to and the panel
    // closes.
    Own(2, 0);
    EXPECT_EQ(Offered(), "");
    Tell(ports::EnteredField, false);
    EXPECT_EQ(Offered(), "");
    // The return clears the list, so kind 1 is back with its 4; kind 2 stays out, as its count is
    // zero.
    Tell(ports::EnteredField, true);
    EXPECT_EQ(Offered(), "Hunter's box 4");
}

}  // namespace
