#include "rules/units/VoicedClip.h"

#include "platform/models/ModelView.h"
#include "startup/sound/SoundMgr.h"

float VoicedClip::Play(platform::ModelView& model, std::string_view clip, uint32_t with, float fade) {
    Stop();
    if (!model.Play(clip, {.loops = false, .fade = fade})) return 0;
    voice = with;
    if (voice) SoundMgr::instance()->PlayAudio(voice, false);
    return model.Playing()->seconds;
}

void VoicedClip::Stop() {
    SoundMgr* sounds = SoundMgr::Existing();
    if (voice && sounds) sounds->OnStopBySoundTid(voice);
    voice = 0;
}
