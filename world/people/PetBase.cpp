/*
 * Loads a pet's body, lets it float after its owner and gives it back. ShowPet notes owner, row
 * and load tag; the load's callback passes the body to Arrive only while that tag is still
 * current, and otherwise releases it. Arrive places the body and sets the side and owner position
 * that MoveUpdate works from in later frames. Clear undoes all this and also runs from the
 * destructor.
 */
#include "world/people/PetBase.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/settings/InGameEnvironmentMgr.h"
#include "gamedata/lookups/MapData.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "platform/models/ModelView.h"
#include "platform/time/Clock.h"
#include "platform/tween/Tween.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "world/effects/EffectManager.h"
#include "world/effects/MaterialParameterModifier.h"
#include "world/map/MapLoadScene.h"
#include "world/units/UnitBase.h"

using namespace platform;

static constexpr Vector3 kLift{0, 0.9f, 0};  // it floats

static GameCoreGroupAssetBundle* Bundles() {
    const auto* manager = GameCoreManager::instance();  // none while the program ends
    return manager ? manager->GetGameCoreGroupAssetBundle() : nullptr;
}

// The table has hundredths: 150 means 1.5 units. Without a row it is 1.
float PetBase::Radius() const { return row ? float(row->SummonRadius) / 100 : 1; }

void PetBase::ShowPet(UnitBase& to, uint32_t petTid, uint32_t starGrade) {
    const auto* wanted = GameCoreGroupLowData::GetPetStarGradeByPetTidNStarGrade(petTid, starGrade);
    // The same row is left alone while its body is here or its tag is set. Another star grade is
    // another row and loads anew.
    if (!wanted || !Bundles() || (wanted == row && (model || !tag.empty()))) return;
    owner = &to;
    row = wanted;
    Bundles()->GetGameObjectByPoolAndSync(
        row->PetResource, GameCoreGroupLowData::GetModelAssetbundleName(row->PetResource), tag,
        eAssetAsyncLoadLayer::Unit,
        {GameCoreManager::instance(),
         [self = Ref(this)](std::string_view loaded, std::string_view, Object* body) {
             // Fails if the pet is gone, was cleared, or has asked for another body since; the
             // late body then goes back.
             if (self && self->owner && self->owner->IsObjectActive() && loaded == self->tag)
                 self->Arrive(*body);
             else if (Bundles())
                 Bundles()->ReleaseObject(body);
         }},
        {});
}

void PetBase::Arrive(Object& body) {
    // The old body stays until the new one is here, so a change of pet leaves no gap.
    if (model) Bundles()->ReleaseObject(model.Get());
    model = &body;
    const float scale = row->Scale / 100;
    const Vector3 at = owner->Position(), behind = owner->Owner()->Rotation() * Vector3{0, 0, -1};
    // A sibling of its owner, not a child, so it doesn't turn rigidly with the owner; MoveUpdate
    // has to move it.
    body.SetParent(owner->Owner()->Parent());
    body.SetLayer(owner->Owner()->Layer(), true);
    body.SetWorld({at + kLift + behind * Radius(), Quaternion::LookRotation(behind * -1), {scale, scale, scale}});
    // EnablePet may have been called while the body was still loading.
    body.SetActive(isShown);
    ownerWasAt = at;
    side = behind;
    if (auto* view = body.GetBelow<ModelView>()) view->Play("Idle");
    // A body from the pool may still carry a dissolve from its last use.
    MaterialParameterModifier::ActiveDissolve(&body, {}, false);
    UpdateShadow();
    EffectManager::RemoveEffect(aura);
    aura = EffectManager::Spawn_Normal({.name = row->PetStarGradeEffect, .seconds = 1e9}, &body);
    EffectManager::Spawn_Normal({.name = "Fx_Com_SummonPet", .seconds = 5}, &body);
}

void PetBase::Clear() {
    // An empty tag makes the callback of a load under way release its body.
    tag.clear();
    row = nullptr;
    owner = nullptr;
    // The tween's callback holds a bare this, so it must end before the pet does.
    Tween::StopAll(this);
    EffectManager::RemoveEffect(std::exchange(aura, EffectManager::kNone));
    if (model && Bundles()) Bundles()->ReleaseObject(model.Get());
    model = nullptr;
}

void PetBase::EnablePet(bool on) {
    isShown = on;
    if (model) model->SetActive(on);
}

void PetBase::UpdateShadow() {
    using enum eEnvShadowEnableType;
    if (model && owner)
        SetCastShadow(*model, InGameEnvironmentMgr::isShadowEnableValue(owner->isMainPlayer() ? MainPlayer : Units));
}

void PetBase::MoveUpdate(bool ownerMoved) {
    constexpr float kNear = 0.5f, kTooFar = 10, kSafeDistance = 5, kSlowest = 1, kFastest = 3.5f, kSafeAngle = 120;
    // Once its owner has moved, the pet goes on following after the owner stops, until it comes
    // within kNear.
    if (!model || !owner || !(isFollowing |= ownerMoved)) return;
    const float seconds = float(Clock::Delta());
    // The lift is taken off for measuring and added again when the position is set.
    const Vector3 at = owner->Position(), ground = model->Position() - kLift;
    const float away = Distance(at, ground);
    if (away <= kNear) isFollowing = false;

    const Vector3 ahead = owner->Owner()->Rotation() * Vector3{0, 0, 1};
    const Vector3 toPet = Vector3{ground.x - at.x, 0, ground.z - at.z}.Normalized();
    // Above 0.1 units a second the owner counts as walking and the pet belongs behind. For a
    // standing owner the side changes only if it is unset or the pet is within 60 degrees of
    // straight ahead.
    if (Distance(at, ownerWasAt) > 0.1f * seconds) {
        side = ahead * -1;
    } else if (side.SquareLength() < 1e-10f ||
               Dot(ahead, toPet) >= std::cos(kSafeAngle / 2 * std::numbers::pi_v<float> / 180)) {
        // Out of its owner's sight, on the nearer side.
        const Vector3 left = Quaternion::Euler({0, -kSafeAngle / 2, 0}) * ahead,
                      right = Quaternion::Euler({0, kSafeAngle / 2, 0}) * ahead;
        // The larger dot product is the smaller angle: a pet 30 degrees to the right has 0.87 with
        // right and 0 with left, so it goes right.
        side = Dot(left, toPet) > Dot(right, toPet) ? left : right;
    }
    const Vector3 goal = at + side * Radius();
    // 0.7 per unit of distance within the limits: 1 unit away gives 1, 3 give 2.1, and from 5 on
    // it stays 3.5.
    const float rate = std::clamp(away * kFastest / kSafeDistance, kSlowest, kFastest);
    // Beyond kTooFar it jumps to the goal. The clamp keeps a long frame from carrying it past.
    const Vector3 place = away > kTooFar ? goal : Lerp(ground, goal, Clamp01(seconds * rate));
    model->SetPosition(place + kLift);
    const Vector3 look{at.x - place.x, 0, at.z - place.z};
    // Right at its owner's spot there is no direction to look in, so the old rotation stays.
    if (look.SquareLength() > 1e-6f) model->SetRotation(Quaternion::LookRotation(look));
    ownerWasAt = at;
}

void PetBase::SetUnitDissolve(Color color, float begin, float end, float seconds, float delay) {
    if (!model) return;
    Tween::StopAll(this);
    MaterialParameterModifier::ActiveDissolve(model.Get(), color, true);
    // Applied at once, so the begin strength already shows during the delay; with seconds at 0 or
    // less it simply stays.
    MaterialParameterModifier::ApplyDissolveStrength(model.Get(), begin);
    if (seconds > 0)
        Tween::Number(this, begin, end, double(seconds),
                      [this](float strength) {
                          if (model) MaterialParameterModifier::ApplyDissolveStrength(model.Get(), strength);
                      })
            .With(Ease::Linear)
            .After(double(delay));
}
