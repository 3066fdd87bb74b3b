#pragma once
#include <string>
#include <vector>

#include "core/EventListner.h"
#include "core/Immortal.h"
#include "platform/base/OrderedMap.h"
#include "platform/sound/AudioSource.h"
#include "startup/sound/RepeatDamping.h"
#include "startup/sound/SoundVolumes.h"

enum class eSoundType : uint8_t { None, Bgm, Effect, Amb, Voice, UI_System };
enum class eSoundLayer : uint8_t { None, Ingame, BGM, UI, Direction, Alarm = 15 };

struct Sound_InfoTable;

// Plays the rows of the sound table. A row without a channel of its own (0 and 200) sounds beside all others; any other
// channel plays one sound at a time, and a more important one isn't replaced by a lesser one. Whole layers can be
// switched off, such as the world's sounds under a full panel.
class SoundMgr : public Immortal<SoundMgr> {
public:
    using Layers = std::vector<eSoundLayer>;

    void Init() override;

    // isEqualSoundCheck: a sound that plays already goes on undisturbed.
    void PlayAudio(uint32_t SoundLowDataTid, bool isEqualSoundCheck = true);
    void PlayAudioDistance(uint32_t SoundLowDataTid, float sqrtMagnitudeDist);  // effects only within their reach
    void PlayAudioByItemTid(uint32_t Tid);
    void PlayEquipGsnSound(bool isEquipOn, uint64_t gsn);
    void PlayStartStateBGM();  // before any bundle is loaded

    void OnStop(uint32_t Channel);
    void OnStop(eSoundLayer layer);
    void OnStop(eSoundType type);
    void OnStopAll();
    void OnStopByOneShot();
    void OnStopBySoundTid(uint32_t SoundTid);
    bool isPlaying(uint32_t Channel) const;

    void LayerFirstInit();
    void InitLayers(const Layers& LayerList);
    void AddLayers(const Layers& LayerList);
    void RemoveLayers(const Layers& LayerList);
    bool ContainsLayer(eSoundLayer layer) const;

    float GetSoundVolume(eSoundType type, float DefaultVolume) const;
    void RefreshVolume();  // after a setting has changed
    static std::string_view GetBundleName(eSoundType type);

    void OnEmptyStateClear();  // between two scenes only the music plays on

private:
    struct AudioSourceInfo {
        eSoundType SoundType = eSoundType::None;
        eSoundLayer SoundLayer = eSoundLayer::None;
        float TableVolume = 0;
        uint32_t SoundLevel = 0;
        platform::Ref<platform::AudioSource> Source;
        platform::AssetRef<platform::SoundAsset> clip;  // what plays, or will once the one before has faded
        platform::RoutineHandle fade;                   // of the sound before
        double heardFrom = 0;                           // when what plays has its whole volume
    };
    void PlayOneShot(const Sound_InfoTable& row, const platform::AssetRef<platform::SoundAsset>& clip);
    void PlayOnChannel(const Sound_InfoTable& row, const platform::AssetRef<platform::SoundAsset>& clip, bool check);
    platform::Routine Change(uint32_t channel, bool loop, double seconds);
    float VolumeOf(const AudioSourceInfo& info) const;
    void Stop(AudioSourceInfo& info);

    platform::Ref<platform::AudioSource> PlayOneShotAudio;
    platform::OrderedMap<uint32_t, AudioSourceInfo> AudioChannelDic;
    platform::OrderedMap<uint32_t, RepeatDamping> SoundCallDelayTime;
    Layers layers;  // the ones that sound
};

namespace events {
inline const Event<> SetEnvVolume{"SetEnvVolume"};
}
