#pragma once
#include "core/EventListner.h"
#include "platform/base/Log.h"
#include "platform/scene/Object.h"
#include "platform/sound/AudioSource.h"

namespace events {
// Another scene is laid over this one for a while, and brings its own light; then it goes.
inline const Event<int32_t> SceneSettingCovered{"SceneSettingActive"};
inline const Event<> SceneSettingActive{"SceneSettingActive"};
}  // namespace events

// Hides its object, such as a scene's sun, while another scene lies over it.
class SceneSettingActive : public platform::Component {
public:
    void WakeUp() override {
        EventListner::RegisterListner(events::SceneSettingActive, {this, [this] { Owner()->SetActive(true); }});
        EventListner::RegisterListner(events::SceneSettingCovered,
                                      {this, [this](int32_t) { Owner()->SetActive(false); }});
    }
};

// Marks an object of a scene; it does nothing.
class GameStageUIDetach : public platform::Component {};

// Tells the log which sound a scene's film has come to.
class TImelineSoundCtrl : public platform::Component {
public:
    void OnFrame() override {
        if (!m_AudioSource || m_AudioSource->Clip() == told) return;
        told = m_AudioSource->Clip();
        platform::Log::Debug("Timeline", "{}", told ? told->name : std::string());
    }

    platform::Ref<platform::AudioSource> m_AudioSource;

private:
    platform::AssetRef<platform::SoundAsset> told;
};
