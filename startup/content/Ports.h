#pragma once
#include "platform/base/Bound.h"
#include "platform/base/Port.h"

enum class UnitAnimationClipType : uint8_t;
namespace platform {
class Object;
}

namespace ports {
// The films that the title and the summoning show. Fetches the one that isn't here yet; `done` comes in any case.
enum class eVideo : uint8_t { TitleLoop, GachaIntro };
inline platform::Port<void(eVideo video, platform::Bound<void(float)> progress, platform::Bound<void()> done)>
    DownloadVideo{"DownloadVideo"};
inline platform::Port<void(platform::Object* model, UnitAnimationClipType set)> ChangeAni{"ChangeAni"};
}  // namespace ports
