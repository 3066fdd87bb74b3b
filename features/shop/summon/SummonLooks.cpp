/*
 * Turns a summoned creature into what is seen and heard of it: the name of its stone, a pooled
 * model with weapon, pose and aura, and the effect and sounds of its grade. The tables are
 * searched by tid, apart for polymorphs and pets, and a missing row leads to a fallback or to no
 * model. A model comes from MakeModel, may be put up by Show more than once, and goes back by
 * Drop.
 */
#include "features/shop/summon/SummonLooks.h"

#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "rules/units/ClipSets.h"
#include "rules/units/Weapons.h"
#include "startup/core/GameCoreManager.h"
#include "world/effects/CreatureAuras.h"

using namespace GameCoreGroupLowData;
using platform::Object;

uint32_t SummonLooks::GradeOf(const SummonedCreature& creature) {
    // An unknown tid counts as grade 0, so it gets a low stone and the first row of ShineOf.
    const auto grade = [](const auto* row) { return row ? uint32_t(row->Grade) : 0; };
    return creature.isPolymorph ? grade(GetPolymorphInfoByTid(creature.tid)) : grade(GetPetInfoByTid(creature.tid));
}

std::string SummonLooks::StoneOf(const SummonedCreature& creature) {
    const bool isHigh = IsHigh(creature);
    if (!creature.isPolymorph) return isHigh ? "Mc_Pet_H" : "Mc_Pet_L";
    constexpr const char* kKinds[] = {"Knight", "Lord", "Knight", "Rogue", "Wizard"};
    const Polymorph_InfoTable* row = GetPolymorphInfoByTid(creature.tid);
    // Unknown tids and kinds beyond the list take entry 0: kind 3 of grade 4 gives
    // Gacha_Rogue_High, kind 9 of grade 2 gives Gacha_Knight_Low.
    const size_t kind = row && row->PolymorphKind < std::size(kKinds) ? row->PolymorphKind : 0;
    return std::string("Gacha_") + kKinds[kind] + (isHigh ? "_High" : "_Low");
}

// Takes the first star grade row of the group, whatever creature.grade says; empty when a row is
// missing.
static std::string_view ModelOf(const SummonedCreature& creature) {
    if (creature.isPolymorph) {
        const Polymorph_InfoTable* row = GetPolymorphInfoByTid(creature.tid);
        const auto* first = row ? GetPolymorphStarGradesByGroup(row->StarGradeGroup).First() : nullptr;
        return first ? first->PolymorphResource : std::string_view();
    }
    const Pet_InfoTable* row = GetPetInfoByTid(creature.tid);
    const auto* first = row ? GetPetStarGradesByGroup(row->StarGradeGroup).First() : nullptr;
    return first ? first->PetResource : std::string_view();
}

struct Weapon {
    uint32_t item = 0;
    float size = 1;
};
// Of those that it can use, the kind that the player fights with, else the first.
static Weapon WeaponOf(const SummonedCreature& creature) {
    const auto* row = GetPolymorphStarGradeByPolymorphTidNStarGrade(creature.tid, creature.grade);
    // Weapon and UseWeapon are read by the same index, so lists of different length give no weapon
    // at all.
    if (!row || row->Weapon.empty() || row->Weapon.size() != row->UseWeapon.size()) return {};
    const auto* worn = NetData::GetCurrentPresetBySlotType(projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon);
    const auto* weapon = worn ? NetData::GetEquipmentInfo(worn->Gsn) : nullptr;
    const Item_InfoTable* own = weapon ? GetItemInfoByTid(weapon->Tid) : nullptr;
    // With UseWeapon {2, 5} and a worn weapon of kind 5, at is 1 and Weapon[1] is held. With
    // nothing worn, kind 0 is looked for, and a list without it gives the first.
    const auto same = std::ranges::find(row->UseWeapon, own ? uint32_t(own->ItemKind) : 0);
    const size_t at = same == row->UseWeapon.end() ? 0 : size_t(same - row->UseWeapon.begin());
    const float percent = row->WeaponScale.Get(at);
    // The scale is a percentage: 120 gives 1.2, while 0 or less leaves the size at 1.
    return {row->Weapon[at], percent > 0 ? percent / 100 : 1};
}

Object* SummonLooks::MakeModel(const SummonedCreature& creature) {
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    const std::string_view name = ModelOf(creature);
    Object* model = assets && !name.empty() ? assets->GetGameObjectByPool(name) : nullptr;
    if (!model) return nullptr;
    if (const Weapon weapon = creature.isPolymorph ? WeaponOf(creature) : Weapon(); weapon.item)
        Weapons::Hold(*model, weapon.item, weapon.size);
    model->SetActive(false);
    return model;
}

static void Pose(Object& model, const SummonedCreature& creature) {
    EffectManager::RemoveEffectsOf(model);  // it may have stood on the altar before
    if (creature.isPolymorph) ClipSets::Change(model, UnitAnimationClipType::ClassChange, false);
    if (auto* body = model.GetBelow<platform::ModelView>()) {
        body->SetLook({});  // who had it before may have died far away
        body->SetInterval(0);
        // A greeting from an earlier Show may still run on this body and must not go on beside the
        // new one.
        body->StopRoutine("Greet");
        if (creature.isPolymorph)
            body->Run(ClipSets::Greet(body, WeaponOf(creature).item), "Greet");
        else
            body->Play("Idle");
    }
    if (creature.isPolymorph)
        CreatureAuras::CreateModelAruaEffect(GetPolymorphInfoByTid(creature.tid), model);
    else
        CreatureAuras::CreateModelAruaEffect(GetPetInfoByTid(creature.tid), model);
}

void SummonLooks::Show(Object& model, const SummonedCreature& creature, Object* where) {
    const float size = creature.isPolymorph ? 1 : 4;
    model.SetParent(where, false);
    model.SetLocal({{}, platform::Quaternion::Euler({0, 180, 0}), {size, size, size}});
    model.SetActive(true);
    Pose(model, creature);
}

void SummonLooks::Drop(Object& model) {
    EffectManager::RemoveEffectsOf(model);
    Weapons::Drop(model);
    // Show makes a pet 4 times as large, and the pool may hand the same object out again.
    model.SetScale({1, 1, 1});
    GameCoreManager::instance()->GetGameCoreGroupAssetBundle()->ReleaseObject(&model);
}

const SummonLooks::Shine& SummonLooks::ShineOf(uint32_t grade) {
    // One row for each grade from 0 to 6. The altar sound is 0 below grade 4, because IsHigh sends
    // only 4 and above to the altar; lowering that bound would need sounds here.
    static constexpr Shine kShines[] = {
        {"", 50821, 50822, 0},
        {"Fx_Gacha_Result_White", 50821, 50822, 0},
        {"Fx_Gacha_Result_White", 50821, 50822, 0},
        {"Fx_Gacha_Result_Blue", 50823, 50824, 0},
        {"Fx_Gacha_Result_Red", 50825, 50826, 50835},
        {"Fx_Gacha_Result_Violet", 50827, 50828, 50836},
        {"Fx_Gacha_Result_Yellow", 50827, 50828, 50836},
    };
    // Grades above the table take its last row: 9 reads row 6.
    return kShines[std::min<size_t>(grade, std::size(kShines) - 1)];
}
