#pragma once
#include "platform/assets/ModelAsset.h"

namespace platform {

// A self-contained glTF file, text or binary. Throws std::runtime_error.
std::shared_ptr<ModelAsset> ImportModel(std::string_view bytes);

}  // namespace platform
