#pragma once
#include "platform/scene/Component.h"
#include "platform/timeline/Timeline.h"

namespace platform {

// Plays timelines on a model, one at a time. All that one has started ends with it: when it is over, when another
// begins, and when the model is switched off.
class TimelinePlayer final : public Component {
public:
    TimelinePlayer() = default;
    TimelinePlayer(const TimelinePlayer& other) : Component(other) {}  // a copy plays nothing yet

    struct How {
        bool loops = false;
        float speed = 1;
        std::string group;  // only this one, and what is in none; empty for all
    };
    void Play(AssetRef<Timeline> to, How how);
    void Play(AssetRef<Timeline> to) { Play(std::move(to), {}); }
    void Stop();
    void SetLoops(bool to) { how.loops = to; }
    const Timeline* Playing() const { return timeline.get(); }

private:
    void OnFrame() override;
    void OnDisable() override { Stop(); }

    AssetRef<Timeline> timeline;
    How how;
    float seconds = 0;
    bool hasBegun = false;
    std::vector<bool> hasActed;
    std::vector<TimelineClip::End> ends;
};

}  // namespace platform
