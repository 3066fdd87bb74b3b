// What a unit's body goes through: it melts away, or its outline lights up.
#include "platform/time/Clock.h"
#include "world/effects/MaterialParameterModifier.h"
#include "world/models/UnitModelCtrl.h"
#include "world/units/UnitBase.h"

using namespace platform;

// From the first value to the last; the first shows at once.
template <class Apply>
static Routine Change(float begin, float end, float seconds, float delay, Apply apply) {
    // Only the change waits: callers apply the first value themselves before they start this.
    if (delay > 0) co_await Seconds(delay);
    // With seconds at 0 the loop is skipped, so nothing is divided by it.
    for (double elapsed = 0; elapsed < seconds; elapsed += Clock::Delta()) {
        apply(Lerp(begin, end, float(elapsed) / seconds));
        co_await NextFrame();
    }
    // Frames rarely meet the end exactly: for 1 second in steps of 0.4 the loop stops after 0.8,
    // and this sets the last value.
    apply(end);
}

void UnitBase::PlayAnimation(eUnitAni movement, float fade, bool compulsion) {
    if (model) model->PlayAnimation(movement, fade, compulsion);
}
Object* UnitBase::GetUnitModel() const { return model ? model->GetModel() : nullptr; }
Object* UnitBase::GetSocketByName(std::string_view name) const {
    return model ? model->GetSocketByName(name) : nullptr;
}

void UnitBase::SetUnitDissolve(bool isForceUpdate, Color color, float begin, float end, float seconds, float delay) {
    // An earlier change is stopped even if the unit turns out to have no body or to be out of
    // view.
    StopRoutine("UpdateDissolve");
    Object* body = GetUnitModel();
    if (!body || !(isInView || isForceUpdate)) return;
    MaterialParameterModifier::ActiveDissolve(body, color, true);
    MaterialParameterModifier::ApplyDissolveStrength(body, begin);
    if (seconds <= 0) return;
    // The body is looked up at every step, since it may be released or replaced meanwhile.
    Run(Change(begin, end, seconds, delay,
               [this](float strength) {
                   if (Object* melting = GetUnitModel())
                       MaterialParameterModifier::ApplyDissolveStrength(melting, strength);
               }),
        "UpdateDissolve");
}

// Zero seconds stop a running change and leave the strength at 0, in view or not.
void UnitBase::UnitDissolveClear() { SetUnitDissolve(true, {}, 0, 0, 0, 0); }

void UnitBase::SetRimLighting(Color color, float startPower, float endPower, float seconds, float delay) {
    StopRoutine("UpdateRimLighting");
    Object* body = GetUnitModel();
    if (!body || !isInView) return;
    MaterialParameterModifier::ActiveRimLighting(body, true);
    MaterialParameterModifier::ApplyRimIntensity(body, color, startPower);
    // Without a duration the light stays on at startPower.
    if (seconds <= 0) return;
    // Everything is passed as a parameter because a coroutine keeps copies of those; captures
    // would vanish with the lambda when this function returns.
    auto light = [](UnitBase* unit, Color color, float from, float to, float seconds, float delay) -> Routine {
        co_await Change(from, to, seconds, delay, [unit, color](float power) {
            if (Object* lit = unit->GetUnitModel()) MaterialParameterModifier::ApplyRimIntensity(lit, color, power);
        });
        if (Object* lit = unit->GetUnitModel()) MaterialParameterModifier::ActiveRimLighting(lit, false);
    };
    Run(light(this, color, startPower, endPower, seconds, delay), "UpdateRimLighting");
}
