/*
 * Raises, swells and shakes a stone while the pointer is down, and returns once it is ready to
 * break. Each frame adds to both clocks, held and built, or, after a hand lets go, first brings
 * the stone back to rest. What becomes of the stone afterwards is left to the caller.
 */
#include "features/shop/summon/HoldToOpen.h"

#include <algorithm>

#include "features/shop/summon/SummonStage.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"
#include "startup/sound/SoundMgr.h"

using namespace platform;

namespace {

constexpr uint32_t kWaits = 50832, kBuilds = 50833, kCalms = 50834;
constexpr double kHold = 2.5, kBuildUp = 3;  // seconds

void Play(uint32_t sound) { SoundMgr::instance()->PlayAudio(sound); }
void Stop(uint32_t sound) { SoundMgr::instance()->OnStopBySoundTid(sound); }

bool IsHeld() { return ui::Screen::Main() && ui::Screen::Main()->IsPointerDown(); }

// It rises and swells, from 0 to 1.
void Swell(Object& stone, double built) {
    // The size goes by the square, slowly at first: at 1.5 of the 3 seconds it is 1.11 times as
    // large.
    const float share = float(built / kBuildUp), size = 1 + 0.45f * share * share;
    stone.SetLocal({{0, 0.5f * share, 0}, {}, {size, size, size}});
}

}  // namespace

Routine HoldToOpen(SummonStage& stage, Object& stone) {
    double built = 0, held = 0;
    Play(kWaits);
    while (held <= kHold || built < 0.95 * kBuildUp) {
        // Past 2.5 seconds the hand may go: held then keeps rising by itself until built reaches
        // 2.85.
        if (IsHeld() || held > kHold) {
            if (held == 0) {
                Stop(kWaits);
                Play(kBuilds);
            }
            held += Clock::Delta();
            built = std::min(kBuildUp, built + Clock::Delta());
            stage.Shake(0.005f + 0.012f * float(held));
        } else if (held > 0) {
            held = 0;
            stage.Shake(0);
            Stop(kBuilds);
            Play(kCalms);
            // Sinks twice as fast as it rose, and no press counts until built is 0 again.
            for (; built > 0; co_await NextFrame()) Swell(stone, built = std::max(0., built - 2 * Clock::Delta()));
            Stop(kCalms);
            Play(kWaits);
        }
        Swell(stone, built);
        co_await NextFrame();
    }
    stage.Shake(0);
    Stop(kBuilds);
}
