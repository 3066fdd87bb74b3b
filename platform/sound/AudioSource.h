#pragma once
#include "platform/assets/Asset.h"
#include "platform/scene/Component.h"

namespace platform {

// Plays sounds, the same everywhere in the world: one clip, and any number of one-shots over it. Switching it or its
// object off stops them all.
class AudioSource : public Component {
public:
    AudioSource() = default;
    AudioSource(const AudioSource& other)
        : Component(other), clip(other.clip), volume(other.volume), loop(other.loop) {}

    const AssetRef<SoundAsset>& Clip() const { return clip; }
    void SetClip(AssetRef<SoundAsset> to);  // stops the one before
    void Play();                            // from its start
    void PlayOneShot(AssetRef<SoundAsset> sound, float ofVolume = 1);
    void Stop();
    bool IsPlaying() const;

    float Volume() const { return volume; }
    void SetVolume(float to);
    void SetLoop(bool to);
    // Reaches the volume step by step; another fade or SetVolume ends it. From the end of a fade to 0 it is silent, but
    // plays on.
    void FadeTo(float to, double seconds);

    void OnDisable() override { Stop(); }

private:
    struct OneShot {
        uint32_t voice;
        float ofVolume;
    };
    void Apply(float to);
    Routine Fade(float to, double seconds);

    AssetRef<SoundAsset> clip;
    float volume = 1;
    bool loop = false;
    uint32_t voice = 0;
    std::vector<OneShot> oneShots;
};

}  // namespace platform
