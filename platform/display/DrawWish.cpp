/*
 * Keeps the living wishes in a list, which they join and leave by constructor and destructor, and
 * folds them into one Drawing on request.
 */
#include "platform/display/DrawWish.h"

#include <algorithm>
#include <vector>

namespace platform {

// Oldest first.
static std::vector<const DrawWish*>& All() {
    // Built at first use, so global wishes of other files can register during start-up.
    static std::vector<const DrawWish*> all;
    return all;
}

DrawWish::DrawWish() { All().push_back(this); }
DrawWish::~DrawWish() { std::erase(All(), this); }

Drawing DrawWish::Now() {
    Drawing now;
    for (const DrawWish* wish : All()) {
        // Starts at 60 and can just fall: wishes for 30 and 20 give 20, one for 120 changes
        // nothing. The floor of 1 keeps 0, which means unlimited, for unpaced wishes.
        now.perSecond = std::min(now.perSecond, std::max(wish->perSecond.value_or(now.perSecond), 1));
        now.interval = std::max(now.interval, wish->interval.value_or(1));
        // The list runs from oldest to newest, so the last wish that names a detail wins.
        now.detail = wish->detail.value_or(now.detail);
        now.textureLimit = std::max(wish->textureLimit.value_or(now.textureLimit), 0);
        now.sceneScale = std::clamp(wish->sceneScale.value_or(now.sceneScale), 0.1f, 1.f);
    }
    // Comes after the loop, so it overrides the rates and intervals gathered there.
    if (std::ranges::any_of(All(), &DrawWish::isUnpaced)) now.perSecond = 0, now.interval = 1;
    return now;
}

}  // namespace platform
