/*
 * Reads one memory or drawing figure at a time from the platform and words the memory ones in
 * whole megabytes.
 */
#include "tools/diagnostics/Profiler.h"

#include "platform/render/Renderer.h"
#include "platform/text/Format.h"
#include "platform/usage/Usage.h"

constexpr int64_t kMB = 1 << 20;

int64_t Profiler::Sample(ProfilerType kind) {
    const platform::Renderer* renderer = platform::Renderer::Main();
    // Without a main renderer the drawing kinds fall back on default counts.
    const platform::RenderCounts drawn = renderer ? renderer->Counts() : platform::RenderCounts();
    switch (kind) {
        case ProfilerType::Memory_TotalUsed:
            return platform::Usage::Now().used;
        case ProfilerType::Memory_TotalReserved:
            return platform::Usage::Now().reserved;
        case ProfilerType::Memory_SystemUsed:
            return platform::Usage::Now().resident;
        case ProfilerType::Render_Batch:
            return drawn.calls;
        case ProfilerType::Render_Vertex:
            // Three for each triangle, so a vertex that triangles share counts again: 1,000
            // triangles give 3,000.
            return int64_t(drawn.triangles) * 3;
        case ProfilerType::Render_DrawCall:
            return drawn.things;
    }
    return 0;
}

std::string Profiler::GetUsedAndReservedMemoryText(ProfilerType used, ProfilerType reserved) {
    // Both kinds must be ones measured in bytes. The division drops the rest: 1,600,000 bytes show
    // as 1 Mb.
    return platform::Format("사용/할당 : {0:N0} Mb / {1:N0} Mb", Sample(used) / kMB, Sample(reserved) / kMB);
}

std::string Profiler::GetNormalMemoryRecordText(ProfilerType kind) {
    return platform::Format("사용중 : {0:N0} Mb", Sample(kind) / kMB);
}
