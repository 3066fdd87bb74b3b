/*
 * Plays the HUD as a user would, by keys, touches and buttons, and checks what comes of it in the
 * client's data and on the screen. The server side is used to set the scene: it moves the player,
 * hurts him, gives items and experience or sends a monster. Since its news takes time to arrive,
 * nearly every step is followed by a wait for a visible result before the next press. Some tests
 * also take pictures along the way.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "features/restoration/UIDeathPanel.h"
#include "features/skills/UISkillPanel.h"
#include "gamedata/lookups/Npc.h"
#include "hud/panel/UIHUDPanel.h"
#include "platform/window/Input.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"
#include "practice/game/world/Travel.h"
#include "ui/doors/Progress.h"
#include "ui/doors/Restoration.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using platform::Input;
using platform::InputEvent;
using platform::Vector3;

namespace {

constexpr uint32_t kPotion = 220101;

// In the field with all that the HUD has to steer, drink and fight.
struct HudPlayTest : PlayTest {
    // The panel is looked up at each call and used unchecked, so the HUD must have been opened
    // before.
    static UIHUDPanel& Hud() { return *UIMgr::GetPanel<UIHUDPanel>(); }
    // Whether the player ran away from the camera meanwhile, or towards it, and stands now.
    void ExpectRun(int direction, auto begin, auto end) {
        // Place and camera are noted before the run begins, because both may change during it.
        const Vector3 from = MyUnit().Position();
        const float yaw = ports::CameraYaw();
        begin();
        EXPECT_TRUE(practice.Until([&] { return Distance(MyUnit().Position(), from) > 2; }, kFrame));
        const Vector3 way = MyUnit().Position() - from;
        // At a yaw of 0, direction 1 gives (0, 0, 1), away from the camera, and -1 gives (0, 0,
        // -1).
        const Vector3 forward = platform::Quaternion::Euler({0, yaw, 0}) * Vector3{0, 0, float(direction)};
        // The dot product must exceed 0.7 of the way's length, which allows about 45 degrees to
        // either side. Height is left out.
        EXPECT_GT(way.x * forward.x + way.z * forward.z, 0.7f * std::hypot(way.x, way.z));
        // Reached even if a check above fails, so no key or finger stays down for the steps that
        // follow.
        end();
        EXPECT_TRUE(practice.Until([] { return MyUnit().GetUnitState() == eUnitState::Idle; }, kFrame));
    }
    void GoTo(Vector3 place) {
        practice::Travel(Me(), NetData::m_CurrentStageTid, place);
        ASSERT_TRUE(practice.Until([&] { return ports::IsInGameActive() && Distance(MyUnit().Position(), place) < 15; },
                                   kFrame));
    }
    // Takes a positive number and subtracts it on the server, so the client learns of it as of any
    // other wound.
    void Hurt(int32_t by) {
        Player& player = Me();
        ChangeHealth(*practice::StageOf(player), *practice::ActorOf(player), -by);
    }
};

}  // namespace

TEST_F(HudPlayTest, SteersFightsDrinksAndCasts) {
    ASSERT_TRUE(practice.GoToTown());
    const Vector3 town = MyUnit().Position(), meadow{50, 0, 30};  // where the rats are
    int distance = 0;
    // The second visit follows a new login and checks that camera, potion and skill bar were kept.
    // What is set up only on the first visit must still be there.
    for (int visit : {1, 2}) {
        SCOPED_TRACE(visit);
        GoTo(meadow);
        Await("attackBtn");
        // The first visit finds preset 2, the second the one that was chosen by the press on the
        // first.
        EXPECT_EQ(Hud().camera.cameraPresetIndex, visit == 1 ? 2 : distance);
        Press("cameraPresetBtn");
        distance = Hud().camera.cameraPresetIndex;

        ExpectRun(
            1, [] { Input::Push({.kind = InputEvent::Kind::KeyDown, .key = platform::Key::W}); },
            [] { Input::Push({.kind = InputEvent::Kind::KeyUp, .key = platform::Key::W}); });
        ui::Screen& screen = *ui::Screen::Main();
        const ui::Rect stick = Hud().stick.joyStick.Bounds();
        // Bounds count from the top and the pointer from the bottom. On a screen 1000 high, a
        // stick at 750 with a height of 200 gives 1000 - 750 - 180 = 70, just above its lower edge
        // at 50, which pulls it towards the camera.
        const ui::Vector2 down{stick.x + stick.width / 2, screen.Size().y - stick.y - stick.height * 0.9f};
        ExpectRun(
            -1, [&] { screen.PointerDown(0, down); }, [&] { screen.PointerUp(0, down); });

        // Those who have just come into sight are still being loaded.
        PressUntil("scanBtn", [] { return Hud().quests.HudScan.ScanListSlot[0].actorOid != 0; });
        PressUntil("attackBtn", [] { return MyUnit().GetAttackTargetSuid() != 0; });
        Wait(0.5);
        // The same button also lets go of the target, so it is pressed until none is left and auto
        // mode has to find its own.
        PressUntil("attackBtn", [] { return !MyUnit().GetAttackTargetSuid(); });
        const uint64_t exp = NetData::GetCharInfoExp();
        Press("autoModeBtn");
        EXPECT_TRUE(practice.Until([=] { return NetData::GetCharInfoExp() > exp; }, kFrame));
        ui::test::SavePicture(screen, "HudHunting");
        // The second press ends auto mode, so that it doesn't act during the steps below.
        Press("autoModeBtn");

        // The small potion is drunk when it is needed.
        if (visit == 1) {
            ui::test::Press(Hud().autoPotionPanel.openPotionBtn);
            practice.world.Play(0.2);
            ui::test::Press(Hud().autoPotionPanel.autoPotionSlots[0]);
        }
        EXPECT_TRUE(practice.Until([] { return NetData::GetCurrentSettingHpPotion().has_value(); }, kFrame));
        // Counted before the wound, since the potion may be drunk as soon as the health drops.
        const uint64_t potions = NetData::GetStackableItemCount(kPotion);
        // Four fifths are taken: of 500 health 400 go and 100 remain.
        Hurt(MyUnit().GetCurrentHp() * 8 / 10);
        EXPECT_TRUE(practice.Until([=] { return NetData::GetStackableItemCount(kPotion) < potions; }, kFrame));

        // A skill is put on the bar, cast by a tap, and still there at the next visit.
        UIQuickSlot& slot = Hud().quickSlotPanel.rightQuickSlots[4];
        if (visit == 1) {
            Press("menuListBtn");
            Press("skillBtn");
            Await("skillScroll");
            Wait(0.5);
            ui::test::Press(UIMgr::GetPanel<UISkillPanel>()->skillScroll.GetItemList().at(0)->slotSelectBtn);
            Wait(0.5);
            // The skill was picked in the panel just before, and this tap on the slot puts it
            // there.
            ui::test::Press(slot.invenObject);
            EXPECT_TRUE(practice.Until([&] { return slot.skillIcon.IsVisible(); }, kFrame));
            UIMgr::PanelsAllClose();
        }
        // It strikes, so somebody has to be near.
        PressWhatUntil(
            [&]() -> ui::Node* { return MyUnit().GetAttackTargetSuid() ? &slot.skillIcon : Reach("attackBtn"); },
            [&] { return slot.skillIcon.Face().waiting > 0; }, "the skill");
        GoTo(town);
        Wait(12);  // nobody leaves in the midst of a fight
        GoBack();
        Press("loginButton");
        ASSERT_TRUE(practice.Until([] { return ports::IsInGameActive(); }, kFrame));
    }
}

// Signs, a list and the edge of the screen say what works on the player, and nothing lies over anything else.
TEST_F(HudPlayTest, TellsWhatWorksOnThePlayer) {
    constexpr uint32_t kHaste = 222101, kBear = 1006;
    ASSERT_TRUE(practice.GoToTown());
    Await("attackBtn");
    // The server's stock and the client's are filled one by one, since the item has to be known on
    // both sides to be shown and used.
    practice::GiveStack({*practice.server, Mine()}, kHaste, 2);
    NetData::AddItemData(kHaste, 2, false);
    UIHUDPanel& hud = Hud();
    UIQuickSlot& slot = hud.quickSlotPanel.rightQuickSlots[4];
    Press("invenIcon");
    PressCell(kHaste);
    Wait(0.5);
    ui::test::Press(slot.invenObject);
    EXPECT_TRUE(practice.Until([&] { return slot.invenObject.Data().has_value(); }, kFrame));
    UIMgr::PanelsAllClose();
    Wait(0.5);
    // The speed before the item is used is the measure: it has to grow by more than a fifth.
    const float speed = MyUnit().GetMoveSpeed();
    ui::test::Press(slot.invenObject);
    Press("buffIconBtn");
    Await("closeBtn");
    EXPECT_GT(MyUnit().GetMoveSpeed(), speed * 1.2f);
    Look("HudBuffs");
    Press("slotSelectBtn");
    // The two names differ only in the case of one letter: closebtn belongs to what slotSelectBtn
    // opens, closeBtn to the list beneath it.
    Await("closebtn");
    // After 61 seconds the effect has run out. Its details and its entry must vanish by
    // themselves, while the list stays open until it is closed.
    Wait(61);
    EXPECT_FALSE(Reach("closebtn")) << "it went with its effect";
    EXPECT_FALSE(Reach("slotSelectBtn"));
    Press("closeBtn");
    EXPECT_FALSE(hud.charInfo.buffIconBtn.IsVisible());

    GoTo({50, 0, 30});
    practice::Stage& stage = *practice::StageOf(Me());
    // With so much health the player lives until the bear's blows have stunned him.
    Mine().health.CurHp = Mine().health.MaxHp = 100'000;
    practice::Actor& me = *practice::ActorOf(Me());
    practice::Attack(stage,
                     stage.Add(practice::MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(kBear),
                                                     me.position + Vector3{2, 0, 0}, 0)),
                     me.Id());
    EXPECT_TRUE(practice.Until([&] { return hud.conditions.stunEffect.IsVisible(); }, kFrame));
    // The alarm list has to keep step with the stun: one entry while it lasts and none afterwards.
    EXPECT_EQ(hud.HudSkillAlarm.Scroll.Count(), 1);
    Look("HudStunned");
    EXPECT_TRUE(practice.Until([&] { return !hud.conditions.stunEffect.IsVisible(); }, kFrame));
    EXPECT_EQ(hud.HudSkillAlarm.Scroll.Count(), 0);
    Press("expansionBtn");
    Press("menuListBtn");
    Wait(0.5);
    Look("HudMenu");
    Press("menuListBtn");
}

// What the second level opens is told, flies to the menu and glows there; what is closed says its level.
TEST_F(HudPlayTest, LeadsToWhatALevelOpens) {
    ASSERT_TRUE(practice.GoToTown());
    Await("menuListBtn");
    // 200 points are enough for the second level, and the client's own level is awaited before any
    // panel is looked for.
    practice::GiveExp(Me(), 200);
    ASSERT_TRUE(practice.Until([] { return NetData::GetPlayerLevel() >= 2; }, kFrame));
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIContentsOpenPanel>(); }, kFrame));
    Wait(0.3);
    ui::test::SavePicture(*ui::Screen::Main(), "HudSecondLevel");
    // Nobody closes the panel: it has to go by itself.
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<UIContentsOpenPanel>(); }, kFrame));
    Press("menuListBtn");
    Wait(0.3);
    EXPECT_TRUE(Reach("openFx"));
    EXPECT_FALSE(Hud().menu.Button("runeEnchantBtn").IsOpen());
    ui::test::SavePicture(*ui::Screen::Main(), "HudNewContents");

    // This much opens several things and also brings up a question. The panel must hold back until
    // the question is answered, then appear.
    practice::GiveExp(Me(), 12'000);
    Await("AcceptButton");
    Wait(1);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIContentsOpenPanel>()) << "not over what is asked";
    Press("CancelButton");
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIContentsOpenPanel>(); }, kFrame));
    Wait(0.3);
    ui::test::SavePicture(*ui::Screen::Main(), "HudManyContents");
}

// Below ground there is a way out in place of the menu.
TEST_F(HudPlayTest, LeadsOutOfADungeon) {
    ASSERT_TRUE(practice.GoToTown());
    const auto isIn = [](const char* scene) {
        // The inner function keeps the name's pointer by value, so it can be polled after isIn has
        // returned.
        return [=] { return platform::Scenes::Active()->Name() == scene && ports::IsInGameActive(); };
    };
    practice::Travel(Me(), 2101, {0, 0, 12});
    ASSERT_TRUE(practice.Until(isIn("SunkenHalls1"), kFrame));
    Await("exitIcon");
    EXPECT_FALSE(Hud().menu.menuListBtn.IsVisible());
    Look("HudInHalls");
    Press("exitIcon");
    Press("twoBtnYesComp");
    bool hasDied = false;
    ASSERT_TRUE(practice.Until(
        [&] {
            // Gathered over all polls, so a death panel that is open only briefly still counts.
            // Otherwise a return to Brookvale by way of a death would pass for the way out.
            hasDied |= UIMgr::isOpenPanel<UIDeathPanel>();
            return isIn("Brookvale")();
        },
        kFrame));
    EXPECT_FALSE(hasDied) << "it didn't lead out";
    Await("menuListBtn");
}
