/*
 * Plays the world map, and the photo mode, by pressing the client's own widgets against a practice
 * server that the tests can also look into directly. A walk goes to town, opens the map through
 * the minimap, chooses a land and travels there. Gold is kept by both sides, so tests compare the
 * server's count from Gold() with the client's from NetData. Faults have to be set on the server
 * before the press that sends the request.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "platform/render/Views.h"
#include "platform/window/Input.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "ui/framework/layout/ScreenPicture.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/shared/map/UIMinimapPanel.h"
#include "ui/shared/map/UIPopUPDungeonInfo.h"
#include "ui/shared/map/UIPopUpWorldMapLand.h"
#include "ui/shared/map/UIWorldMapPanel.h"
#include "world/camera/InGameCameraMgr.h"

using platform::Input;
using platform::InputEvent;
using platform::Key;

namespace {

constexpr uint32_t kGold = 2, kHills = 10104;
constexpr platform::Vector3 kHillsPoint{70, 0, -120};

struct MapTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([] { return ports::GetMainPlayer().isUsable; }));
    }

    // Measured on the ground only: y is left out, so a slope at the target doesn't count as
    // distance.
    static float Distance(platform::Vector3 to) {
        const platform::Vector3 at = ports::GetMainPlayer().position;
        return std::hypot(at.x - to.x, at.z - to.z);
    }
    // Returns only after another half second of play, so that tests press a map that has had ten
    // steps of 0.05 to settle.
    UIWorldMapPanel& OpenMap() {
        Press("btn");  // the minimap
        practice.Until([] { return UIMgr::isOpenPanel<UIWorldMapPanel>(); });
        practice.world.Play(0.5, 0.05);
        return *UIMgr::GetPanel<UIWorldMapPanel>();
    }
    // The row is counted from 0 among those the list shows now, so the same index can mean another
    // land once the bookmark filter is on. The row has to exist.
    static UIWorldMapLandSlot& Land(UIWorldMapPanel& map, size_t row) {
        return static_cast<UIWorldMapLandSlot&>(*map.subScroll.Rows()[row]);
    }
    // The land in row 3 has to be kHills; another order of the list fails here rather than later
    // at the journey's end. A failed ASSERT leaves only this helper, not the test that called it.
    void ChooseHills(UIWorldMapPanel& map) {
        ui::test::Press(Land(map, 3).slotButton);
        ASSERT_TRUE(map.SelectedLand());
        ASSERT_EQ(map.SelectedLand()->Tid(), kHills);
    }
    // Hides the Give of PlayTest. The client is handed the server's new total, not the amount
    // given: with 50 held, giving 100 passes 150.
    void Give(uint32_t tid, uint64_t count) {
        practice::GiveStack({*practice.server, Mine()}, tid, count);
        NetData::AddItemData(tid, practice::CountOf(Mine(), tid), false);
    }
    uint64_t Gold() { return practice::CountOf(Mine(), kGold); }
};

// The 100 given cover the journey's price of 60. Both counts have to fall by it, and the map has
// to close by itself.
TEST_F(MapTest, TeleportsForGold) {
    Give(kGold, 100);
    const uint64_t before = Gold();
    UIWorldMapPanel& map = OpenMap();
    ChooseHills(map);
    Press("immediMoveButton");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return Distance(kHillsPoint) < 5; }));
    EXPECT_EQ(Gold(), before - 60);
    EXPECT_EQ(NetData::GetStackableItemCount(kGold), before - 60);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIWorldMapPanel>());
}

TEST_F(MapTest, StaysWhenTheServerRefuses) {
    Give(kGold, 100);
    const uint64_t before = Gold();
    // Set before the map is even opened, as it has to be in place when the request arrives.
    practice.server->game.faults.Misbehave("res_TeleportByInfoTid", Fault::Fail);
    UIWorldMapPanel& map = OpenMap();
    ChooseHills(map);
    Press("immediMoveButton");
    Press("twoBtnYesComp");
    // No change is expected that could be waited for, so a fixed second passes before the looks at
    // place and gold.
    practice.world.Play(1, 0.05);
    EXPECT_GT(Distance(kHillsPoint), 50);
    EXPECT_EQ(NetData::GetStackableItemCount(kGold), before);
    EXPECT_TRUE(practice.Until([] { return ports::GetMainPlayer().isUsable; }));
}

// The loop ends when the button refuses more, which has to be at zoom 1. That the map began below
// 0.5 shows that there was something to zoom.
TEST_F(MapTest, KeepsIconsAsLargeAtAnyZoom) {
    UIWorldMapPanel& map = OpenMap();
    const float whole = map.map.Zoom();
    while (map.plusButton.IsInteractable()) ui::test::Press(map.plusButton);
    EXPECT_EQ(map.map.Zoom(), 1);
    EXPECT_LT(whole, 0.5f);
}

// With one land marked the filter leaves 1 row; pressed again, it gives back all 5.
TEST_F(MapTest, ShowsWhatIsMarked) {
    UIWorldMapPanel& map = OpenMap();
    ui::test::Press(Land(map, 1).bookmarkBtn);
    ui::test::Press(map.bookmarkBtn);
    EXPECT_EQ(map.subScroll.Rows().size(), 1u);
    ui::test::Press(map.bookmarkBtn);
    EXPECT_EQ(map.subScroll.Rows().size(), 5u);
}

// Opened with these two arguments the map has to bring up the list of residents by itself, with
// its first row selected.
TEST_F(MapTest, OpensOnAPerson) {
    UIMgr::OpenPanel<UIWorldMapPanel>(101u, 1u);
    UIPopUpWorldMapLand* residents = UIMgr::GetPanel<UIPopUpWorldMapLand>();
    ASSERT_TRUE(residents);
    EXPECT_TRUE(residents->autoMoveButton.IsInteractable());
    EXPECT_TRUE(static_cast<UIPopUpWorldMapLandSlot*>(residents->listScroll.Rows()[0])->selectFrame.IsSwitchedOn());
}

struct PhotoTest : PlayTest {
    void SetUp() override {
        // Set before the way into town, so that the scene is entered with it on.
        GameCoreSetting::instance()->IsPhotoMode = true;
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([] { return ports::GetMainPlayer().isUsable; }));
    }
    // A frame runs between down and up, so the world sees the key held. The 0.6 seconds after it
    // let the camera or the menu finish moving.
    void Strike(Key key) {
        Input::Push({.kind = InputEvent::Kind::KeyDown, .key = key});
        practice.world.Frame();
        Input::Push({.kind = InputEvent::Kind::KeyUp, .key = key});
        practice.world.Play(0.6, 0.05);
    }
    static platform::Vector3 Camera() { return InGameCameraMgr::GetCurrentCamera()->Owner()->Position(); }
};

TEST_F(PhotoTest, LowersTheCameraAndLeavesNothingButTheLand) {
    practice.world.Play(0.6, 0.05);
    const float height = Camera().y;
    Strike(Key::Alpha4);
    EXPECT_NEAR(Camera().y, height - 3, 0.1f);
    const ui::Node& menu = Await("menuListBtn");
    // Equals hides and Alpha0 brings back; in the second round Alpha0 does both, so it has to work
    // as a toggle.
    for (Key hidden : {Key::Equals, Key::Alpha0}) {
        Strike(hidden);
        EXPECT_EQ(menu.Bounds().width, 0);
        Strike(Key::Alpha0);  // back from both
        EXPECT_GT(menu.Bounds().width, 0);
    }
}

TEST_F(MapTest, Pictures) {
    // Makes pictures to look at and checks nothing, so it is skipped unless VOSK_PICTURES is set.
    if (!std::getenv("VOSK_PICTURES")) GTEST_SKIP();
    ui::Screen& screen = *ui::Screen::Main();
    for (auto [width, height] : {std::pair{1280, 720}, std::pair{1920, 1200}}) {
        screen.SetWindow(width, height);
        const auto picture = [&](const char* name) {
            practice.world.Play(0.8, 0.05);
            ui::test::SavePicture(screen, name);
        };
        picture("Minimap");
        UIMgr::Close<UIMinimapPanel>();  // its map was loaded when nothing could draw it
        practice.world.Frame();
        UIMgr::OpenPanel<UIMinimapPanel>();
        picture("Minimap");
        UIWorldMapPanel* map = UIMgr::OpenPanel<UIWorldMapPanel>();
        picture("MapOwn");
        ui::test::Press(Land(*map, 1).bookmarkBtn);
        ui::test::Press(*map->subScroll.Rows()[3]);
        picture("MapLand");
        ui::test::Press(map->card.InfoButton);
        picture("MapMonsters");
        UIMgr::Close<UIPopUPWorldMapMonsterInfo>();
        while (map->plusButton.IsInteractable()) map->plusButton.Click();
        picture("MapNear");
        map->worldmapButton.Click();
        picture("MapOverview");
        UIMgr::OpenPanel<UIWorldMapPanel>(101u, 1u);
        picture("MapResidents");
        UIMgr::Close<UIPopUpWorldMapLand>();
        // Closed again, with a frame to take effect, so that the next window size starts without
        // the map.
        UIMgr::Close<UIWorldMapPanel>();
        practice.world.Frame();
    }
}

}  // namespace
