// What abilities and items show on those whom they reach.
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_EffectFXTable.h"
#include "gamedata/rows/Skill_RangeTable.h"
#include "ui/panel/UIMgr.h"
#include "world/effects/EffectManager.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using GameCoreGroupLowData::GetSkillAbilityByTid;
using GameCoreGroupLowData::GetSkillEffectFXByTid;
using platform::Object;

namespace {

// The values are indexes into the names in SocketOf, where 8 is "Bottom".
enum Socket : uint32_t { kNoSocket, kBottom = 8 };

}  // namespace

Object* EffectManager::SocketOf(UnitBase& unit, uint32_t socket) {
    static constexpr std::string_view kNames[] = {"",       "Head",     "Hit",      "Root",  "Prop_R",
                                                  "Prop_L", "Weapon_L", "Weapon_R", "Bottom"};
    // Socket 0, a number past the table and a socket that the unit lacks all end at the unit's own
    // object, so callers needn't check for null.
    Object* found = socket && socket < std::size(kNames) ? unit.GetSocketByName(kNames[socket]) : nullptr;
    return found ? found : unit.Owner();
}

// Chooses an effect row by the kind of load, plays its sound and spawns it; kNone comes back when
// the ability or the row is missing.
int32_t EffectManager::SpawnAniFxEffect(UnitBase& target, uint32_t abilityTid, int32_t milliseconds, eLoadType type) {
    // A buff with this number shows the ability's hit effect instead, unless the target's
    // IsToggleSkill is set.
    constexpr uint32_t kAsHit = 999'999'999;
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(abilityTid);
    // Leaving here also spares the sound of a hit behind a full panel.
    if (!ability || (type == eLoadType::HitEffect && UIMgr::GetFullPanelActiveCheck())) return kNone;
    const bool isBuff = type == eLoadType::BuffEffect && (ability->BuffEffect.Get(0) != kAsHit || target.IsToggleSkill);
    const uint32_t tid = isBuff                          ? ability->BuffEffect.Get(0)
                         : type == eLoadType::AreaEffect ? ability->AreaEffect.Get(0)
                                                         : ability->HitEffect.Get(0);
    const Skill_EffectFXTable* row = GetSkillEffectFXByTid(tid);
    if (!row) return kNone;
    target.PlaySound(row->EffectSound);
    // 0 asks for the ability's own duration. If that isn't above 0 either, the effect lasts 2
    // seconds; 1500 gives 1.5.
    if (!milliseconds) milliseconds = int32_t(ability->DurationTime.Get(0));
    const Effect effect{.name = row->EffectResource, .seconds = milliseconds > 0 ? milliseconds / 1000. : 2};
    Object* socket = SocketOf(target, row->BaseSocketType);
    // Stays where the unit stood for a fixed 3 seconds, whatever duration was asked for.
    if (row->BaseSocketType == kNoSocket)
        return Spawn_NormalStatic({.name = row->EffectResource, .seconds = 3}, socket->Position());
    if (row->BaseSocketType == kBottom) return Spawn_Normal(effect, target.Owner());
    // A hit remains at the place where it struck, while the effects below move along with their
    // object.
    if (type == eLoadType::HitEffect) return Spawn_NormalStatic(effect, socket->Position());
    // Only a buff hangs on the socket itself; others hang on the unit.
    return Spawn_Normal(effect, type == eLoadType::BuffEffect ? socket : target.Owner());
}

// Items have fixed durations and no ability to take one from; without a socket the effect stays
// behind when the unit walks on.
void EffectManager::UseItemEffect(UnitBase& unit, const Skill_EffectFXTable& row) {
    if (row.BaseSocketType == kNoSocket)
        Spawn_NormalStatic({.name = row.EffectResource, .seconds = 3}, unit.Position());
    else if (row.BaseSocketType == kBottom)
        Spawn_Normal({.name = row.EffectResource, .seconds = 10}, unit.Owner());
    else
        Spawn_Normal({.name = row.EffectResource, .seconds = 3}, SocketOf(unit, row.BaseSocketType));
}

void EffectManager::CreateEffectInItemTid(uint32_t itemTid) {
    using enum projectvosk_enum::eItemKind;
    const auto* item = GameCoreGroupLowData::GetItemInfoByTid(itemTid);
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    // Only potions for HP and MP show anything; other items pass without effect.
    if (!item || !player || (item->ItemKind != ItemKind_PotionHp && item->ItemKind != ItemKind_PotionMp)) return;
    Spawn_Normal({.name = item->ItemKind == ItemKind_PotionHp ? "Fx_Common_HPHeal" : "Fx_Common_MPHeal", .seconds = 5},
                 player->Owner());
}
