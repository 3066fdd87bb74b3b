#pragma once
#include "core/Immortal.h"

class SoundMgr : public Immortal<SoundMgr> {
public:
    void PlayStartStateBGM() {}
    void OnEmptyStateClear() {}
    void LayerFirstInit() {}
    void PlayAudio(uint32_t SoundLowDataTid, bool isEqualSoundCheck) {}
};
