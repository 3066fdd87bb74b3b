/*
 * Keeps numbers by name and, once a frame, plays the clip of the last move whose trigger is set
 * and whose number suffices.
 */
#include "platform/models/Animator.h"

#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"

namespace platform {

void Animator::Set(std::string_view name, float to) {
    const auto known = values.find(name);
    known == values.end() ? void(values.emplace(name, to)) : void(known->second = to);
}
float Animator::Get(std::string_view name) const {
    const auto known = values.find(name);
    return known == values.end() ? 0 : known->second;
}

void Animator::OnFrame() {
    const Move* next = nullptr;
    // Goes through all moves without stopping, so later ones win over earlier ones.
    for (const Move& move : moves)
        if (Get(move.trigger) && (move.number.empty() || Get(move.number) >= move.least)) next = &move;
    if (!next) return;
    // Cleared before playing, so the trigger is spent even when no view is found; other triggers
    // wait for the next frame.
    Clear(next->trigger);
    auto* view = Owner()->GetBelow<ModelView>();
    if (view && view->Play(next->clip, {.loops = next->loops})) onBegin(next->clip);
}

}  // namespace platform
