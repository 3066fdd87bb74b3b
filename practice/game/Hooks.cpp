#include "practice/game/Hooks.h"

namespace practice {

static std::vector<const Tick*>& Ticks() {
    static std::vector<const Tick*> ticks;
    return ticks;
}

Tick::Tick(double every, Function function) : every(every), function(function) { Ticks().push_back(this); }

const std::vector<const Tick*>& Tick::All() { return Ticks(); }

static std::vector<NewCharacter::Function>& Beginnings() {
    static std::vector<NewCharacter::Function> beginnings;
    return beginnings;
}

NewCharacter::NewCharacter(Function function) { Beginnings().push_back(function); }

void NewCharacter::RunAll(PracticeServer& server, Character& character) {
    for (const Function function : Beginnings()) function(server, character);
}

}  // namespace practice
