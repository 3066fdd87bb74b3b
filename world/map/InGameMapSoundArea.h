#pragma once
#include "core/EventListner.h"
#include "gamedata/lookups/MapData.h"
#include "platform/sound/AudioSource.h"
#include "world/map/Zone.h"

struct Stage_DirectionTable;

// What one hears somewhere: steps on that ground, and a sound of the surroundings, the louder the nearer its middle is.
// Where several overlap, InGameMapMgr lets the most important one sound.
class InGameMapSoundArea final : public Zone {
public:
    explicit InGameMapSoundArea(const MapAreaSoundData& data) : Zone(data.Radius), group(data.StageDirectionGroup) {}

    const Stage_DirectionTable* FootprintRow() const { return footprint; }
    const Stage_DirectionTable* EnvRow() const { return surroundings; }
    uint32_t FootPrintPriorityIdx() const;
    uint32_t EnvSoundPriorityIdx() const;
    void PlayEnvSound();
    void FadeOutEnvSound();  // over a second

private:
    void WakeUp() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPlayerEnter() override;
    void OnPlayerLeave() override;
    void RefreshEnvVolumeDist();
    platform::Routine EnvFadeOut();

    const uint32_t group;
    const Stage_DirectionTable *footprint = nullptr, *surroundings = nullptr;
    platform::Ref<platform::AudioSource> source;
    float tableVolume = 0;
    bool isFading = false;
};
