#pragma once
#include <string_view>

#include "platform/base/Bound.h"
#include "platform/math/Vector.h"

namespace platform {
class Object;
}
namespace ui {
class Picture;
}

// One model inside the user interface, such as a class, a pet or a polymorph. It stands in a small scene of its own,
// which a full panel has behind it:
//
//     void OnPanelEnable() override { WorldModelingHelper::EnableWorldModelingMode(); ... }
//     WorldModelingHelper::AsyncSetModel(ModelingType::Pet, row.PetResource);
//     void OnPanelDisable() override { WorldModelingHelper::DisableWorldModelingMode(); ... }
namespace WorldModelingHelper {

enum class ModelingType : uint8_t { Polymorph, Pet, ClassChange };

void EnableWorldModelingMode();
void DisableWorldModelingMode();
bool IsModelReadyToShow();

// In place of the one that shows. Of several requests only the last counts; `shown` hears of it once it stands there.
void AsyncSetModel(ModelingType type, std::string_view modelName,
                   platform::Bound<void(platform::Object& model)> shown = {});
void UnloadCurModel();
// For a popup: the model stands in its picture instead of behind the panel, until that is gone or null is given.
void EnableWorldModelRTMode(ui::Picture* picture);
void TurnModel(float degrees);
void SetModelRotation(const platform::Vector3& degrees);  // in place of looking at the camera

}  // namespace WorldModelingHelper
