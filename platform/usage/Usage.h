#pragma once
#include "platform/base/Listeners.h"
#include "platform/base/Port.h"

namespace platform {

// What the program takes of the machine, in bytes. RenderCounts (platform/render/Renderer.h) tells what it draws.
struct Usage {
    int64_t used = 0;      // by what it holds now
    int64_t reserved = 0;  // with what it has freed and may use again
    int64_t resident = 0;  // with everything else, as the system counts it
    static Usage Now();
};

struct SystemMemory {
    int64_t available = 0, total = 0;
};
inline Port<SystemMemory()> ReadSystemMemory{"ReadSystemMemory"};

// Tells when the system runs low on memory: once, and again only after there was plenty.
//
//     LowMemory::Listen({this, [this] { isLow = true; }});
namespace LowMemory {
void Listen(Bound<void()> listener);
}

}  // namespace platform
