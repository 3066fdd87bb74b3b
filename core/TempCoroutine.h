#pragma once
#include "core/Immortal.h"

// Runs calls for code that has no scene object of its own. It goes with its scene, and its calls with it.
class TempCoroutine : public SceneSingleton<TempCoroutine, Survivors::None> {
public:
    static void FrameDelay(double delay, platform::Callback<void()> call);
    static void NextFrame(platform::Callback<void()> call);  // two frames later
};
