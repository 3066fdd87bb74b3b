/*
 * Turns memory and render counters into numbers and display texts, and measures the frame rate.
 * The text functions go through Sample, which asks for memory figures anew on each call or reads
 * the main renderer's counts. FrameRate keeps its own state and relies on one Count per frame.
 */
#include "platform/usage/Profiler.h"

#include "platform/display/DrawWish.h"
#include "platform/render/Renderer.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "platform/usage/Usage.h"

namespace platform {

// Sizes are divided by this as integers, so the texts round down: 1.9 MB shows as 1.
constexpr int64_t kMB = 1 << 20;

int64_t Profiler::Sample(ProfilerType kind) {
    const Renderer* renderer = Renderer::Main();
    const RenderCounts drawn = renderer ? renderer->Counts() : RenderCounts();
    switch (kind) {
        case ProfilerType::Memory_TotalUsed:
            return Usage::Now().used;
        case ProfilerType::Memory_TotalReserved:
            return Usage::Now().reserved;
        case ProfilerType::Memory_SystemUsed:
            return Usage::Now().resident;
        case ProfilerType::Render_Batch:
            return drawn.calls;
        case ProfilerType::Render_Vertex:
            return int64_t(drawn.triangles) * 3;
        case ProfilerType::Render_DrawCall:
            return drawn.things;
    }
    return 0;
}

std::string Profiler::GetUsedAndReservedMemoryText(ProfilerType used, ProfilerType reserved) {
    return Format("사용/할당 : {0:N0} Mb / {1:N0} Mb", Sample(used) / kMB, Sample(reserved) / kMB);
}

std::string Profiler::GetNormalMemoryRecordText(ProfilerType kind) {
    return Format("사용중 : {0:N0} Mb", Sample(kind) / kMB);
}

std::string Profiler::GetMemoryText() {
    using enum ProfilerType;
    return "[동적 메모리(추적 가능한)]\n" + GetUsedAndReservedMemoryText(Memory_TotalUsed, Memory_TotalReserved) +
           "\n\n[전체 할당된 메모리(추적 가능한)]\n" + GetNormalMemoryRecordText(Memory_SystemUsed) + "\n\n";
}

void FrameRate::Count() {
    constexpr int kFrames = 60;
    if (++FrameCnt < kFrames) return;
    FrameCnt = 0;
    const double now = Clock::RealSeconds();
    // The first sixty frames only set the start, so the first figure comes at the 120th call. From
    // then on, 60 frames in one second with an interval of 2 read 30.00.
    if (stackTime > 0 && now > stackTime)
        FPSStr = Format("- FPS 정보   : ({0:N2} FPS)", kFrames / (now - stackTime) / DrawWish::Now().interval);
    stackTime = now;
}

}  // namespace platform
