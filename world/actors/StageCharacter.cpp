/*
 * Chooses the timeline that plays beside a character's clip, shows or hides what hangs on its
 * sockets, and moves its dissolve strength over time.
 */
#include "world/actors/StageCharacter.h"

#include "platform/scene/Object.h"
#include "platform/tween/Tween.h"
#include "rules/units/Sockets.h"
#include "rules/units/VoicedClip.h"
#include "world/effects/MaterialParameterModifier.h"

using namespace platform;

AssetRef<Timeline> StageCharacter::OnLoadDirectorAsset(const std::string& clip) {
    std::string name = Owner()->Name();
    // "Mon_Wolf(Clone)" playing "Attack" looks for "Mon_Wolf_Attack"; 7 is the length of
    // "(Clone)".
    for (size_t at; (at = name.find("(Clone)")) != name.npos;) name.erase(at, 7);
    const ModelAsset::Clip* playing = View() ? View()->Playing() : nullptr;
    const auto own = playing ? TimelineNamed(name + "_" + playing->name) : nullptr;
    return own ? own : TimelineOf(clip);
}

void StageCharacter::SetVisibleItem(const std::vector<std::string>& sockets, bool visible) {
    // A socket that isn't found is skipped, and the socket itself stays as it is.
    for (const std::string& name : sockets)
        if (const Object* socket = Sockets::Find(*Owner(), name))
            for (Object* item : socket->Children()) item->SetActive(visible);
}

void StageCharacter::SetDissolve(Color color, float begin, float end, float duration, float entryDelay) {
    const auto apply = [this](float strength) { MaterialParameterModifier::ApplyDissolveStrength(Owner(), strength); };
    // An earlier dissolve would go on writing its own strength over this one.
    Tween::StopAll(this);
    MaterialParameterModifier::ActiveDissolve(Owner(), color, true);
    // Set at once, as the tween may wait for entryDelay before its first step.
    apply(begin);
    Tween::Number(this, begin, end, double(duration), apply).With(Ease::Linear).After(double(entryDelay));
}
