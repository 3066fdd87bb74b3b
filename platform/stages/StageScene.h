#pragma once
#include "platform/scene/Scene.h"

namespace platform {

// Loads a scene that is a stage's text from this bundle. Scenes::Load finds it only in the bundle "scene/NAME".
bool LoadStageFrom(std::string_view bundle, std::string_view scene, Scenes::Mode mode);

}  // namespace platform
