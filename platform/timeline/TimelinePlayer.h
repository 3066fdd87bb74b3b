#pragma once
#include "platform/scene/Component.h"
#include "platform/timeline/Timeline.h"

namespace platform {

// Plays timelines on a model, one at a time. What a clip has started ends with the clip, and all of it with the
// playing: when another begins, and when the model is switched off.
class TimelinePlayer final : public Component {
public:
    TimelinePlayer() = default;
    TimelinePlayer(const TimelinePlayer& other) : Component(other) {}  // a copy plays nothing yet

    struct How {
        bool loops = false;
        float speed = 1;
        std::vector<std::string> groups;  // only these, and what is in none; empty for all
    };
    void Play(AssetRef<Timeline> to, How how);
    void Play(AssetRef<Timeline> to) { Play(std::move(to), {}); }
    void Stop();
    const Timeline* Playing() const { return timeline.get(); }
    How how;  // may change while it plays

private:
    void OnFrame() override;
    void OnDisable() override { Stop(); }
    void End(size_t clip);
    bool IsMuted(const TimelineClip& clip) const;

    struct Track {  // of each clip
        bool hasActed = false;
        std::vector<TimelineClip::End> ends;
    };
    AssetRef<Timeline> timeline;
    float seconds = 0;
    bool hasBegun = false;
    std::vector<Track> tracks;
};

}  // namespace platform
