// What players ask for in a fight, and what they have from it.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/Drop_GroupTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/settings/PickUp.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "protocol/message_social.h"

using namespace projectvosk_messages;
using platform::Clock;
using platform::Random;

namespace practice {

namespace {

// None while the player is dead or on its way to another place: what its client asked before it knew is void.
Actor* Fighter(Player& player) {
    Actor* actor = ActorOf(player);
    return actor && !actor->IsDead() ? actor : nullptr;
}

// Beginners learn from which level on players fight each other.
void RequireFair(const Stage& stage, const Actor& by, const Actor& target, eServerErrorCode otherwise) {
    const uint32_t least = GameCoreGroupLowData::ConfigNumber(config::PvpLevel);
    // The level is given as the reason only between players outside a contest. Whether the attack
    // is allowed is for MayAttack alone to say; this just chooses the error.
    const bool isOfLevel = !target.Is(eActorType::Player) || target.side ||
                           std::min(by.info.CharacterLevel, target.info.CharacterLevel) >= least;
    Require(MayAttack(stage, by, target), isOfLevel ? otherwise : eServerErrorCode::SetAttackTarget_PvpLevelLimit);
}

// A target that is gone isn't an error: the actor stops attacking, and the answer still repeats
// the id that was asked for.
On<ReqSetAttackTarget> attack{[](Player& player, auto& request, auto& answer) {
    if (!Fighter(player)) return;
    Actor& actor = *Fighter(player);
    Stage& stage = *StageOf(player);
    const Actor* target = stage.Find(request.TargetActorOID);
    const bool isGone = !target || target->IsDead();  // also one that fell while it was asked for
    if (!isGone) RequireFair(stage, actor, *target, eServerErrorCode::SetAttackTarget_DisableTarget);
    Attack(stage, actor, isGone ? 0 : uint64_t(request.TargetActorOID));
    answer.TargetActorOID = request.TargetActorOID;
}};

// A skill that lists ItemKind_None works with any weapon or none; otherwise the kind of the weapon
// in hand must be on its list.
bool IsArmedFor(const Actor& actor, const Skill_InfoTable& skill) {
    const auto* weapon = GameCoreGroupLowData::GetItemInfoByTid(actor.info.WeaponItemTid);
    return skill.NeedEquipItemKind.Contains(projectvosk_enum::eItemKind::ItemKind_None) ||
           (weapon && skill.NeedEquipItemKind.Contains(weapon->ItemKind));
}

// All checks stand before the first change, so a refused skill costs neither health nor mana nor
// cool time.
On<ReqUseSkill> useSkill{[](Player& player, auto& request, auto& answer) {
    using enum eServerErrorCode;
    Require(Fighter(player), UseSKill_StateFail);
    Actor& actor = *Fighter(player);
    Stage& stage = *StageOf(player);
    const auto* skill = GameCoreGroupLowData::GetSkillInfoByTid(request.SkillTid);
    const auto& known = player.State().listSkillInfo;
    // The row must match the learned level exactly: who knows the skill at level 3 can't use its
    // row of level 2.
    Require(skill && std::ranges::any_of(known,
                                         [&](const auto& each) {
                                             return each->SkillTid == skill->SkillID &&
                                                    each->SkillLevel == skill->SkillLevel;
                                         }),
            UseSKill_NotActiveSkill);
    auto& fighting = actor.fighting;
    const double now = Clock::RealSeconds();
    auto& health = HealthOf(actor);
    Require(IsArmedFor(actor, *skill), UseSkill_NotEquipedItem);
    Require(now >= fighting.stunnedUntil, UseSKill_DebuffFail);
    // A group that was never used gets an entry of 0 here, which has long passed. Skills of one
    // group block each other.
    Require(!fighting.cast && now >= fighting.coolTimes[skill->CoolTimeGroup], UseSKill_StateFail);
    Require(health.CurMp >= skill->CostMP, UseSkill_NotEnoughMp);
    // More than the cost, not just as much: paying must leave at least 1 health, or the skill
    // would kill its own user. Mana may fall to 0.
    Require(health.CurHp > skill->CostHP, UseSkill_NotEnoughHp);
    // A skill with a range of 0 needs no target and skips these checks.
    if (skill->TargetRange) {
        const Actor* target = stage.Find(request.TargetOID);
        Require(target, UseSkill_NotFoundTarget);
        RequireFair(stage, actor, *target, UseSkill_NotFoundTarget);
        // Metres are turned into centimetres, with 150 to spare for movement on the way: a range
        // of 800 reaches 9.5 metres. Height doesn't count.
        Require(std::hypot(target->position.x - actor.position.x, target->position.z - actor.position.z) * 100 <=
                    float(skill->TargetRange) + 150,
                UseSkill_Far);
    }
    // The price is paid and the cool time begins with the cast, not with its strike. EndSkill
    // gives neither back.
    ChangeHealth(stage, actor, -int32_t(skill->CostHP), -int32_t(skill->CostMP));
    answer.CurHp = uint32_t(health.CurHp);
    answer.CurMp = uint32_t(health.CurMp);
    if (skill->CoolTime) {
        fighting.coolTimes[skill->CoolTimeGroup] = now + skill->CoolTime / 1000.;
        NotiCoolTime notice;
        notice.CoolTimeId = skill->CoolTimeGroup;
        notice.DurationMs = skill->CoolTime;
        player.Send(std::move(notice));
    }
    BeginSkill(stage, actor, *skill, request.TargetOID);
}};

On<ReqStopSkill> stopSkill{[](Player& player, auto&, auto&) {
    if (Actor* actor = Fighter(player)) EndSkill(*StageOf(player), *actor);
}};

// Who died rises in the nearest village, half recovered.
On<ReqResurrect> resurrect{[](Player& player, auto&, auto& answer) {
    Actor* actor = ActorOf(player);
    Require(actor && actor->IsDead(), eServerErrorCode::ResurrectERROR_NotDeath);
    // The place of death decides the village, so the area is read before the player travels.
    const auto* area = GameCoreGroupLowData::GetStageAreaInfo(StageOf(player)->AreaAt(actor->position));
    auto& health = player.character->health;
    // Half of 1 would be 0, and who rises must have some health.
    health.CurHp = std::max(1u, health.MaxHp / 2);
    health.CurMp = health.MaxMp / 2;
    answer.HpInfo.Ensure() = health;
    answer.ActorOID = actor->Id();
    // Inside an instance the instance itself takes the player back, and there is no way to a
    // village.
    if (Instance* instance = InstanceOf(player)) return instance->BeginAnew(player);
    constexpr uint32_t kHome = 1;
    TravelToPoint(player, area && !area->RevivalPointList.empty() ? area->RevivalPointList[0] : kHome);
}};

// ---- from a kill

bool Happens(uint32_t rate) { return Random::Range(0, 1'000'000) < int(rate); }

// The notice is filled first and sent before the experience is given.
Kill experienceAndGold{[](Player& player, const MonsterTable& monster) {
    const int32_t level = int32_t(LevelOf(*player.character));
    const int32_t apart = std::abs(level - int32_t(monster.Level));
    NotiExpCpDrop notice;
    // Each level apart, up or down, takes a tenth away, but a tenth remains and never less than 1
    // point. For 50 points, 3 levels apart give 50 * 7 / 10 = 35, and 9 or more give 5.
    notice.AddExp = std::max(1u, monster.Exp * uint32_t(std::max(1, 10 - apart)) / 10);
    if (monster.CPItemID && monster.CPDropCount.size() == 2 && Happens(monster.CPDropRate)) {
        notice.CpItemID = monster.CPItemID;
        // One is added because the upper end of Range is left out; so the larger count can come
        // up, too.
        notice.AddCp = uint32_t(Random::Range(int(monster.CPDropCount[0]), int(monster.CPDropCount[1]) + 1));
        GiveStack(player, monster.CPItemID, notice.AddCp);
    }
    // Kept aside, since the notice is moved away by the sending.
    const uint32_t exp = notice.AddExp;
    player.Send(std::move(notice));
    GiveExp(player, exp);
    if (monster.GetTendencyPoint) GiveTendency(player, monster.GetTendencyPoint);
}};

// Each group is drawn for itself, so one kill may bring several finds, but at most one from each
// group.
Kill items{[](Player& player, const MonsterTable& monster) {
    for (const auto* group : gamedata::Group<&Drop_GroupTable::DropGroupID>(monster.ItemDropID)) {
        if (!Happens(group->ResultGroupRate)) continue;
        // One number out of a million picks the reward: each rate is taken off it, and the first
        // that brings it below 0 wins. With rates 300000 and 500000, a draw of 600000 falls to
        // 300000, then to -200000, and the second is won. Rates that add up to less than a million
        // leave a chance of nothing.
        int left = Random::Range(0, 1'000'000);
        for (const auto* reward : gamedata::Group<&Drop_GroupRewardTable::ResultGroupID>(group->ResultGroupID)) {
            left -= int(reward->DropRewardRate);
            if (left >= 0) continue;
            const auto count = uint64_t(Random::Range(int(reward->RewardMinCount), int(reward->RewardMaxCount) + 1));
            // A Loot handler that sets this has dealt with the find itself; then it is neither
            // dropped nor told here. What the character's settings leave lying ends the group in
            // the same way, without a second draw.
            bool isTaken = false;
            Loot::RunAll(player, reward->DropRewardID, count, isTaken);
            if (isTaken || !PicksUp(*player.character, reward->DropRewardID)) break;
            DropItem(player, reward->DropRewardID, count);
            TellOfFind(player, monster.TID, reward->DropRewardID, count);
            break;
        }
    }
}};

}  // namespace

}  // namespace practice
