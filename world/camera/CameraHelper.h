#pragma once
#include "platform/math/Vector.h"

// How camera views come near what they want: a share of the way each frame, and wholly once it is next to nothing.
namespace QVCameraHelper {

float Lerp(float from, float to, float t);
platform::Vector3 Lerp(platform::Vector3 from, platform::Vector3 to, float t);
platform::Quaternion Lerp(const platform::Quaternion& from, const platform::Quaternion& to, float t);
// Degrees into a range, the shorter way round.
float ClampAngle(float value, float min, float max);

}  // namespace QVCameraHelper
