// Six who live here, so that nobody plays alone.
#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "practice/game/world/Stage.h"

using platform::Clock;
using platform::Random;
using platform::Vector3;

namespace practice {

namespace {

constexpr struct {
    const char* name;
    uint32_t character, level;
} kNeighbours[] = {{"Rowan", 101, 6}, {"Tilda", 201, 4}, {"Oswin", 301, 9},
                   {"Marit", 401, 3}, {"Corvin", 201, 7}, {"Elke", 301, 5}};

// From one of the stage's places to another, with a rest at each.
void Wander(Stage& stage, Actor& neighbour, float speed) {
    neighbour.thinksAt = Clock::RealSeconds() + double(Random::Range(4.f, 20.f));
    const auto& areas = stage.plan.areas;
    if (areas.empty()) return;
    // Two ways out of three lead about the town, the first of the areas.
    const auto& area = areas[size_t(Random::Range(0, 3) ? 0 : Random::Range(0, int(std::min<size_t>(areas.size(), 3))))];
    stage.WalkTo(neighbour, stage.PlaceWithin({area.x, 0, area.z}, area.radius * 0.4f), speed);
}

Inhabitants neighbours{[](Stage& stage) {
    const auto* row = gamedata::Find<Stage_InfoTable>(stage.tid);
    if (!row || !row->CreateStage) return;  // they live where beginners start
    for (const auto& each : kNeighbours) {
        const CharacterTable* character = GameCoreGroupLowData::GetCharacterByTid(each.character);
        if (!character) continue;
        auto neighbour = std::make_unique<Actor>();
        auto& info = neighbour->info;
        info.ActorOID = info.cuid = Stage::NewId();
        info.ActorType = uint64_t(eActorType::Player);
        info.NickName = each.name;
        info.TableID = each.character;
        info.CharacterLevel = each.level;
        info.WeaponItemTid = character->Weapon;
        auto& health = info.HpInfo.Ensure();
        health.CurHp = health.MaxHp = 400 + 60 * each.level;
        health.CurMp = health.MaxMp = 100 + 20 * each.level;
        neighbour->position = stage.PlaceWithin({}, 12);
        neighbour->thinksAt = Clock::RealSeconds() + double(Random::Range(1.f, 10.f));
        neighbour->mind = [speed = float(character->BaseMoveSpeed) / 100](Stage& stage, Actor& neighbour) {
            Wander(stage, neighbour, speed);
        };
        stage.Add(std::move(neighbour));
    }
}};

}  // namespace

}  // namespace practice
