#pragma once
#include <cstdint>

namespace platform {

// One frame, in this order. What isn't a component joins a phase with a FrameHook.
enum class Phase : uint8_t {
    Input,
    Network,  // what other threads posted, then every received message
    Fixed,    // as often as game time asks, 0.02 s each
    Start,    // of new components
    Frame,
    Routines,  // due routines and timers
    Animation,
    Late,  // camera, queued change events
    Layout,
    Draw,
    EndOfFrame,  // its routines, then what was to be destroyed
};

struct FrameHook {
    FrameHook(Phase phase, const char* name, void (*run)());
    Phase phase;
    const char* name;
    void (*run)();
    FrameHook* next;
};

class FrameLoop {
public:
    static void Run();  // one frame
    static void Pause(bool paused);
    static void Focus(bool focused);

    // Tells every component, then destroys everything; managers are not made again after this.
    static void Quit();
    static uint32_t Lives();  // how often the world began anew; tests begin many
    // The program's loop ends after this frame.
    static void AskToQuit();
    static bool IsAskedToQuit();

    // Back to an empty world, for tests.
    static void Reset();
};

}  // namespace platform
