/*
 * Runs timed shows of one creature on the object that owns the component: one waits for a hand
 * held on it, the other only for time. StartEvent hands a routine to Begin, which clears away the
 * show before it; the routine then puts up model and glow, and takes both away at its end. Show
 * counts on that clearing, as it doesn't drop an earlier model itself.
 */
#include "features/shop/summon/SingleReveal.h"

#include "features/shop/summon/SummonStage.h"
#include "platform/scene/HitShape.h"
#include "platform/scene/Scene.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"
#include "world/effects/EffectManager.h"

using namespace platform;

void SingleReveal::Begin(Routine show) {
    // Stopped before Clear, so that the old show can't go on with a dropped model. If it had not
    // come to its done yet, that is not called.
    StopRoutine("Show");
    Clear();
    Run(std::move(show), "Show");
}

void SingleReveal::Show(const SummonedCreature& creature) {
    model = SummonLooks::MakeModel(creature);
    if (model) SummonLooks::Show(*model, creature, Owner());
}

void SingleReveal::Glow(const char* effect, double seconds) {
    EndGlow();
    glow = EffectManager::Spawn_Normal({.name = effect, .seconds = seconds}, Owner());
}
void SingleReveal::EndGlow() {
    if (glow) EffectManager::RemoveEffect(std::exchange(glow, 0));
}
void SingleReveal::Clear() {
    EndGlow();
    if (model) SummonLooks::Drop(*model);
    model = nullptr;
}

// ---- touched

void GachaEventGradeOpen::WakeUp() {
    Owner()->Add<HitShape>(HitShape::Box{{0, 1, 0}, {1.6f, 2, 1.6f}});
    Owner()->SetLayer(SummonStage::kTouched, false);
}

void GachaEventGradeOpen::StartEvent(const SummonedCreature& creature, Callback<void()> done) {
    Begin(Open(creature, std::move(done)));
}

bool GachaEventGradeOpen::IsTouched() const {
    constexpr float kReach = 50;
    const SummonStage* stage = Scenes::FindComponent<SummonStage>();
    if (!stage) return false;
    const auto hits =
        HitShape::Along(stage->Eye().FromScreen(Input::MousePosition()), kReach, 1u << SummonStage::kTouched);
    // Another shape on this layer that is hit first takes the touch away from the creature.
    return !hits.empty() && hits.front().object == Owner();
}

Routine GachaEventGradeOpen::Open(SummonedCreature creature, Callback<void()> done) {
    constexpr double kHold = 3, kUntilEnded = 999;
    Show(creature);
    co_await Seconds(0.9);
    Glow("Fx_Gacha_One_Open_High", kHold);
    for (double held = 0; held <= kHold; co_await NextFrame()) {
        const bool isDown = ui::Screen::Main() && ui::Screen::Main()->IsPointerDown();
        // Only the first frame has to touch the creature; after that the pointer may slide off,
        // but letting go throws away all of held.
        if (isDown && (held > 0 || IsTouched())) {
            if (held == 0) Glow("Fx_Gacha_Open_Drag_High", kUntilEnded);
            held += Clock::Delta();
        } else if (held > 0) {
            held = 0;
            EndGlow();
        }
    }
    EndGlow();
    // Comes while the model still stands, 0.8 seconds before Clear; Present calls its done after
    // Clear.
    done();
    co_await Seconds(0.8);
    Clear();
}

// ---- presented

void GachaEventGradeEnd::StartEvent(const SummonedCreature& creature, Callback<void()> done) {
    Begin(Present(creature, std::move(done)));
}

Routine GachaEventGradeEnd::Present(SummonedCreature creature, Callback<void()> done) {
    constexpr double kAlone = 6, kWithLight = 5;
    Show(creature);
    co_await Seconds(kAlone);
    Glow("Fx_Gacha_Open_Drag_High_Card01", kWithLight);
    co_await Seconds(kWithLight);
    Clear();
    done();
}
