// What neighbours do all day: they walk, rest, hunt, talk, fall and rise again.
#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/world/Combat.h"
#include "protocol/message_social.h"

using platform::Clock;
using platform::Random;
using platform::Vector3;

namespace practice {

namespace {

constexpr const char* kWords[] = {"Good hunting today.",           "Has anybody seen my other boot?",
                                  "Mind the wolves by the wood.",  "A potion for the road?",
                                  "The brook is cold, I checked.", "Back in a minute!",
                                  "Who wants to see the ruin?"};

// The nearest that isn't too strong.
template <class Meant>
const Actor* NearestFor(const Stage& stage, const Actor& hunter, Meant isMeant) {
    const Actor* best = nullptr;
    // At first this is how far anybody looks, then the distance of the best so far: after one at
    // 30, another at 20 takes its place and one at 25 is passed over. Height doesn't count.
    float nearest = 45;
    for (const auto& [id, actor] : stage.All()) {
        const float away = std::hypot(actor->position.x - hunter.position.x, actor->position.z - hunter.position.z);
        if (away >= nearest || !isMeant(*actor) || actor->info.CharacterLevel > hunter.info.CharacterLevel ||
            !MayAttack(stage, hunter, *actor))
            continue;
        nearest = away;
        best = actor.get();
    }
    return best;
}

// In the field neighbours leave to others whatever a player fights, monsters with a name, of which there is only one,
// and what somebody has put there: nothing comes after it.
bool IsPrey(const Stage& stage, const Actor& actor) {
    if (!actor.Is(eActorType::Monster)) return false;
    // In an instance any monster will do, so the restraint below is for the open field.
    if (stage.isInstance) return true;
    const auto* row = gamedata::Find<MonsterTable>(actor.info.TableID);
    // Looks both ways: a player may have turned on the monster, or the monster on a player who
    // hasn't struck back.
    const auto isFought = [&](const auto& each) {
        const Actor& other = *each.second;
        return other.player && (other.fighting.target == actor.Id() || actor.fighting.target == other.Id());
    };
    return actor.follower && row && row->MonsterGrade == eMonsterGrade::Normal &&
           std::ranges::none_of(stage.All(), isFought);
}

// Once in a long while it turns on a player who is no beginner any more, and soon has enough.
bool Ambush(Stage& stage, Actor& neighbour) {
    constexpr uint32_t kLeastLevel = 5;
    constexpr double kSeconds = 20;
    // Range leaves out its upper end, so one try in 200 goes on. NearestFor then also demands that
    // the neighbour is at least of the victim's level.
    if (Random::Range(0, 200)) return false;
    const Actor* victim = NearestFor(
        stage, neighbour, [](const Actor& actor) { return actor.player && actor.info.CharacterLevel >= kLeastLevel; });
    if (!victim) return false;
    Attack(stage, neighbour, victim->Id());
    // Keeps numbers and not pointers, since either may have left the stage after 20 seconds. It
    // lets go just when the target is still the same, so that a later fight isn't broken off.
    stage.After(kSeconds, [id = neighbour.Id(), whom = victim->Id()](Stage& stage) {
        if (Actor* actor = stage.Find(id); actor && actor->fighting.target == whom) Attack(stage, *actor, 0);
    });
    return true;
}

// Stays near its companion and fights for him. False when there is nothing to do.
bool Accompany(Stage& stage, Actor& neighbour) {
    constexpr float kNear = 10;
    const Actor* companion = stage.Find(neighbour.companion);
    // Without a living companion it decides for itself, as the others do.
    if (!companion || companion->IsDead()) return false;
    // Looks again after a second, not after the long rest of Decide, or it would fall behind and
    // come late to fights.
    neighbour.thinksAt = Clock::RealSeconds() + 1;
    if (const Actor* foe = stage.Find(companion->fighting.target); foe && MayAttack(stage, neighbour, *foe))
        return Attack(stage, neighbour, foe->Id()), true;
    const platform::Vector3 way = companion->position - neighbour.position;
    // It sets out beyond 10 but goes to within 4, and this gap keeps it from shuffling after each
    // small step. At 12 it walks, at 8 it stays.
    if (std::hypot(way.x, way.z) > kNear)
        stage.WalkTo(neighbour, stage.PlaceWithin(companion->position, 4), RunSpeedOf(neighbour));
    // True even when it just stands there, so that Decide doesn't send it off elsewhere.
    return true;
}

// What it does next, after each rest.
void Decide(Stage& stage, Actor& neighbour) {
    if (neighbour.companion && Accompany(stage, neighbour)) return;
    // Set before anything is chosen, so each way out below leaves a time for the next decision.
    neighbour.thinksAt = Clock::RealSeconds() + double(Random::Range(4.f, 18.f));
    const auto& health = HealthOf(neighbour);
    // Exactly half isn't well: with 640 at most, 320 sends it to recover and 321 lets it hunt.
    const bool isWell = health.CurHp * 2 > health.MaxHp;
    if (Random::Range(0, 6) == 0) Say(stage, neighbour, kWords[Random::Range(0, int(std::size(kWords)))]);
    if (isWell && Ambush(stage, neighbour)) return;
    const auto isPrey = [&](const Actor& actor) { return IsPrey(stage, actor); };
    // One that is well looks for prey about half the time; if there is none, it goes for a walk.
    if (const Actor* prey = isWell && Random::Range(0, 2) ? NearestFor(stage, neighbour, isPrey) : nullptr)
        return Attack(stage, neighbour, prey->Id());
    const auto& areas = stage.plan.areas;
    if (areas.empty()) return;
    // The first area is the town, where one recovers.
    const auto& area = areas[isWell ? size_t(Random::Range(0, int(std::min<size_t>(areas.size(), 3)))) : 0];
    // Keeps to the inner 40% of the area, so that it doesn't end up at the edge.
    stage.WalkTo(neighbour, stage.PlaceWithin({area.x, 0, area.z}, area.radius * 0.4f), RunSpeedOf(neighbour));
}

Inhabitants villagers{[](Stage& stage) {
    constexpr size_t kVillagers = 6;
    const auto* row = gamedata::Find<Stage_InfoTable>(stage.tid);
    if (!row || !row->CreateStage) return;
    // The first six of the list, around the origin. Bring keeps a reference to each, so the list
    // has to outlive the stage.
    for (const Neighbour& each : AllNeighbours().first(kVillagers)) Bring(stage, each, {}, 12);
}};

}  // namespace

Actor& Bring(Stage& stage, const Neighbour& each, Vector3 near, float within) {
    auto neighbour = std::make_unique<Actor>();
    auto& info = neighbour->info;
    // One number serves as actor and as character, so a neighbour can stand in a stage just once.
    info.ActorOID = info.cuid = each.id;
    info.ActorType = uint64_t(eActorType::Player);
    info.NickName = each.name;
    info.TableID = each.character;
    info.CharacterLevel = each.level;
    if (const auto* character = GameCoreGroupLowData::GetCharacterByTid(each.character))
        info.WeaponItemTid = character->Weapon;
    if (each.pet) {
        info.PetTid = each.pet;
        info.PetStarGrade = 1;
    }
    if (each.guild) {
        info.GuildGsn = each.guild->id;
        info.GuildName = each.guild->name;
        info.GuildIconId = each.guild->mark;
        info.GuildBackId = each.guild->background;
    }
    auto& health = info.HpInfo.Ensure();
    // Grows evenly with the level: at level 8 it is 880 health, and 260 for the other.
    health.CurHp = health.MaxHp = 400 + 60 * each.level;
    health.CurMp = health.MaxMp = 100 + 20 * each.level;
    neighbour->position = stage.PlaceWithin(near, within);
    // Spread over some seconds, so that those who are brought together don't all decide at the
    // same moment.
    neighbour->thinksAt = Clock::RealSeconds() + double(Random::Range(1.f, 10.f));
    neighbour->mind = Decide;
    neighbour->followsAfter = 10;
    // Brings the same neighbour back to the same surroundings after it is gone. The check keeps it
    // from replacing one that has returned by another way. As Bring sets a follower again, this
    // goes on for as long as the stage does.
    neighbour->follower = [&each, near, within](Stage& stage) {
        if (!stage.Find(each.id)) Bring(stage, each, near, within);
    };
    // Takes away an earlier one with this number first, so calling Bring again moves a neighbour
    // instead of doubling it.
    stage.Remove(each.id);
    // The stage owns the actor from here; the reference is good for as long as it stays there.
    return stage.Add(std::move(neighbour));
}

// Sends an ordinary chat message in the speaker's name, so a neighbour's words reach the client
// the way a player's do.
void Say(const Stage& stage, const Actor& speaker, std::string_view words) {
    projectvosk_messages::NotiChatMsg notice;
    auto& chat = notice.ChatInfo.Ensure();
    chat.eChattingType = projectvosk_enum::eChattingType::eChattingType_Normal;
    chat.NickName = speaker.info.NickName;
    chat.Msg = words;
    chat.serverId = speaker.info.ServerId;
    chat.SenderActorOid = speaker.Id();
    stage.Tell(speaker, notice);
}

}  // namespace practice
