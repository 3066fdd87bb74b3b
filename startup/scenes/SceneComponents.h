#pragma once
#include "core/EventListner.h"
#include "platform/scene/Object.h"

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
