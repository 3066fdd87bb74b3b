/*
 * Gives a unit its visible body and takes it back. Init chooses a model and asks the bundle pool
 * for it; LoadModel_CB fits the body out and starts LoadWeapon, which fetches one weapon after
 * another and ends in ModelLoadComplete, where the body may show and the unit is told. Since
 * replies can come late, m_AssetBundleTagKey and weaponTag mark the request that still counts, and
 * what arrives for another goes back to the pool. Clear empties the tags and returns body and
 * weapons.
 */
#include "world/models/UnitModelCtrl.h"

#include <algorithm>
#include <typeinfo>

#include "client/model/contents/ContentsMode.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/MapData.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "rules/units/Sockets.h"
#include "rules/units/Weapons.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "world/actors/HeroCharacter.h"
#include "world/actors/MonsterCharacter.h"
#include "world/effects/EffectManager.h"
#include "world/effects/MaterialParameterModifier.h"
#include "world/map/MapLoadScene.h"
#include "world/models/ModelCameraViewCheck.h"
#include "world/people/PetBase.h"
#include "world/stage/GameInfoBase.h"
#include "world/stage/InGameHelper.h"
#include "world/units/UnitBase.h"

using namespace platform;
using namespace GameCoreGroupLowData;

static GameCoreGroupAssetBundle* Bundles() {
    const auto* manager = GameCoreManager::instance();  // none while the program ends
    return manager ? manager->GetGameCoreGroupAssetBundle() : nullptr;
}

std::string CharacterMgr::TestGetLowQualModelName(std::string_view model) {
    static constexpr std::string_view kKnights[] = {"Mc_Knight_A_001", "Mc_Knight_D_001", "Mc_Knight_D_002",
                                                    "Mc_Knight_D_005", "Mc_Knight_D_006", "Mc_Knight_E_001",
                                                    "Mc_Knight_E_002"};
    std::string name(model);
    // Only names containing one of these knights change: "Mc_Knight_A_001_lod" becomes
    // "Mc_Knight_A_001_Lod". The search heeds case, so a changed place isn't found again.
    if (std::ranges::any_of(kKnights, [&](std::string_view knight) { return name.find(knight) != name.npos; }))
        for (size_t at = 0; (at = name.find("_lod", at)) != name.npos; ++at) name[at + 1] = 'L';
    return name;
}

// An empty model name means that there is nothing to load, and Init reports a failure. Scales in
// the tables are percentages: 150 becomes 1.5.
UnitModelCtrl::Wanted UnitModelCtrl::ChooseModel() const {
    const UnitBase& unit = *m_ParentUnit;
    const auto& info = *unit.GetActorBaseInfo();
    switch (unit.GetUnitType()) {
        case eUnitType::Player: {
            std::string_view model;
            float scale = 1;
            // A transformed player takes only the transformation's model; if that has no row, the
            // character's own isn't used instead.
            if (info.PolymorphTid) {
                if (const auto* grade =
                        GetPolymorphStarGradeByPolymorphTidNStarGrade(info.PolymorphTid, info.PolymorphStarGrade)) {
                    model = grade->PolymorphLodResource;
                    scale = grade->Scale / 100;
                }
            } else if (const CharacterTable* row = GetCharacterByTid(unit.GetCid())) {
                model = row->PrefabsLod;
            }
            std::string name = CharacterMgr::TestGetLowQualModelName(model);
            // Looked up before the name is moved into the result.
            const std::string_view bundle = GetModelAssetbundleName(name);
            return {std::move(name), bundle, scale, true};
        }
        case eUnitType::Monster:
            if (const MonsterTable* row = unit.GetMonsterData())
                return {std::string(row->Prefabs), "monster", float(row->Scale) / 100};
            Log::Error("Units", "Monster {} has no row", unit.GetCid());
            return {};
        case eUnitType::Npc:
            if (const Npc_InfoTable* row = unit.GetNpcData())
                return {std::string(row->UnitResourceID), "npc", float(row->NpcScale) / 100};
            return {};
        default:
            return {};
    }
}

// A controller can be given another unit, so the previous body, weapons and effects go first.
void UnitModelCtrl::Init(UnitBase& unit) {
    m_ParentUnit = &unit;
    Clear(true);
    // An ability object has no body, only effects. It counts as loaded at once, even when its row
    // is missing or it spawns nothing.
    if (unit.GetUnitType() == eUnitType::AbilityObject) {
        using enum projectvosk_enum::eSkillAbilityType;
        const Skill_AbilityTable* ability = GetSkillAbilityByTid(unit.GetCid());
        if (!ability)
            Log::Error("Units", "Ability {} has no row", unit.GetCid());
        else if (ability->AbilityType == Indicator_Objcet)
            AbilityEffectGsnList = EffectManager::SpawnIndiCatorEffect(unit.GetCid(), unit);
        else if (ability->AbilityType != Aoe && !ability->CallAbility.empty())
            AbilityEffectGsnList = {EffectManager::SpawnAniFxEffect(
                unit, ability->CallAbility[0], ability->DurationTime.empty() ? 0 : int32_t(ability->DurationTime[0]),
                EffectManager::eLoadType::AreaEffect)};
        return unit.Init_LoadingComplete(true);
    }
    const Wanted wanted = ChooseModel();
    ModelScale = wanted.scale;
    // The unit is told even when nothing can be loaded, so it doesn't wait for a reply.
    if (wanted.model.empty() || !Bundles()) return ModelLoadComplete(false);
    isLoading = true;
    // The reply is tied to the manager and holds only a Ref to this, so a body that arrives after
    // this has gone is still handed back. The same happens if the unit was switched off or Clear
    // emptied the tag meanwhile.
    Bundles()->GetGameObjectByPoolAndSync(
        wanted.model, wanted.bundle, m_AssetBundleTagKey,
        wanted.isPlayer ? eAssetAsyncLoadLayer::Normal : eAssetAsyncLoadLayer::Unit,
        {GameCoreManager::instance(),
         [self = Ref(this)](std::string_view tag, std::string_view, Object* made) {
             if (self && self->m_ParentUnit && self->IsObjectActive() && tag == self->m_AssetBundleTagKey)
                 self->LoadModel_CB(tag, made);
             else if (Bundles())
                 Bundles()->ReleaseObject(made);
         }},
        {this, [this] { ModelLoadComplete(false); }});
}

// A body that was a wolf's may be a player's now.
template <class T>
static T* ActAs(Object& body) {
    QVActor* before = body.Get<QVActor>();
    // The exact type is compared, so a derived actor is replaced too. It has to go at once, or
    // GetOrAdd could still find it.
    if (before && typeid(*before) != typeid(T)) before->DestroyNow();
    return body.GetOrAdd<T>();
}
static QVActor* ActorFor(UnitBase& unit, Object& body) {
    if (unit.GetMonsterData()) return ActAs<MonsterCharacter>(body);
    if (unit.GetUnitType() != eUnitType::Player) return ActAs<StageCharacter>(body);
    auto* hero = ActAs<HeroCharacter>(body);
    hero->SetParentUnit(&unit);
    return hero;
}

// The body comes from a pool and may carry traces of its last user, so dissolve, rim light, actor
// and update interval are all set anew. m_Model must be set before that, because UnitDissolveClear
// finds the body through it.
void UnitModelCtrl::LoadModel_CB(std::string_view, Object* model) {
    isLoading = false;
    m_Model = model;
    view = model->GetBelow<ModelView>();
    model->SetParent(Owner());
    model->SetLocal({{}, {}, {ModelScale, ModelScale, ModelScale}});
    model->SetLayer(Owner()->Layer(), true);
    // Stays hidden until ModelLoadComplete, so it isn't seen without its weapons.
    model->SetActive(false);
    m_ParentUnit->UnitDissolveClear();
    MaterialParameterModifier::ActiveRimLighting(model, false);  // who had it before may have gone as it was hit
    actor = ActorFor(*m_ParentUnit, *model);
    actor->AttachController({this, [this](std::string_view eventKey) { OnAnimationNotify(eventKey); }});
    model->GetOrAdd<ModelCameraViewCheck>();
    AniNameUpdate();
    if (View()) View()->SetInterval(0);
    // Must precede LoadWeapon: a unit without weapons runs straight through to its end, which
    // reads this flag.
    isArming = true;
    StopRoutine("UpdateAniLod");
    Every(0.5, "UpdateAniLod", [this] { UpdateAniLod(); });
    LoadWeapon(0);
}

// Reached after success and failure alike. Without a body only the report to the unit remains.
void UnitModelCtrl::ModelLoadComplete(bool success) {
    isLoading = false;
    if (m_Model) {
        UpdateShadows();
        const bool isPlayer = m_ParentUnit->GetUnitType() == eUnitType::Player;
        const bool isSeen = !NetData::isTurnMode() || m_ParentUnit->is_battlewait_visible();
        // Until the player's own loading is done, players are left to HideUntilStart instead of
        // being shown here.
        if (isPlayer && !InGameHelper::isMyLoaded)
            InGameHelper::HideUntilStart(*m_ParentUnit);
        else
            m_Model->SetActive(isSeen && !m_ParentUnit->IsRunning("UnitEnterWorld"));
        // In turn mode name, pet and aura must disappear along with the body.
        if (!isSeen) PvPModelShow(false);
    }
    if (m_ParentUnit) m_ParentUnit->Init_LoadingComplete(success);
}

// ---- weapons

std::string_view UnitModelCtrl::WeaponResource(size_t index) const {
    // An empty result ends the chain in LoadWeapon, whether the list is over or the entry is "0".
    if (const MonsterTable* monster = m_ParentUnit->GetMonsterData()) {
        const auto& models = monster->WeaponPrefabs;
        return index < models.size() && models[index] != "0" ? models[index] : std::string_view();
    }
    if (m_ParentUnit->GetUnitType() != eUnitType::Player) return {};
    const auto parts = Weapons::PartsOf(m_ParentUnit->GetActorBaseInfo()->WeaponItemTid);
    return index < parts.size() ? parts[index].resource : std::string_view();
}

void UnitModelCtrl::WeaponUpdate(bool isUpdatePlayAnim) {
    if (isLoading || !m_Model) return;  // the body brings its weapons along
    // Emptying weaponTag here also ends a chain still under way. The names are renewed before the
    // motion is played, since a player's clips follow the weapon.
    ReleaseWeapons();
    AniNameUpdate();
    if (isUpdatePlayAnim) UpdatePlayAnimation();
    LoadWeapon(0);
}

// One after the other; those that can't be had are left out.
void UnitModelCtrl::LoadWeapon(size_t index) {
    const std::string_view resource = WeaponResource(index);
    if (resource.empty()) {
        // The flag tells the first arming, which completes the loading of the body, from a later
        // change of weapon, which only needs its shadows set.
        std::exchange(isArming, false) ? ModelLoadComplete(true) : UpdateShadows();
        return;
    }
    // Both a weapon and a failure lead on to the next index. A reply with an outdated tag doesn't,
    // so two chains can't arm the same body.
    Bundles()->GetGameObjectByPoolAndSync(
        resource, "weapon", weaponTag, eAssetAsyncLoadLayer::Unit,
        {GameCoreManager::instance(),
         [self = Ref(this), index](std::string_view tag, std::string_view, Object* made) {
             if (self && self->m_Model && self->IsObjectActive() && tag == self->weaponTag) {
                 self->HoldWeapon(index, made);
                 self->LoadWeapon(index + 1);
             } else if (Bundles()) {
                 Bundles()->ReleaseObject(made);
             }
         }},
        {this, [this, index] { LoadWeapon(index + 1); }});
}

void UnitModelCtrl::HoldWeapon(size_t index, Object* weapon) {
    const UnitBase& unit = *m_ParentUnit;
    std::string_view socket;
    float scale = 1;
    if (const MonsterTable* monster = unit.GetMonsterData()) {
        if (index < monster->WeaponSocket.size()) socket = monster->WeaponSocket[index];
        // 0 in a monster's row leaves the scale at 1.
        if (monster->WeaponScale) scale = float(monster->WeaponScale) / 100;
    } else {
        const auto parts = Weapons::PartsOf(unit.GetActorBaseInfo()->WeaponItemTid);
        if (index < parts.size()) socket = parts[index].socket;
        if (const CharacterTable* type = GetCharacterByClassType(unit.GetClassType())) scale = type->WeaponScale / 100;
    }
    Object* hand = Sockets::Find(*m_Model, socket);
    // A weapon without a place on this model goes back to the pool and isn't listed.
    if (!hand) return Bundles()->ReleaseObject(weapon);
    Weapons::Put(*weapon, *hand, scale);
    // Monsters show their weapons at all times, others only in their battle stance.
    weapon->SetActive(unit.GetMonsterData() || unit.GetBattleType());
    m_WeaponModels.push_back(weapon);
}

void UnitModelCtrl::ReleaseWeapons() {
    // From here on, weapons still being loaded no longer match and are returned when they arrive.
    weaponTag.clear();
    for (const Ref<Object>& weapon : std::exchange(m_WeaponModels, {}))
        if (weapon && Bundles()) Bundles()->ReleaseObject(weapon.Get());
}

void UnitModelCtrl::SetActiveWeaponModels(bool on) {
    // Keeps the rule from HoldWeapon that a monster's weapons aren't put away.
    if (m_ParentUnit && m_ParentUnit->GetMonsterData()) return;
    for (const Ref<Object>& weapon : m_WeaponModels)
        if (weapon && weapon->IsSwitchedOn() != on) weapon->SetActive(on);
}

// ---- the whole

Object* UnitModelCtrl::GetSocketByName(std::string_view name) const {
    return m_Model ? Sockets::Find(*m_Model, name) : nullptr;
}

void UnitModelCtrl::UpdateShadows() {
    using enum eEnvShadowEnableType;
    // The main player follows a shadow setting of its own, apart from all other units.
    if (m_Model && m_ParentUnit)
        SetCastShadow(*m_Model,
                      InGameEnvironmentMgr::isShadowEnableValue(m_ParentUnit->isMainPlayer() ? MainPlayer : Units));
    // The pet is updated even while the unit has no body.
    if (PetBase* pet = m_ParentUnit ? m_ParentUnit->GetPet() : nullptr) pet->UpdateShadow();
}

void UnitModelCtrl::ModelShow(bool on) {
    if (m_Model) m_Model->SetActive(on);
}

void UnitModelCtrl::PvPModelShow(bool on) {
    // Outside turn mode this does nothing, in either direction; ModelShow is the plain switch.
    if (!m_Model || !NetData::isTurnMode()) return;
    m_Model->SetActive(on);
    m_ParentUnit->SetShowNaming(on);
    m_ParentUnit->SetViewPet(on);
    m_ParentUnit->EnableEffectAura(on);
    if (!on) GameInfoBase::DetachChatEmoticonLabel(m_ParentUnit->GetCuid());
}

// With false the body and its actor stay, but effects, weapons, the tag and the current motion are
// gone, so a body still on its way is refused.
void UnitModelCtrl::Clear(bool isReleaseModel) {
    for (int32_t number : std::exchange(AbilityEffectGsnList, {})) EffectManager::RemoveEffect(number);
    m_AssetBundleTagKey.clear();
    isLoading = false;
    m_CurrentAni = eUnitAni::None;
    ReleaseWeapons();
    // Needs the actor, so it comes before that is let go below.
    StopTimeline();
    if (!isReleaseModel) return;
    // Effects are removed and the actor is detached before the body returns to the pool, or its
    // next user would inherit them and this controller would still get notices.
    if (m_Model) EffectManager::RemoveEffectsOf(*m_Model);
    if (actor) actor->DetachController();
    actor = nullptr;
    if (m_Model && Bundles()) Bundles()->ReleaseObject(m_Model.Get());
    m_Model = nullptr;
    view = nullptr;
}

void UnitModelCtrl::OnEnable() {
    // A changed shadow setting thus reaches bodies that already stand there, as long as this is
    // enabled.
    EventListner::RegisterListner(events::OnENVShadowEnable, {this, [this](eEnvShadowEnableType) { UpdateShadows(); }});
}
void UnitModelCtrl::OnDisable() {
    EventListner::RemoveEvent(events::OnENVShadowEnable, this);
    StopRoutine("UpdatePlayAnimation");
    StopRoutine("UpdateAniLod");
}
