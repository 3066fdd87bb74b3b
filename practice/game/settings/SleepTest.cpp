/*
 * Plays the sleep mode from the player's side, with a practice server behind it: the tests press
 * keys and buttons, then wait until the client's screen, sounds and drawing rate show the result.
 * The fixture first brings the character to a field away from the town's arrival point. FallAsleep
 * and Slide drive the panel, while IsAwake is the shared check that nothing of the sleep is left.
 * Most waiting is done in game time through practice.Until, Comes or Wait, so the order of the
 * steps matters more than their speed.
 */
#include "client/model/items/Inventory.h"
#include "client/requests/Items.h"
#include "client/settings/SettingDataSet.h"
#include "features/settings/sleep/UISettingSleepModePanel.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/display/DrawWish.h"
#include "platform/window/Input.h"
#include "practice/PlayTest.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/settings/PickUp.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"
#include "practice/game/world/Travel.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/Sleep.h"
#include "ui/actions/SocialActions.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace practice;
using platform::DrawWish;

namespace {

struct SleepTest : PlayTest {
    // Travel is asked of the server's player, while the wait looks at the client's own unit.
    // Passing x = 70 on the way to 80 shows that the client has followed, and only then is the
    // menu button awaited.
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        Travel(Me(), 101, {80, 0, 20});
        ASSERT_TRUE(practice.Until([] { return MyUnit().Position().x > 70; }, kFrame));
        Await("menuListBtn");
    }
    static bool IsOpen(const char* panel) { return UIMgr::IsEnablePanel(UIMgr::GetRaw(panel)); }
    static UISettingSleepModePanel& Screen() { return *UIMgr::GetPanel<UISettingSleepModePanel>(); }

    // Each event gets a frame of its own, so the client sees the key held for one frame before it
    // is released.
    void PressKey(platform::Key key) {
        for (const auto kind : {platform::InputEvent::Kind::KeyDown, platform::InputEvent::Kind::KeyUp}) {
            platform::Input::Push({.kind = kind, .key = key});
            practice.world.Frame();
        }
    }
    void OpenQuickMode() {
        Await("menuListBtn");
        PressKey(platform::Key::V);
        Await("sleepBtn");
    }
    // The panel alone isn't enough: the wish for a drawing interval of 5 shows that the slower
    // drawing has begun. IsAwake looks for an interval below that same 5.
    void FallAsleep() {
        OpenQuickMode();
        Press("sleepBtn");
        Await("sliderClose");
        ASSERT_TRUE(practice.Until([] { return DrawWish::Now().interval == 5; }, kFrame));
    }
    // Drags the knob to a share of its way, from 0 at the left to 1 at the right. The knob's
    // middle stays 9 from either edge: on a slider 218 wide, 0.5 lies at 9 + 200 * 0.5 = 109, and
    // 1 at 209.
    void Slide(float share) {
        ui::Node& slider = Await("sliderClose");
        ui::Screen& screen = *ui::Screen::Main();
        const auto at = [&](float along) {  // where its knob is drawn
            return slider.ToCanvas({9 + (slider.Size().x - 18) * along, slider.Size().y / 2});
        };
        // The press lands close to the left end, where the knob rests at value 0. The stop halfway
        // makes it a drag in steps rather than one jump.
        screen.PointerDown(0, at(0.02f));
        screen.PointerMove(0, at(share / 2));
        screen.PointerMove(0, at(share));
        screen.PointerUp(0, at(share));
    }
    // Three things must have come back together: the sleep state is off, drawing is faster than
    // the sleeping interval, and both sound layers are there again.
    static bool IsAwake() {
        const auto sounds = [](eSoundLayer layer) { return SoundMgr::instance()->ContainsLayer(layer); };
        return !UILogic::IsAsleep() && DrawWish::Now().interval < 5 && sounds(eSoundLayer::Ingame) &&
               sounds(eSoundLayer::BGM);
    }
    // The rats stand in a row beside the player, one apart, and have a single point of health, so
    // that a hunt yields its gains quickly.
    void AddRats(int count) {
        for (int i = 0; i < count; ++i) {
            Actor& rat =
                StageOf(Me())->Add(MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(1001),
                                               ActorOf(Me())->position + platform::Vector3{float(i), 0, 2}, 0));
            HealthOf(rat).CurHp = HealthOf(rat).MaxHp = 1;
        }
    }
};

}  // namespace

TEST_F(SleepTest, TellsWhatTheCharacterGainsMeanwhile) {
    OpenQuickMode();
    Look("quick-mode");
    Press("sleepBtn");
    Await("sliderClose");
    // Hunting begins only once the sleep panel is open, so what the panel counts was gained during
    // the sleep.
    CharacterMgr::SetAutoMode(true);
    AddRats(8);
    // Experience and an item must both show; either could come first, so they are awaited in one
    // condition.
    EXPECT_TRUE(practice.Until(
        [&] { return Screen().finds.txtGetExp.Value() != "0.0000%" && Screen().finds.scolllItem.Count() > 0; },
        kFrame));
    Look("sleep");
}

TEST_F(SleepTest, SaysWhyNobodyHunts) {
    constexpr uint32_t kRatTail = 140001;
    const auto says = [](std::string_view why) {
        // Copies its capture, because the returned check outlives the call that made it.
        return [=] { return std::string_view(Screen().whyText.Value()) == why; };
    };
    FallAsleep();
    // Nothing has switched auto battle on yet, so this is the reason to expect first.
    EXPECT_TRUE(practice.Until(says("Auto battle is off."), kFrame));
    // With prey nearby and auto battle on, no reason is left and the text must become empty.
    AddRats(1);
    CharacterMgr::SetAutoMode(true);
    EXPECT_TRUE(practice.Until(says(""), kFrame));
    // The weight is added while a hunt could go on: new rats stand ready, so the bag is what holds
    // the character back.
    Give(kRatTail, 5000);
    AddRats(2);
    EXPECT_TRUE(practice.Until(says("Your bag is too heavy to fight."), kFrame));
    Look("sleep-heavy");
}

TEST_F(SleepTest, SaysThatFindsStayBehind) {
    constexpr uint32_t kRatTail = 140001;
    const double most = NetData::InvenTotalWeight(),
                 each = GameCoreGroupLowData::GetItemInfoByTid(kRatTail)->ItemWeight;
    // Brings the bag to a share of its full weight by giving or deleting rat tails. With a limit
    // of 1000, tails of 0.5 and 700 carried, a share of 0.81 gives (810 - 700) / 0.5 = 220 tails;
    // going back to 0.7 deletes as many. The fraction of a tail is cut off, hence the tolerance in
    // the wait, which also lets the client catch up.
    const auto load = [&](double share) {
        const double more = (share * most - NetData::InventoryWeight()) / each;
        if (more > 0)
            Give(kRatTail, uint64_t(more));
        else
            MClient::ReqDeleteStackableItem(kRatTail, uint64_t(-more));
        EXPECT_TRUE(Comes([=] { return std::abs(NetData::InventoryWeightRatio() - share) < 0.005; }));
    };
    const auto leavesThem = [this] { return !PicksUp(Mine(), kRatTail); };
    // A missing or inactive toast counts as silence. Otherwise the text is read from the first
    // child of the toast's first declared node, so a change in that layout breaks this check.
    const auto says = [] {
        const auto toast = UIMgr::GetPanel<UIToastMessage>();
        if (!toast || !toast->isActiveObj()) return false;
        const ui::Node* line = toast->Declared()[0]->Children()[0];
        return static_cast<const ui::Text*>(line)->Value().find("finds stay behind") != std::string::npos;
    };
    // Waits for the message to go as well, so that a later check can't take the same toast for a
    // new one.
    const auto isSaid = [&] { return Comes(says) && Comes([&] { return !says(); }); };
    // Looks six times, a second apart, for a message that is expected not to come.
    const auto isSaidSoon = [&] {
        bool isSaid = false;
        for (int second = 0; second < 6 && !isSaid; ++second, Wait(1)) isSaid = says();
        return isSaid;
    };
    load(0.7);
    EXPECT_FALSE(leavesThem());
    load(0.81);
    EXPECT_TRUE(leavesThem());
    EXPECT_TRUE(Comes(says));
    Look("finds-stay");
    EXPECT_TRUE(Comes([&] { return !says(); }));
    // A dip to 0.78 is too small to have the message told again, while the later dip to 0.7 starts
    // it afresh.
    load(0.78);
    load(0.82);
    EXPECT_FALSE(isSaidSoon()) << "once for all of it";
    load(0.7);
    load(0.81);
    EXPECT_TRUE(isSaid());

    FallAsleep();
    const auto shows = [] { return Screen().finds.behindText.IsVisible(); };
    EXPECT_TRUE(Comes(shows));
    Look("sleep-finds-stay");
    // Asleep, the panel's own line follows the weight both ways, without the once-only rule of the
    // toast.
    load(0.7);
    EXPECT_TRUE(Comes([&] { return !shows(); }));
    load(0.81);
    EXPECT_TRUE(Comes(shows));
    // With the option at 0 the weight no longer matters: the bag is still at 0.81, yet finds are
    // picked up again.
    UILogic::OnReqSaveGameOption(projectvosk_enum::eGameOptionType::eGameOptionType_DropItemLimitWeight, 0);
    EXPECT_TRUE(Comes([&] { return !shows() && !leavesThem(); }));
    UILogic::OnReqSaveGameOption(projectvosk_enum::eGameOptionType::eGameOptionType_DropItemLimitWeight, 1);
    EXPECT_TRUE(Comes(shows));
    Press("closeBtn");
    // The bag passed the limit during the sleep, so the toast is still owed after waking.
    load(0.82);
    EXPECT_TRUE(isSaid()) << "it began in the night";
}

TEST_F(SleepTest, WhoFellBeforeRisesAfterwards) {
    // Far more damage than the character has health, so that it surely falls.
    ChangeHealth(*StageOf(Me()), *ActorOf(Me()), -1'000'000);
    Await("okBtn");
    Wait(45);
    EXPECT_EQ(MyUnit().GetUnitState(), eUnitState::Dying) << "nobody stands up by himself";
    UIMgr::OpenPanel<UISettingSleepModePanel>();  // as it does when nobody is there
    Press("closeBtn");
    // The actor is checked before its health, as the stage may have none for the player at that
    // moment.
    PressUntil("okBtn", [this] { return ActorOf(Me()) && !ActorOf(Me())->IsDead(); });
}

// Runs each way of waking in turn from a fresh sleep. A way must therefore end where FallAsleep
// can start again, with the menu button in reach, which is why the lost line and the log-out go
// through the login once more.
TEST_F(SleepTest, EndsInEveryWay) {
    SettingDataSet::GetSettingPanelData().controlData.isEncounterOn = true;
    const auto attack = [this] {
        Stage& stage = *StageOf(Me());
        Actor &me = *ActorOf(Me()), &foe = Bring(stage, AllNeighbours()[0], me.position, 1);
        me.info.CharacterLevel = foe.info.CharacterLevel = 20;
        // Plenty of health lets the character outlive the attack, as a fallen one would spoil the
        // ways that follow.
        HealthOf(me).CurHp = HealthOf(me).MaxHp = 100'000;
        Attack(stage, foe, me.Id());
        EXPECT_TRUE(practice.Until(IsAwake, kFrame));
        // Names no target any more, so the foe doesn't disturb the next sleep.
        Attack(stage, foe, 0);
    };
    struct {
        const char* name;
        std::function<void()> act;
    } const ways[] = {
        {"slide", [this] { Slide(1); }},
        {"button", [this] { Press("closeBtn"); }},
        {"attack", attack},
        {"slide after a moment without a line",
         [this] {
             practice.server->game.CutConnections();
             Wait(10);
             Slide(1);
         }},
        {"lost line",
         [this] {
             // Cuts the line again at each check, every 0.2 seconds, so a reconnection can't
             // settle before the button for leaving is in reach.
             const auto cut = [this] {
                 practice.server->game.CutConnections();
                 return Reach("leaveBtn");  // to the title, rather than to wait for long
             };
             EXPECT_TRUE(practice.Until(cut, 0.2));
             Look("sleep-lost");
             EXPECT_TRUE(practice.Until(cut, 0.2));  // it may have come back meanwhile
             Press("leaveBtn");
             PressUntil("loginButton", [] { return Reach("menuListBtn"); });
         }},
        {"log-out",
         [this] {
             ports::LogOutToCharacters({});
             PressUntil("loginButton", [] { return Reach("menuListBtn"); });
         }},
    };
    for (const auto& way : ways) {
        SCOPED_TRACE(way.name);
        FallAsleep();
        // Half the way must not wake anybody: after release the value has to return to 0 with the
        // sleep still on. Only then is the real way tried.
        Slide(0.5f);
        Wait(0.5);
        EXPECT_TRUE(UILogic::IsAsleep()) << "it springs back";
        EXPECT_EQ(Screen().sliderClose.Value(), 0);
        way.act();
        EXPECT_TRUE(practice.Until(IsAwake, kFrame));
    }
}

TEST_F(SleepTest, QuickModeClosesByItsKey) {
    OpenQuickMode();
    PressKey(platform::Key::V);
    EXPECT_TRUE(practice.Until(IsAwake, kFrame));
}

TEST_F(SleepTest, ComesByItselfAgainAndAgain) {
    // Coarse steps, since nothing is touched for a long stretch before the client falls asleep by
    // itself.
    constexpr double kStep = 0.5;
    const auto darkens = [] { return ports::IsFallingAsleep(); };
    for (int round : {1, 2}) {
        SCOPED_TRACE(round);
        ASSERT_TRUE(practice.Until(darkens, kStep));
        // The key comes while the screen is darkening, the last moment at which it can still
        // prevent the sleep. Afterwards nobody touches anything, so the whole wait must run again
        // before the panel opens.
        PressKey(platform::Key::LeftShift);
        EXPECT_FALSE(UILogic::IsAsleep()) << "somebody is there";
        ASSERT_TRUE(practice.Until([] { return IsOpen("UISettingSleepModePanel"); }, kStep));
        Press("closeBtn");
        EXPECT_TRUE(practice.Until(IsAwake, kFrame));
    }
}
