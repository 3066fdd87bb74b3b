/*
 * Turns keys or a stick into steps, blows and clips. OnFrame takes a strike first, then leaves the
 * figure standing while isActing holds and its clip still plays, and otherwise walks it. Act sets
 * isActing for both the blow and the reaction to a wound, so neither cuts the other off.
 */
#include "tools/scenes/stage/SampleHero.h"

#include "platform/models/Figure.h"
#include "platform/scene/HitShape.h"
#include "platform/time/Clock.h"
#include "platform/window/Input.h"
#include "world/actors/HeroCharacter.h"
#include "world/actors/QVTarget.h"
#include "world/actors/controllers/StageCharacterController.h"
#include "world/actors/level/QVGameStage.h"
#include "world/camera/InGameCameraMgr.h"

using namespace platform;

static const bool known = ControllerClasses::RegisterClasses<SampleHero>(&AddController<SampleHero>);

void SampleHero::WakeUp() {
    Object* body = Object::Create("Body", Owner());
    body->Add<ModelView>(MakeFigure({.body = FigureStyle::Body::Plate, .held = FigureStyle::Held::SwordAndShield}));
    body->Add<HeroCharacter>();
    Owner()->Add<HitShape>(HitShape::Capsule{0.4f, 1.8f});
    // SampleBoar looks for this tag, both to notice its prey and to bite it.
    Owner()->SetTag("Player");
    QVPlayerController::WakeUp();
}

ModelView& SampleHero::View() const { return *Actor()->Owner()->Get<ModelView>(); }

// Opposite keys cancel out, and two keys for the same side count once.
static float Axis(Key less, Key orLess, Key more, Key orMore) {
    return float(Input::IsDown(more) || Input::IsDown(orMore)) - float(Input::IsDown(less) || Input::IsDown(orLess));
}

void SampleHero::OnFrame() {
    QVPlayerController::OnFrame();
    if (Input::WentDown(Key::Space)) Strike();
    if (isActing && !View().IsOver()) return;
    isActing = false;
    const Vector2 keys{Axis(Key::A, Key::LeftArrow, Key::D, Key::RightArrow),
                       Axis(Key::S, Key::DownArrow, Key::W, Key::UpArrow)};
    // Two keys give a length of 1.41, which is brought to 1 so that slanting steps aren't faster.
    // The stick counts only while the keys give nothing, and half a push walks at half speed.
    Walk(keys.Length() > 0 ? keys / keys.Length() : stick);
}

void SampleHero::Walk(Vector2 push) {
    constexpr float kRest = 0.1f, kSpeed = 5;
    const bool walks = push.Length() > kRest;
    const char* clip = walks ? "Run" : "Idle";
    if (!View().IsPlaying(clip)) View().Play(clip);
    if (!walks) return;
    const float yaw = InGameCameraMgr::GetCurrentCamera()->Owner()->Rotation().EulerAngles().y;
    const Vector3 way = Quaternion::Euler({0, yaw, 0}) * Vector3{push.x, 0, push.y};
    SetFaceAngle(way);
    const Vector3 next = Owner()->Position() + way * (kSpeed * float(Clock::Delta()));
    const auto& mesh = NavMesh::Main();
    // If Step refuses, the figure stays where it is, though it has turned.
    if (mesh && mesh->Step(Owner()->Position(), next, 1, ground)) Owner()->SetPosition(ground.point);
}

void SampleHero::Act(std::string_view clip) { isActing = View().Play(clip, {.loops = false, .fade = 0.1f}); }

void SampleHero::Strike() {
    if (isActing) return;
    Act("Attack_01");
    constexpr double kUntilItMeets = 0.3;
    // Place and direction are read when the blow meets, not when the key goes down.
    After(kUntilItMeets, "strike", [this] {
        constexpr float kBreadth = 0.5f, kReach = 1.8f;
        const Vector3 breast = Owner()->Position() + Vector3{0, 0.8f, 0};
        for (QVController* met : QVTarget::TraceHeavyLine<QVController>(
                 breast, kBreadth, Owner()->Rotation() * Vector3::Forward(), kReach, {.exceptObject = Owner()}))
            met->TakeDamage(Damage(QVDamageType::Type_None));
    });
}

// The base class isn't called, so a wound is only counted; one taken during an act shows no clip.
void SampleHero::TakeDamage(const QVDamage&, std::span<const std::any>) {
    ++wounds;
    if (!isActing) Act("Damage_Down");
}
