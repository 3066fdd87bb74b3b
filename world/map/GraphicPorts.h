#pragma once
#include <cstdint>

#include "core/EventListner.h"
#include "platform/base/Port.h"

// What the world asks of the graphic settings. Until they answer, all is shown.
enum class eEnvShadowEnableType : uint8_t { MainPlayer, Units, Environment, Grass };

namespace ports {
inline platform::Port<bool(int32_t level)> IsMapModelBarred{"InGameEnvironmentMgr::isMapModelLoadPossible"};
inline platform::Port<bool()> IsMapFastLoadProcess{"InGameEnvironmentMgr::isMapFastLoadProcess"};
inline platform::Port<bool(eEnvShadowEnableType)> AreShadowsOff{"InGameEnvironmentMgr::isShadowEnableValue"};
inline platform::Port<bool()> HasGrassShadows{"InGameEnvironmentMgr::isShadowEnableValue(Grass)"};  // at the best only
inline platform::Port<bool()> ArePointLightsOff{"InGameEnvironmentMgr::isPossibleUsePointLight"};
}  // namespace ports

namespace events {
inline const Event<> OnENVGraphicQualitySetting{"OnENVGraphicQualitySetting"};
inline const Event<eEnvShadowEnableType> OnENVShadowEnable{"OnENVShadowEnable"};
}  // namespace events
