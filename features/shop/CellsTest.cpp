// Cells that no window shows yet.
#include <gtest/gtest.h>

#include "client/model/items/Items.h"
#include "features/shop/npc/UINpcShopItemSlot.h"
#include "features/shop/products/ShopDetailSlots.h"
#include "features/shop/storage/UINpcSellSlot.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "platform/ui/Theme.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UICountSetPopup.h"
#include "ui/theme/BrassTheme.h"

namespace {

// Sets up a theme, a main screen and small tables, so that cells can be tested without their
// windows. Product 1 sells item 100 and may be bought automatically up to 80 times.
struct ShopCells : testing::Test {
    ShopCells() {
        ui::Theme::Use(&ui::BrassTheme());
        ui::Screen::Main(&screen);
        tables.Set("Item_Info", R"([{"TID": 100, "ItemName": "Idol", "ItemGrade": 4, "ItemCategory": 2}])");
        tables.Set("Pet_Info", R"([{"TID": 7, "Name": "Otter", "Grade": 2}])");
        tables.Set("Shop_ProductList", R"([{"TID": 1, "Group": 1, "ItemID": 100, "ItemCount": 1}])");
        tables.Set("Shop_Info", R"([{"TID": 1, "ProductListID": 1, "NPCShopAutoBuyMaxCount": 80, "BuyType": 1}])");
    }
    // Theme and main screen are global pointers. They are cleared here, before the screen member
    // is destroyed, so that the next test does not meet a dead one.
    ~ShopCells() override {
        NetData::DestroyGameObject();
        ui::Screen::Main(nullptr);
        ui::Theme::Use(nullptr);
    }
    gamedata::TestTables tables;
    ui::Screen screen;
    platform::TestWorld world;
};

TEST_F(ShopCells, AProductsCountBelongsToItsRecord) {
    // Both records name the same product, so only the record itself can tell the two cells apart.
    NpcShopItemData records[] = {{.shopitemTid = 1, .isSetting = true, .buyCostItem = 2},
                                 {.shopitemTid = 1, .buyCostItem = 2}};
    records[0].autoCount = 40;
    int pressed = 0;
    records[1].deleAction = [&pressed](UINpcShopItemSlot&) { ++pressed; };
    RondoRect<UINpcShopItemSlot> list{&screen, "list"};
    list.Place({0, 0, 500, 300});
    list.SetCell({0, 120});
    const auto fill = [&] {
        list.SetScrollItems(int(std::size(records)),
                            [&](int at, UINpcShopItemSlot& slot) { slot.ScrollCellContent(at, &records[size_t(at)]); });
        world.Frame();
    };
    fill();
    // 40 of at most 80 puts the slider at half.
    EXPECT_EQ(list.At(0)->eachTime.slider.Share(), 0.5f);
    list.At(0)->eachTime.tenMoreBtn.Click();
    // Ten more than 40, written through to the record and not just shown in the cell.
    EXPECT_EQ(records[0].autoCount, 50u);
    list.At(0)->eachTime.countBtn.Click();
    EXPECT_TRUE(UIMgr::isOpenPanel<UICountSetPopup>());
    UIMgr::Close<UICountSetPopup>();
    list.At(1)->btn.Click();
    EXPECT_EQ(pressed, 1);

    // The list is filled again with the records exchanged. What a cell showed before must not
    // stay: the first now has a record without the setting, and the 50 has moved to the second.
    std::swap(records[0], records[1]);
    fill();
    EXPECT_FALSE(list.At(0)->eachTime.IsSwitchedOn());
    EXPECT_EQ(list.At(1)->eachTime.Count(), 50u);
}

TEST_F(ShopCells, TellGradeNameAndCount) {
    UIShopItemDetailSlot item;
    item.ScrollCellContent(0, {.ItemTid = 100, .ItemCount = 12});
    EXPECT_EQ(item.line.GradeText.Value(), "+4");
    EXPECT_EQ(item.line.ItemCountText.Value(), "x12");
    // Item 999 is in no table. The slot was filled just before, so this also checks that the old
    // line and the old item are cleared away.
    item.ScrollCellContent(0, {.ItemTid = 999, .ItemCount = 3});
    EXPECT_FALSE(item.line.IsSwitchedOn());
    EXPECT_FALSE(item.ItemObject.Data());

    UIShopPolymorphAndPetDetailSlot creature;
    // The grade comes from the Pet_Info row, 2 for tid 7, and the count from the argument; that
    // both are 2 is chance.
    creature.ScrollCellContent(0, {.Data = {.cardType = PortraitCardType::Pet, .tid = 7}, .ItemCount = 2});
    EXPECT_EQ(creature.line.GradeText.Value(), "+2");
    EXPECT_EQ(creature.line.ItemCountText.Value(), "x2");
}

TEST_F(ShopCells, AnEmptyPlaceToSellFromAnswersNoPress) {
    NetData::AddItemData(100, 5, false);
    const auto idol = NetData::inventory.GetItemByTid(100).at(0);
    UINpcSellSlot slot;
    slot.SetParent(&screen);
    slot.Place({0, 0, 62, 62});
    int pressed = 0;
    // Counts a press only if the slot still holds the idol when it calls back.
    slot.SetItem(idol, [&](UINpcSellSlot& which) { pressed += which.Held() == idol; });
    ui::test::Press(slot.slotIcon);
    slot.SetEmpty(true);
    // Calls the handler directly, past the icon that is switched off by now, to show that the
    // empty slot itself refuses. The count therefore stays at the 1 from the real press.
    slot.OnClickCallBackEvent();
    EXPECT_EQ(pressed, 1);
    EXPECT_FALSE(slot.slotIcon.IsSwitchedOn());
    slot.SetParent(nullptr);
}

}  // namespace
