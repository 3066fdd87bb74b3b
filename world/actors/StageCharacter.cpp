#include "world/actors/StageCharacter.h"

#include "platform/scene/Object.h"
#include "rules/units/VoicedClip.h"

using namespace platform;

AssetRef<Timeline> StageCharacter::OnLoadDirectorAsset(const std::string& clip) {
    std::string name = Owner()->Name();
    for (size_t at; (at = name.find("(Clone)")) != name.npos;) name.erase(at, 7);
    return TimelineOf(name + "_" + clip);
}
