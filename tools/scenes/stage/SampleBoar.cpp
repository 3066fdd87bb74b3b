/*
 * A monster driven by one decision a frame: OnFrame looks for the nearest controller tagged Player
 * and passes to Hunt, or to Stroll if there is none. Both choose a sequence, and the next frame
 * goes by that sequence as its state. Bite is called by the model instead, when the attack clip
 * reaches a set moment. TakeDamage counts hits and breaks into this cycle with a stun or death,
 * through Fall.
 */
#include "platform/math/Random.h"
#include "platform/scene/HitShape.h"
#include "platform/time/Clock.h"
#include "platform/tween/Tween.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "world/actors/MonsterCharacter.h"
#include "world/actors/QVTarget.h"
#include "world/actors/controllers/StageCharacterController.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/actors/level/QVGameStage.h"
#include "world/effects/GameSettings.h"
#include "world/effects/MaterialParameterModifier.h"

using namespace platform;
using Type = StageCharacterSequenceType;

static constexpr std::string_view kPrey = "Player";
static constexpr int kStunningHit = 3, kDeadlyHit = 8;

// Strolls about its spot until somebody comes near. Then it runs there and strikes, until it is dead or he is away.
class SampleBoar final : public MonsterController {
    void WakeUp() override {
        Object* body = Object::Create("Mon_Boar", Owner());
        auto* bundles = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
        auto* view = body->Add<ModelView>(bundles->AssetBundleLoad<ModelAsset>("Mon_Boar", "monster"));
        body->Add<MonsterCharacter>();
        Owner()->Add<HitShape>(HitShape::Capsule{0.6f, 1.1f});
        constexpr float kBite = 0.5f;
        view->At("Attack_01", kBite, {this, [this] { Bite(); }});
        MonsterController::WakeUp();
    }
    void OnStart() override {
        MonsterController::OnStart();
        home = Owner()->Position();
    }
    void OnFrame() override {
        MonsterController::OnFrame();
        if (!allowAttack()) return;
        constexpr float kSight = 9, kPatience = 14;
        // A boar already running or striking keeps its prey up to 14, any other notices it only
        // within 9. Somebody at 11 is ignored by a strolling boar but doesn't shake off a hunting
        // one, so it doesn't waver at the border.
        const float sight = IsAt(Type::Type_MoveAttack) || IsAt(Type::Type_Attack) ? kPatience : kSight;
        const auto near =
            QVTarget::TraceRange<QVController>(Owner()->Position(), sight, {.tag = kPrey, .sortByDistance = true});
        near.empty() ? Stroll() : Hunt(*near.front()->Owner());
    }

    void Hunt(Object& prey) {
        constexpr float kReach = 1.7f, kEvaded = 2.3f, kSpeed = 3.8f;
        const Vector3 at = Owner()->Position(), there = prey.Position();
        const auto& mesh = NavMesh::Main();
        // Clip is asked how far the straight way goes; if it ends within 0.5 of the prey, the
        // agent isn't needed. Without a mesh the way counts as free.
        const bool isFree = !mesh || Distance(mesh->Clip(at, there), there) < 0.5f;
        Agent().SetEnabled(!isFree);  // it leads around what stands between
        // The blow starts within 1.7 and goes on until the prey is 2.3 away: at 2.0 a running boar
        // runs on and a striking one keeps striking.
        if (isFree && Distance(at, there) < (IsAt(Type::Type_Attack) ? kEvaded : kReach)) {
            ClearMovements();
            SetFaceAngle(there - at);
            sequences.SetNext(Type::Type_Attack, {}, true);
        } else {
            MoveToward(&prey, kSpeed);
            sequences.SetNext(Type::Type_MoveAttack, {}, true);
        }
    }

    void Stroll() {
        if (IsAt(Type::Type_Move) && IsMoving()) return;
        if (!IsAt(Type::Type_Idle)) {
            ClearMovements();
            sequences.SetNext(Type::Type_Idle, {}, true);
            restsUntil = Clock::Time() + Random::Range(1.f, 3.f);
        }
        if (Clock::Time() < restsUntil || !NavMesh::Main()) return;
        // The goal lies 4 from home, not from where it stands, so one stroll after another doesn't
        // carry it off.
        const Vector3 away = Quaternion::Euler({0, Random::Range(0.f, 360.f), 0}) * Vector3{0, 0, 4};
        Agent().SetEnabled(false);
        MoveTo(NavMesh::Main()->Clip(Owner()->Position(), home + away), 1.2f);
        sequences.SetNext(Type::Type_Move, false, true);
    }

    void Bite() {
        // A stun or death can come between the start of the clip and this moment; then the bite
        // hurts nobody.
        if (!IsAt(Type::Type_Attack)) return;
        const Vector3 breast = Owner()->Position() + Vector3{0, 0.6f, 0};
        for (QVController* met : QVTarget::TraceHeavyLine<QVController>(
                 breast, 0.4f, Owner()->Rotation() * Vector3::Forward(), 1.8f, {.tag = kPrey}))
            met->TakeDamage(Damage(QVDamageType::Type_None));
    }

    void TakeDamage(const QVDamage& damage, std::span<const std::any> parameters) override {
        MonsterController::TakeDamage(damage, parameters);
        if (IsAt(Type::Type_Death)) return;
        if (const GameSettings* look = QVGameAgent::variantAsset())
            Tween::Number(this, look->HitStrength, 0, double(look->HitFresnelDuration),
                          [this, color = look->HitFresnelColor](float power) {
                              MaterialParameterModifier::ApplyRimIntensity(Owner(), color, power);
                          });
        // Hits 3 and 6 stun and hit 8 kills; the others end at the next line.
        if (++hits == kDeadlyHit) return Fall(Type::Type_Death);
        if (hits % kStunningHit) return;
        Fall(Type::Type_Stun);
        // A new stun drops the wait of the one before, which would otherwise end it too soon.
        StopRoutine("stun");
        After(2, "stun", [this] {
            // It may have died during these two seconds, and must not rise again.
            if (IsAt(Type::Type_Stun)) sequences.SetNext(Type::Type_Idle, {}, true);
        });
    }
    void Fall(int sequence) {
        ClearMovements();
        Agent().SetEnabled(false);
        sequences.SetNext(sequence, {}, true);
    }

    Vector3 home;
    double restsUntil = 0;
    int hits = 0;
};

static const bool known = ControllerClasses::RegisterClasses<SampleBoar>(&AddController<SampleBoar>);
