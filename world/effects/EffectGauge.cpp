/*
 * Grows the parts named "gauge" in an effect from nothing to full size, and stops once the part is
 * disabled.
 */
#include "world/effects/EffectGauge.h"

#include "platform/text/Text.h"
#include "platform/time/Clock.h"

using namespace platform;

void EffectGauge::FillBelow(Object& effect, double elapsed, double total) {
    if (LowerCase(effect.Name()) == "gauge" && total > 0) {
        auto* gauge = effect.GetOrAdd<EffectGauge>();
        // Set back by what has passed: 1 of 4 seconds starts it at a quarter.
        gauge->began = Clock::Time() - elapsed;
        gauge->total = total;
        gauge->OnFrame();
    }
    for (Object* child : effect.Children()) FillBelow(*child, elapsed, total);
}

void EffectGauge::OnFrame() {
    if (total <= 0) return;
    const float share = Clamp01(float((Clock::Time() - began) / total));
    Owner()->SetScale({share, 1, share});
}
