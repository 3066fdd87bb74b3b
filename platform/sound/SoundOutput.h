#pragma once
#include <vector>

namespace platform {

// Where all sounds go. Until it is opened, and where there is no device, they run silently by the clock.
class SoundOutput {
public:
    static bool Open();  // this machine's speakers
    static void Close();

    // Into memory instead: each call answers the next frames, left and right in turn.
    static bool OpenLoopback();
    static constexpr int kLoopbackRate = 44100;
    static std::vector<float> Render(int frames);
};

}  // namespace platform
