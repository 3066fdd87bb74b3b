/*
 * Runs the field's HUD against a made-up player, screen, tables and server, and checks what its
 * parts show and send. The fixture prepares what the HUD reads, and Open brings the panel up and
 * lets some frames pass. From there a test changes the player, the buffs or the stage, fires the
 * event or calls the method by which the HUD learns of it, and looks at the widgets or at the
 * server's list of requests. The player and the buffs are globals, so the fixture sets them anew
 * for each test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/Buffs.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/session/Account.h"
#include "client/model/social/Party.h"
#include "client/requests/Ports.h"
#include "client/requests/TestServer.h"
#include "client/requests/World.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/table/TestTables.h"
#include "hud/panel/UIHUDPanel.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "platform/ui/Theme.h"
#include "rules/quest/QuestEvents.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/Events.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"

namespace {

using projectvosk_messages::ReqSetMoveDirection;

// The port bound in the fixture reads this at each call, so a test may change a field at any time
// and the next question gets the new value.
ports::MainPlayer player;
Buffs buffs;

struct Hud : testing::Test, platform::TestBinds {
    Hud() {
        player = {.isUsable = true, .hp = 640, .maxHp = 800, .mp = 90, .maxMp = 120, .cuid = 7, .actorId = 7};
        buffs.Clear();
        Answer(ports::GetMainPlayer, [] { return player; });
        Answer(ports::IsInGameActive, [] { return true; });
        Answer(ports::IsMainPlayerTaunted, [] { return false; });
        Answer(ports::MainPlayerBuffs, []() -> const Buffs* { return &buffs; });
        ui::Theme::Use(&ui::BrassTheme());
        ui::Screen::Main(&screen);
        screen.SetWindow(1280, 720);
        UIMgr::Init();
        tables.Set("Locale",
                   R"([{"TID": "CommonUI_0485", "Text": "Combat power"}, {"TID": "CommonUI_2056", "Text": "Gear"},
                                 {"TID": "CommonUI_1905", "Text": "Alignment"},
                                 {"TID": "CommonUI_0192", "Text": "Quests"}, {"TID": "CommonUI_0609", "Text": "Daily"},
                                 {"TID": "Option_0647", "Text": "Scan"}, {"TID": "Pvp_Record_0013", "Text": "Damage"},
                                 {"TID": "CommonUI_1898", "Text": "Nobody around"}])");
        // Stage 1 names no HUDType and counts as the field, 2 asks for the dungeon's layout, and 3
        // holds a 4, one more than the highest that CheckStageIcons turns into a layout.
        tables.Set("Stage_Info", R"([{"TID": 1}, {"TID": 2, "HUDType": 2}, {"TID": 3, "HUDType": 4}])");
        NetData::m_CurrentStageTid = 1;
    }
    // The panels go first, while the screen and the theme that they were built with are still set.
    ~Hud() override {
        UIMgr::DestroyAllPanels();
        platform::FrameLoop::Reset();
        ui::Screen::Main(nullptr);
        ui::Theme::Use(nullptr);
        NetData::DestroyGameObject();
    }
    UIHUDPanel& Open() {
        UIHUDPanel* hud = UIMgr::OpenPanel<UIHUDPanel>();
        // Late redraws happen at the end of a frame, so a few frames must pass before a test looks
        // at the widgets.
        world.Play(0.2);
        return *hud;
    }
    // Replaces the buffs by one for each kind given and then fires the event that tells the HUD.
    // An empty list therefore ends all states.
    void Suffer(std::initializer_list<uint32_t> abilityKinds) {
        buffs.Clear();
        for (const uint32_t kind : abilityKinds) {
            abilities.push_back(std::make_unique<Skill_AbilityTable>());
            abilities.back()->AbilityKind = kind;
            auto buff = std::make_shared<BuffData>();
            buff->m_Skill_AbilityTable = abilities.back().get();
            buffs.Set(kind, buff);
        }
        EventListner::TriggerEvent(events::BuffAddEventName, 1, 1);
    }

    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
    ui::Screen screen;
    // Owns the rows that the buffs hold as bare pointers. Rows are only added during a test, and
    // each keeps its address while the vector grows.
    std::vector<std::unique_ptr<Skill_AbilityTable>> abilities;
};

}  // namespace

TEST_F(Hud, HasRoomForAllItsParts) {
    UIHUDPanel& hud = Open();
    EXPECT_THAT(ui::test::FaultsIn(hud, ui::Form::Hud), testing::IsEmpty());
    ui::test::SavePicture(screen, "Hud");
    EXPECT_EQ(hud.charInfo.hpText.Value(), "640/800");
    // The second picture adds what is shut at first: the menu's list, the tendency slot and the
    // effect of a state, here the number that a later test calls stun.
    hud.menu.EnableMenuList(true);
    hud.tendencyInfoSlot.SetActive(true);
    Suffer({131072});
    world.Play(0.2);
    ui::test::SavePicture(screen, "HudOpen");
}

TEST_F(Hud, ItsMenuOffersNoWindowThatDoesNotExist) {
    UIHudMenu& menu = Open().menu;
    menu.EnableMenuList(true);
    EXPECT_FALSE(menu.Button("mailBtn").IsVisible());
    // An event after the wiring must not bring the button back either, as its window still doesn't
    // exist.
    EventListner::TriggerEvent(events::LevelUp);
    EXPECT_FALSE(menu.Button("mailBtn").IsVisible());
    EXPECT_TRUE(menu.Button("menuQuitBtn").IsVisible());
}

TEST_F(Hud, ShowsWhatTheStageHasRoomFor) {
    UIHUDPanel& hud = Open();
    EXPECT_TRUE(hud.menu.menuListBtn.IsVisible());
    NetData::m_CurrentStageTid = 2;
    // Refresh reads the stage's row first and hands the resulting layout to the parts, just as it
    // does when SetUpStageHud calls it on an arrival.
    hud.Refresh();
    EXPECT_EQ(hud.currentHudType, HUDType::Dungeon);
    EXPECT_FALSE(hud.menu.menuListBtn.IsVisible() || hud.wealth.moneyInfoGroup.IsVisible());
    world.Play(0.2);
    ui::test::SavePicture(screen, "HudInDungeon");
    NetData::m_CurrentStageTid = 3;
    hud.Refresh();
    EXPECT_EQ(hud.currentHudType, HUDType::Dungeon) << "a kind that it doesn't know leaves it as it was";
    // The row's own number is kept even so, while the layout remains that of stage 2.
    EXPECT_EQ(hud.CheckStageInfoHudType, 4);
}

TEST_F(Hud, TellsTheDamageOfAPartyThatItLearnsOfInTheMidstOfARun) {
    NetData::m_CurrentStageTid = 2;
    NetData::gameModeType = projectvosk_enum::eContentsType::eContentsType_Accessory_Dungeon;
    UIHUDPanel& hud = Open();
    auto party = protocol::New<NetData::PartyData>();
    party->OwnerCuid = 7;
    for (const uint64_t cuid : {7u, 8u}) protocol::Add(party->ChracterInfos).Cuid = cuid;
    // The party arrives when the HUD is already open, so a report filled only at the opening would
    // miss it. Members 7 and 8 make two rows; 7 is both the player and the owner.
    NetData::OnEnterParty(party);
    world.Play(0.2);
    EXPECT_EQ(hud.quests.HudDamageReport.scrollRect.Rows().size(), 2u);
}

TEST_F(Hud, LeavesTheMenuOpenWhileQuestsGoOn) {
    UIHUDPanel& hud = Open();
    // Fires what a quest's progress fires and lets the redraws happen, once with the menu shut and
    // once with it open.
    const auto go = [this] {
        EventListner::TriggerEvent(events::QuestNetRecordUpdate, eQuestType::Main);
        EventListner::TriggerEvent(events::CheckHudIcons);
        world.Play(0.2);
    };
    // Opened before the menu was ever unfolded, so its mark has to outlast both rounds to be found
    // at the end.
    hud.menu.AddOpenContents(eContentsType::Skill);
    go();
    hud.menu.EnableMenuList(true);
    go();
    EXPECT_TRUE(hud.menu.IsOpen());
    const auto shines = [](const ui::Node* child) { return std::string_view(child->Name()) == "openFx"; };
    EXPECT_TRUE(std::ranges::any_of(hud.menu.Button("skillBtn").Children(), shines))
        << "what opened before is still new";
}

TEST_F(Hud, AsksForTheHoldersProofInTheFieldOnly) {
    // The step is global and outlives the test, so the old value is put back at the end. The
    // checks between are EXPECTs, which let the test run on to that line when they fail.
    const auto before = std::exchange(NetData::CurCertificationStep, CertificationStep::BEFORE24);
    UIHUDPanel& hud = Open();
    EXPECT_TRUE(hud.certification.timeText.IsVisible());
    NetData::m_CurrentStageTid = 2;
    hud.Refresh();
    EventListner::TriggerEvent(events::HudCertificationPassRefresh);
    EXPECT_FALSE(hud.certification.IsVisible());
    NetData::CurCertificationStep = before;
}

TEST_F(Hud, TellsTheWorstStateAndLittleLifeOtherwise) {
    constexpr uint32_t kStun = 131072, kSleep = 2097152, kTaunt = 524288;
    UIHudConditions& shown = Open().conditions;
    player.hp = 160;  // exactly a fifth
    // Changing the player's field fires no event, so the check is called by hand.
    shown.HPDyingEffectUpdate();
    EXPECT_TRUE(shown.hpAlertEffect.IsVisible());
    // Stun wins with the smallest number of the three, 131072; without it sleep wins with the
    // largest, 2097152. The rank of a state can't be read from its number.
    Suffer({kTaunt, kSleep, kStun});
    EXPECT_EQ(shown.abnormalConditionType, kStun);
    world.Frame();
    EXPECT_EQ(shown.stunEffect.Size(), screen.Size());
    EXPECT_FALSE(shown.hpAlertEffect.IsVisible());
    // While a state shows, the effect of a broadcast is held back.
    shown.ShowBroadCastHUDEffect(3);
    EXPECT_FALSE(shown.Fx_UI_Condition_GetItemCongratuation.IsVisible());
    Suffer({kTaunt, kSleep});
    EXPECT_EQ(shown.abnormalConditionType, kSleep);
    // With no state left the alert for little life must return, as the player still has 160 of
    // 800.
    Suffer({});
    EXPECT_FALSE(shown.sleepEffect.IsVisible());
    EXPECT_TRUE(shown.hpAlertEffect.IsVisible());
}

TEST_F(Hud, TellsADirectionWhenItTurnsAndEveryOtherSecond) {
    const auto at = [](float degrees) {
        return ui::Vector2{std::cos(degrees / 57.29578f), std::sin(degrees / 57.29578f)};
    };
    // In the first three rows a turn of 21 degrees is told and one of 19.9 isn't, and 350 to 9.9
    // counts as 19.9 across zero, not as 340.
    struct {
        float from, to;
        bool isTold;
    } turns[] = {{10, 31, true}, {10, 29.9f, false}, {350, 9.9f, false}, {175, 185, true}};
    for (const auto& turn : turns)
        EXPECT_EQ(UIHudStick::CheckJoyStickMove(at(turn.from), at(turn.to)), turn.isTold) << turn.from << turn.to;

    UIHudStick& stick = Open().stick;
    const auto told = [&] {
        return std::ranges::count(server.sent, Vud::MessageType(ReqSetMoveDirection::messageType),
                                  &TestServer::Request::type);
    };
    const ui::Rect base = stick.joyStick.Bounds();
    // Bounds counts y from the edge opposite to the pointer's, hence the subtraction. The point
    // lies at half the height and 0.4 of the width to the right of the middle.
    const ui::Vector2 right{base.x + base.width * 0.9f, screen.Size().y - base.y - base.height / 2};
    screen.PointerDown(0, right);
    // Requests fall at 0 and 2 seconds; the next would be due at 4, after the 3.5 played here.
    world.Play(3.5);
    EXPECT_EQ(told(), 2) << "at once, and after two seconds";
    screen.PointerUp(0, right);
    world.Frame();
    // Stops the test if the release sent nothing, since the next line would then read an older
    // request.
    ASSERT_EQ(told(), 3);
    EXPECT_EQ(server.Last<ReqSetMoveDirection>().DirectionVector->x, 0) << "stop";

    screen.PointerDown(0, right);
    world.Frame();
    screen.PointerMove(0, {base.x + base.width / 2, right.y});
    world.Play(0.1);
    UIMgr::Close<UIHUDPanel>();
    EXPECT_EQ(server.Last<ReqSetMoveDirection>().DirectionVector->x, 0) << "nobody walks on behind a closed HUD";
}
