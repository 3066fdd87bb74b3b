#pragma once
#include <cstdint>
#include <string_view>

namespace platform {
class ModelView;
}

// A movement of a model and the voice that goes with it, which falls silent when this ends.
class VoicedClip {
public:
    VoicedClip() = default;
    VoicedClip(const VoicedClip&) = delete;
    ~VoicedClip() { Stop(); }

    // How many seconds it takes; 0 when the model has no such movement: then nothing is heard either.
    float Play(platform::ModelView& model, std::string_view clip, uint32_t voice, float fade = 0.3f);
    void Stop();

private:
    uint32_t voice = 0;
};
