#pragma once
#include <span>

#include "platform/scene/Routine.h"
#include "platform/ui/Node.h"

// How an attempt is shown before its outcome counts.
enum class Outcome : uint8_t { Failure, Success, Great, Brilliant, Lowered, Destroyed };
struct Staging {
    Outcome outcome;
    void (*movement)(ui::Node& thing, double seconds);
    uint32_t sound;
    double seconds;
};

// What a thing does when it was improved, and when it wasn't.
void Shine(ui::Node& thing, double seconds);
void Shake(ui::Node& thing, double seconds);
void Radiate(ui::Node& thing, int rings);  // it reached something

platform::Routine Play(std::span<const Staging> stagings, Outcome outcome, ui::Node& thing);

// What came of an enchantment by the grades before and after.
Outcome OutcomeOf(uint32_t before, uint32_t after);
