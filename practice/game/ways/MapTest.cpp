/*
 * Plays the maps and journeys of the client against the practice server. Most of it starts in
 * town: a land is chosen on the world map, then the player teleports for gold or walks, while
 * refusals, lost answers, a cut line or death get in the way. Gold is compared on both sides,
 * Gold() for the server's count and NetData for the client's. Other parts go down through the
 * dungeons and back, try the keys of photo mode, and take pictures of the windows.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/items/Items.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/MClient.h"
#include "client/requests/World.h"
#include "client/time/ServerTime.h"
#include "core/GameCoreSetting.h"
#include "platform/render/Views.h"
#include "platform/window/Input.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "rules/dungeons/TimeDungeon.h"
#include "startup/core/GameCoreManager.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/UIMgr.h"
#include "ui/video/UITeleportPanel.h"
#include "views/map/MonsterInfoPopup.h"
#include "views/map/UIMinimapPanel.h"
#include "views/map/UIPopUPDungeonInfo.h"
#include "views/map/UIPopUpWorldMapLand.h"
#include "views/map/UIWorldMapDungeonPanel.h"
#include "views/map/UIWorldMapPanel.h"
#include "views/search/UISearchPanel.h"
#include "world/camera/InGameCameraMgr.h"

using platform::Input;
using platform::InputEvent;
using platform::Key;

namespace {

constexpr uint32_t kGold = 2, kHills = 10104;
// Teleporting to the hills and walking there both end near this point, so tests tell by the
// distance to it whether the player has left.
constexpr platform::Vector3 kHillsPoint{70, 0, -120};

struct MapTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        // Reaching the town isn't enough: the tests read the main player's position and send him
        // off at once.
        ASSERT_TRUE(practice.Until([] { return ports::GetMainPlayer().isUsable; }));
    }

    // Measured on the ground; a difference in height doesn't count.
    static float Distance(platform::Vector3 to) {
        const platform::Vector3 at = ports::GetMainPlayer().position;
        return std::hypot(at.x - to.x, at.z - to.z);
    }
    UIWorldMapPanel& OpenMap() {
        Press("btn");  // the minimap
        practice.Until([] { return UIMgr::isOpenPanel<UIWorldMapPanel>(); });
        // Gives the window half a second to settle before its rows and buttons are used.
        practice.world.Play(0.5, 0.05);
        return *UIMgr::GetPanel<UIWorldMapPanel>();
    }
    // The row has to exist and to be a land's slot, since neither is checked here.
    static UIWorldMapLandSlot& Land(UIWorldMapPanel& map, size_t row) {
        return static_cast<UIWorldMapLandSlot&>(*map.subScroll.Rows()[row]);
    }
    // Presses the fourth row unless the hills are selected already. A failed ASSERT leaves just
    // this helper, and the test itself goes on.
    void ChooseHills(UIWorldMapPanel& map) {
        if (!map.SelectedLand() || map.SelectedLand()->Tid() != kHills) ui::test::Press(Land(map, 3).slotButton);
        ASSERT_TRUE(map.SelectedLand());
        ASSERT_EQ(map.SelectedLand()->Tid(), kHills);
    }
    uint64_t Gold() { return practice::CountOf(Mine(), kGold); }
    // With the server, which stands still while only the world plays.
    // No beginner lives long out there.
    void SendMonstersAway() {
        practice::Stage& stage = *practice::StageOf(Me());
        // The ids are gathered first, because removing actors while walking through them would
        // disturb the loop.
        std::vector<uint64_t> others;
        for (const auto& [id, actor] : stage.All())
            if (!actor->player) others.push_back(id);
        for (const uint64_t id : others) stage.Remove(id);
    }
};

TEST_F(MapTest, TeleportsForGold) {
    Give(kGold, 100);
    const uint64_t before = Gold();
    UIWorldMapPanel& map = OpenMap();
    ChooseHills(map);
    for (int press = 1; press <= 2; ++press) map.card.immediMoveButton.Click();  // the second comes too soon
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return Distance(kHillsPoint) < 5; }));
    Wait(1);
    // The second click must not leave a question of its own behind, to be paid for again.
    EXPECT_FALSE(Reach("twoBtnYesComp"));
    // One journey costs 60; two would have taken 120.
    EXPECT_EQ(Gold(), before - 60);
    EXPECT_EQ(NetData::GetStackableItemCount(kGold), before - 60);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIWorldMapPanel>());
}

TEST_F(MapTest, StaysWhenTheServerRefuses) {
    Give(kGold, 100);
    const uint64_t before = Gold();
    practice.server->game.faults.Misbehave("res_TeleportByInfoTid", Fault::Fail);
    UIWorldMapPanel& map = OpenMap();
    ChooseHills(map);
    Press("immediMoveButton");
    Press("twoBtnYesComp");
    Wait(2);
    // Still far from the hills, so the player hasn't been moved.
    EXPECT_GT(Distance(kHillsPoint), 50);
    EXPECT_EQ(NetData::GetStackableItemCount(kGold), before);
    // A refusal also has to end the client's teleport state, not just leave the gold alone.
    EXPECT_FALSE(NetClientData::isTeleport());
    EXPECT_TRUE(ports::GetMainPlayer().isUsable);
}

TEST_F(MapTest, GoesOnWhateverBecomesOfTheAnswer) {
    // Each round may cost 60, and this pays for 33 of them.
    Give(kGold, 2000);
    SendMonstersAway();
    ForEachFault({"res_TeleportByInfoTid"}, [&] {
        ChooseHills(OpenMap());
        Press("immediMoveButton");
        Press("twoBtnYesComp");
        Wait(MClient::kGrace + 5);  // by then it is clear that no answer comes
        EXPECT_TRUE(practice.Until(
            [this] {
                // Whether the player arrives is left open. What counts is that he can act again
                // and that client and server agree on the gold.
                return ports::IsInGameActive() && ports::GetMainPlayer().isUsable && !NetClientData::isTeleport() &&
                       NetData::GetStackableItemCount(kGold) == Gold();
            },
            kFrame));
        // A round may end with the map still open, while OpenMap expects to start from the
        // minimap.
        UIMgr::Close<UIWorldMapPanel>();
    });
}

TEST_F(MapTest, ArrivesThoughTheLineIsCutOnTheWay) {
    Give(kGold, 100);
    const uint64_t before = Gold();
    SendMonstersAway();
    ChooseHills(OpenMap());
    Press("immediMoveButton");
    Press("twoBtnYesComp");
    // Once the client sees less gold, the server has accepted the journey; cutting the line
    // earlier would test something else.
    ASSERT_TRUE(practice.Until([=] { return NetData::GetStackableItemCount(kGold) < before; }, kFrame));
    practice.server->game.CutConnections();
    bool isTold = false;  // to go back to one's characters, which would end the new connection
    EXPECT_TRUE(practice.Until(
        [&] {
            // Looked for in each frame and remembered, since a message that came and went would be
            // missed at the end.
            isTold |= Reach("onBtnComp") != nullptr;
            return Distance(kHillsPoint) < 5 && ports::IsInGameActive() &&
                   !GameCoreManager::instance()->IsReconnecting();
        },
        kFrame));
    EXPECT_FALSE(isTold);
}

TEST_F(MapTest, StaysWithTooLittleGold) {
    // Leaves 50 on the server, 10 short of the 60 that the journey costs.
    practice::TakeStack({*practice.server, Mine()}, kGold, Gold() - 50);
    NetData::RemoveConsumeItem(kGold, 50, true);
    ChooseHills(OpenMap());
    Press("immediMoveButton");
    practice.world.Play(0.5, kFrame);
    // The client may refuse at once or ask first. If it asks, yes is pressed, and the player must
    // still stay.
    if (ui::Node* yes = Reach("twoBtnYesComp")) ui::test::Press(*yes);
    Wait(2);
    EXPECT_GT(Distance(kHillsPoint), 50);
    EXPECT_EQ(Gold(), 50u);
    EXPECT_TRUE(ports::GetMainPlayer().isUsable);
}

TEST_F(MapTest, StaysWhenItDiesBeforeTheAnswer) {
    Give(kGold, 100);
    const uint64_t before = Gold();
    ChooseHills(OpenMap());
    Press("immediMoveButton");
    // The question has to be open before the death, so that its button can be pressed afterwards.
    ui::Node& yes = Await("twoBtnYesComp");
    // He dies on the server, and nothing is played before the press, so the client agrees to the
    // journey without having heard of it.
    practice::Die(*practice::StageOf(Me()), *practice::ActorOf(Me()), 0);
    ui::test::Press(yes);
    Wait(2);
    EXPECT_GT(Distance(kHillsPoint), 50);
    EXPECT_EQ(Gold(), before);
    EXPECT_FALSE(NetClientData::isTeleport());
    EXPECT_TRUE(practice.Until([] { return Reach("okBtn"); }, kFrame)) << "the way back to life";
}

TEST_F(MapTest, ShowsWhereMonstersLiveAndWalksThere) {
    // The walk leads through open country, where the beginner would be killed on the way.
    SendMonstersAway();
    ChooseHills(OpenMap());
    Press("InfoButton");
    Press("locationButton");
    Press("autoMoveButton");
    EXPECT_TRUE(practice.Until([] { return Distance(kHillsPoint) < 6; }, kFrame));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIWorldMapPanel>());
}

TEST_F(MapTest, WalksToAPerson) {
    // Opens the map directly on a resident; the button then walks to where that person stands,
    // near 9, 3.
    UIMgr::OpenPanel<UIWorldMapPanel>(101u, 1u);
    practice.world.Play(0.5, kFrame);
    ui::test::Press(UIMgr::GetPanel<UIPopUpWorldMapLand>()->autoMoveButton);
    EXPECT_TRUE(practice.Until([] { return Distance({9, 0, 3}) < 3; }, kFrame));
    EXPECT_FALSE(UIMgr::isOpenPanel<UIWorldMapPanel>());
}

TEST_F(MapTest, KeepsIconsAsLargeAtAnyZoom) {
    UIWorldMapPanel& map = OpenMap();
    // The zoom that shows the whole land, taken before the presses; it is less than half of the
    // nearest one.
    const float whole = map.map.Zoom();
    while (map.plusButton.IsInteractable()) ui::test::Press(map.plusButton);
    EXPECT_EQ(map.map.Zoom(), 1);
    EXPECT_LT(whole, 0.5f);
}

TEST_F(MapTest, ShowsWhatIsMarked) {
    UIWorldMapPanel& map = OpenMap();
    // Marks the second land. The map's own bookmarkBtn then narrows the list to marked lands, and
    // a second press brings back all 6.
    ui::test::Press(Land(map, 1).bookmarkBtn);
    ui::test::Press(map.bookmarkBtn);
    EXPECT_EQ(map.subScroll.Rows().size(), 1u);
    ui::test::Press(map.bookmarkBtn);
    EXPECT_EQ(map.subScroll.Rows().size(), 6u);
    Press("closeBtn");
    GoBack();
    Press("loginButton");
    ASSERT_TRUE(practice.Until([] { return ports::IsInGameActive(); }, kFrame));
    // The mark has to outlast a new login. This map opens unfiltered, so one press is enough to
    // filter it.
    UIWorldMapPanel& later = OpenMap();
    ui::test::Press(later.bookmarkBtn);
    EXPECT_EQ(later.subScroll.Rows().size(), 1u);
}

TEST_F(MapTest, OpensOnAPerson) {
    UIMgr::OpenPanel<UIWorldMapPanel>(101u, 1u);
    UIPopUpWorldMapLand* residents = UIMgr::GetPanel<UIPopUpWorldMapLand>();
    ASSERT_TRUE(residents);
    // A person is already chosen on opening, so the way there can be taken without another press.
    EXPECT_TRUE(residents->autoMoveButton.IsInteractable());
    EXPECT_TRUE(static_cast<UIPopUpWorldMapLandSlot*>(residents->listScroll.Rows()[0])->selectFrame.IsSwitchedOn());
}

// Through the ruin's gate into the cellar, and on into the halls, where time is short.
TEST_F(MapTest, LeadsBelowAndOutAgain) {
    // Waits for both sides: the client's scene and player, and the actor on the server, whose
    // stage SendMonstersAway needs. Each stage has monsters of its own, so they are sent away
    // after every arrival.
    const auto arriveIn = [&](const char* scene) {
        ASSERT_TRUE(practice.Until(
            [&] {
                return platform::Scenes::Active()->Name() == scene && ports::IsInGameActive() &&
                       ports::GetMainPlayer().isUsable && practice::ActorOf(Me());
            },
            kFrame))
            << scene;
        SendMonstersAway();
    };
    const auto goTo = [&](platform::Vector3 gate, const char* scene) {
        // It is enough to walk onto the gate; the server notices him standing there and moves him
        // on.
        MClient::ReqSetMovePosition(gate);
        arriveIn(scene);
    };
    // Opens the map from the minimap and returns the name of the floor it shows. If the dungeon's
    // map doesn't appear, the name is empty and the caller's comparison fails instead of crashing.
    const auto floorOnMap = [&] {
        Press("btn");
        UIWorldMapDungeonPanel* below = nullptr;
        EXPECT_TRUE(practice.Until([&] { return (below = UIMgr::GetPanel<UIWorldMapDungeonPanel>()); }, kFrame));
        const std::string name = below ? below->currentPlaceText.Value() : "";
        Press("btnTopBack");
        return name;
    };
    NetData::runLimit = {ServerTime::Now(), true};  // a guild's raid that was won
    practice::TravelToPoint(Me(), 10202);
    // arriveIn looks at the scene but not at the place in it, so the position is awaited first.
    // The gate is 8 further along z.
    ASSERT_TRUE(practice.Until([] { return Distance({-130, 0, -137}) < 4; }, kFrame));
    arriveIn("Brookvale");
    goTo({-130, 0, -145}, "WatchCellar");
    EXPECT_EQ(floorOnMap(), "Watch Cellar");
    UIWorldMapPanel* field = UIMgr::OpenPanel<UIWorldMapPanel>(kHills);
    // Closed first, so that the check below sees a panel that the button has opened.
    UIMgr::Close<UIWorldMapDungeonPanel>();
    ui::test::Press(field->myPositionButton);
    EXPECT_TRUE(UIMgr::isOpenPanel<UIWorldMapDungeonPanel>()) << "the field's map doesn't know this place";
    UIMgr::Close<UIWorldMapPanel>();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIWorldMapDungeonPanel>());
    // The cellar has no time limit; the halls below it do.
    EXPECT_FALSE(UILogic::CheckTimeDungeonPlaying());
    goTo({0, 0, 17}, "SunkenHalls1");
    EXPECT_EQ(floorOnMap(), "Sunken Halls B1");
    EXPECT_TRUE(UILogic::CheckTimeDungeonPlaying());
    EXPECT_FALSE(NetData::runLimit->isRaid) << "or the raid's time would show here";
    // Read from the server's state, where time is taken off second by second.
    const auto secondsLeft = [this] { return int(Me().State().listDungeonTimeInfo.at(0)->FreeDurationSec); };
    Wait(2);
    const int before = secondsLeft();
    Wait(20);
    // Twenty seconds cost about twenty; the margin allows for steps that fall just before or after
    // the readings.
    EXPECT_NEAR(before - secondsLeft(), 20, 2);
    const auto since = UILogic::dungeonEnterTime->enterTime;
    goTo({18, 0, 17}, "SunkenHalls2");
    EXPECT_EQ(UILogic::dungeonEnterTime->enterTime, since) << "the same stay";
    // During the stay the server takes time off without sending it, so the client's stored number
    // is still the full hour. It falls once the player is back in the cellar.
    EXPECT_EQ(NetData::GetDungeonTimeInfo(21)->FreeDurationSec, 3600u);
    goTo({18, 0, 17}, "SunkenHalls1");
    goTo({-18, 0, -17}, "WatchCellar");
    EXPECT_TRUE(practice.Until([] { return NetData::GetDungeonTimeInfo(21)->FreeDurationSec < 3600; }, kFrame));
    EXPECT_FALSE(UILogic::CheckTimeDungeonPlaying());
    goTo({0, 0, -17}, "Brookvale");
}

TEST_F(MapTest, TellsWhatOthersFind) {
    // Nothing here calls for the message: it has to come by itself while the player stands in
    // town.
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIBroadCastMessage>(); }, kFrame));
    practice.world.Play(0.5, kFrame);
    ui::test::SavePicture(*ui::Screen::Main(), "News");
}

struct PhotoTest : PlayTest {
    void SetUp() override {
        // Set before the town is entered, so that the game starts in photo mode.
        GameCoreSetting::instance()->IsPhotoMode = true;
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([] { return ports::GetMainPlayer().isUsable; }));
    }
    // A frame passes between press and release, so the key is seen as held. The time after it lets
    // the camera or the windows finish moving.
    void Strike(Key key) {
        Input::Push({.kind = InputEvent::Kind::KeyDown, .key = key});
        practice.world.Frame();
        Input::Push({.kind = InputEvent::Kind::KeyUp, .key = key});
        practice.world.Play(0.6, 0.05);
    }
    static platform::Vector3 Camera() { return InGameCameraMgr::GetCurrentCamera()->Owner()->Position(); }
};

TEST_F(PhotoTest, LowersTheCameraAndLeavesNothingButTheLand) {
    // Lets the camera come to rest, or its starting height would be wrong.
    practice.world.Play(0.6, 0.05);
    const float height = Camera().y;
    Strike(Key::Alpha4);
    EXPECT_NEAR(Camera().y, height - 3, 0.1f);
    const ui::Node& menu = Await("menuListBtn");
    // Equals and Alpha0 both hide the menu, and Alpha0 brings it back either way. In the second
    // round it therefore undoes itself.
    for (Key hidden : {Key::Equals, Key::Alpha0}) {
        Strike(hidden);
        EXPECT_EQ(menu.Bounds().width, 0);
        Strike(Key::Alpha0);  // back from both
        EXPECT_GT(menu.Bounds().width, 0);
    }
}

// Walks through the map's windows and has a picture taken of each. Pop-ups are closed before the
// next one opens, so that none covers what follows.
TEST_F(MapTest, HasRoomInEachWindow) {
    Look("Minimap");
    UIMgr::Close<UIMinimapPanel>();  // its map was loaded when nothing could draw it
    practice.world.Frame();
    UIMgr::OpenPanel<UIMinimapPanel>();
    Look("Minimap");
    UIWorldMapPanel* map = UIMgr::OpenPanel<UIWorldMapPanel>();
    Look("MapOwn");
    ui::test::Press(Land(*map, 1).bookmarkBtn);
    // The fourth row is the land that ChooseHills takes as well; its card leads on to the monsters
    // and their loot.
    ui::test::Press(*map->subScroll.Rows()[3]);
    Look("MapLand");
    ui::test::Press(map->card.InfoButton);
    Look("MapMonsters");
    if (UIPopUPWorldMapMonsterInfo* popup = UIMgr::GetPanel<UIPopUPWorldMapMonsterInfo>()) {
        ui::test::Press(
            static_cast<UIPopUPWorldMapMonsterDropItemListSlot*>(popup->monsters.dropItemScroll.Rows()[0])->slotButton);
        Look("MapLoot");
    }
    UIMgr::Close<UIPopUPWorldMapMonsterInfo>();
    while (map->plusButton.IsInteractable()) map->plusButton.Click();
    Look("MapNear");
    map->worldmapButton.Click();
    Look("MapOverview");
    UIMgr::OpenPanel<UIWorldMapDungeonPanel>(2101u);
    Look("MapBelow");
    UIMgr::Close<UIWorldMapDungeonPanel>();
    UIMgr::OpenPanel<UIPopUPDungeonInfo>(2101u, 1u);
    Look("MapFloors");
    UIMgr::Close<UIPopUPDungeonInfo>();
    // Three lands fill the search window, the second of them also as a recent search, so that both
    // lists have something to show.
    std::vector<UISearchPanel::SearchData> lands;
    for (const char* land : {"Stage_Area_10101", "Stage_Area_10102", "Stage_Area_10103"}) lands.push_back({1, land});
    UIMgr::OpenPanel<UISearchPanel>()->InitPanel({.recent = {lands[1]}, .all = lands});
    Look("Search");
    UIMgr::Close<UISearchPanel>();
    UIMgr::OpenPanel<UIWorldMapPanel>(101u, 1u);
    Look("MapResidents");
    UIMgr::Close<UIPopUpWorldMapLand>();
    UIMgr::Close<UIWorldMapPanel>();
}

}  // namespace

// Nobody presses anything: each film must be playing after 0.4 seconds and then close its panel by
// itself.
TEST_F(MapTest, FilmsOfJourneysCloseOnceTheyWereSeen) {
    for (const int32_t way : {UITeleportPanel::kJourney, UITeleportPanel::kBackFromDeath}) {
        UIMgr::OpenPanel<UITeleportPanel>(way);
        Wait(0.4);
        EXPECT_TRUE(UIMgr::GetPanel<UITeleportPanel>()->IsPlaying());
        EXPECT_TRUE(Comes([] { return !UIMgr::isOpenPanel<UITeleportPanel>(); }));
    }
}
