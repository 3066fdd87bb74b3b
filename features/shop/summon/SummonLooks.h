#pragma once
#include <string>

#include "ui/actions/Summons.h"

namespace platform {
class Object;
}

// What the show makes of a creature that was summoned. All of it goes by the grade that its kind was born with.
namespace SummonLooks {

uint32_t GradeOf(const SummonedCreature& creature);
inline bool IsHigh(const SummonedCreature& creature) { return GradeOf(creature) >= 4; }

std::string StoneOf(const SummonedCreature& creature);  // "Gacha_Knight_High"

// Switched off, and with its weapon; null when there is no such model. Put it back by Drop.
platform::Object* MakeModel(const SummonedCreature& creature);
void Show(platform::Object& model, const SummonedCreature& creature, platform::Object* where);  // facing the player
void Drop(platform::Object& model);

struct Shine {
    const char* effect;            // around the creature; none for the lowest
    uint32_t opened, card, altar;  // sounds: out of its stone, as a card, alone on the altar
};
const Shine& ShineOf(uint32_t grade);

}  // namespace SummonLooks
