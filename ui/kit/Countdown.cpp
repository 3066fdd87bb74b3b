/*
 * Words a remaining time and follows it on the server's clock. Run() reports at once, then a
 * looping tween calls Step() until the end is reached; Step() then reports an empty text and the
 * tween is stopped.
 */
#include "ui/kit/Countdown.h"

#include <cmath>

#include "client/time/ServerTime.h"
#include "platform/text/Format.h"

using platform::Format;

namespace ui {

// Rounds up, so 2.31 gives 2.4s. The tiny subtraction keeps a floating point error from lifting
// 3.0 to 3.1.
static std::string Tenths(double seconds) { return Format("{0:#,0.#}s", std::ceil(seconds * 10 - 1e-6) / 10); }

std::string RestText(platform::TimeSpan rest) {
    if (rest.Days() >= 1) return Format("{0}d", rest.Days());
    if (rest.Hours() >= 1) return Format("{0}h", rest.Hours());
    // Cuts off what is begun: 90 seconds give 1m, while exactly 60 still give 60s.
    if (rest.TotalMinutes() > 1) return Format("{0}m", int(rest.TotalMinutes()));
    return rest.TotalSeconds() > 10 ? Format("{0}s", int(rest.TotalSeconds())) : Tenths(rest.TotalSeconds());
}

std::string RestTextRoundedUp(platform::TimeSpan rest) {
    if (rest.TotalMinutes() > 1) return Format("{0}m", int(std::ceil(rest.TotalMinutes())));
    const double seconds = rest.TotalSeconds();
    return seconds > 10 ? Format("{0}s", int(std::ceil(seconds))) : Tenths(seconds);
}

void Countdown::Run(platform::DateTime from, platform::DateTime to) {
    running.Stop();
    start = from;
    end = to;
    if (!Step()) return;
    running = Tween::Start(on.Life(), 1, [this](float) {
        if (!Step()) running.Stop();
    });
    running.Loop();
}

void Countdown::Stop() {
    running.Stop();
    show(0, {});
}

bool Countdown::Step() {
    const platform::TimeSpan rest = end - ServerTime::Now(), whole = end - start;
    if (rest.ticks <= 0) {
        show(0, {});
        return false;
    }
    // With 30 of 120 seconds left the share is 0.25. The cap at 1 matters while the clock is still
    // before start.
    show(whole.ticks > 0 ? std::min(1.f, float(rest.TotalSeconds() / whole.TotalSeconds())) : 1, wording(rest));
    return true;
}

}  // namespace ui
