#pragma once
#include <string_view>
#include <vector>

#include "platform/render/Frame.h"
#include "platform/scene/Component.h"
#include "platform/tween/Tween.h"

struct FogDataSet {
    bool needFog = true;
    platform::Fog fog;
};

// The fog of a scene for each of the camera's presets: the further the camera, the later it begins.
class FogDatabase : public platform::Component {
public:
    std::vector<FogDataSet> fogDataSetList;

    void InitFog(std::string_view presetKey);  // the one that the player chose last, kept under this key
    void SetFog(int32_t preset);
    void SetFog(const FogDataSet& to);

private:
    platform::Tween change;
};
