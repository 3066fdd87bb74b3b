#include "platform/scene/Component.h"

#include <algorithm>

#include "platform/scene/World.h"
#include "platform/time/Clock.h"

namespace platform {

// A component that doesn't override an update leaves its list at the first call.
void Component::OnFixed() { World::Get().Leave(this, World::Fixed); }
void Component::OnFrame() { World::Get().Leave(this, World::Frame); }
void Component::OnLate() { World::Get().Leave(this, World::Late); }

void Component::SetEnabled(bool to) {
    enabled = to;
    if (object) World::RefreshLive(this);
}

bool Component::IsObjectActive() const { return object && object->IsActive(); }

void Component::Destroy() { World::Get().markedComponents.push_back(this); }

void Component::DestroyNow() {
    if (ending) return;
    ending = true;
    World::RefreshLive(this);
    if (awake) World::Guard(this, "its end", [this] { OnDestroy(); });
    Routines::StopAll(this);
    std::erase(object->components, this);
    Forget();
    World::Get().Bury(this);
}

static Routine CallLater(double seconds, Callback<void()> call) {
    co_await Seconds(seconds);
    call();
}

// Keeps to the plan instead of adding up what each frame came late, but doesn't make up for calls that were missed.
static Routine CallEvery(double first, double interval, std::string key, Callback<void()> call) {
    for (double due = Clock::Time() + first;; due = std::max(due + interval, Clock::Time())) {
        co_await Seconds(due - Clock::Time());
        World::Guard(Routines::CurrentHost(), key.c_str(), [&] { call(); });
    }
}

void Component::After(double seconds, std::string_view key, Callback<void()> call) {
    Routines::Start(CallLater(seconds, std::move(call)), this, key, true);
}

void Component::Every(double first, double interval, std::string_view key, Callback<void()> call) {
    Routines::Start(CallEvery(first, interval, std::string(key), std::move(call)), this, key, true);
}

}  // namespace platform
