#pragma once
#include <string_view>

#include "platform/render/Frame.h"
#include "platform/scene/Component.h"
#include "platform/tween/Tween.h"

// Changes the fog with the camera's distance, among those that the stage has: the further the camera, the later it
// begins.
class FogDatabase : public platform::Component {
public:
    void InitFog(std::string_view presetKey);  // for the distance that the player chose last, kept under this key
    void SetFog(int32_t preset);

private:
    void SetFog(const platform::Fog& to);
    platform::Tween change;
};
