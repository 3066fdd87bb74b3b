/*
 * Turns a component's sounds into voices and keeps just their ids, one for the clip and a list for
 * the one-shots. Starting needs a live component. Volume changes pass through Apply, which reaches
 * all of these voices; a fade is a named routine that calls it frame by frame.
 */
#include "platform/sound/AudioSource.h"

#include <algorithm>

#include "platform/math/Vector.h"
#include "platform/sound/Voices.h"
#include "platform/time/Clock.h"

namespace platform {

void AudioSource::SetClip(AssetRef<SoundAsset> to) {
    Voices::Stop(voice);
    clip = std::move(to);
}

void AudioSource::Play() {
    Voices::Stop(voice);
    voice = IsLive() ? Voices::Start(clip, volume, loop) : 0;
}

void AudioSource::PlayOneShot(AssetRef<SoundAsset> sound, float ofVolume) {
    if (!IsLive()) return;
    // Ended shots are cleared out here, or the list would grow with each call.
    std::erase_if(oneShots, [](const OneShot& shot) { return !Voices::IsPlaying(shot.voice); });
    if (uint32_t started = Voices::Start(std::move(sound), volume * ofVolume, false))
        oneShots.push_back({started, ofVolume});
}

void AudioSource::Stop() {
    Voices::Stop(voice);
    for (const OneShot& shot : oneShots) Voices::Stop(shot.voice);
    oneShots.clear();
}

bool AudioSource::IsPlaying() const {
    return Voices::IsPlaying(voice) ||
           std::ranges::any_of(oneShots, [](const OneShot& shot) { return Voices::IsPlaying(shot.voice); });
}

void AudioSource::Apply(float to) {
    volume = to;
    Voices::SetVolume(voice, volume);
    // Each shot keeps its own share: at volume 0.5, one of 0.5 sounds at 0.25.
    for (const OneShot& shot : oneShots) Voices::SetVolume(shot.voice, volume * shot.ofVolume);
}

void AudioSource::SetVolume(float to) {
    // A fade left running would overwrite the new volume at its next step.
    StopRoutine("fade");
    Apply(to);
}

void AudioSource::SetLoop(bool to) {
    loop = to;
    Voices::SetLoop(voice, to);
}

void AudioSource::FadeTo(float to, double seconds) {
    StopRoutine("fade");
    Run(Fade(to, seconds), "fade");
}

Routine AudioSource::Fade(float to, double seconds) {
    float from = volume;
    for (double start = Clock::Time(), passed = 0; (passed = Clock::Time() - start) < seconds;) {
        Apply(Lerp(from, to, float(passed / seconds)));
        co_await NextFrame();
    }
    // The loop ends short of the target; with 0 seconds it is skipped and this sets the volume at
    // once.
    Apply(to);
}

}  // namespace platform
