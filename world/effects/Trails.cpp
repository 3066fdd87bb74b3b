// What a blade leaves in the air.
#include <deque>

#include "platform/assets/ObjectTemplate.h"
#include "platform/render/Views.h"
#include "platform/time/Clock.h"
#include "world/effects/QVObjectDestroyer.h"

using namespace platform;

namespace {

// Spark i stands for the moment i / 24 of the trail's time ago.
constexpr int kSparks = 24;

// Spreads its sparks over the way its object took in the last moments. Their places are
// interpolated between frames, so their spacing in time doesn't depend on the frame rate.
class Trail final : public Component {
public:
    Trail(Color color, float size, float seconds) : color(color), size(size), seconds(seconds) {}
    // Takes over the settings only. With the sparks copied too, two trails would move the same
    // ones.
    Trail(const Trail& other) : Component(other), color(other.color), size(other.size), seconds(other.seconds) {}

private:
    // Without the old places cleared, a trail shown again elsewhere would reach across from where
    // it was last seen. The sparks are made once and kept.
    void OnEnable() override {
        past.clear();
        if (sparks.empty())
            for (int i = 0; i < kSparks; ++i)
                sparks.push_back(Object::Create("spark", Owner())->Add<GlowView>(color, size));
        for (const auto& spark : sparks)
            if (spark) spark->color.a = 0;
    }
    void OnLate() override {
        const double now = Clock::Time();
        past.push_front({now, Owner()->Position()});
        while (past.size() > 2 && past.back().time < now - 2 * seconds) past.pop_back();
        // Each spark is older than the one before, so this only moves forward and one pass through
        // the past is enough.
        size_t older = 1;  // of the two moments between which a spark belongs
        Vector3 before = past[0].place;
        for (int i = 0; i < kSparks; ++i) {
            GlowView* spark = sparks[size_t(i)].Get();
            if (!spark) continue;
            const float age = float(i) / kSparks;
            const double time = now - double(age * seconds);
            while (older < past.size() && past[older].time > time) ++older;
            // Stays so for a spark older than anything recorded, as just after the start.
            spark->color.a = 0;
            if (older == past.size()) continue;
            const Moment &from = past[older], &to = past[older - 1];
            const Vector3 place = Lerp(from.place, to.place, float((time - from.time) / (to.time - from.time)));
            // The faster, the brighter; what is held still leaves nothing.
            const float gap = Distance(place, std::exchange(before, place));
            // With a size of 0.16 and a gap of 0.08 the second factor is 0.75; at half the age
            // that leaves 0.375.
            spark->color = color.Faded((1 - age) * Clamp01(gap / size * 1.5f));
            spark->Owner()->SetPosition(place);
        }
    }

    struct Moment {
        double time;
        Vector3 place;
    };
    Color color;
    float size, seconds;
    std::vector<Ref<GlowView>> sparks;
    std::deque<Moment> past;  // the newest first
};

void Add(Object* root, Color color, float size, float seconds) {
    root->Add<Trail>(color, size, seconds);
    // As a loop, it starts no timer of its own.
    root->Add<QVObjectDestroyer>(seconds, true);
}
ObjectTemplate::Maker makers[] = {
    {"Fx_Trail", [](Object* root) { Add(root, Color::Hex(0xD8E4FF), 0.16f, 0.14f); }},
    {"Fx_WideTrail", [](Object* root) { Add(root, Color::Hex(0xFFDCA8), 0.24f, 0.18f); }}};

}  // namespace
