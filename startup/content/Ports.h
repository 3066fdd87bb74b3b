#pragma once
#include "platform/base/Bound.h"
#include "platform/base/Port.h"

enum class UnitAnimationClipType : uint8_t;
namespace platform {
class Object;
}

namespace ports {
inline platform::Port<void(platform::Object* model, UnitAnimationClipType set)> ChangeAni{
    "SetUnitAnimationClip::ChangeAni"};
}
