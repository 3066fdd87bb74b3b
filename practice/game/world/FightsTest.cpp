/*
 * Holds the server's fight rules to what the game data promises: chances to hit, weaknesses, the
 * length of a fight, stuns, cleaves, songs and vows. The tests share the arena's stage and its
 * player me, put monsters or other actors beside him, and move time on with Pass. The list named
 * more changes his stats for a test, which makes a hit certain or impossible where chance would
 * disturb the result.
 */
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/Table.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Arena.h"
#include "rules/dungeons/Lands.h"

using namespace practice;
using enum projectvosk_enum::eActorStat;
using GameCoreGroupLowData::GetSkillInfoByTid;

namespace {

struct FightsTest : Arena {
    static constexpr uint32_t kWolf = 1003, kGoblin = 1008;

    // On return the skill has taken effect, and 0.4 seconds of whatever lasts are already spent.
    void Use(uint32_t skill, const Actor& at) {
        Release(stage, *me, *GetSkillInfoByTid(skill), at.Id());
        Pass(0.4);  // its way there
    }
};

}  // namespace

// At every level and for every class: whoever pays for accuracy or evasion has something from it.
TEST_F(FightsTest, EachPointOfAccuracyAndEvasionCounts) {
    constexpr float kLittle = 0.0005f, kMuch = 0.01f;
    for (const uint32_t classTid : {101u, 201u, 301u, 401u}) {
        Become(classTid);
        for (const MonsterTable* row : gamedata::All<MonsterTable>()) {
            SCOPED_TRACE(testing::Message() << classTid << " and " << row->TID);
            const Actor& monster = AddMonster(row->TID);
            const Strength foe = StrengthOf(monster);
            // The player's strength is worked out at each call because more changes in between,
            // while the foe's stays fixed.
            const auto given = [&] { return ChanceToHit(StrengthOf(*me), foe); };
            const auto taken = [&] { return ChanceToHit(foe, StrengthOf(*me)); };
            // The point given against the last monster must go before the chances without it are
            // taken.
            more.clear();
            const float hits = given(), suffers = taken();
            EXPECT_GT(std::min(hits, suffers), 0.75f);
            more = {{ActorStat_Accuracy, 1}, {ActorStat_Evasion, 1}};
            // One point has to move the chance by more than 0.0005 and less than 0.01: from 0.9 it
            // must land between 0.9005 and 0.91.
            EXPECT_GT(given(), hits + kLittle);
            EXPECT_LT(given(), hits + kMuch);
            EXPECT_LT(taken(), suffers - kLittle);
            EXPECT_GT(taken(), suffers - kMuch);
            stage.Remove(monster.Id());
        }
    }
}

TEST_F(FightsTest, EachAttributeHasItsPrey) {
    // Attributes are counted from 1, so the last one equals the size of the list.
    for (uint32_t attribute = 1; attribute <= StrengthOf(*me).elements.size(); ++attribute)
        EXPECT_TRUE(std::ranges::any_of(gamedata::All<MonsterTable>(), [=](const MonsterTable* row) {
            return row->WeakAttributeType.Contains(attribute);
        })) << attribute;
    const std::string_view none = GameCoreGroupLowData::GetLocaleByTid("CommonUI_0584");
    for (const MonsterTable* row : gamedata::All<MonsterTable>())
        EXPECT_EQ(
            UILogic::SetNormalLandSlotInfo({&row->TID, 1}, false).listMonsterInfo.at(0).monsterWeakness.find(none),
            std::string::npos)
            << row->TID << ": the map names what it is weak to";
}

// As his quest promises. The first potion is due when a fifth of the health is gone.
TEST_F(FightsTest, GreymaneIsAGoodFightForOneOfHisLevel) {
    constexpr uint32_t kGreymane = 1007, kLeather[] = {201001, 202001, 203001, 204001, 205001, 206001, 207001};
    constexpr int kFights = 4;
    const MonsterTable& row = *GameCoreGroupLowData::GetMonsterByTid(kGreymane);
    const auto life = uint32_t(GameCoreGroupLowData::GetMonsterStat(row, uint32_t(ActorStat_MaxHealthPoint), 0));
    for (const uint32_t classTid : {101u, 201u, 301u, 401u}) {
        Become(classTid);
        GiveExp(*player, int64_t(GameCoreGroupLowData::GetLevelByLevel(row.Level)->TotalExp));
        for (const uint32_t tid : kLeather)
            protocol::Add(Mine().state.Preset->Equips).Gsn = GiveEquipment(*player, tid)->Gsn;
        TellStats(*player);
        auto& health = HealthOf(*me);
        const uint32_t most = health.MaxHp;
        // The true maximum is kept in most as the measure. The larger health lets him outlast all
        // four fights, so that his losses add up.
        health.CurHp = health.MaxHp = kLife;
        for (int fight = 0; fight < kFights; ++fight) {
            Actor& greymane = AddMonster(kGreymane);
            // Only the player is told to attack, so what he loses comes from the monster's own
            // answer.
            Attack(stage, *me, greymane.Id());
            while (LostBy(greymane) < life) Pass(0.1);
            stage.Remove(greymane.Id());
        }
        // The average loss is judged: with a maximum of 1000 it has to be above 200 and below
        // 1000.
        EXPECT_GT(LostBy(*me) / kFights, most / 5) << classTid;
        EXPECT_LT(LostBy(*me) / kFights, most) << classTid;
    }
}

TEST_F(FightsTest, WhoIsHeldOrStunnedStaysWhereHeIs) {
    constexpr uint32_t kBindingWords = 42101, kHammerFall = 20102;
    for (const uint32_t skill : {kBindingWords, kHammerFall}) {
        SCOPED_TRACE(skill);
        Actor& wolf = AddMonster(kWolf, 6);
        wolf.fighting.home = wolf.position;
        // The wolf is sent on a walk first, since only one that moves can be seen to stop.
        ASSERT_TRUE(stage.WalkTo(wolf, me->position + Vector3{30, 0, 0}, 4));
        // So low an accuracy makes the skill miss, and a miss must not hold the wolf. The opposite
        // value then makes the hit certain.
        more = {{ActorStat_Accuracy, -100'000}};
        Use(skill, wolf);
        EXPECT_TRUE(MayWalk(wolf)) << "it dodged";
        more = {{ActorStat_Accuracy, 100'000}};
        Use(skill, wolf);
        // Taken after the skill has landed, so any step from here on would be one made while held.
        const Vector3 at = wolf.position;
        Pass(1);
        EXPECT_EQ(wolf.position, at);
        // By now 5.4 seconds have passed since the release, and the hold must be over.
        Pass(4);
        EXPECT_TRUE(MayWalk(wolf));
        EXPECT_NE(wolf.position, at) << "it comes to its foe";
        stage.Remove(wolf.Id());
    }
}

TEST_F(FightsTest, InAPackTheChosenOneComesFirstThenTheNearest) {
    constexpr uint32_t kCleave = 20101, kMost = 4;
    more = {{ActorStat_Accuracy, 100'000}};
    std::vector<Actor*> pack;
    // The seven stand at 3.4, 3.1, 2.8, 2.5, 2.2, 1.9 and 1.6, so the first is the farthest. As
    // the chosen one it is hit all the same, and the three places left go to 6, 5 and 4.
    for (int i = 0; i < 7; ++i) pack.push_back(&AddMonster(kGoblin, 3.4f - 0.3f * float(i)));
    Use(kCleave, *pack[0]);
    std::vector<size_t> hurt;
    for (size_t i = 0; i < pack.size(); ++i)
        if (LostBy(*pack[i])) hurt.push_back(i);
    EXPECT_EQ(hurt, (std::vector<size_t>{0, 4, 5, 6}));
    EXPECT_EQ(hurt.size(), kMost);
}

TEST_F(FightsTest, ASongMendsItsSingerAndHisOwnPeople) {
    constexpr uint32_t kSong = 10102;
    const auto add = [&](uint64_t id, int side) -> Actor& {
        auto other = std::make_unique<Actor>();
        other->info.ActorOID = id;
        other->info.ActorType = uint64_t(eActorType::Player);
        // All stand where the singer stands, so distance can't be why somebody is left out.
        other->position = me->position;
        other->side = side;
        other->info.HpInfo.Ensure().MaxHp = 1000;
        return stage.Add(std::move(other));
    };
    Actor &stranger = add(1, 0), &friendly = add(2, 1), &rival = add(3, 2);
    const auto isMended = [&](Actor& other) {
        // Both begin at 10 each time, so that an earlier song doesn't count for this one.
        HealthOf(*me).CurHp = HealthOf(other).CurHp = 10;
        Use(kSong, *me);
        EXPECT_GT(HealthOf(*me).CurHp, 10u);
        return HealthOf(other).CurHp > 10;
    };
    EXPECT_FALSE(isMended(stranger));
    me->side = 1;
    EXPECT_TRUE(isMended(friendly));
    EXPECT_FALSE(isMended(rival));
}

TEST_F(FightsTest, AVowRaisesHealthItselfAndTakesItBack) {
    constexpr uint32_t kVow = 22101, kStronger = 221012;
    TellStats(*player);
    const auto& health = HealthOf(*me);
    const uint32_t most = health.MaxHp;
    // With a maximum of 1000 he has 900 left. The vow adds 400 to both, giving 1400 and 1300, and
    // the stronger one replaces it with 440, giving 1440 and 1340.
    ChangeHealth(stage, *me, -100);
    Use(kVow, *me);
    EXPECT_EQ(health.MaxHp, most + 400);
    EXPECT_EQ(health.CurHp, most + 300);
    Use(kStronger, *me);
    EXPECT_EQ(health.MaxHp, most + 440) << "the new level takes the other's place";
    EXPECT_EQ(health.CurHp, most + 340);
    // The last fight is set into the future, so that no recovery blurs the numbers while the vow
    // runs out.
    me->fighting.foughtAt = platform::Clock::RealSeconds() + 60;  // no peace to recover in
    Pass(61);
    EXPECT_EQ(health.MaxHp, most);
    EXPECT_LT(health.CurHp, most);
    Use(kVow, *me);
    // This brings the health to exactly 100, less than the 400 the vow takes back at its end. The
    // cast is needed because CurHp is unsigned.
    ChangeHealth(stage, *me, 100 - int32_t(health.CurHp));
    Pass(61);
    EXPECT_GE(health.CurHp, 1u) << "nobody dies of its end";
    EXPECT_FALSE(me->IsDead());
}
