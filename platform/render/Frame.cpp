/*
 * Recycles the lists of the last frame's passes: Clear sets those passes aside, and Add moves
 * their emptied vectors into the new pass at the same position.
 */
#include "platform/render/Frame.h"

#include <utility>

namespace platform {

void Frame::Clear() {
    passes.swap(before);
    passes.clear();
}

Pass& Frame::Add() {
    Pass& made = passes.emplace_back();
    if (passes.size() > before.size()) return made;
    Pass& old = before[passes.size() - 1];
    auto takeOver = [](auto& to, auto& from) {
        to = std::move(from);
        // Clearing keeps the capacity that was moved in.
        to.clear();
    };
    takeOver(made.lamps, old.lamps);
    takeOver(made.draws, old.draws);
    takeOver(made.joints, old.joints);
    takeOver(made.sprites, old.sprites);
    return made;
}

}  // namespace platform
