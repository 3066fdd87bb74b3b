/*
 * Computes how far a change has come at a part of its time. Eased finds the kind and direction
 * from the number of the Ease and derives the other directions from In. Curve::At goes through
 * keys instead, and without keys gives back the time.
 */
#include "platform/tween/Ease.h"

#include <algorithm>
#include <cmath>

namespace platform {

static constexpr float kPi = 3.14159265f;

// Each kind as it starts slowly; the other two directions are made from it.
static float In(int kind, float t) {
    switch (kind) {
        case 0:
            return 1 - std::cos(t * kPi / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            // Without the case for 0 it would start at 2^-10, about 0.001.
            return t <= 0 ? 0 : std::exp2(10 * (t - 1));
        case 6:
            return 1 - std::sqrt(std::max(0.f, 1 - t * t));
        case 7:
            return t <= 0 || t >= 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1 - 0.075f) * 2 * kPi / 0.3f);
        case 8:
            return t * t * (2.70158f * t - 1.70158f);
        default: {
            // The bounce is counted from its end. At t = 0, back is 1, the last arc applies, and
            // 0.015625 + 0.984375 makes 1, so the result is 0.
            float back = 1 - t, base = 7.5625f;
            if (back < 1 / 2.75f) return 1 - base * back * back;
            float middle = back < 2 / 2.75f ? 1.5f : back < 2.5f / 2.75f ? 2.25f : 2.625f;
            float rest = back < 2 / 2.75f ? 0.75f : back < 2.5f / 2.75f ? 0.9375f : 0.984375f;
            back -= middle / 2.75f;
            return 1 - (base * back * back + rest);
        }
    }
}

float Eased(Ease ease, float t) {
    t = std::clamp(t, 0.f, 1.f);
    if (ease == Ease::Unset) ease = Ease::OutQuad;
    if (ease == Ease::Linear) return t;
    // Needs the enum in threes: InOutQuint is 16, less 2 for InSine is 14, so kind 4 and direction
    // 2.
    int which = int(ease) - int(Ease::InSine), kind = which / 3;
    if (which % 3 == 0) return In(kind, t);
    if (which % 3 == 1) return 1 - In(kind, 1 - t);
    return t < 0.5f ? In(kind, t * 2) / 2 : 1 - In(kind, 2 - t * 2) / 2;
}

float Curve::At(float time) const {
    if (keys.empty()) return time;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    size_t next = 1;
    while (keys[next].time < time) ++next;
    const Key &a = keys[next - 1], &b = keys[next];
    // The key before lies strictly earlier than time and the next one does not, so span is above
    // 0.
    float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    // A cubic Hermite curve. The tangents are per unit of time, hence times span.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * a.out * span + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * b.in * span;
}

}  // namespace platform
