/*
 * Plays fights through the client's own requests against a practice server that the test can reach
 * into. What a test sends with MClient changes actors on the server's stage, which the fixture
 * hands out directly; what the player would see is read from CharacterMgr, ports and NetData, or
 * from messages heard through Traffic. The client's side follows the server's later, so it is
 * awaited with Until rather than checked at once. Where only a rule matters, tests skip the
 * requests and call Apply, Begin, Die or MayAttack on the stage themselves.
 */
#include <gmock/gmock.h>

#include "client/model/character/CharInfo.h"
#include "client/receive/Traffic.h"
#include "client/requests/World.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/render/Views.h"
#include "platform/time/Clock.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"
#include "practice/game/world/Travel.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace practice;
using namespace projectvosk_messages;

namespace {

// A beginner in the meadows, with a rat before it.
struct CombatTest : PlayTest {
    static constexpr uint32_t kRat = 1001, kWolf = 1003;

    // Each test starts only when the actor stands on its stage and the client is in the game. Both
    // waits are needed: the first before the town's actors can be looked through, the second
    // because travelling changes where the actor is.
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
        for (const auto& [id, actor] : Here().All())  // neighbours would hunt what a test is about
            if (actor->Is(eActorType::Player) && !actor->player) actor->mind = nullptr;
        Travel(Me(), 101, {80, 0, 20});
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()) && ports::IsInGameActive(); }));
    }
    // Looked up anew at each call, since travel or a resurrection may put another actor in its
    // place. It must exist: SetUp has waited for it, and tests that move the player wait again.
    Actor& MyActor() { return *ActorOf(Me()); }
    Stage& Here() { return *StageOf(Me()); }
    // Looks through all actors of the stage and keeps the closest living monster of that kind. One
    // has to be there, for the result is dereferenced unchecked. The stage owns what is returned,
    // so a test that lets the monster die keeps its id and asks Find again.
    Actor& Nearest(uint32_t monster) {
        Actor* best = nullptr;
        for (const auto& [id, actor] : Here().All())
            if (actor->info.TableID == monster && actor->Is(eActorType::Monster) && !actor->IsDead() &&
                (!best || platform::Distance(actor->position, MyActor().position) <
                              platform::Distance(best->position, MyActor().position)))
                best = actor.get();
        return *best;
    }
};

}  // namespace

TEST_F(CombatTest, ARatDiesLeavesWhatItHadAndAnotherOneComes) {
    // Only the id is kept, as the rat itself will be taken off the stage before the test ends.
    const uint64_t rat = Nearest(kRat).Id(), exp = Mine().Info().Exp;
    int rats = 0;
    // Bodies don't count, so after the kill the number can only come back to what it was when
    // another rat appears.
    const auto count = [&] {
        rats = 0;
        for (const auto& [id, actor] : Here().All()) rats += actor->info.TableID == kRat && !actor->IsDead();
        return rats;
    };
    const int before = count();
    MClient::ReqSetAttackTarget(rat);
    ASSERT_TRUE(practice.Until([&] { return MyActor().state == eActorState::eAttack; }, 0.05));
    EXPECT_TRUE(practice.Until([&] { return platform::Scenes::FindComponent<platform::GlowView>(); })) << "blows flash";
    // This is the client's own picture of the rat, apart from the server's actor; its wound shows
    // that the news of the blow has arrived.
    const UnitBase* seen = CharacterMgr::GetUnit(rat);
    ASSERT_TRUE(seen);
    EXPECT_TRUE(practice.Until([&] { return seen->GetCurrentHp() < seen->GetCurrentMaxHp(); }, 0.05));
    // Find is asked first, because the body may already be gone, and then there is nobody to ask
    // whether he is dead.
    ASSERT_TRUE(practice.Until([&] { return !Here().Find(rat) || Here().Find(rat)->IsDead(); }, 0.05));
    EXPECT_GT(Mine().Info().Exp, exp);
    // The winner has to let go by itself, without a request to stop.
    EXPECT_EQ(MyActor().fighting.target, 0u);
    // Time enough for the body to be cleared away. The server's stage is checked at once
    // afterwards, the client's only with a wait.
    Wait(6);
    EXPECT_EQ(Here().Find(rat), nullptr);
    EXPECT_TRUE(practice.Until([&] { return !CharacterMgr::GetUnit(rat); }, 0.05)) << "its body is gone here, too";
    // At least as many, not exactly: other rats may have come meanwhile.
    EXPECT_TRUE(practice.Until([&] { return count() >= before; }, 0.1));
}

TEST_F(CombatTest, WhoWalksAwayLetsGoAndIsFollowedOnlySoFar) {
    Actor& wolf = Nearest(kWolf);
    const uint64_t id = wolf.Id();
    // With so much life the player outlasts the wolf's bites, and the fight can end only by
    // walking away.
    HealthOf(MyActor()).CurHp = HealthOf(MyActor()).MaxHp = 100'000;
    MClient::ReqSetAttackTarget(id);
    // The wolf was not told to fight: it takes the player for its target because it is attacked.
    ASSERT_TRUE(practice.Until([&] { return Here().Find(id)->fighting.target == MyActor().Id(); }, 0.05));
    // To the middle of the village, some 82 metres from where SetUp put the player. The request to
    // walk also ends the player's own attack, which is checked first.
    MClient::ReqSetMovePosition({0, 0, 0});
    ASSERT_TRUE(practice.Until([&] { return MyActor().fighting.target == 0; }));
    ASSERT_TRUE(practice.Until([&] { return Here().Find(id)->fighting.target == 0; }, 0.05)) << "nobody fights in town";
}

TEST_F(CombatTest, AMonsterOnItsWayHomeTurnsForNobody) {
    Actor& wolf = Nearest(kWolf);
    HealthOf(wolf).CurHp = HealthOf(wolf).MaxHp = 100'000;
    // Moving its home instead of the wolf makes it too far from home at once, without a chase.
    wolf.fighting.home = {0, 0, 0};
    ASSERT_TRUE(practice.Until([&] { return wolf.fighting.isGoingHome; }));
    const auto* blow = GameCoreGroupLowData::GetSkillAbilityByTid(StrengthOf(MyActor()).attack->CallAbility.Get(0));
    // Struck directly, past the player's own walking and aiming, so that nothing but the wolf's
    // answer is tested.
    Apply(Here(), MyActor().Id(), wolf, *blow);
    EXPECT_EQ(wolf.fighting.target, 0u);
    // It must neither turn round nor stand still, but go on its way.
    EXPECT_TRUE(wolf.IsMoving());
}

TEST_F(CombatTest, ANewLevelGivesMoreLifeAndIsSeen) {
    const int32_t before = ports::GetMainPlayer().maxHp;
    // The table holds the whole experience that a level needs, so a beginner who gets that of the
    // fifth arrives exactly there.
    GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(5)->TotalExp));
    EXPECT_TRUE(practice.Until([&] { return int32_t(ports::GetMainPlayer().maxHp) > before; }));
    EXPECT_EQ(MyActor().info.CharacterLevel, 5u);
}

TEST_F(CombatTest, WhoComesIntoSightShowsTheWoundsItHas) {
    HealthOf(MyActor()).CurHp = 7;
    MyActor().fighting.foughtAt = platform::Clock::RealSeconds();  // recovers later
    uint32_t told = 0;
    platform::Entity hearer;
    // The listener writes to a local variable through a reference. The entity it is registered
    // with is declared after that variable and is therefore destroyed before it.
    Traffic::listeners.Add({&hearer, [&](Traffic::Way, Vud::MessageType type, const protocol::Message& message) {
                                // The cast below is unchecked, so every other type of message has
                                // to be turned away first.
                                if (int32_t(type) != NotiAddActor::messageType) return;
                                for (const auto& actor : static_cast<const NotiAddActor&>(message).ActorInfos)
                                    if (actor->ActorOID == MyActor().Id()) told = actor->HpInfo->CurHp;
                            }});
    // Announces the actor again, as to somebody who comes into sight; the 7 must be in that
    // message itself, not in a later one about health.
    Here().Show(MyActor());
    EXPECT_TRUE(practice.Until([&] { return told == 7; }));
}

TEST_F(CombatTest, WhoWalksNoFurtherStandsAtRest) {
    Actor& rat = Nearest(kRat);
    // The rat must not die, or the attack would end by itself and the request to walk would prove
    // nothing.
    HealthOf(rat).CurHp = HealthOf(rat).MaxHp = 100'000;
    MClient::ReqSetAttackTarget(rat.Id());
    ASSERT_TRUE(practice.Until([&] { return MyActor().state == eActorState::eAttack; }, 0.05));
    // A walk to where one already stands has no way to go and no arrival, yet it has to end the
    // attack and its pose.
    MClient::ReqSetMovePosition(MyActor().position);
    ASSERT_TRUE(practice.Until([&] { return MyActor().fighting.target == 0; }));
    EXPECT_EQ(MyActor().state, eActorState::eIdle);
}

TEST_F(CombatTest, WhoLosesRisesInTheVillage) {
    Die(Here(), MyActor(), 0);
    HealthOf(MyActor()).CurHp = 0;
    // The dead may ask to walk, but must stay where they are. The second of waiting lets the
    // request arrive before that is checked.
    MClient::ReqSetMovePosition({0, 0, 0});
    Wait(1);
    EXPECT_FALSE(MyActor().IsMoving());
    MClient::OnReqResurrect();
    // There may be no actor for a moment while the player is brought back, hence the first
    // condition.
    ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()) && !MyActor().IsDead() && ports::IsInGameActive(); }));
    EXPECT_LT(platform::Distance(MyActor().position, {}), 6);
    EXPECT_GT(Mine().health.CurHp, 0u);
}

TEST_F(CombatTest, ADeathTakesExperienceThatIsKeptForAWhile) {
    GiveExp(Me(), 10'000);
    // The client has to know the full sum first, or the wait at the end could not show that it
    // went down.
    ASSERT_TRUE(practice.Until([&] { return NetData::GetCharInfoExp() == 10'000; }));
    protocol::Shared<projectvosk_messages::NotiDeathPenalty> told;
    platform::Entity hearer;
    Traffic::listeners.Add({&hearer, [&](Traffic::Way, Vud::MessageType type, const protocol::Message& message) {
                                // The message is copied, since the reference is good only during
                                // the call, and the test reads it later.
                                if (int32_t(type) == NotiDeathPenalty::messageType)
                                    told = protocol::Shared(
                                        new NotiDeathPenalty(static_cast<const NotiDeathPenalty&>(message)));
                            }});
    const Actor& wolf = Nearest(kWolf);
    Die(Here(), MyActor(), wolf.Id());
    ASSERT_TRUE(practice.Until([&] { return bool(told); }));
    EXPECT_LT(told->Exp, 10'000u);
    EXPECT_EQ(told->Exp, Mine().Info().Exp);
    // What is left and what can be had back make up the whole: with 9'900 left, 100 would have to
    // be kept.
    EXPECT_EQ(told->AddRestoreExpInfo->ullLossExp, 10'000 - told->Exp);
    // The message names the kind of monster, not the actor whose id was given to Die.
    EXPECT_EQ(told->KillerTid, kWolf);
    EXPECT_TRUE(practice.Until([&] { return NetData::GetCharInfoExp() == told->Exp; }));
}

TEST_F(CombatTest, SkillsCostWhatTheySayAndNeedTheirTime) {
    auto& known = Me().State().listSkillInfo;
    const auto* skill = GameCoreGroupLowData::GetSkillInfoByTid(10101);
    // Put straight into the list of known skills, without learning it.
    protocol::Add(known).SkillTid = skill->TID;
    Actor& rat = Nearest(kRat);
    HealthOf(rat).CurHp = HealthOf(rat).MaxHp = 100'000;
    // On the same spot, so that no skill fails for distance.
    MyActor().position = rat.position;
    const uint32_t mana = HealthOf(MyActor()).CurMp;
    using enum eServerErrorCode;
    // Sends the request and waits for its answer: the error's code, or the zero code when it went
    // well. The coroutine takes its values as arguments, because those are copied into its frame,
    // while captures would stay behind in the lambda.
    const auto use = [&](uint32_t tid, uint64_t target) {
        return *practice.Await([](uint32_t tid, uint64_t target) -> platform::Task<eServerErrorCode> {
            const auto reply = co_await MClient::OnReqUseSkill(tid, target);
            co_return reply ? eServerErrorCode() : eServerErrorCode(reply.error->Code);
        }(tid, target));
    };
    EXPECT_EQ(use(skill->TID, 1), UseSkill_NotFoundTarget) << "it is gone, which automatic play doesn't mention";
    EXPECT_EQ(use(skill->TID, rat.Id()), eServerErrorCode());
    // Compared with the mana from before both requests, so the one that was refused must have cost
    // nothing.
    EXPECT_EQ(HealthOf(MyActor()).CurMp, mana - skill->CostMP);
    EXPECT_EQ(use(skill->TID, rat.Id()), UseSKill_StateFail) << "again at once";
    // The table counts in thousandths of a second: 3000 would make a wait of 4 seconds, one of
    // them to spare.
    Wait(skill->CoolTime / 1000. + 1);
    // Either may have moved during the wait.
    MyActor().position = rat.position;
    EXPECT_EQ(use(skill->TID, rat.Id()), eServerErrorCode());
    EXPECT_EQ(use(20101, rat.Id()), UseSKill_NotActiveSkill);
}

TEST_F(CombatTest, WhatWorksOnSomebodyChangesStatsAndEnds) {
    const auto* cry = GameCoreGroupLowData::GetSkillAbilityByTid(201031);  // attack
    const int32_t attack = StrengthOf(MyActor()).attacks[0].most;
    // An effect is given its own id, who caused it, the ability and when it ends. Begun directly,
    // it needs no skill, no mana and no hit.
    Begin(Here(), MyActor(), {1, MyActor().Id(), cry->TID, platform::Clock::RealSeconds() + 2});
    EXPECT_EQ(StrengthOf(MyActor()).attacks[0].most, attack + 10);
    EXPECT_TRUE(practice.Until([&] { return StrengthOf(MyActor()).attacks[0].most == attack; }, 0.1));

    // A wolf of its own, about 4 metres off, so that its speed is measured before anything works
    // on it.
    Actor& wolf = Here().Add(
        MakeMonster(*gamedata::Find<MonsterTable>(kWolf), MyActor().position + platform::Vector3{3, 0, 3}, 0));
    const float speed = RunSpeedOf(wolf), mine = RunSpeedOf(MyActor());
    Begin(Here(), wolf, {2, MyActor().Id(), 401022, platform::Clock::RealSeconds() + 60});  // slowness
    Begin(Here(), MyActor(), {3, MyActor().Id(), 301031, platform::Clock::RealSeconds() + 60});
    // A slowness of 40 percent is -4000 ten thousandths, which leaves 0.6 of the speed.
    EXPECT_FLOAT_EQ(RunSpeedOf(wolf), speed * 0.6f);
    EXPECT_FLOAT_EQ(RunSpeedOf(MyActor()), mine * 1.15f);
    // The client must have heard of it too. Speeds are sent as whole hundredths, so anything
    // clearly nearer to 0.6 than to 1 will do; the unit may not have appeared there yet.
    EXPECT_TRUE(practice.Until([&] {
        UnitBase* seen = CharacterMgr::GetUnit(wolf.Id());
        return seen && seen->GetMoveSpeed() < speed * 0.7f;
    }));
}

TEST_F(CombatTest, ABearStunsWhomItFights) {
    constexpr uint32_t kBear = 1006;
    constexpr auto kStun = projectvosk_enum::eSkillAbilityType::Sturn;
    HealthOf(MyActor()).CurHp = HealthOf(MyActor()).MaxHp = 100'000;
    // Set down on the player's own spot, so that Nearest finds this one.
    Here().Add(MakeMonster(*gamedata::Find<MonsterTable>(kBear), MyActor().position, 0));
    const uint64_t bear = Nearest(kBear).Id();
    HealthOf(Nearest(kBear)).CurHp = HealthOf(Nearest(kBear)).MaxHp = 100'000;
    // It is sent to fight only after it has finished appearing.
    ASSERT_TRUE(practice.Until([&] { return Here().Find(bear)->state != eActorState::eSpawn; }, 0.1));
    Attack(Here(), *Here().Find(bear), MyActor().Id());
    ASSERT_TRUE(practice.Until([&] { return Suffers(MyActor(), kStun); }, 0.05));
    const platform::Vector3 at = MyActor().position;
    // Asked for during the stun, the walk must not begin: the distance below is exactly 0, not
    // merely small.
    MClient::ReqSetMovePosition({0, 0, 0});
    Wait(0.5);
    EXPECT_EQ(platform::Distance(MyActor().position, at), 0);
    EXPECT_TRUE(practice.Until([&] { return !Suffers(MyActor(), kStun); }, 0.05));
}

// On an average of many blows.
TEST_F(CombatTest, BeastsFearFireAndSongsWardOffMagic) {
    // The mean loss of 300 blows, where a dodged one counts as 0. Life is filled up before each,
    // so nobody dies and no blow is cut short by what is left; the sum is at most 30 million and
    // fits its type.
    const auto wound = [&](Actor& by, Actor& target, uint32_t ability) {
        constexpr int kBlows = 300;
        constexpr uint32_t kHealth = 100'000;
        uint32_t all = 0;
        for (int i = 0; i < kBlows; ++i) {
            HealthOf(target).CurHp = HealthOf(target).MaxHp = kHealth;
            Apply(Here(), by.Id(), target, *GameCoreGroupLowData::GetSkillAbilityByTid(ability));
            all += kHealth - HealthOf(target).CurHp;
        }
        return double(all) / kBlows;
    };
    constexpr uint32_t kGoblin = 1008, kMage = 1013, kBlow = 1011, kSpell = 5041, kSongs = 9000305;
    // The return type is spelled out, as the lambda would otherwise return a copy and not the
    // actor on the stage.
    const auto add = [&](uint32_t monster) -> Actor& {
        return Here().Add(MakeMonster(*gamedata::Find<MonsterTable>(monster), MyActor().position, 0));
    };
    Actor &wolf = add(kWolf), &goblin = add(kGoblin), &mage = add(kMage);
    const double onWolf = wound(MyActor(), wolf, kBlow), onGoblin = wound(MyActor(), goblin, kBlow);
    auto& sword = *std::ranges::find_if(Mine().state.EquipmentInfos,
                                        [this](const auto& each) { return IsWorn(Mine(), each->Gsn); });
    sword->AttributeType = projectvosk_enum::eAttributeType::AttributeType_Fire;
    sword->AttributeEnchantGrade = 5;
    // What fire adds against one who isn't weak to it is the measure for the wolf.
    const double more = wound(MyActor(), goblin, kBlow) - onGoblin;
    EXPECT_GT(more, 10);
    // Whoever is weak suffers the element twice, but averages scatter, so half as much again is
    // enough: with 20 more on the goblin, the wolf must lose over 30 more.
    EXPECT_GT(wound(MyActor(), wolf, kBlow) - onWolf, more * 1.5);

    const double spell = wound(mage, MyActor(), kSpell), blow = wound(mage, MyActor(), kBlow);
    Begin(Here(), MyActor(), {1, MyActor().Id(), kSongs, platform::Clock::RealSeconds() + 60});
    EXPECT_LT(wound(mage, MyActor(), kSpell), spell - 10);
    // The same songs must leave an ordinary blow as it was, within what chance does to the
    // average.
    EXPECT_NEAR(wound(mage, MyActor(), kBlow), blow, 8) << "against steel they don't help";
}

TEST_F(CombatTest, PlayersFightWhereTheAreaLetsThem) {
    // The player's level has to be high enough as well, or beginners' protection would decide
    // every case below.
    GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(6)->TotalExp));
    Actor* neighbour = nullptr;
    for (const auto& [id, actor] : Here().All())
        if (!actor->player && actor->Is(eActorType::Player) && actor->info.CharacterLevel >= 6) neighbour = actor.get();
    ASSERT_TRUE(neighbour);
    // Only the place changes between this check and the next one, so only the area can explain the
    // different answers.
    neighbour->position = {0, 0, 0};
    EXPECT_FALSE(MayAttack(Here(), MyActor(), *neighbour)) << "in the village";
    neighbour->position = MyActor().position;
    EXPECT_TRUE(MayAttack(Here(), MyActor(), *neighbour));
    EXPECT_FALSE(MayAttack(Here(), MyActor(), MyActor()));
    neighbour->info.CharacterLevel = 2;
    EXPECT_FALSE(MayAttack(Here(), MyActor(), *neighbour)) << "beginners are left alone";
}

TEST_F(CombatTest, MurderHasAPriceAndSelfDefenceHasNone) {
    const auto& blow = *GameCoreGroupLowData::GetSkillAbilityByTid(StrengthOf(MyActor()).attack->CallAbility.Get(0));
    HealthOf(MyActor()).CurHp = HealthOf(MyActor()).MaxHp = 100'000;
    const auto neighbour = std::ranges::find_if(
        Here().All(), [](const auto& each) { return !each.second->player && each.second->Is(eActorType::Player); });
    ASSERT_NE(neighbour, Here().All().end());
    Actor& rival = *neighbour->second;
    // The ambush comes again after the murder, to show that each fight is judged by itself.
    for (const bool isAmbush : {true, false, true}) {  // he rises and comes back each time
        SCOPED_TRACE(isAmbush);
        rival.state = projectvosk_enum::eActorState::eIdle;
        rival.info.Tendency = 0;
        // Little life, so that the fight is short, and the same in each round.
        HealthOf(rival).CurHp = HealthOf(rival).MaxHp = 200;
        // He strikes first, which makes his death self-defence.
        if (isAmbush) Apply(Here(), rival.Id(), MyActor(), blow);
        // Read anew in each round, for what the murder cost stays with the character.
        const int32_t before = Me().character->Info().Tendency;
        while (!rival.IsDead()) Apply(Here(), MyActor().Id(), rival, blow);
        // It falls after the unprovoked killing and at no other time.
        EXPECT_EQ(Me().character->Info().Tendency < before, !isAmbush);
    }
}
