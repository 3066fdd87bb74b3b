#pragma once
#include <cstdint>
#include <string>

// What the program takes and draws, by kind.
enum class ProfilerType : uint8_t {
    Memory_TotalUsed,
    Memory_TotalReserved,
    Memory_SystemUsed,
    Render_Batch,
    Render_Vertex,
    Render_DrawCall,
};

namespace Profiler {

int64_t Sample(ProfilerType kind);  // now, in bytes or of the last frame
// "사용/할당 : 120 Mb / 160 Mb"
std::string GetUsedAndReservedMemoryText(ProfilerType used, ProfilerType reserved);
std::string GetNormalMemoryRecordText(ProfilerType kind);

}  // namespace Profiler
