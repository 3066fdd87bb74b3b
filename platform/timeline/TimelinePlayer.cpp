#include "platform/timeline/TimelinePlayer.h"

#include <cmath>

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

namespace platform {

void TimelinePlayer::Play(AssetRef<Timeline> to, How as) {
    Stop();
    timeline = std::move(to);
    how = std::move(as);
    seconds = 0;
    hasBegun = false;
    hasActed.assign(timeline ? timeline->clips.size() : 0, false);
}

void TimelinePlayer::Stop() {
    const AssetRef<Timeline> over = std::exchange(timeline, nullptr);  // whose clips end now
    for (const auto& end : std::exchange(ends, {}))
        if (end) end();
}

void TimelinePlayer::OnFrame() {
    if (!timeline) return;
    const AssetRef<Timeline> playing = timeline;  // a clip may stop it
    if (std::exchange(hasBegun, true)) seconds += float(Clock::Delta()) * how.speed;
    for (size_t i = 0; i < playing->clips.size() && timeline == playing; ++i) {
        const TimelineClip& clip = *playing->clips[i];
        const bool isMuted = !how.group.empty() && !clip.group.empty() && clip.group != how.group;
        // A short one is never missed, however long a frame takes.
        if (isMuted || seconds < clip.from || (hasActed[i] && (!clip.always || seconds > clip.to))) continue;
        hasActed[i] = true;
        if (auto end = clip.Act(*Owner())) ends.push_back(std::move(end));
    }
    if (timeline != playing || seconds <= playing->seconds) return;
    if (!how.loops) return Stop();
    seconds = std::fmod(seconds, std::max(playing->seconds, 0.01f));
    hasActed.assign(hasActed.size(), false);
}

}  // namespace platform
