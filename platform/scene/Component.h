#pragma once
#include <string_view>
#include <utility>

#include "platform/base/Ref.h"
#include "platform/scene/Routine.h"

namespace platform {

class Object;

// What gives a scene object its behaviour. Derive, override what you need, add it with object->Add<T>().
// An error that leaves one of these calls is logged and ends only that call.
class Component : public Entity {
public:
    Component() = default;
    // For deep copies: the settings are taken over, the life begins anew.
    Component(const Component& other) : Entity(), enabled(other.enabled) {}

    Object* Owner() const { return object; }
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool to);
    // Enabled, on an object that is active with all its parents.
    bool IsLive() const { return live; }
    bool IsObjectActive() const;

    void Destroy();     // at the end of this frame
    void DestroyNow();  // every reference reads as none when this returns

    // Routines end when the object is switched off or destroyed; switching off only the component leaves them running.
    RoutineHandle Run(Routine routine, std::string_view name = {}) {
        return Routines::Start(std::move(routine), this, name);
    }
    void StopRoutine(std::string_view name) { Routines::Stop(this, name); }
    void StopRoutines() { Routines::StopAll(this, false); }  // but not the calls below
    bool IsRunning(std::string_view name) const { return Routines::IsRunning(this, name); }

    // Calls that survive switching the object off, but not its destruction. StopRoutine(key) cancels one.
    void After(double seconds, std::string_view key, Callback<void()> call);
    void Every(double interval, std::string_view key, Callback<void()> call) {
        Every(interval, interval, key, std::move(call));
    }
    void Every(double first, double interval, std::string_view key, Callback<void()> call);

    virtual void WakeUp() {}  // once, inside creation
    virtual void OnEnable() {}
    virtual void OnStart() {}  // once, before the first of the three below
    virtual void OnFixed();    // every 0.02 s of game time
    virtual void OnFrame();
    virtual void OnLate();  // after all frame updates
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool paused) {}
    virtual void OnFocus(bool focused) {}
    virtual void OnQuit() {}
    // After a deep copy: references into the template's subtree become references into the copy's.
    virtual void OnCloned(const class CloneMap& map) {}

private:
    friend class Object;
    friend class World;
    friend class Routines;
    friend struct RoutineHosts;

    Object* object = nullptr;
    Component* (*copy)(const Component&) = nullptr;
    uint32_t firstRoutine = ~0u;
    uint32_t places[3] = {~0u, ~0u, ~0u};  // in the world's lists of fixed, frame and late updates
    bool enabled = true, awake = false, live = false, started = false, startPending = false, ending = false;
};

}  // namespace platform
