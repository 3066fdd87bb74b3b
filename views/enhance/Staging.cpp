#include "views/enhance/Staging.h"

#include <algorithm>

#include "platform/ui/Button.h"
#include "platform/ui/Motion.h"
#include "startup/sound/SoundMgr.h"

void Shine(ui::Node& thing, double seconds) {
    thing.SetScale(0.8f);
    ui::ScaleTo(&thing, {1, 1}, seconds).With(platform::Ease::OutElastic);
}

void Shake(ui::Node& thing, double seconds) {
    thing.SetRotation(12);
    ui::RotateTo(&thing, 0, seconds).With(platform::Ease::OutElastic);
}

platform::Routine Play(std::span<const Staging> stagings, Outcome outcome, ui::Node& thing) {
    const auto staging = std::ranges::find(stagings, outcome, &Staging::outcome);
    if (staging == stagings.end()) co_return;
    // Whoever closes the window meanwhile hears no more of it.
    struct Heard {
        uint32_t sound;
        ~Heard() {
            if (sound && SoundMgr::Existing()) SoundMgr::Existing()->OnStopBySoundTid(sound);
        }
    } heard{staging->sound};
    ui::PlaySound(staging->sound);
    staging->movement(thing, staging->seconds);
    co_await platform::Seconds(staging->seconds);
    heard.sound = 0;
}

Outcome OutcomeOf(uint32_t before, uint32_t after) {
    if (after <= before) return after < before ? Outcome::Lowered : Outcome::Failure;
    return after - before == 1 ? Outcome::Success : after - before == 2 ? Outcome::Great : Outcome::Brilliant;
}
