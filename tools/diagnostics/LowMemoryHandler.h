#pragma once
#include "core/Immortal.h"

// Unloads what nothing uses when the machine runs low on memory, and while the player is elsewhere.
class LowMemoryHandler : public Immortal<LowMemoryHandler> {
public:
    void Init() override;
    void OnFocus(bool focused) override;
    static void ReleaseUnusedMemory();
};
