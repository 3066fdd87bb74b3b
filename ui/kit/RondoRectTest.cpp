/*
 * Fills a list of test rows and checks where it stands after scrolling, refilling, dragging, a
 * flick and a drag during a tutorial. Each row writes its index and record into one string, so a
 * single comparison such as "20b" tells both which entry comes first and which fill it came from.
 */
#include "ui/kit/RondoRect.h"

#include <gtest/gtest.h>

#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "ui/panel/Ports.h"

namespace {

struct NumberSlot : ui::View {
    NumberSlot() { SetWish({.height = 40}); }
    void ScrollCellContent(int index, const std::string& record) { shown = std::to_string(index) + record; }
    std::string shown;
};

struct PanelLists : testing::Test {
    PanelLists() {
        ui::Screen::Main(&screen);
        list.Place({0, 0, 300, 400});
        // Cells of 40 in a height of 400 give the ten rows counted below.
        list.SetCell({0, 40});
    }
    ~PanelLists() override { ui::Screen::Main(nullptr); }
    // Declared before the list, so that it is destroyed after it.
    ui::Screen screen;
    RondoVerticalRect<NumberSlot> list{screen, "list"};
};

TEST_F(PanelLists, AreFilledFromTheirStartUnlessTheyKeepTheirPlace) {
    list.SetScrollItems(std::vector<std::string>(50, "a"));
    list.ScrollToCell(20);
    EXPECT_EQ(list.GetViewFirstItem()->shown, "20a");
    list.SetScrollItems(std::vector<std::string>(50, "b"), false);
    EXPECT_EQ(list.GetViewFirstItem()->shown, "20b");
    list.SetScrollItems(std::vector<std::string>(50, "c"));
    EXPECT_EQ(list.GetViewFirstItem()->shown, "0c");
    EXPECT_EQ(list.GetItemList().size(), 10u);
    // Entry 40 comes first and ten rows fit, so the view ends at 50.
    list.RefillCells(40);
    EXPECT_EQ(list.EndVisible(), 50);

    ui::test::Hold(*list.At(45));
    screen.PointerMove(0, {150, 600});
    // A fill that comes during a drag is dropped, not kept for later, so the same records are sent
    // again after the release.
    list.SetScrollItemsForChat(std::vector<std::string>(60, "d"));
    EXPECT_EQ(list.Count(), 50) << "not under the player's finger";
    ui::test::Release();
    list.SetScrollItemsForChat(std::vector<std::string>(60, "d"));
    EXPECT_EQ(list.GetViewFirstItem()->shown, "0d");

    list.SetScrollItems(std::vector<std::string>());
    EXPECT_EQ(list.GetViewFirstItem(), nullptr);
}

TEST_F(PanelLists, GoOnAfterAFlick) {
    platform::TestWorld world;
    list.SetScrollItems(500, [](int, NumberSlot&) {});
    ui::test::Drag(*list.At(5), {0, 100});
    EXPECT_FLOAT_EQ(list.Velocity().Length(), 500);
    ui::test::Hold(*list.At(5));
    EXPECT_FLOAT_EQ(list.Velocity().Length(), 0);
    world.Play(0.3);
    ui::test::Release();
    EXPECT_FLOAT_EQ(list.Velocity().Length(), 0);
}

TEST_F(PanelLists, StandStillDuringATutorial) {
    list.SetScrollItems(50, [](int, NumberSlot&) {});
    // The port is shared by the whole program, so the former function is kept and put back at the
    // end.
    auto before = ports::IsTutorialActive.SetFunction([] { return true; });
    ui::test::Drag(*list.At(5), {0, 100});
    EXPECT_EQ(list.FirstVisible(), 0);
    ports::IsTutorialActive.SetFunction(before);
}

}  // namespace
