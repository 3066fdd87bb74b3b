/*
 * Checks item cells by changing NetData and reading the Face that results, so events, face
 * building and countdown are tested together. The fixture supplies small tables, a screen and a
 * few owned things; TestWorld plays time forward for the cool-down. The last test checks no values
 * and just saves a picture of many faces.
 */
#include "ui/kit/InvenObject.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "startup/core/GameCoreManager.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/theme/BrassTheme.h"

using platform::TimeSpan;

// Above a minute one wording cuts off and the other rounds up: 7140 seconds are 119 minutes, so 1h
// against 119m. Exactly 60 still counts in seconds, and 9.31 shows that short rests go up to the
// next tenth in both.
TEST(Countdown, IsAsShortAsItsPlace) {
    const struct {
        double seconds;
        const char *down, *up;
    } cases[] = {{86400 * 2.5, "2d", "3600m"}, {7140, "1h", "119m"}, {90, "1m", "2m"},       {61, "1m", "2m"},
                 {60, "60s", "60s"},           {10.5, "10s", "11s"}, {9.31, "9.4s", "9.4s"}, {4, "4s", "4s"}};
    for (const auto& [seconds, down, up] : cases) {
        EXPECT_EQ(ui::RestText(TimeSpan::FromSeconds(seconds)), down) << seconds;
        EXPECT_EQ(ui::RestTextRoundedUp(TimeSpan::FromSeconds(seconds)), up) << seconds;
    }
}

namespace {

struct InvenObjectTest : testing::Test {
    platform::TestWorld world;
    gamedata::TestTables tables;
    ui::Screen screen;

    InvenObjectTest() {
        ui::Screen::Main(&screen);
        // Item 1 is a stack with a cool-down in group 9, item 2 is gear for slot 1, and item 3 is
        // a piece of which 10 make the whole. The character below has the ClassType that all three
        // name as UseClass.
        tables
            .Set("Item_Info", R"([
                {"TID": 1, "Icon": "icon_potion", "ItemGrade": 2, "ItemCategory": 2, "InventoryType": 1, "UseClass": 1},
                {"TID": 2, "Icon": "icon_sword", "ItemGrade": 4, "ItemCategory": 4, "ItemType": 100, "UseClass": 1},
                {"TID": 3, "Icon": "icon_gem", "ItemGrade": 3, "ItemCategory": 2, "InventoryType": 3, "UseClass": 1}])")
            .Set("Item_Normal", R"([{"TID": 1, "CoolTimeGroup": 9},
                {"TID": 3, "ItemFunctionType": 7111, "ItemFunctionValue": "10;0", "PieceEnchantGrade": 3}])")
            .Set("Item_Equip", R"([{"TID": 2, "EquipSlotType": 1}])")
            .Set("Character", R"([{"TID": 5, "ClassType": 1}])");
        NetData::GetCharInfo().CharacterTid = 5;
        ServerTime::InitServerTime(1'700'000'000'000);
        NetData::AddItemData(1, 5, false);
        auto sword = protocol::New<NetData::EquipmentData>();
        sword->Tid = 2;
        sword->Gsn = 100;
        sword->EnchantGrade = 7;
        NetData::AddEquipmentData(sword);
    }
    ~InvenObjectTest() override {
        // Runs before the members are destroyed, so the screen is no longer the main one when it
        // goes.
        NetData::DestroyGameObject();
        ui::Screen::Main(nullptr);
    }
};

}  // namespace

TEST_F(InvenObjectTest, FollowsWhatIsOwned) {
    InvenObject potion{&screen, "potion"}, sword{&screen, "sword"}, offer{&screen, "offer"};
    potion.Init(InvenSlotData(1, 5));
    offer.Init_View(1, 5);
    sword.Init(InvenSlotData(2, 1, 100, 7));
    EXPECT_EQ(potion.Face().text, "x5");
    EXPECT_EQ(sword.Face().text, "+7");
    EXPECT_FALSE(sword.Face().equipped);

    NetData::SubtractItemData(1, 2);
    EXPECT_EQ(potion.Face().text, "x3");
    EXPECT_EQ(offer.Face().text, "x5");
    // The second call replaces the first: 5 - 4 = 1, then 1 + 4 = 5 again, and 5 - 2 = 3.
    for (const uint64_t meant : {4, 2}) offer.AddMinusCnt(meant);
    EXPECT_EQ(offer.Face().text, "x3") << "of the five that are offered";
    potion.AddMinusCnt(7);
    EXPECT_TRUE(potion.Face().usedUp);
    // Gives the potion its count of 3 back. With a count of 0, CoolTimeCheck would start no
    // countdown in the steps below.
    potion.AddMinusCnt(0);

    // PresetIndex isn't set here, and the expected 1 is the bit of preset 0.
    auto entry = protocol::New<NetData::PresetData>();
    entry->Gsn = 100;
    entry->SlotType = NetData::eEquipSlotType(1);
    NetData::AddEquipPreset(entry, true);
    EXPECT_TRUE(sword.Face().equipped);
    EXPECT_EQ(sword.Face().presets, 1);
    // Preset 1 adds the bit 2, so presets become 1 | 2 = 3, while only the sub slot's bit 2 gets
    // into subPresets.
    auto inSubSlot = protocol::New<NetData::PresetData>();
    inSubSlot->Gsn = 100;
    inSubSlot->PresetIndex = 1;
    inSubSlot->SlotType = NetData::eEquipSlotType::EquipSlotType_CrestSub;
    NetData::AddEquipPreset(inSubSlot, true);
    EXPECT_EQ(sword.Face().presets, 3);
    EXPECT_EQ(sword.Face().subPresets, 2);
    NetData::SetEquipmentLock(100, true);

    GameCoreManager::instance()->AddCoolTime(9, ServerTime::Now(), ServerTime::Now() + TimeSpan::FromSeconds(8));
    // Half of the 8 seconds is left after 4. The offer is a table view, so the same group's
    // cool-down doesn't touch it.
    world.Play(4);
    EXPECT_NEAR(potion.Face().waiting, 0.5, 0.02);
    EXPECT_EQ(offer.Face().waiting, 0);
    // Now 9 seconds have passed, more than the 8, so both the rest and its text must be gone.
    world.Play(5);
    EXPECT_EQ(potion.Face().waiting, 0);
    EXPECT_EQ(potion.Face().countdown, "");
}

TEST_F(InvenObjectTest, AReusedCellKeepsNothing) {
    InvenObject cell{&screen, "cell"};
    cell.Init(InvenSlotData(2, 1, 100, 7), eInvenViewType::MyItem, true, eSelectTextType::Regist);
    EXPECT_TRUE(cell.isSelect());
    NetData::AddItemData(3, 4, false);
    // No choice is passed this time, so the one from the sword must have been cleared. Of the 10
    // pieces needed 4 are there, which fills 0.4.
    cell.Init(InvenSlotData(3, 4));
    EXPECT_FALSE(cell.isSelect());
    EXPECT_EQ(cell.Face().text, "4/10");
    EXPECT_EQ(cell.Face().level, "+3");
    EXPECT_NEAR(cell.Face().filled, 0.4, 0.01);
    cell.Init_View(3, 5);  // a reward: what is owned doesn't count
    EXPECT_EQ(cell.Face().text, "x5");
    EXPECT_LT(cell.Face().filled, 0);
    // No table has this item, so the face must equal a new one in every field, with nothing left
    // of the piece.
    cell.Init_View(4711, 1);
    EXPECT_EQ(cell.Face(), ui::ItemFace());
}

// For the eye: all that a cell can show.
TEST(InvenObjectSample, Cells) {
    const platform::TestWorld world;
    ui::Theme::Use(&ui::BrassTheme());
    ui::Screen screen;
    screen.SetWindow(2560, 1440);
    using Ends = ui::ItemFace::Ends;
    // Presets are bits: 5 means presets 0 and 2, and the 4 in subPresets marks preset 2 as worn in
    // a sub slot.
    const ui::ItemFace faces[] = {
        {.sprite = "sword", .grade = 4, .text = "+7", .equipped = true, .presets = 5, .subPresets = 4},
        {.sprite = "helm", .grade = 3, .text = "+3", .locked = true, .better = true, .ends = Ends::Soon},
        {.sprite = "armour", .grade = 2, .unusable = true, .note = "Lv.30+"},
        {.sprite = "potion", .grade = 2, .text = "x248", .waiting = 0.6f, .countdown = "9.4s"},
        {.sprite = "potion", .grade = 2, .text = "x24", .chosen = true, .note = "Use"},
        {.sprite = "gem", .grade = 5, .text = "3/10", .level = "+3", .filled = 0.3f},
        {.sprite = "paw", .grade = 5, .text = "12/10", .stars = 7, .filled = 1},
        {.sprite = "rune", .grade = 4, .text = "+4", .runeSlot = 3},
        {.sprite = "shield", .grade = 6, .text = "+9", .kind = "icon_crest_attack", .ends = Ends::Later},
        {.sprite = "scroll", .grade = 3, .text = "x3", .barred = true},
        {.sprite = "book", .grade = 3, .usedUp = true},
        {.closed = true}};
    std::vector<std::unique_ptr<ui::Item>> cells;
    for (int at = 0; at < int(std::size(faces)); ++at) {
        cells.push_back(std::make_unique<ui::Item>(&screen, "item"));
        cells.back()->SetLook("item");
        // Eight cells to a row, 90 apart: the ninth, at index 8, starts the second row at 20, 100.
        cells.back()->Place({float(at % 8) * 90 + 20, float(at / 8) * 90 + 10, 62, 62});
        cells.back()->Set(faces[at]);
    }
    ui::test::SavePicture(screen, "cells");
    // The cells go while their screen and theme are still there; then the theme is reset, so that
    // later tests don't inherit it.
    cells.clear();
    ui::Theme::Use(nullptr);
}
