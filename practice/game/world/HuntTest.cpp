/*
 * Fights monsters as a player would, by presses and clicks on the client's screen, and compares
 * what the client shows with what the practice server holds. Monsters are put straight into the
 * server's stage, and the id the server gives them is the one under which the client's
 * CharacterMgr finds them. Since the client learns of everything later than the server, nearly
 * every check waits with Until instead of looking once. Bodies run by ForEachFault go round
 * several times in one world, so each round has to restore health, place and monsters itself and
 * bear a reconnect.
 */
#include "client/model/contents/Quests.h"
#include "client/settings/SettingDataSet.h"
#include "features/settings/sleep/UISettingSleepModePanel.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Skill.h"
#include "platform/models/ModelView.h"
#include "platform/text/Format.h"
#include "practice/FieldTest.h"
#include "practice/Pictures.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"
#include "practice/game/world/Travel.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/play/AutoPlay.h"

using namespace practice;
using projectvosk_enum::eActorState;

namespace {

// A beginner in the meadows, who fights by clicks alone.
class HuntTest : public FieldTest {
protected:
    static constexpr uint32_t kRat = 1001, kWolf = 1003;

    void SetUp() override {
        FieldTest::SetUp();
        GoTo({80, 0, 20});
    }
    void GoTo(Vector3 at) {
        // Travel needs a player who is in the world, and in the midst of a reconnect there is
        // none.
        ASSERT_TRUE(practice.Until([this] { return IsThere(); }, kFrame));
        Travel(Me(), 101, at);
        // A line that is cut while the stage loads leads to the title.
        PressUntil("loginButton", [=, this] { return IsThere() && Distance(MyUnit().Position(), at) < 5; });
    }
    // The order matters: the first player is read only when there is one, its actor only exists
    // once it has entered a stage, and the client's own view is asked last.
    bool IsThere() {  // not while it reconnects
        const auto players = practice.server->game.Players();
        return !players.empty() && ActorOf(*players[0]) && ports::IsInGameActive();
    }
    Stage& Here() { return *StageOf(Me()); }
    razevazurov_urediv::HpInfo& Health() { return HealthOf(*ActorOf(Me())); }

    // One beside the player: neighbours hunt the others.
    uint64_t Add(uint32_t monster, uint32_t hp = 0) {
        // The offset {2, 0, 1} puts it about 2.2 away, the root of 5, so it is close enough to be
        // met at once.
        Actor& added = Here().Add(MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(monster),
                                              ActorOf(Me())->position + Vector3{2, 0, 1}, 0));
        // 0 keeps the health from the monster's data. Any other number becomes both current and
        // full health, so 100'000 gives an enemy that outlasts the test's blows.
        if (hp) HealthOf(added).CurHp = HealthOf(added).MaxHp = hp;
        return added.Id();
    }
    // The same to be seen and clicked on.
    uint64_t Place(uint32_t monster, uint32_t hp = 0) {
        // An earlier round may have left the player elsewhere or on another stage, and Add counts
        // from where he stands now.
        GoTo({80, 0, 20});
        const uint64_t id = Add(monster, hp);
        const auto isSeen = [=, this] {
            return IsThere() && CharacterMgr::GetUnit(id) && CharacterMgr::GetUnit(id)->Usable();
        };
        // The id is returned even when the wait runs out; the caller's own checks then fail.
        practice.Until(isSeen, kFrame);
        return id;
    }
    // The nearest that one sees.
    UnitBase* Nearest(uint32_t monster) {
        UnitBase* nearest = nullptr;
        const ui::Screen& screen = *ui::Screen::Main();
        CharacterMgr::ForEachUnit([&](UnitBase& unit) {
            if (unit.GetCid() != monster || !unit.GetMonsterData() || !unit.Usable()) return;
            const Vector3 seen = InGameCameraMgr::GetCurrentCamera()->ToScreen(unit.Position());
            // A negative z lies behind the camera. The hit must be the world itself, for a unit
            // covered by a panel could not be clicked.
            if (seen.z < 0 || screen.Hit(screen.FromPixels({seen.x, seen.y})) != &screen.world) return;
            const float away = CharacterMgr::DistanceToMainPlayerVec2(unit.Position());
            if (!nearest || away < CharacterMgr::DistanceToMainPlayerVec2(nearest->Position())) nearest = &unit;
        });
        return nearest;
    }
    bool ClickOn(uint64_t suid) {
        // A function rather than a point, because the unit may walk or vanish in the meantime. A
        // unit that is gone gives the zero point, so the lookup must stay null-checked.
        return Click([=] {
            const UnitBase* unit = CharacterMgr::GetUnit(suid);
            return unit ? unit->Position() + Vector3{0, 0.3f, 0} : Vector3{};
        });
    }
    // Clicks as one does who wants it: again when nothing happens.
    bool AttackByClicks(uint64_t suid) {
        for (int click = 0; click < 20; ++click) {
            // True also when the unit is gone, since it may die between two clicks; so true alone
            // doesn't prove that there is a target. Once the target is set no further click is
            // made, because one more would stop the fight.
            if (!CharacterMgr::GetUnit(suid) || MyUnit().GetAttackTargetSuid() == suid) return true;
            ClickOn(suid);
            Wait(0.3);
        }
        return false;
    }
    static bool IsNobodyDead() {
        // An empty list counts as nobody dead.
        return std::ranges::all_of(CharacterMgr::GetUnitList(), [](const UnitBase* unit) { return unit->Usable(); });
    }
    static bool HasTrail() {  // of one's own: others fight, too
        const UnitBase* me = CharacterMgr::m_MainPlayer.Get();
        // Searched below the player's own object, not by name in the whole world. No unit, no
        // trail and an inactive trail all count as none.
        const platform::Object* trail = me ? me->Owner()->FindBelow("Fx_Trail(Clone)") : nullptr;
        return trail && trail->IsActive();
    }
    static bool AreEffectsOver() {
        for (const char* effect : {"Fx_Slash(Clone)", "Fx_HeavySlash(Clone)", "Fx_Arrow(Clone)", "Fx_Spell(Clone)"})
            if (platform::Object::Find(effect)) return false;
        return true;
    }
};

}  // namespace

TEST_F(HuntTest, KillsByClicksWhateverGoesWrong) {
    ForEachFault({"noti_ChangeState", "noti_AddSkillAbility", "noti_RemoveActor"}, [&] {
        const uint64_t rat = Place(kRat);
        // Enough health that the rat cannot win, however long the faults draw out the fight.
        Health().CurHp = Health().MaxHp = 100'000;
        // Dead on the server means either still lying there or already taken off the stage.
        // IsThere comes first because Here() follows the player's stage, which is missing while
        // the line is cut.
        const auto isDead = [&] { return IsThere() && (!Here().Find(rat) || Here().Find(rat)->IsDead()); };
        // A fault can break off the fight, so it is begun again up to six times, with ten seconds
        // of patience each. Without the inner limit the first wait would spend all its time on a
        // fight that no longer goes on.
        for (int again = 0; again < 6 && !isDead(); ++again) {
            AttackByClicks(rat);
            const double patience = platform::Clock::Time() + 10;
            practice.Until([&] { return isDead() || platform::Clock::Time() > patience; }, kFrame);
        }
        EXPECT_TRUE(isDead());
        // The server's side is settled by now; this waits for the client to drop both the unit and
        // the target that pointed to it.
        EXPECT_TRUE(
            practice.Until([&] { return !CharacterMgr::GetUnit(rat) && !MyUnit().GetAttackTargetSuid(); }, kFrame));
        EXPECT_TRUE(practice.Until([&] { return AreEffectsOver() && IsNobodyDead(); }, kFrame));
    });
}

TEST_F(HuntTest, LosesToAWolfAndRisesInTheVillageWhateverGoesWrong) {
    ForEachFault({"noti_ChangeState", "noti_DeathPenalty"}, [&] {
        // The wolf must survive until it has won, also through the player's own blows.
        const uint64_t wolf = Place(kWolf, 100'000);
        ASSERT_TRUE(practice.Until(
            [&] {
                // Not there gives false and waits on; there and dead gives true and ends the wait;
                // there and alive goes on below to bring the death about.
                if (!IsThere() || ActorOf(Me())->IsDead()) return IsThere();
                // Set at every look, so that health regained or restored on the way back in
                // doesn't save him: the next blow that hurts is the last.
                Health().CurHp = 1;
                Actor* wild = Here().Find(wolf);
                // A wolf that lost its target, as when the player's line was cut, is set on him
                // again.
                if (wild && !wild->fighting.target) Attack(Here(), *wild, ActorOf(Me())->Id());
                return false;
            },
            kFrame));
        PressUntil("okBtn", [&] { return IsThere() && !ActorOf(Me())->IsDead() && MyUnit().Usable(); });
        // The village's start lies around the origin, far from the {80, 0, 20} where he fell.
        EXPECT_LT(Distance(MyUnit().Position(), {}), 8);
        EXPECT_EQ(MyUnit().GetUnitState(), eUnitState::Idle);
    });
}

TEST_F(HuntTest, HuntsByItselfAndWalksBackWhenItGotTooFar) {
    SettingDataSet::GetSettingPanelData().battleData.autoRangeEnumIndex = 1;  // 15 metres
    Health().CurHp = Health().MaxHp = 100'000;
    ForEachFault({"noti_ChangeState", "noti_ActorMove"}, [&] {
        ASSERT_TRUE(practice.Until([&] { return IsThere(); }, kFrame));
        // Each round needs a rat of its own, for the one before was killed.
        Add(kRat);
        Health().CurHp = Health().MaxHp = 100'000;
        // Experience is the proof of a kill that needs no look at the rat, which may be gone
        // before anyone sees it.
        const uint64_t exp = Mine().Info().Exp;
        // The button toggles, and the mode may still be on from the last round; a press would then
        // turn it off.
        if (!CharacterMgr::AutoMode()) Press("autoModeBtn");
        // A rat that stands beside him may die before anybody has moved.
        const auto isDone = [&] { return Mine().Info().Exp > exp && practice.server->game.faults.AreOver(); };
        EXPECT_TRUE(practice.Until(isDone, kFrame));
    });
    const Vector3 start{80, 0, 42};  // open ground, wherever the hunt has led
    // The hunt is bound to this point, so moving it puts the player out of range: from {80, 0, 20}
    // it is 22 away, more than the 15 allowed. He has to walk back by himself.
    CharacterMgr::m_AutoModeStartPos = start;
    EXPECT_TRUE(practice.Until([&] { return CharacterMgr::DistanceToMainPlayerVec2(start) < 15; }, kFrame));
    Press("autoModeBtn");
    EXPECT_FALSE(CharacterMgr::AutoMode());
}

// Who taps a quest and lets the game sleep finds himself hunting.
TEST_F(HuntTest, AQuestsWayEndsInAHuntThoughTheGameSleeps) {
    Health().CurHp = Health().MaxHp = 100'000;
    CharacterMgr::StartAutoMove({80, 0, 42});
    // What is to follow when the walk ends. The test passes only if this is still heeded while the
    // sleep panel is open.
    NetData::QuestAutoType = eQuestAutoType::AutoAttackMove;
    UIMgr::OpenPanel<UISettingSleepModePanel>();
    EXPECT_TRUE(practice.Until([] { return CharacterMgr::AutoMode(); }, kFrame));
    // Walking and hunting exclude each other here: the walk has to be over once the hunt begins.
    EXPECT_FALSE(CharacterMgr::isAutoMove());
}

TEST_F(HuntTest, AThirdClickStopsTheFight) {
    const uint64_t rat = Place(kRat, 100'000);
    ASSERT_TRUE(AttackByClicks(rat));
    // The next click must fall into a running attack, or it would not be the one that stops it.
    ASSERT_TRUE(practice.Until([&] { return MyUnit().GetUnitState() == eUnitState::Attack; }, kFrame));
    ASSERT_TRUE(ClickOn(rat));
    EXPECT_TRUE(practice.Until([&] { return MyUnit().GetUnitState() == eUnitState::Idle; }, kFrame));
    // Three seconds in which a fight that was only interrupted would start again. After that the
    // client must still be idle and the server must have no target for him.
    Wait(3);
    EXPECT_EQ(MyUnit().GetUnitState(), eUnitState::Idle);
    EXPECT_EQ(ActorOf(Me())->fighting.target, 0u);
}

TEST_F(HuntTest, NothingIsLeftOfASwingThatIsBrokenOff) {
    // Each way to break off a swing with its name for the trace. The lambdas look up the player's
    // actor when they are called, because GoTo may have given him a new one by then.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"dies", [&] { Die(Here(), *ActorOf(Me()), 0); }},
        {"loses the line", [&] { practice.server->game.faults.Misbehave("noti", Fault::Cut); }},
        {"becomes a wolf",
         [&] {
             // Only the look is told; the actor's own info is not touched here.
             projectvosk_messages::NotiSetApperance look;
             look.TargetActorOID = ActorOf(Me())->Id();
             look.PolymorphTid = 4001;
             look.PolymorphStarGrade = 1;
             Here().Tell(*ActorOf(Me()), look);
         }},
    };
    // 0 in the first round, when there is no earlier rat to take away.
    uint64_t rat = 0;
    for (const auto& [how, end] : ends) {
        SCOPED_TRACE(how);
        GoTo({80, 0, 20});
        Here().Remove(rat);  // the last one would take the clicks
        Health().CurHp = Health().MaxHp = 100'000;
        rat = Place(kRat, 100'000);
        ASSERT_TRUE(AttackByClicks(rat));
        // Without a trail to begin with, its absence afterwards would prove nothing.
        ASSERT_TRUE(practice.Until(HasTrail, kFrame));
        end();
        Wait(0.5);
        EXPECT_TRUE(practice.Until([] { return !HasTrail(); }, kFrame));
        // The other two ends leave him alive, so what follows about the body and the way back
        // holds for death alone.
        if (std::string_view(how) != "dies") continue;
        EXPECT_EQ(MyUnit().GetAttackTargetSuid(), 0u) << "nor does its enemy show as one's target";
        const auto melts = [] {
            const auto* body = MyUnit().Owner()->GetBelow<platform::ModelView>();
            // Above 0 the body has begun to dissolve; a missing body counts as not yet.
            return body && body->GetLook().dissolved > 0;
        };
        EXPECT_TRUE(practice.Until(melts, kFrame));
        PressUntil("okBtn", [&] { return IsThere() && MyUnit().Usable(); });
    }
}

TEST_F(HuntTest, TheSwingEndsWhenOneRunsAwayWhateverGoesWrong) {
    Health().CurHp = Health().MaxHp = 100'000;
    ForEachFault({"noti_ChangeState"}, [&] {
        const uint64_t rat = Place(kRat, 100'000);
        ASSERT_TRUE(AttackByClicks(rat));
        EXPECT_TRUE(practice.Until([&] { return IsThere() && HasTrail(); }, kFrame));
        // Nine along z from where he fights, fixed before the first click so that every further
        // click aims at the same spot.
        const Vector3 away = MyUnit().Position() + Vector3{0, 0, 9};
        // A click may be lost with the line, so up to six are made, 2.5 seconds apart, until he is
        // within 3 of the spot.
        for (int again = 0; again < 6 && Distance(MyUnit().Position(), away) > 3; ++again) {
            ClickGround(away);
            Wait(2.5);
        }
        EXPECT_EQ(MyUnit().GetAttackTargetSuid(), 0u);
        EXPECT_EQ(MyUnit().GetUnitState(), eUnitState::Idle);
        EXPECT_FALSE(HasTrail());
        // Left standing, it would be a second rat beside the next round's and could take its
        // clicks.
        Here().Remove(rat);
    });
}

// For the eye alone.
class HuntPictures : public HuntTest {
protected:
    void SetUp() override {
        // GTEST_SKIP returns from here, so without a folder for the pictures the player isn't even
        // sent into the world, and the test's body is not run.
        if (!Pictures::Folder()) GTEST_SKIP();
        HuntTest::SetUp();
    }
    void Look(const std::string& name) { pictures.Take("hunt-" + name); }
    Pictures pictures{practice.world};
};

TEST_F(HuntPictures, AFightAmongTen) {
    Health().CurHp = Health().MaxHp = 100'000;
    // All stand within 6 of the player and are set on him at once, rather than waiting for them to
    // notice him.
    for (uint32_t monster : {1001u, 1003u, 1003u, 1006u, 1008u, 1009u, 1009u, 1001u}) {
        Actor& added = Here().Add(MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(monster),
                                              Here().PlaceWithin(ActorOf(Me())->position, 6), 0));
        HealthOf(added).CurHp = HealthOf(added).MaxHp = 100'000;
        Attack(Here(), added, ActorOf(Me())->Id());
    }
    Wait(4);
    // Asserted because the next line follows the pointer. No frame passes between the two, so the
    // second search finds it as well.
    ASSERT_TRUE(practice.Until([&] { return Nearest(1006); }, kFrame));
    AttackByClicks(Nearest(1006)->GetSuid());
    for (int i = 0; i < 6; ++i) {
        Wait(0.35);
        Look(platform::Format("fight{0}", i));
    }
}

TEST_F(HuntPictures, WarningsAndSpells) {
    Health().CurHp = Health().MaxHp = 100'000;
    const auto place = [&](uint32_t monster, Vector3 from) -> Actor& {
        return Here().Add(
            MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(monster), ActorOf(Me())->position + from, 0));
    };
    Actor& chief = place(1014, {2, 0, 2});
    for (float x : {-6.f, 7.f}) Attack(Here(), place(1012, {x, 0, -5}), ActorOf(Me())->Id());
    Wait(1);
    // Begun on the server directly, so the pictures don't depend on when the chief would choose
    // this skill by itself.
    BeginSkill(Here(), chief, *GameCoreGroupLowData::GetSkillInfoByTid(511), ActorOf(Me())->Id());
    for (int i = 0; i < 6; ++i) {
        Wait(0.3);
        Look(platform::Format("warning{0}", i));
    }
    Actor& stranger = place(1014, {-6, 0, 8});
    // With no sight it should stay where it was put, 10 away by {-6, 0, 8}, which leaves the shots
    // a way to fly.
    stranger.fighting.sight = 0;
    const uint64_t far = stranger.Id();
    Wait(1);
    for (auto [skill, flies] : {std::pair(40101u, "Fx_Spell(Clone)"), {30101u, "Fx_Arrow(Clone)"}}) {
        BeginSkill(Here(), *ActorOf(Me()), *GameCoreGroupLowData::GetSkillInfoByTid(skill), far);
        // Looks in steps of 0.02 so that the pictures start as soon as the flying object exists.
        // They follow without a Wait between them, for the flight is short.
        practice.Until([&] { return platform::Object::Find(flies); }, 0.02);
        for (int i = 0; i < 6; ++i) Look(platform::Format("flight{0}-{1}", skill, i));
        Wait(1);
    }
    BeginSkill(Here(), *ActorOf(Me()), *GameCoreGroupLowData::GetSkillInfoByTid(40102), chief.Id());
    for (int i = 0; i < 8; ++i) {
        Wait(0.1);
        Look(platform::Format("spell{0}", i));
    }
}

TEST_F(HuntPictures, EachWeaponLeavesItsTrail) {
    Health().CurHp = Health().MaxHp = 100'000;
    Actor& chief = Here().Add(
        MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(1014), ActorOf(Me())->position + Vector3{-2, 0, 0}, 0));
    HealthOf(chief).CurHp = HealthOf(chief).MaxHp = 100'000;
    for (uint32_t weapon : {101001u, 102001u, 103001u, 104001u, 105001u, 106001u, 107001u}) {
        projectvosk_messages::NotiSetApperance look;
        look.TargetActorOID = ActorOf(Me())->Id();
        // Written into the actor as well as into the notice, so that whoever is told of him later
        // sees the same weapon.
        look.WeaponTid = ActorOf(Me())->info.WeaponItemTid = weapon;
        Here().Tell(*ActorOf(Me()), look);
        Wait(1);
        InGameCameraMgr::SetCameraDistancePreset(0);
        // If the chief is still his target from the weapon before, this returns without a click
        // and the fight goes on.
        AttackByClicks(chief.Id());
        practice.Until([] { return MyUnit().GetUnitState() == eUnitState::Attack; }, kFrame);
        for (int i = 0; i < 8; ++i) {
            Wait(0.1);
            Look(platform::Format("swing-{0}-{1}", weapon, i));
        }
    }
}

TEST_F(HuntPictures, PlatesOfEveryKindAndWhatWorksForATime) {
    GoTo({3, 0, 2});
    Health().CurHp = Health().MaxHp = 100'000;
    // A copy, so that everything below is placed around the same point even if he moves.
    const Vector3 me = ActorOf(Me())->position;
    const auto place = [&](uint32_t monster, Vector3 from) -> Actor& {
        Actor& added = Here().Add(MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(monster), me + from, 0));
        HealthOf(added).CurHp = HealthOf(added).MaxHp = 100'000;
        return added;
    };
    const auto give = [&](Actor& to, uint32_t ability) {
        Apply(Here(), to.Id(), to, *GameCoreGroupLowData::GetSkillAbilityByTid(ability));
    };
    Actor &chief = place(1014, {4, 0, 3}), &wolf = place(1003, {-3, 0, 3});
    for (auto [guild, tendency, x] : {std::tuple(true, 0, -6.f), {false, -20'000, -4.f}, {true, 20'000, 6.f}})
        for (const auto& [id, actor] : Here().All())
            if (actor->Is(eActorType::Player) && !actor->player && !actor->info.GuildName->empty() == guild &&
                Distance(actor->position, me) > 8) {
                // Without a mind it doesn't walk off from the place it gets below.
                actor->mind = nullptr;
                actor->info.Tendency = tendency;
                actor->position = me + Vector3{x, 0, -2};
                break;
            }
    // Guild name and icons are set on the client's unit alone; the server knows nothing of them.
    // The plate shows them after OnRefreshUnitNameUI.
    MyUnit().SetGuildName("Lantern Watch");
    MyUnit().GetActorBaseInfo()->GuildIconId = 102;
    MyUnit().GetActorBaseInfo()->GuildBackId = 202;
    Wait(3);
    MyUnit().OnRefreshUnitNameUI();
    CharacterMgr::ForEachUnit([](UnitBase& unit) {
        // Each match replaces the one before, so the last unit with a guild remains the target.
        if (!unit.isMainPlayer() && !unit.GetGuildName().empty()) MyUnit().SetTarget(unit.GetSuid());
    });
    MyUnit().SetAttackTarget(chief.Id(), false);
    give(*ActorOf(Me()), 201031);
    give(*ActorOf(Me()), 201022);
    give(chief, 201022);
    give(wolf, 401022);
    for (int i = 0; i < 4; ++i) {
        Wait(0.4);
        Look(platform::Format("plates{0}", i));
    }
}
