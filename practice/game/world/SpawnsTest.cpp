// Where everybody lives, on all stages.
#include <gtest/gtest.h>

#include "gamedata/loading/Loading.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/SpawnTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Table.h"
#include "platform/scene/TestWorld.h"
#include "practice/content/LoadTables.h"
#include "practice/content/TestContent.h"
#include "practice/game/world/Combat.h"

using namespace practice;
using platform::Vector3;

namespace {

// As far out as its monsters stroll.
struct Group {
    // One row of the spawn table at one place of the stage's plan, so a row with two places makes
    // two groups.
    const SpawnTable* row;
    const MonsterTable* monster;
    float x, z, reach;

    // The same rule as AddMonster uses: hundredths of a metre, and 0 for those who don't attack
    // first. The two have to change together.
    float Sight() const { return monster->CognitionType == 2 ? float(row->SightRange) / 100 : 0; }
    // To the rim of the group, not its middle, and negative inside: 10 metres from the middle of a
    // reach of 15 gives -5.
    float DistanceTo(float atX, float atZ) const { return std::hypot(x - atX, z - atZ) - reach; }
};

struct SpawnsTest : testing::Test {
    // The tables are shared by the whole process and needed before a stage is made, so each test
    // loads them first and drops them at its end.
    SpawnsTest() { LoadTables(PackedContent()); }
    ~SpawnsTest() override { GameCoreGroupLowData::Drop(); }

    // Only groups that the stage's plan places. A monster that stands at its teleport point for
    // want of a place doesn't appear here.
    static std::vector<Group> GroupsOf(const Stage& stage) {
        std::vector<Group> groups;
        for (const auto* row : gamedata::All<SpawnTable>())
            for (const auto& place : stage.plan.spawns)
                if (const auto* monster = gamedata::Find<MonsterTable>(row->UnitID);
                    monster && row->StageID == stage.tid && row->SpawnGroup == place.id)
                    groups.push_back({row, monster, place.x, place.z, place.radius + float(row->RoamingRange) / 100});
        return groups;
    }
    // The height stays 0, as distances here are flat and OnGround finds the height itself.
    static Vector3 PlaceOf(const Teleport_PointTable& point) {
        return {float(point.TeleportPoint[0]), 0, float(point.TeleportPoint[2])};
    }
    Stage& At(uint32_t tid) { return stages.Get(tid); }

    platform::TestWorld world;
    Stages stages;
};

}  // namespace

TEST_F(SpawnsTest, EachPlaceCanBeReachedOnFoot) {
    std::set<std::string> seen;
    for (const auto* row : gamedata::All<Stage_InfoTable>()) {
        // Stages with the same scene are walked only once, under the first row that names it.
        if (!seen.insert(std::string(row->SceneName)).second) continue;
        Stage& stage = At(row->TID);
        Actor walker;
        for (const auto& place : stage.plan.spawns)  // of a dungeon, the first is where one arrives
            if (place.id == 1) walker.position = stage.OnGround({place.x, 0, place.z});
        // Comes after the plan's first place and so replaces it; with several points the last one
        // of the stage is the start.
        for (const auto* point : gamedata::All<Teleport_PointTable>())
            if (point->StageID == row->TID) walker.position = stage.OnGround(PlaceOf(*point));
        for (const auto& place : stage.plan.spawns)
            for (int i = 0; i < 100; ++i) {
                // Drawn the same way as monsters' homes are, a hundred times for each place, since
                // a single draw could miss a bad corner.
                const Vector3 at = stage.PlaceWithin({place.x, 0, place.z}, place.radius);
                // Ways across the whole stage are found in pieces.
                Actor along;
                along.position = walker.position;
                // The walker jumps to the end of each piece instead of waiting for steps. WalkTo
                // refuses a way shorter than 0.1 metres, which ends the loop once it has arrived.
                for (int piece = 0; piece < 3 && stage.WalkTo(along, at, 5); ++piece) along.position = along.way.back();
                EXPECT_LT(Distance(along.position, at), 1)
                    << row->SceneName << ": " << place.id << " at " << at.x << ' ' << at.z;
            }
    }
}

// Who is led out of a dungeon, or rises after a death, may be asleep.
TEST_F(SpawnsTest, NobodyIsLedBeforeAMonster) {
    std::set<uint32_t> points;
    for (const auto* stage : gamedata::All<Stage_InfoTable>())
        if (stage->ExceptionReturnPoint) points.insert(stage->ExceptionReturnPoint);
    for (const auto* area : gamedata::All<Stage_AreaTable>())
        points.insert(area->RevivalPointList.begin(), area->RevivalPointList.end());
    // A 0 in the lists means no point and would fail the lookup below.
    points.erase(0);
    EXPECT_FALSE(points.empty());
    for (const uint32_t tid : points) {
        const auto* point = gamedata::Find<Teleport_PointTable>(tid);
        ASSERT_TRUE(point) << tid;
        // Arrivals are spread over the point's radius, so that is added to the sight. A group 40
        // metres away with a reach of 10, a sight of 12 and a radius of 5 passes, since 30 is more
        // than 17.
        for (const Group& group : GroupsOf(At(point->StageID)))
            EXPECT_GT(group.DistanceTo(PlaceOf(*point).x, PlaceOf(*point).z),
                      group.Sight() + float(point->TeleportRadius))
                << tid << ": " << group.monster->TID;
    }
}

// Automatic hunts take whoever attacks first before a quest's prey, and the nearest of those.
TEST_F(SpawnsTest, QuestsLeadToTheirPreyAlone) {
    constexpr float kFurthest = 50;  // that a hunt goes
    std::set<uint32_t> hunted;
    for (const auto* step : gamedata::All<Quest_ObjectiveTable>()) {
        using enum projectvosk_enum::eQuestObjectiveType;
        const auto type = projectvosk_enum::eQuestObjectiveType(step->ObjectiveType);
        if (type != QuestObjectiveType_MonsterKill && type != QuestObjectiveType_QuestItemGet) continue;
        // From the step to its teleport, and from there to the point where the player arrives; a
        // step that lacks either fails the test.
        const auto* way = gamedata::Find<Teleport_InfoTable>(step->Teleport);
        const auto* point = way ? gamedata::Find<Teleport_PointTable>(way->TeleportPoint) : nullptr;
        ASSERT_TRUE(point) << step->TID;
        const std::vector<Group> groups = GroupsOf(At(point->StageID));
        // The first group of that monster on the stage is taken as the prey.
        const auto prey =
            std::ranges::find_if(groups, [&](const Group& each) { return each.monster->TID == step->Value1.Get(0); });
        ASSERT_NE(prey, groups.end()) << step->TID;
        hunted.insert(prey->monster->TID);
        // Well inside, or who hunts within a short range finds nobody.
        EXPECT_LT(prey->DistanceTo(PlaceOf(*point).x, PlaceOf(*point).z), -0.3f * prey->reach) << step->TID;
        // Peaceful prey is left for others at any time, what attacks first itself only while others are nearer.
        const bool isPeaceful = prey->Sight() == 0;
        // For peaceful prey the hunter may be anywhere in its group, so distances count from its
        // middle with its whole reach. For the other kind they count from where the player
        // arrives.
        const Vector3 from = isPeaceful ? Vector3{prey->x, 0, prey->z} : PlaceOf(*point);
        const float within = isPeaceful ? prey->reach : float(point->TeleportRadius);
        // The far side of the prey's group, seen from the worst place to start. With the middle 20
        // metres away, a reach of 8 and a radius of 3, that is 12 + 16 + 3 = 31.
        const float itself = prey->DistanceTo(from.x, from.z) + 2 * prey->reach + within;
        // No more than the hunt's furthest way is asked for, even if the prey's far side lies
        // beyond it.
        const float least = isPeaceful ? kFurthest : std::min(itself, kFurthest);
        for (const Group& other : groups)
            if (other.row != prey->row && other.Sight() > 0)
                EXPECT_GT(other.DistanceTo(from.x, from.z) - within, least)
                    << step->TID << ", a hunt for " << GameCoreGroupLowData::GetLocaleByTid(prey->monster->Name)
                    << ", meets " << GameCoreGroupLowData::GetLocaleByTid(other.monster->Name);
    }
    // Keeps the test from passing because hardly any steps were looked at.
    EXPECT_GE(hunted.size(), 9u);
}

// Or a hunt within 10 metres would stand there and be shot at; up and down a hill it is further.
TEST_F(SpawnsTest, WhoShootsIsWithinReachOfTheShortestHunt) {
    // Ranges are in hundredths, so 850 is 8.5 metres and leaves 1.5 of the 10 for the slope.
    // Monsters without a known normal attack are passed over.
    for (const auto* monster : gamedata::All<MonsterTable>())
        if (const auto* attack = GameCoreGroupLowData::GetSkillInfoByTid(monster->NormalAttack.Get(0)))
            EXPECT_LE(attack->TargetRange, 850) << monster->TID;
}

// Whoever hunts by himself fights one group, and doesn't draw the boss beside it.
TEST_F(SpawnsTest, BossesLiveOutOfSightOfOthers) {
    int bosses = 0;
    for (const auto* row : gamedata::All<SpawnTable>()) {
        const auto* monster = gamedata::Find<MonsterTable>(row->UnitID);
        // Bosses that don't come back are left out, as they have no RespawnTime.
        if (!monster || monster->MonsterGrade != eMonsterGrade::Boss || !row->RespawnTime) continue;
        const std::vector<Group> groups = GroupsOf(At(row->StageID));
        const auto boss = std::ranges::find(groups, row, &Group::row);
        ASSERT_NE(boss, groups.end()) << row->TID;
        ++bosses;
        // From rim to rim: DistanceTo takes off the boss's reach, the subtraction the other's.
        // Middles 50 metres apart with reaches of 10 and 8 leave 32, which has to exceed the
        // boss's sight.
        for (const Group& other : groups)
            if (other.row != row)
                EXPECT_GT(boss->DistanceTo(other.x, other.z) - other.reach, boss->Sight())
                    << monster->TID << " and " << other.monster->TID;
    }
    EXPECT_EQ(bosses, 2);
}

// Otherwise a place where somebody hunts for hours dries up.
TEST_F(SpawnsTest, AFollowerLivesWhereTheDeadOneDid) {
    Stage& stage = At(102);
    // Sorted, because followers have new ids and may come in another order. The dead are left out,
    // as they may still lie there.
    const auto homes = [&] {
        std::vector<std::pair<float, float>> homes;
        for (const auto& [id, actor] : stage.All())
            if (!actor->IsDead()) homes.emplace_back(actor->fighting.home.x, actor->fighting.home.z);
        std::ranges::sort(homes);
        return homes;
    };
    const auto before = homes();
    ASSERT_EQ(before.size(), 6u);
    // The second round kills the followers, which shows that they have followers too.
    for (int round : {1, 2}) {
        std::vector<uint64_t> all;
        // The ids are gathered first, for a death may change the list that is being walked.
        for (const auto& [id, actor] : stage.All()) all.push_back(id);
        for (const uint64_t id : all) Die(stage, *stage.Find(id), 0);
        EXPECT_TRUE(homes().empty());
        // 300 steps of 0.1 seconds are 30 seconds, which has to be longer than the RespawnTime of
        // each monster here.
        for (int i = 0; i < 300; ++i) {
            world.clock.Advance(0.1);
            stage.Step();
        }
        // Compared exactly, which works only because a follower is given the same home and doesn't
        // draw a new one.
        EXPECT_EQ(homes(), before) << round;
    }
}
