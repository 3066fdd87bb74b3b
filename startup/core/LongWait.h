#pragma once
#include <memory>

#include "platform/base/Bound.h"
#include "platform/scene/Routine.h"

// Lives as long as the game waits for somebody outside. After ten seconds without news the player reads that it still
// tries, and is offered a way out: to leave the game, unless another one is named.
class LongWait {
public:
    LongWait();
    LongWait(const char* wayOutKey, platform::Bound<void()> leave);
    ~LongWait();
    LongWait(const LongWait&) = delete;

    void Heard();  // something came

private:
    platform::Routine Watch();

    const char* wayOutKey;
    std::shared_ptr<platform::Bound<void()>> leave;  // ends this wait, and outlives it by that
    double heardAt;
    bool isOffered = false;
    platform::RoutineHandle watch;
};
