#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/timeline/TimelinePlayer.h"

namespace platform {
class ModelView;
}

// What happens beside a movement: the timeline of "Attack_01", or of each "Attack".
platform::AssetRef<platform::Timeline> TimelineNamed(std::string_view clip);
// That of "Sword_1hand_Attack_01", else of "1hand_Attack_01", else of "Attack_01".
platform::AssetRef<platform::Timeline> TimelineOf(std::string_view clip);

// A movement of a model in the lobby or in a window, with its timeline and a voice. The voice sets in where the
// timeline keeps a place for it, else at once. All of it ends with this.
//
//     group Success
//     0.60 1.80 voice
class VoicedClip {
public:
    VoicedClip() = default;
    VoicedClip(const VoicedClip&) = delete;
    ~VoicedClip() { Stop(); }

    struct How {
        float fade = 0.3f;
        std::string group;  // of the timeline: only this one, and what is in none
    };
    // How many seconds it takes; 0 when the model has no such movement: then nothing is heard either.
    float Play(platform::ModelView& model, std::string_view clip, uint32_t voice, How how);
    float Play(platform::ModelView& model, std::string_view clip, uint32_t voice) {
        return Play(model, clip, voice, {});
    }
    void Stop();

private:
    platform::Ref<platform::TimelinePlayer> director;
    uint32_t voice = 0;
};
