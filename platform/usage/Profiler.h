#pragma once
#include <cstdint>
#include <string>

namespace platform {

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
std::string GetMemoryText();  // both for the whole program, with headings

}  // namespace Profiler

// The frame rate over sixty frames: "- FPS 정보   : (59.97 FPS)". Until it is known the text says so.
class FrameRate {
public:
    void Count();  // each frame
    const std::string& Text() const { return FPSStr; }

private:
    double stackTime = 0;
    int FrameCnt = 0;
    std::string FPSStr = "FPS 정보 : 체크중..";
};

}  // namespace platform
