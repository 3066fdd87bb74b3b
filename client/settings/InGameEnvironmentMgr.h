#pragma once
#include <cstdint>

#include "core/EventListner.h"

namespace platform {
struct SceneDetail;
}
namespace ports {
enum class eGraphicQAChangeType : uint8_t;
}

enum class eSettingEnvironmentType : uint8_t { GraphicQuality, Screen, FrameRate, Texture, Effect, ShadowEnable };
enum class eEnvShadowEnableType : uint8_t { MainPlayer, Units, Environment, Grass, Max };

// What the graphic options do. In the field they hold as they are chosen; lobby and windows with a figure, which cost
// little, are drawn well.
namespace InGameEnvironmentMgr {

void Init();  // by the machine's options, at each sign-in to a game server
void SetEnvSettingData(eSettingEnvironmentType kind, int32_t value);  // as the option stores it
void GraphicQualityChange(ports::eGraphicQAChangeType to);
void GraphicQualityChangeUpdate(bool ResetScreenSize);
const platform::SceneDetail& DetailOf(int quality);  // from 0 to 4

// ---- what the world asks
bool isShadowEnableValue(eEnvShadowEnableType whose);
bool isMapModelLoadPossible(int32_t detailLevel);  // 0 always shows, 3 on the best machines only
bool isMapFastLoadProcess();
bool isPossibleUsePointLight();
bool isPossiblePetShadow();
bool isHighQualityEffect();
float ShareOfSparks();  // of an effect's, by its grade

}  // namespace InGameEnvironmentMgr

namespace events {
inline const Event<> OnENVGraphicQualitySetting{"OnENVGraphicQualitySetting"};
inline const Event<eEnvShadowEnableType> OnENVShadowEnable{"OnENVShadowEnable"};
}  // namespace events
