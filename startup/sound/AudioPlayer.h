#pragma once
#include <vector>

#include "platform/scene/Object.h"
#include "platform/sound/AudioSource.h"

// Plays clips of its own on its object.
class AudioPlayer : public platform::Component {
public:
    std::vector<platform::AssetRef<platform::SoundAsset>> audioClips;
    bool playOnAwake = false, awakeClipLoop = false;
    size_t awakeClipIndex = 0;

    void OnStart() override {
        if (playOnAwake) Play(awakeClipIndex, awakeClipLoop);
    }
    // A loop goes on until the object ends; any number may run.
    void Play(size_t clipIndex, bool isLoop = false) {
        if (clipIndex >= audioClips.size()) return;
        if (!isLoop) {
            if (!oneShots) oneShots = Owner()->Add<platform::AudioSource>();
            oneShots->PlayOneShot(audioClips[clipIndex]);
            return;
        }
        auto* source = Owner()->Add<platform::AudioSource>();
        source->SetLoop(true);
        source->SetClip(audioClips[clipIndex]);
        source->Play();
    }

private:
    platform::Ref<platform::AudioSource> oneShots;
};
