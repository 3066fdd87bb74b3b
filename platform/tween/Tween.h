#pragma once
#include "platform/base/Callback.h"
#include "platform/base/Ref.h"
#include "platform/math/Color.h"
#include "platform/math/Vector.h"
#include "platform/tween/Ease.h"

namespace platform {

class Object;

// A value on its way, in game time. It ends with its owner. What is started can be changed until the next frame:
//
//     Tween::Number(this, 0, 1, 0.5, [this](float share) { gauge.Set(share); }).With(Ease::OutBack).After(0.2);
//
// This is the handle of one; copies name the same, and it is harmless when the tween has ended.
class Tween {
public:
    Tween() = default;

    static Tween Number(Entity* owner, float from, float to, double seconds, Callback<void(float)> set);
    // From wherever `get` finds it when it starts.
    template <class T, class Get, class Set>
    static Tween To(Entity* owner, T to, double seconds, Get get, Set set) {
        return Start(owner, seconds, [to, get, set, from = T(), begun = false](float share) mutable {
            if (!begun) from = get();
            begun = true;
            set(Between(from, to, share));
        });
    }
    // The step hears of the eased share, first with that of the start.
    static Tween Start(Entity* owner, double seconds, Callback<void(float share)> step);

    Tween& With(Ease ease);
    Tween& With(Curve curve);
    Tween& After(double seconds);
    Tween& Loop(int times = -1);           // each time from the start; below 0 endlessly
    Tween& PingPong(int times = -1);       // there and back count as two
    Tween& Then(Callback<void()> action);  // when it has come to its end, not when it was stopped

    bool IsRunning() const;
    void Stop();    // stays where it is
    void Finish();  // goes to its end at once
    static void StopAll(const Entity* owner);

    static float Between(float a, float b, float share) { return a + (b - a) * share; }
    static Vector2 Between(Vector2 a, Vector2 b, float share) { return a + (b - a) * share; }
    static Vector3 Between(Vector3 a, Vector3 b, float share) { return a + (b - a) * share; }
    static Quaternion Between(const Quaternion& a, const Quaternion& b, float share) { return Slerp(a, b, share); }
    static Color Between(Color a, Color b, float share) { return Lerp(a, b, share); }

private:
    friend class Sequence;
    friend class Tweens;
    Tween(uint32_t place, uint32_t serial) : place(place), serial(serial) {}
    uint32_t place = ~0u, serial = 0;
};

// Tweens one after another and side by side. It is a tween itself: it can wait, loop and be stopped.
//
//     Sequence(this).Add(ScaleTo(icon, 1.2f, 0.1)).Add(ScaleTo(icon, 1, 0.2)).Join(FadeTo(icon, 0, 0.2));
class Sequence : public Tween {
public:
    explicit Sequence(Entity* owner);
    Sequence& Add(Tween next);     // when all so far have ended
    Sequence& Join(Tween beside);  // together with the last one that was added
    Sequence& Pause(double seconds);
    Sequence& Call(Callback<void()> action);
};

// Scene objects: where they stand below their parent.
Tween MoveTo(Object* object, Vector3 position, double seconds);
Tween RotateTo(Object* object, const Quaternion& rotation, double seconds);
Tween ScaleTo(Object* object, Vector3 scale, double seconds);

}  // namespace platform
