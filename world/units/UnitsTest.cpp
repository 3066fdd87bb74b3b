/*
 * Plays the server's side against the units and checks what becomes of them: their coming and
 * going, movement, life, targets and the fall of a boss. The helpers Add, Remove, Tell and Move
 * stand for notices, world.Frame and world.Play let time pass, and the result is read through
 * CharacterMgr. Where time is played matters, since a notice sent before it meets an actor who is
 * still waiting.
 */
#include <gmock/gmock.h>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/social/Party.h"
#include "protocol/enum_stat.h"
#include "world/units/TestUnits.h"

using namespace projectvosk_messages;
using platform::Clock;
using platform::Vector3;
using projectvosk_enum::eActorState;
using RecvHandler::VectorChange;
using testing::ElementsAre;

using UnitsTest = TestUnits;

TEST_F(UnitsTest, ComeOneByOneTheNearestFirst) {
    EXPECT_EQ(loaded, 1);
    ASSERT_TRUE(CharacterMgr::m_MainPlayer);
    EXPECT_TRUE(CharacterMgr::m_MainPlayer->Usable());
    // Sent neither by distance nor by kind. Actor 3 is the farthest but an ability object and so
    // comes first, then 2 at 10 metres, then 1 at 30. The main player's own notice makes no second
    // unit.
    Add({Info(1, 8, 5, {30, 0, 0}), Info(2, 8, 5, {10, 0, 0}), Info(3, 64, 9, {40, 0, 0}), Info(kMe, 2, 101, {})});
    world.Frame();
    EXPECT_THAT(All(), ElementsAre(kMe, 3));
    // No pause follows an ability object, so the next frame already brings actor 2.
    world.Frame();
    EXPECT_THAT(All(), ElementsAre(kMe, 3, 2));
    // After a monster the queue rests for 0.04 seconds; a tenth of a second is enough for the last
    // one.
    world.Play(0.1);
    EXPECT_THAT(All(), ElementsAre(kMe, 3, 2, 1));
    EXPECT_EQ(CharacterMgr::GetUnit(2)->Owner()->Name(), "Monster_2");
    EXPECT_EQ(CharacterMgr::GetUnit(2)->GetCurrentMaxHp(), 80);  // as its row says

    Add({Info(2, 8, 5, {10, 0, 0})});  // once more
    // Actor 2 is live and waits a second time. Both must go, or it would be back after the next
    // tenth of a second.
    Remove(2);
    Remove(kMe);  // never
    world.Play(0.1);
    EXPECT_THAT(All(), ElementsAre(kMe, 3, 1));
    CharacterMgr::AllClear(false);
    EXPECT_THAT(All(), ElementsAre());
    EXPECT_FALSE(CharacterMgr::m_MainPlayer);
}

TEST_F(UnitsTest, LearnWhatWasToldBeforeTheyCame) {
    Add({Info(1, 8, 5, {}), Info(2, 8, 5, {}), Info(3, 8, 5, {})});
    // None of the three has a unit yet. What is told now has to be kept until they are made.
    Tell(1, eActorState::eMove, {10, 0, 0});
    server.Send(Move(1, {10, 0, 0}, {30, 0, 0}, 4));
    Tell(2, eActorState::eDeath);
    Remove(3);
    NotiHpMp wounded;
    wounded.actor_oid = 1;
    wounded.hp_info.Ensure().CurHp = 7u;
    server.Send(wounded);
    NotiChangedStat slow;
    slow.actor_oid = 1;
    protocol::Add(slow.totalstat_map).key = int32_t(projectvosk_enum::eActorTotalStat::TotalMoveSpeed);
    slow.totalstat_map[0]->value = 120;
    server.Send(slow);
    world.Play(0.2);
    // Actor 2 is missing because it died while waiting, and 3 because it was taken out of the
    // queue.
    EXPECT_THAT(All(), ElementsAre(kMe, 1));
    UnitBase& walker = *CharacterMgr::GetUnit(1);
    EXPECT_EQ(walker.GetCurrentHp(), 7);
    // The stat counts in hundredths: 120 is a speed of 1.2.
    EXPECT_FLOAT_EQ(walker.GetMoveSpeed(), 1.2f);
    EXPECT_EQ(walker.GetUnitState(), eUnitState::Move);
    // The walk began at 10 when it was told, not when the unit was made: 0.2 seconds at 4 a second
    // give 10.8.
    EXPECT_NEAR(walker.Position().x, 10.8f, 0.2f);
    // Twenty metres at 4 a second take five seconds, so six are enough.
    world.Play(6);
    EXPECT_NEAR(walker.Position().x, 30, 0.01f);

    // Who went out of sight comes back as it is then.
    Tell(2, eActorState::eMove, {10, 0, 0});
    // This must also forget the kept movement. Otherwise the actor would come back at 10 instead
    // of 50.
    Remove(2);
    Add({Info(2, 8, 5, {50, 0, 0})});
    world.Play(0.2);
    ASSERT_NE(CharacterMgr::GetUnit(2), nullptr);
    EXPECT_EQ(CharacterMgr::GetUnit(2)->Position(), (Vector3{50, 0, 0}));

    // Another stage has other actors.
    Add({Info(4, 8, 5, {})});
    Tell(5, eActorState::eDeath);
    ResEnterWorld entered;
    // Entering a world empties the queue and the kept notices. Actor 4 therefore never comes, and
    // the death told of 5 doesn't keep the new 5 away.
    NetData::ResEnterWorldDataSet(entered);
    Add({Info(5, 8, 5, {})});
    world.Play(0.2);
    EXPECT_EQ(CharacterMgr::GetUnit(4), nullptr);
    EXPECT_NE(CharacterMgr::GetUnit(5), nullptr);
}

// A server may give the player another id on each stage.
TEST_F(UnitsTest, TheMainPlayerIsFoundOnEachStage) {
    NetData::GetCharInfo().Cuid = kMe;
    for (const uint64_t suid : {71, 72, 70}) {
        ResEnterWorld entered;
        entered.MyPlayerOID = suid;
        entered.ActorType = test::kPlayerType;
        // The record names the new id while the old unit still stands. Init has to remove that one
        // under the id it came with.
        NetData::ResEnterWorldDataSet(entered);
        CharacterMgr::Init({GameCoreManager::instance(), [] {}});
        EXPECT_THAT(All(), ElementsAre(suid));
        EXPECT_EQ(CharacterMgr::GetUnit(suid), CharacterMgr::m_MainPlayer.Get());
        // Would fail if the character still pointed to the actor of the stage before.
        EXPECT_EQ(CharacterMgr::GetUnitByCuid(kMe), CharacterMgr::m_MainPlayer.Get()) << suid;
    }
}

TEST_F(UnitsTest, WalkOnTimeAndCatchUpWhenLate) {
    UnitBase& wolf = Wolf();
    // The way of 20 at speed 4 takes five seconds. On time, one second gives 4. When 4.5 seconds
    // late the wolf hurries and makes 5, but doesn't jump to the end. When nine seconds late the
    // walk is long over, and it stands at 20 after a single short step.
    struct {
        const char* what;
        double late, seconds;
        float x;
    } cases[] = {
        {"on time", 0, 1, 4}, {"it should be there in half a second", 4.5, 1, 5}, {"much too late", 9, 0.02, 20}};
    // Ten seconds pass first, more than the longest delay that is taken off the tick below.
    world.Play(10, 0.2);
    for (const auto& c : cases) {
        // Each case starts from rest at the origin, whatever the one before has left.
        wolf.ResetMoveData();
        wolf.SetUpdatePos({});
        NotiActorMove notice = Move(kWolf, {}, {20, 0, 0}, 4);
        notice.move_tick_microsec -= uint64_t(c.late * 1e6);
        server.Send(notice);
        world.Play(c.seconds);
        EXPECT_NEAR(wolf.Position().x, c.x, 0.15f) << c.what;
    }
}

TEST_F(UnitsTest, TakeACorrectionAndANewSpeedWithoutAJump) {
    UnitBase& wolf = Wolf();
    server.Send(Move(kWolf, {}, {40, 0, 0}, 4));
    world.Play(5);
    const float before = wolf.Position().x;
    NotiChangedStat faster;
    faster.actor_oid = int64_t(kWolf);
    protocol::Add(faster.totalstat_map).key = int32_t(projectvosk_enum::eActorTotalStat::TotalMoveSpeed);
    faster.totalstat_map[0]->value = 200;
    server.Send(faster);
    world.Play(1);
    // 200 hundredths are 2 a second, which replaces the 4 of the notice in the middle of the walk.
    EXPECT_NEAR(wolf.Position().x, before + 2, 0.1f);

    NotiActorMove corrected = Move(kWolf, {before, 0, 2}, {before, 0, 10}, 4);
    // The corrected path begins two metres behind the wolf. It must go on from where it is seen,
    // so one frame later it is still near the old place.
    corrected.move_que_reset = true;
    server.Send(corrected);
    EXPECT_TRUE(wolf.isUnitMoveQueueResetMoving());
    world.Frame();
    EXPECT_NEAR(wolf.Position().x, before + 2, 0.2f);
    world.Play(5);
    EXPECT_NEAR(platform::Distance(wolf.Position(), {before, 0, 10}), 0, 0.01f);
}

TEST_F(UnitsTest, ComeBackThoughTheyWereToGoDuringATeleport) {
    Wolf();
    Add({Info(2, 8, 5, {})});
    world.Play(0.1);
    // During a teleport removals are held back. The new notice for the wolf cancels its removal,
    // while that of actor 2 stays pending.
    NetClientData::SetIsTeleport(true);
    Remove(kWolf);
    Remove(2);
    Add({Info(kWolf, 8, 5, {3, 0, 0})});
    world.Play(0.2);
    // The wolf is now last, as it was made anew and the list follows the order of creation.
    EXPECT_THAT(All(), ElementsAre(kMe, 2, kWolf));
    // The pending removal happens within this call; no frame is played before the check.
    NetClientData::SetIsTeleport(false);
    EXPECT_THAT(All(), ElementsAre(kMe, kWolf));
}

TEST_F(UnitsTest, KeepWhatANoticeOfLifeLeavesOut) {
    UnitBase& wolf = Wolf();
    NotiHpMp notice;
    notice.actor_oid = int64_t(kWolf);
    notice.hp_info = protocol::New<razevazurov_urediv::HpInfo>();
    notice.hp_info->CurHp = 30u;
    server.Send(notice);
    EXPECT_EQ(wolf.GetCurrentHp(), 30);
    // The notice names no maximum, so the 80 from the monster's row must remain.
    EXPECT_EQ(wolf.GetCurrentMaxHp(), 80);
    EXPECT_TRUE(wolf.Usable());
    Tell(kWolf, eActorState::eDeath);
    EXPECT_FALSE(wolf.Usable());
    // A dead unit must not follow a movement that comes late.
    server.Send(Move(kWolf, {}, {20, 0, 0}, 4));
    world.Play(1);
    EXPECT_EQ(wolf.Position(), Vector3{});
}

TEST_F(UnitsTest, KeepTheLifeOfEachMemberInTheParty) {
    auto party = protocol::New<NetData::PartyData>();
    party->OwnerCuid = kMe;
    for (uint64_t cuid : {kMe, uint64_t(1)}) protocol::Add(party->ChracterInfos).Cuid = cuid;
    NetData::AddPartyInfo(party);
    Add({Info(1, 2, 101, {})});
    world.Play(0.1);
    // Checks the player itself and another member. Here a character and its actor have the same
    // number, so one loop serves for both ids.
    for (uint64_t cuid : {kMe, uint64_t(1)}) {
        NotiHpMp notice;
        notice.actor_oid = int64_t(cuid);
        notice.hp_info.Ensure().CurHp = 30u;
        server.Send(notice);
        ASSERT_TRUE(NetData::GetPartyCharacterData(cuid)->HpInfo) << cuid;
        EXPECT_EQ(NetData::GetPartyCharacterData(cuid)->HpInfo->CurHp, 30u) << cuid;
    }
}

TEST_F(UnitsTest, PointACharacterToItsLivingUnit) {
    Add({Info(1, 2, 101, {})});
    world.Play(0.1);
    auto twin = Info(2, 2, 101, {});
    // Two actors now belong to character 1, as Info would give the second one its own.
    twin->cuid = 1;
    Add({twin});
    world.Play(0.1);
    // The first unit keeps the entry while it lives.
    EXPECT_EQ(CharacterMgr::GetUnitByCuid(1)->GetSuid(), 1u);
    Remove(1);
    // With actor 1 gone the entry must pass to its twin and not just vanish.
    ASSERT_NE(CharacterMgr::GetUnitByCuid(1), nullptr);
    EXPECT_EQ(CharacterMgr::GetUnitByCuid(1)->GetSuid(), 2u);
}

TEST_F(UnitsTest, AreSelectedThenAttackedThenLeftAlone) {
    Wolf();
    UnitBase& me = *CharacterMgr::m_MainPlayer;
    // The same call three times: the first selects, the second attacks, and the third ends the
    // attack but keeps the selection.
    const std::pair<uint64_t, uint64_t> expected[] = {{kWolf, 0}, {kWolf, kWolf}, {kWolf, 0}};
    for (auto [selected, attacked] : expected) {
        me.SetTarget(kWolf);
        EXPECT_EQ(me.GetTargetSuid(), selected);
        EXPECT_EQ(me.GetAttackTargetSuid(), attacked);
    }
    // Selecting alone tells the server nothing. The attack and its end are one request each, and
    // the last one names 0.
    ASSERT_EQ(server.sent.size(), 2u);
    EXPECT_EQ(server.Last<ReqSetAttackTarget>().TargetActorOID, 0u);
    // Attacks once more, so that the removal has both a selection and an attack to clear.
    me.SetTarget(kWolf);
    Remove(kWolf);
    EXPECT_EQ(me.GetTargetUnit(), nullptr);
    EXPECT_EQ(me.GetAttackTargetSuid(), 0u);
}

TEST_F(UnitsTest, ABossWhoStillComesHasntFallen) {
    tables.Set("Monster", R"([{"TID": 6, "MonsterGrade": 4, "MonsterStat": "65", "MonsterStatValue": "80"}])");
    Add({Info(1, 8, 6, {})});
    world.Play(0.1);
    UnitBase& boss = *CharacterMgr::GetUnit(1);
    // Puts the boss back to where it isn't usable because it isn't ready, which must not count as
    // dying.
    boss.Clear();  // as before its body is there
    EXPECT_FALSE(CharacterMgr::GetBossUnitList());
    boss.Init_LoadingComplete(true);
    // Ready and alive, it still doesn't count; only the death told next makes it the falling boss.
    EXPECT_FALSE(CharacterMgr::GetBossUnitList());
    Tell(1, eActorState::eDeath);
    world.Frame();
    EXPECT_EQ(CharacterMgr::GetBossUnitList(), &boss);
}
