/*
 * Walks through a timeline's clips each frame, lets those act whose moment has come and ends those
 * whose time is over. Each clip has a track at the same index, which holds what must be called to
 * end it. Clips and their ends may call Play or Stop themselves, so state is taken out of the
 * members before any end runs.
 */
#include "platform/timeline/TimelinePlayer.h"

#include <algorithm>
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
    tracks.resize(timeline ? timeline->clips.size() : 0);
}

void TimelinePlayer::Stop() {
    const AssetRef<Timeline> over = std::exchange(timeline, nullptr);  // whose clips end now
    for (const Track& track : std::exchange(tracks, {}))
        for (const auto& end : track.ends) end();
}

void TimelinePlayer::End(size_t clip) {
    for (const auto& end : std::exchange(tracks[clip].ends, {})) end();
}

bool TimelinePlayer::IsMuted(const TimelineClip& clip) const {
    return !how.groups.empty() && !clip.group.empty() && std::ranges::count(how.groups, clip.group) == 0;
}

void TimelinePlayer::OnFrame() {
    if (!timeline) return;
    const AssetRef<Timeline> playing = timeline;  // a clip may stop it
    // The first frame adds no time, so that clips at 0 are met at 0.
    if (std::exchange(hasBegun, true)) seconds += float(Clock::Delta()) * how.speed;
    for (size_t i = 0; i < playing->clips.size() && timeline == playing; ++i) {
        const TimelineClip& clip = *playing->clips[i];
        const bool isOver = seconds > clip.to;
        // A short one is never missed, however long a frame takes.
        if (!IsMuted(clip) && seconds >= clip.from && (!tracks[i].hasActed || (clip.always && !isOver))) {
            tracks[i].hasActed = true;
            auto end = clip.Act(*Owner());
            if (!end) continue;
            // The clip has stopped the playing and its track is gone, so what it just started is
            // ended here.
            if (timeline != playing) return end();
            tracks[i].ends.push_back(std::move(end));
        } else if (isOver) {
            End(i);
        }
    }
    if (timeline != playing || seconds <= playing->seconds) return;
    if (!how.loops) return Stop();
    for (size_t i = 0; i < tracks.size(); ++i) End(i);
    // What ran over is kept: 0.3 in a timeline of 0.25 goes on at 0.05.
    seconds = std::fmod(seconds, std::max(playing->seconds, 0.01f));
    tracks.assign(tracks.size(), {});
}

}  // namespace platform
