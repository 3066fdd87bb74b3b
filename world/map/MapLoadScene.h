#pragma once
#include <climits>
#include <vector>

#include "client/settings/InGameEnvironmentMgr.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/Object.h"
#include "world/map/MapLoadGroup.h"
#include "world/map/MapLoadSetting.h"

// A group of pieces that belong to the stage's scene itself. It follows the graphic settings, and where its pieces are
// filed by squares only those near the player show.
class MapLoadSceneSplitAgent final : public platform::Component {
public:
    bool isPointLight = false, isMuteGraphicOptionShadow = false;
    int MapSearchMeter = 10;  // squares to each side
    std::vector<platform::Ref<platform::Object>> FindedChildObjectList;
    platform::OrderedMap<std::string, std::vector<platform::Ref<platform::Object>>> PositionObjectDic;

    void Create();  // its object's children are the pieces
    void Init();
    void End();
    void OnSettingObjectsNotDither();

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnENVGraphicQualitySetting();
    void OnENVShadowEnable(eEnvShadowEnableType kind);
    void OnUpdateSplitEnableObject();

    std::vector<platform::Ref<platform::Object>> ActiveObjectList;
    MapLoadSetting::Cell cell{INT_MIN, INT_MIN};
    bool isEnablePossible = true;
};

class MapLoadScene final : public MapLoadGroup {
public:
    void End() override;

private:
    void Start() override;
};

namespace events {
inline const Event<> NewGridMapLoad{"OnNewGridMapLoadEvent"};  // the player has come to another square
}
// Whether all that is drawn below an object casts shadows.
void SetCastShadow(platform::Object& object, bool on);
