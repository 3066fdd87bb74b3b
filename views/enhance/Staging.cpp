/*
 * Shows how an attempt came out, by a movement and a sound. OutcomeOf turns the levels before and
 * after into an outcome, and Play looks up the staging for it, starts both and waits until the
 * movement's time is over. Shine, Shake and Radiate move a node and return at once, leaving the
 * rest to tweens.
 */
#include "views/enhance/Staging.h"

#include <algorithm>

#include "platform/draw/Canvas.h"
#include "platform/ui/Button.h"
#include "platform/ui/Motion.h"
#include "startup/sound/SoundMgr.h"
#include "ui/theme/Colours.h"

void Shine(ui::Node& thing, double seconds) {
    // The jump to the smaller size comes first, so that the spring back to 1 has a way to go.
    thing.SetScale(0.8f);
    ui::ScaleTo(&thing, {1, 1}, seconds).With(platform::Ease::OutElastic);
}

void Shake(ui::Node& thing, double seconds) {
    thing.SetRotation(12);
    ui::RotateTo(&thing, 0, seconds).With(platform::Ease::OutElastic);
}

namespace {

class Rings : public ui::Node {
public:
    Rings(Node* parent, const char* name) : Node(parent, name) {}
    void Spread(int to) {
        count = to;
        constexpr double kSeconds = 1.2;
        // A spread that still runs is stopped, or two tweens would write the same share.
        spreading.Stop();
        spreading = ui::Tween::Number(Life(), 0, 1, kSeconds, [this](float share) {
            passed = share;
            Repaint();
        });
    }
    void Paint(platform::Canvas& canvas) const override {
        constexpr float kReach = 44, kApart = 0.2f;
        for (int ring = 0; ring < count; ++ring) {
            // Each ring starts 0.2 after the one before. With 3 rings the factor is 1.4: the first
            // is done at a share of about 0.71, the third starts at about 0.29 and ends exactly at
            // 1.
            const float way = passed * (1 + kApart * float(count - 1)) - kApart * float(ring);
            if (way <= 0 || way >= 1) continue;
            const ui::Rect rect = ui::Rect{0, 0, LaidSize().x, LaidSize().y}.Inset(-kReach * way);
            canvas.Outline(rect, {platform::Corner::Round, 8 + kReach * way}, 3, ui::colour::kGlow.Faded(1 - way));
        }
    }

private:
    int count = 0;
    float passed = 0;
    ui::Tween spreading;
};

}  // namespace

// The rings are a child that is made once and used again. The cast relies on no other kind of
// child having this name.
void Radiate(ui::Node& thing, int rings) {
    constexpr const char* kName = "rings";
    ui::Node* around = thing.Find(kName);
    static_cast<Rings*>(around ? around : thing.Add<Rings>(kName))->Spread(rings);
}

platform::Routine Play(std::span<const Staging> stagings, Outcome outcome, ui::Node& thing) {
    // An outcome without a staging ends the routine at once, without sound or wait.
    const auto staging = std::ranges::find(stagings, outcome, &Staging::outcome);
    if (staging == stagings.end()) co_return;
    // Whoever closes the window meanwhile hears no more of it.
    struct Heard {
        uint32_t sound;
        // This also runs when the routine is destroyed during the wait, which is how the sound is
        // cut off.
        ~Heard() {
            if (sound && SoundMgr::Existing()) SoundMgr::Existing()->OnStopBySoundTid(sound);
        }
    } heard{staging->sound};
    ui::PlaySound(staging->sound);
    staging->movement(thing, staging->seconds);
    co_await platform::Seconds(staging->seconds);
    // After the full time the sound is left alone, so one that is longer than the movement plays
    // to its end.
    heard.sound = 0;
}

Outcome OutcomeOf(uint32_t before, uint32_t after) {
    // Checked first because the levels are unsigned and a fall would wrap round in the
    // subtraction. From 5, a 4 is Lowered, 5 Failure, 6 Success, 7 Great, and 8 or more Brilliant.
    if (after <= before) return after < before ? Outcome::Lowered : Outcome::Failure;
    return after - before == 1 ? Outcome::Success : after - before == 2 ? Outcome::Great : Outcome::Brilliant;
}
