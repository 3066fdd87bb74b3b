#pragma once
#include "platform/assets/Asset.h"

namespace platform {

// Each sound that plays now, by number. Only for this folder.
class Voices {
public:
    using Id = uint32_t;  // 0 is none
    static Id Start(AssetRef<SoundAsset> sound, float volume, bool loop);
    static void Stop(Id voice);
    static void SetVolume(Id voice, float volume);
    static void SetLoop(Id voice, bool loop);
    static bool IsPlaying(Id voice);
};

}  // namespace platform
