/*
 * Keeps the registered ticks in a function-local static, so that a Tick constructed during another
 * file's static initialisation finds the vector ready.
 */
#include "practice/game/Hooks.h"

namespace practice {

static std::vector<const Tick*>& Ticks() {
    static std::vector<const Tick*> ticks;
    return ticks;
}

Tick::Tick(double every, Function function) : every(every), function(function) { Ticks().push_back(this); }

const std::vector<const Tick*>& Tick::All() { return Ticks(); }

}  // namespace practice
