/*
 * Takes a frame through its phases: components are called through World's lists, everything else
 * through hooks that chain themselves up when constructed. Routines are resumed at three points in
 * between, and what was marked for destruction goes last. The wish to quit is a small state, 0 for
 * none, 1 for asked and 2 for final; Run itself doesn't look at it.
 */
#include "platform/scene/FrameLoop.h"

#include <csignal>

#include "platform/base/Log.h"
#include "platform/base/MainThread.h"
#include "platform/scene/Quitting.h"
#include "platform/scene/World.h"
#include "platform/time/Clock.h"

namespace platform {

static FrameHook* hooks = nullptr;
static uint64_t fixedSteps = 0;
static volatile std::sig_atomic_t askedToQuit = 0;  // 2: and nobody holds it up
static uint32_t lives = 0;

FrameHook::FrameHook(Phase phase, const char* name, void (*run)()) : phase(phase), name(name), run(run), next(nullptr) {
    // Joins at the end, so hooks of the same phase run in the order of their construction. The
    // list keeps the pointer and never drops it, so a hook has to outlive the loop.
    FrameHook** end = &hooks;
    while (*end) end = &(*end)->next;
    *end = this;
}

static void RunHooks(Phase phase) {
    for (FrameHook* hook = hooks; hook; hook = hook->next) {
        if (hook->phase != phase) continue;
        try {
            hook->run();
        } catch (const std::exception& error) {
            Log::Error(hook->name, "{}", error.what());
        }
    }
}

void FrameLoop::Run() {
    World& world = World::Get();
    Clock::NextFrame();

    RunHooks(Phase::Input);
    MainThread::RunPosted();
    RunHooks(Phase::Network);

    // Multiplies the count instead of adding up steps, so rounding errors don't pile up. With
    // steps of 0.02 s and 4 done, a time of 0.1 lets the fifth run; the 1e-9 forgives a product
    // that lands a hair above.
    while (double(fixedSteps + 1) * Clock::kFixedStep <= Clock::Time() + 1e-9) {
        ++fixedSteps;
        world.RunList(World::Fixed, [](Component* component) { component->OnFixed(); });
        RunHooks(Phase::Fixed);
        Routines::RunFixed();
    }

    world.RunStarts();
    RunHooks(Phase::Start);
    world.RunList(World::Frame, [](Component* component) { component->OnFrame(); });
    RunHooks(Phase::Frame);
    Routines::RunFrame();
    RunHooks(Phase::Routines);
    RunHooks(Phase::Animation);
    world.RunList(World::Late, [](Component* component) { component->OnLate(); });
    RunHooks(Phase::Late);
    RunHooks(Phase::Layout);
    RunHooks(Phase::Draw);
    Routines::RunEndOfFrame();
    RunHooks(Phase::EndOfFrame);
    world.DestroyMarked();
    world.EmptyGraveyard();
}

template <class Call>
static void TellAll(const char* what, Call call) {
    auto present = Scenes::FindComponents<Component>();
    // Holds references, since one component's answer may destroy another that is still to be told.
    for (const Ref<Component>& component : std::vector<Ref<Component>>(present.begin(), present.end()))
        if (component) World::Guard(component.Get(), what, [&] { call(component.Get()); });
}

void FrameLoop::Pause(bool paused) {
    TellAll("pausing", [&](Component* component) { component->OnPause(paused); });
}
void FrameLoop::Focus(bool focused) {
    TellAll("changing focus", [&](Component* component) { component->OnFocus(focused); });
}

void FrameLoop::Quit() {
    TellAll("quitting", [](Component* component) { component->OnQuit(); });
    Routines::Clear();
    World::Get().Clear();
}

void FrameLoop::AskToQuit() {
    // Leaves a 2 as it is, so a later polite request can't make a final one revocable.
    if (!askedToQuit) askedToQuit = 1;
}
bool HoldUpQuitting() {
    if (askedToQuit != 1) return false;
    askedToQuit = 0;
    return true;
}
void QuitAtOnce() { askedToQuit = 2; }
uint32_t FrameLoop::Lives() { return lives; }
bool FrameLoop::IsAskedToQuit() { return askedToQuit; }

void FrameLoop::Reset() {
    Routines::Clear();
    World::Get().Clear();
    askedToQuit = 0;
    ++lives;
}

}  // namespace platform
