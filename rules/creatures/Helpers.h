#pragma once
#include "rules/creatures/CreatureEvolution.h"
#include "rules/creatures/CreaturePotential.h"
#include "rules/creatures/CreaturePower.h"

// All rules of a kind under one name: PetHelper::GetTotalCombatPower(gsn). What both kinds show alike takes the helper
// as its template argument.
struct PolymorphHelper : CreaturePower<creatures::Polymorphs>,
                         CreatureEvolution<creatures::Polymorphs>,
                         CreaturePotential<creatures::Polymorphs> {};
struct PetHelper : CreaturePower<creatures::Pets>,
                   CreatureEvolution<creatures::Pets>,
                   CreaturePotential<creatures::Pets> {};
