#include "world/actors/StageCharacter.h"

#include "platform/scene/Object.h"
#include "rules/units/VoicedClip.h"

using namespace platform;

AssetRef<Timeline> StageCharacter::OnLoadDirectorAsset(const std::string& clip) {
    std::string name = Owner()->Name();
    for (size_t at; (at = name.find("(Clone)")) != name.npos;) name.erase(at, 7);
    const ModelAsset::Clip* playing = View() ? View()->Playing() : nullptr;
    const auto own = playing ? TimelineNamed(name + "_" + playing->name) : nullptr;
    return own ? own : TimelineOf(clip);
}
