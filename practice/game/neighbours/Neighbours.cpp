// Six who live here, so that nobody plays alone: they walk, rest, hunt, talk, fall and rise again.
#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "practice/game/world/Combat.h"
#include "protocol/message_social.h"
#include "protocol/record_guild.h"

using platform::Clock;
using platform::Random;
using platform::Vector3;

namespace practice {

namespace {

struct Guild {
    const char* name;
    uint32_t mark, background;
};
constexpr Guild kLanterns{"Lantern Watch", 102, 202}, kWolves{"Wolves of Crow Wood", 101, 204};
struct Neighbour {
    const char* name;
    uint32_t character, level, pet = 0;
    const Guild* guild = nullptr;
};
constexpr Neighbour kNeighbours[] = {
    {"Rowan", 101, 6, 0, &kLanterns}, {"Tilda", 201, 4, 5001}, {"Oswin", 301, 9, 5002, &kWolves},
    {"Marit", 401, 3, 0, &kLanterns}, {"Corvin", 201, 7},      {"Elke", 301, 5, 5003}};

constexpr const char* kWords[] = {"Good hunting today.",           "Has anybody seen my other boot?",
                                  "Mind the wolves by the wood.",  "A potion for the road?",
                                  "The brook is cold, I checked.", "Back in a minute!",
                                  "Who wants to see the ruin?"};

void Say(const Stage& stage, const Actor& neighbour) {
    projectvosk_messages::NotiChatMsg notice;
    auto& chat = notice.ChatInfo.Ensure();
    chat.eChattingType = projectvosk_enum::eChattingType::eChattingType_Normal;
    chat.NickName = neighbour.info.NickName;
    chat.Msg = kWords[Random::Range(0, int(std::size(kWords)))];
    chat.serverId = neighbour.info.ServerId;
    chat.SenderActorOid = neighbour.Id();
    stage.Tell(neighbour, notice);
}

// The nearest monster that isn't too strong.
const Actor* PreyOf(const Stage& stage, const Actor& hunter) {
    const Actor* best = nullptr;
    float nearest = 45;
    for (const auto& [id, actor] : stage.All()) {
        const float away = std::hypot(actor->position.x - hunter.position.x, actor->position.z - hunter.position.z);
        if (away >= nearest || actor->info.CharacterLevel > hunter.info.CharacterLevel ||
            !MayAttack(stage, hunter, *actor))
            continue;
        nearest = away;
        best = actor.get();
    }
    return best;
}

// What it does next, after each rest.
void Decide(Stage& stage, Actor& neighbour) {
    neighbour.thinksAt = Clock::RealSeconds() + double(Random::Range(4.f, 18.f));
    const auto& health = HealthOf(neighbour);
    const bool isWell = health.CurHp * 2 > health.MaxHp;
    if (Random::Range(0, 6) == 0) Say(stage, neighbour);
    if (const Actor* prey = isWell && Random::Range(0, 2) ? PreyOf(stage, neighbour) : nullptr)
        return Attack(stage, neighbour, prey->Id());
    const auto& areas = stage.plan.areas;
    if (areas.empty()) return;
    // The first area is the town, where one recovers.
    const auto& area = areas[isWell ? size_t(Random::Range(0, int(std::min<size_t>(areas.size(), 3)))) : 0];
    stage.WalkTo(neighbour, stage.PlaceWithin({area.x, 0, area.z}, area.radius * 0.4f), RunSpeedOf(neighbour));
}

void Add(Stage& stage, const Neighbour& each) {
    const CharacterTable* character = GameCoreGroupLowData::GetCharacterByTid(each.character);
    if (!character) return;
    auto neighbour = std::make_unique<Actor>();
    auto& info = neighbour->info;
    info.ActorOID = info.cuid = Stage::NewId();
    info.ActorType = uint64_t(eActorType::Player);
    info.NickName = each.name;
    info.TableID = each.character;
    info.CharacterLevel = each.level;
    info.WeaponItemTid = character->Weapon;
    if (each.pet) {
        info.PetTid = each.pet;
        info.PetStarGrade = 1;
    }
    if (each.guild) {
        info.GuildName = each.guild->name;
        info.GuildIconId = each.guild->mark;
        info.GuildBackId = each.guild->background;
    }
    auto& health = info.HpInfo.Ensure();
    health.CurHp = health.MaxHp = 400 + 60 * each.level;
    health.CurMp = health.MaxMp = 100 + 20 * each.level;
    neighbour->position = stage.PlaceWithin({}, 12);
    neighbour->thinksAt = Clock::RealSeconds() + double(Random::Range(1.f, 10.f));
    neighbour->mind = Decide;
    neighbour->followsAfter = 10;
    neighbour->follower = [&each](Stage& stage) { Add(stage, each); };
    stage.Add(std::move(neighbour));
}

Inhabitants neighbours{[](Stage& stage) {
    const auto* row = gamedata::Find<Stage_InfoTable>(stage.tid);
    if (!row || !row->CreateStage) return;  // they live where beginners start
    for (const Neighbour& each : kNeighbours) Add(stage, each);
}};

}  // namespace

}  // namespace practice
