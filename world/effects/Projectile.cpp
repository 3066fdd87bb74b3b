/*
 * Sends the effect of an ability flying from its caster to one target or through several. Both
 * Init functions take the first effect row of the ability, do nothing while a full panel is open,
 * and leave the flight itself to EffectManager. A flight to several targets also carries a Chain,
 * which shows a hit at each target as it is reached and may shake the camera.
 */
#include "world/effects/Projectile.h"

#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Equip_NormalAttackTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_EffectFXTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "startup/core/GameCoreManager.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/units/UnitBase.h"

using namespace GameCoreGroupLowData;
using platform::Object;
using platform::Ref;

namespace {

constexpr uint32_t kFlying = 2, kHit = 2;  // an effect's type; a socket

// Only a bow's own arrows leave the camera at rest.
void ActiveCameraDamageFilter(const UnitBase& caster, const Skill_AbilityTable& ability) {
    // Only for the player's own unit, and only with the setting switched on.
    if (!caster.isMainPlayer() || !SettingDataSet::GetSettingPanelData().battleData.isShakeCam) return;
    const Item_InfoTable* weapon = GetItemInfoByTid(caster.GetActorBaseInfo()->WeaponItemTid);
    if (!weapon) return;
    const auto* attacks = GetEquipNormalAttackByEquipItemKind(weapon->ItemKind);
    const Skill_InfoTable* skill =
        GetSkillInfoBySkillIdNSkillLevelNClassType(ability.SkillID, ability.Level ? ability.Level : 1, 0);
    // A weapon kind without a row of normal attacks has none to exclude, so the camera shakes.
    if (skill && !(attacks && attacks->NormalAttackID.Contains(skill->SkillID)))
        InGameCameraMgr::Shake(InGameCameraMgr::CameraFilterType::TYPE_TAKEDAMAGE);
}

// A socket type other than kHit ends the flight at the unit itself.
Object* EndOn(UnitBase& target, const Skill_EffectFXTable& row) {
    return EffectManager::SocketOf(target, row.EndSocketType == kHit ? kHit : 0);
}

// One flight through several targets.
struct Chain {
    const Skill_AbilityTable& ability;
    Ref<UnitBase> caster;
    std::vector<Ref<Object>> places;
    size_t next = 0;

    void Reach() {
        // Counts on being called once for each target, in order: with three, twice through
        // `reached` and once through `ended`, for places 0, 1 and 2. It moves on even when the
        // place is gone.
        const Object* place = places[next++].Get();
        // The hit shown belongs to the ability that this one calls, not to this one itself.
        const Skill_AbilityTable* called = GetSkillAbilityByTid(ability.CallAbility.Get(0));
        const Skill_EffectFXTable* hit = called ? GetSkillEffectFXByTid(called->HitEffect.Get(0)) : nullptr;
        if (place && hit)
            EffectManager::Spawn_NormalStatic({.name = hit->EffectResource, .seconds = 2}, place->Position());
        if (caster) ActiveCameraDamageFilter(*caster, ability);
    }
};

}  // namespace

void Projectile::Init(const Skill_AbilityTable& ability, UnitBase* caster, UnitBase* target) {
    const Skill_EffectFXTable* row = GetSkillEffectFXByTid(ability.EffectFX.Get(0));
    if (!row || row->EffectType != kFlying || !caster || !target || InGameCameraMgr::IsFullPanelOpen()) return;
    EffectManager::Spawn_Targeting({.name = row->EffectResource}, float(ability.MoveSpeed / 100),
                                   EffectManager::SocketOf(*caster, row->BaseSocketType), EndOn(*target, *row));
    caster->PlaySound(row->EffectSound);
}

void Projectile::Init(const Skill_AbilityTable& ability, UnitBase* caster, const std::vector<UnitBase*>& targets) {
    const Skill_EffectFXTable* row = GetSkillEffectFXByTid(ability.EffectFX.Get(0));
    if (!row || !caster || targets.empty() || InGameCameraMgr::IsFullPanelOpen()) return;
    const auto chain = std::make_shared<Chain>(ability, caster);
    std::vector<Object*> places;
    // The targets are dereferenced unchecked, so the caller must not pass null among them.
    for (UnitBase* target : targets) places.push_back(EndOn(*target, *row));
    // The same order as the flight gets below, since Reach finds its place by counting.
    chain->places.assign(places.begin(), places.end());
    // Both callbacks share the one Chain, and with it the count; separate copies would each begin
    // at place 0.
    const auto reach = [&] { return EffectManager::Ended{GameCoreManager::instance(), [chain] { chain->Reach(); }}; };
    EffectManager::Spawn_Chain({.name = row->EffectResource}, float(ability.MoveSpeed / 100),
                               EffectManager::SocketOf(*caster, row->BaseSocketType), places, {}, reach(), reach());
    caster->PlaySound(row->EffectSound);
}
