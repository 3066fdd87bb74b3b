/*
 * Decides whether a skill can be used now, put into a quick slot for automatic use, or held back
 * to save mana. The two main checks share small questions about class, weapon and soul, but ask
 * them in their own order, and the first that fails determines the refusal. Use goes on to find a
 * target, check whether it may be attacked and measure the distance. Some refusals carry a text
 * for the player, others are silent.
 */
#include "rules/skills/SkillChecks.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/character/Vitals.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Ports.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/WeaponKind.h"
#include "startup/core/GameCoreManager.h"
#include "startup/reconnect/Ports.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eActorTotalStat;
using projectvosk_enum::eBattleState;

namespace SkillLogic {

namespace {

constexpr uint64_t kNobody = ~uint64_t(0);
constexpr uint32_t kOnItself = 1;  // a target type

// ---- what both checks ask, each in its own order; they answer what forbids the use

bool IsPassive(const Skill_InfoTable& skill) { return skill.SkillType == uint32_t(eSkillType::Passive); }

// A skill's rows may hold in turn, each under a condition.
const Skill_InfoTable* VariantOf(const Skill_InfoTable& skill) {
    // Can be null even for a known skill, when no row's condition holds, so callers must test the
    // result.
    return skill.ActivityCondition.Get(0) ? GetActiveSkillInfoBySkillIDNLevel(skill.SkillID, skill.SkillLevel) : &skill;
}
// Nonzero when the player's class bit is missing from the mask: class 2 against mask 1 leaves 2
// and is refused, against mask 3 it leaves 0.
bool IsForOtherClass(const Skill_InfoTable& skill) { return NetData::GetMyClassType() & ~skill.UseConditionClass; }
bool NeedsOtherWeapon(const Skill_InfoTable& skill) { return !skill.NeedEquipItemKind.Contains(CurrentWeaponKind()); }
bool NeedsItsSoul(const Skill_InfoTable& skill) {
    return IsPolymorphPetSkillBySkillTid(skill.TID) && !EquipSoulSkillBySkillTid(skill.TID);
}

// ---- the target

// Automatic use only goes on with a fight.
uint64_t TargetOf(const Skill_InfoTable& skill, const ports::MainPlayer& player, bool isAutoUse) {
    if (skill.NeedTargetType == kOnItself) return player.actorId;
    if (isAutoUse && player.state != eUnitState::Attack && !ports::IsAutoMode()) return 0;
    // The selected unit comes first; if it no longer exists, the one under attack takes its place.
    const uint64_t target = ports::GetUnit(player.target).type != eUnitType::None ? player.target : player.attackTarget;
    // A skill that isn't meant for its user gets no target when the player has selected
    // themselves.
    return target == player.actorId ? 0 : target;
}

Refusal MayAttack(uint64_t target, const ports::Unit& unit, bool sayWhy) {
    if (ports::IsAttackBarred(target, sayWhy)) return Refusal::Silent();
    if (NetData::isPVPMode() || unit.type != eUnitType::Player) return {};
    const int32_t least = GetConfigValue1_Tid(config::PvpLevel);  // below any level when it is missing
    // Both sides must have reached the level: with a least level of 30, neither a 35 against a 29
    // nor the reverse may fight.
    if (int64_t(NetData::GetCharInfoCurrentLevel()) < least || int64_t(unit.level) < least)
        return Refusal::With(said::TooLowToFight, least);
    return {};
}

}  // namespace

// True means that the skill should wait. That takes the option to be on and mana to be at or below
// the chosen share: with 0.3 chosen, 0.5 lets skills through and 0.3 holds them back. Skills aimed
// at another player can be exempt, and so can buffs.
bool SavesMana(const Skill_InfoTable& skill, uint64_t target) {
    const ports::MainPlayer player = ports::GetMainPlayer();
    const SettingControlTabData& wishes = SettingDataSet::GetSettingPanelData().controlData;
    if (!wishes.isMPControlOn || std::min(NetData::CharacterMpFillAmount(), 1.f) > wishes.mpAutoRecoveryValue)
        return false;
    const auto isPlayer = [&](uint64_t actor) {
        return actor && actor != player.actorId && ports::GetUnit(actor).type == eUnitType::Player;
    };
    if (wishes.isInPVP && isPlayer(target)) return false;
    if (!IsBuffSkill(skill.TID)) return true;
    // A buff on oneself also goes through while the player is attacking another player.
    return !wishes.isMustBuff && !(target == player.actorId && isPlayer(player.attackTarget));
}

Refusal TryUseSkill(uint32_t skillTid, uint64_t& targetOid, bool isAutoUse, bool sayWhy) {
    // Reset first, so an early refusal leaves no target behind. A refusal after the target was
    // found does leave it set.
    targetOid = 0;
    const ports::MainPlayer player = ports::GetMainPlayer();
    if (!ports::IsInGameActive() || !player.isUsable || NetClientData::isTeleport()) return Refusal::Silent();
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    if (!skill || IsPassive(*skill)) return Refusal::Silent();
    if (NetData::isPVPMode()) {
        const eBattleState state = NetData::GetChangeBattleStateData().state_id;
        if (state == eBattleState::eBattleState_WaitPlayer || state == eBattleState::eBattleState_StartCount)
            return Refusal::Silent();
    }
    // From here on the costs, cool-down and TID are those of the row that holds now, which may
    // differ from the one asked for.
    skill = VariantOf(*skill);
    if (!skill) return Refusal::Silent();

    if (IsForOtherClass(*skill)) return Refusal::With("CommonUI_0951");
    if (NeedsOtherWeapon(*skill)) return Refusal::With("CommonUI_0956");
    if (NeedsItsSoul(*skill)) return Refusal::With("CommonUI_0954");
    if (skill->CostHP > player.hp) return Refusal::With("CommonUI_0952");
    if (skill->CostMP > player.mp) return Refusal::With("CommonUI_0953");
    if (GameCoreManager::instance()->HasCoolTime(skill->CoolTimeGroup)) return Refusal::Silent();
    if (ports::IsSkillBarred(skill->TID, sayWhy)) return Refusal::Silent();

    targetOid = TargetOf(*skill, player, isAutoUse);
    if (!targetOid || targetOid == kNobody) return Refusal::Silent();
    const ports::Unit target = ports::GetUnit(targetOid);
    const bool isItself = targetOid == player.actorId;
    // The player's own usability was checked at the top, so just other units are asked.
    if (!isItself && !target.isUsable) return Refusal::Silent();
    if (!isItself && !IsBuffSkill(skill->TID))
        if (const Refusal refusal = MayAttack(targetOid, target, sayWhy); refusal.IsRefused()) return refusal;
    // For manual use the caller has to ask SavesMana itself, as ActivatableSkill does.
    if (isAutoUse && SavesMana(*skill, targetOid)) return Refusal::Silent();
    return SkillUseDistance(skill->TID, targetOid) ? Refusal() : Refusal::With("CommonUI_0958");
}

// Asks less than TryUseSkill, because the skill is to be used later: health, cool-down, target and
// distance don't matter yet. What may change, such as mana or the weapon, answers with a text;
// what rules the skill out is silent.
Refusal TryRegistSkill(uint32_t skillTid) {
    const int32_t isAllowed = GetConfigValue1_Tid(config::QuickSlotReservation);
    // A missing setting comes back as a value other than 0, so it needs its own test or it would
    // count as allowed.
    if (!isAllowed || isAllowed == kNoConfigValue) return Refusal::Silent();
    const Refusal notNow = Refusal::With(said::SkillNotQueued);
    const ports::MainPlayer player = ports::GetMainPlayer();
    if (!player.isUsable || NetClientData::isTeleport()) return notNow;
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    if (!skill || IsPassive(*skill) || !skill->QuickSlotAutoUse) return Refusal::Silent();
    if (skill->CostMP > player.mp) return notNow;
    skill = VariantOf(*skill);
    if (!skill || IsForOtherClass(*skill)) return Refusal::Silent();
    if (NeedsOtherWeapon(*skill) || NeedsItsSoul(*skill)) return notNow;
    if (player.isInTown) return Refusal::With("QuickSlotReservation_0002");
    return ports::IsInGameActive() ? Refusal() : Refusal::Silent();
}

bool SuitsWeapon(const Skill_InfoTable& skill) { return !NeedsOtherWeapon(skill); }

bool SkillUseDistance(uint32_t skillTid, uint64_t targetOid) {
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    if (!skill) return false;
    // These need no distance, so they pass before the target is looked up and even without one.
    if (skill->SkillType == uint32_t(eSkillType::NormalAttack) || IsPassive(*skill) ||
        skill->NeedTargetType == kOnItself)
        return true;
    const ports::Unit target = ports::GetUnit(targetOid);
    if (target.type == eUnitType::None) return false;

    // Body sizes are stored in hundredths of a world unit. A missing row counts as a point.
    const auto radius = [](const auto* row) { return row ? float(row->BodyRadius) * 0.01f : 0.f; };
    const float own = radius(GetCharacterByTid(NetData::GetCharInfoCharacterTid()));
    const float other = target.type == eUnitType::Monster  ? radius(GetMonsterByTid(target.tid))
                        : target.type == eUnitType::Player ? radius(GetCharacterByClassType(target.classType))
                                                           : 0;
    const auto stat = [](eActorTotalStat type) { return float(NetData::GetCharacterStatType(type)); };
    // The rate is in ten-thousandths and applies before the flat bonus. A range of 500 with rate
    // 1000 and bonus 50 gives 1.1 * 500 + 50 = 600, and with the last two factors 5.4 world units.
    const float reach = ((stat(eActorTotalStat::TotalSkillTargetRangeRate) * 0.0001f + 1) * float(skill->TargetRange) +
                         stat(eActorTotalStat::TotalSkillTargetRange)) *
                        0.9f * 0.01f;
    // Measures from edge to edge: centres 6.3 apart with two radii of 0.5 leave 5.3, which is
    // within a reach of 5.4.
    return (target.position - ports::GetMainPlayer().position).Length() - own - other <= reach;
}

}  // namespace SkillLogic
