// People and monsters, as the spawn table has them.
#include "practice/game/world/Spawns.h"

#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/SpawnTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "protocol/enum_stat.h"

using platform::Clock;
using platform::Random;
using platform::Vector3;

namespace practice {

namespace {

// The CognitionType of monsters that attack first. Others get a sight of 0 in AddMonster.
constexpr uint32_t kHostile = 2;

// Starts at full health and mana. The position is left to the caller, who has to set it before the
// actor is added to a stage.
std::unique_ptr<Actor> Make(eActorType type, uint32_t tid, uint32_t level, uint32_t hp, uint32_t mp) {
    auto actor = std::make_unique<Actor>();
    actor->info.ActorOID = Stage::NewId();
    actor->info.ActorType = uint64_t(type);
    actor->info.TableID = tid;
    actor->info.CharacterLevel = level;
    auto& health = actor->info.HpInfo.Ensure();
    health.CurHp = health.MaxHp = hp;
    health.CurMp = health.MaxMp = mp;
    return actor;
}

// Goes a little way, stands, and goes on, never far from where it belongs.
void Roam(Stage& stage, Actor& monster, Vector3 home, float range, float speed) {
    // Set even if the monster doesn't walk, or Stage::Step would call this again at each step. The
    // place is drawn around the home and not around the monster, so strolls don't add up to a long
    // way.
    monster.thinksAt = Clock::RealSeconds() + double(Random::Range(3.f, 12.f));
    if (range > 0) stage.WalkTo(monster, stage.PlaceWithin(home, range), speed);
}

void AddMonster(Stage& stage, const SpawnTable& spawn, Vector3 home, bool isNew) {
    const auto* row = gamedata::Find<MonsterTable>(spawn.UnitID);
    if (!row) return;
    auto monster = MakeMonster(*row, home, Random::Range(0.f, 360.f));
    // From 0 on, unlike later pauses, so that a group made at the same moment doesn't set off
    // together.
    monster->thinksAt = Clock::RealSeconds() + double(Random::Range(0.f, 12.f));
    // Holds copies of what it needs. The table counts in hundredths: a RoamingRange of 600 is 6
    // metres.
    monster->mind = [home, range = float(spawn.RoamingRange) / 100, speed = float(row->WalkSpeed) / 100](
                        Stage& stage, Actor& monster) { Roam(stage, monster, home, range, speed); };
    monster->fighting.sight = row->CognitionType == kHostile ? float(spawn.SightRange) / 100 : 0;
    monster->fighting.chase = float(spawn.ChaseRange) / 100;
    // The follower refers to the spawn's row itself, so the tables have to stay loaded while the
    // stage lives.
    monster->followsAfter = float(spawn.RespawnTime);
    // At the same home: who hunts in one place all night has always somebody to fight.
    monster->follower = [&spawn, home](Stage& stage) { AddMonster(stage, spawn, home, true); };
    // MakeMonster leaves it appearing. Those who live here from the beginning are idle at once,
    // and only idle ones are given a turn to stroll.
    if (!isNew) monster->state = eActorState::eIdle;
    stage.Add(std::move(monster));
}

void AddPerson(Stage& stage, const SpawnTable& spawn, const Teleport_PointTable& point, Vector3 at) {
    const Npc_InfoTable* row = gamedata::Find<Npc_InfoTable>(spawn.UnitID);
    if (!row) return;
    auto person = Make(eActorType::Npc, row->TID, row->Level, 100, 0);
    person->position = stage.OnGround(at);
    // Of three angles the middle one turns about the vertical; without three the person keeps the
    // default direction.
    if (point.TeleportRotation.size() == 3) person->yaw = float(point.TeleportRotation[1]);
    stage.Add(std::move(person));
}

// Run by Stages::Share once for a new stage. People need a point of their own; monsters are placed
// by the stage's plan, and only if it doesn't name their group does a single one stand near the
// point.
Inhabitants spawns{[](Stage& stage) {
    constexpr uint32_t kMonster = 8, kPerson = 4;
    for (const auto* spawn : gamedata::All<SpawnTable>()) {
        const auto* point = gamedata::Find<Teleport_PointTable>(spawn->SpawnPointList);
        if (spawn->StageID != stage.tid) continue;
        const bool hasPoint = point && point->TeleportPoint.size() == 3;
        const Vector3 at = hasPoint ? Vector3{float(point->TeleportPoint[0]), float(point->TeleportPoint[1]),
                                              float(point->TeleportPoint[2])}
                                    : Vector3();
        if (spawn->UnitType == kPerson && hasPoint) AddPerson(stage, *spawn, *point, at);
        if (spawn->UnitType != kMonster) continue;
        // The stage's text says where a group lives, and how many they are.
        bool isPlaced = false;
        // Goes on after a match, since a group may have several places: two places of 3 give 6
        // monsters.
        for (const auto& place : stage.plan.spawns)
            if (place.id == spawn->SpawnGroup) {
                for (int i = 0; i < place.number; ++i)
                    AddMonster(stage, *spawn, stage.PlaceWithin({place.x, 0, place.z}, place.radius), false);
                isPlaced = true;
            }
        if (!isPlaced && hasPoint)
            AddMonster(stage, *spawn, stage.PlaceWithin(at, float(point->TeleportRadius)), false);
    }
}};

}  // namespace

std::unique_ptr<Actor> MakeMonster(const MonsterTable& row, Vector3 at, float yaw) {
    const auto stat = [&](projectvosk_enum::eActorStat wanted, int32_t otherwise) {
        return uint32_t(GameCoreGroupLowData::GetMonsterStat(row, uint32_t(wanted), otherwise));
    };
    using enum projectvosk_enum::eActorStat;
    auto monster = Make(eActorType::Monster, row.TID, row.Level, stat(ActorStat_MaxHealthPoint, 100),
                        stat(ActorStat_MaxManaPoint, 0));
    // The home is the given place, not one found on the ways, so a follower made with the same
    // home gets exactly the same one.
    monster->position = monster->fighting.home = at;
    monster->yaw = yaw;
    monster->state = eActorState::eSpawn;
    monster->fighting.looksAt = Clock::RealSeconds() + 2;
    return monster;
}

}  // namespace practice
