#pragma once
#include "world/effects/EffectManager.h"

struct Pet_InfoTable;
struct Pet_StarGradeTable;
struct Polymorph_InfoTable;
struct Polymorph_StarGradeTable;

// The glow by which a creature's model shows its rank, as long as the model is there. `started` hears of it, unless the
// model is gone by then.
namespace CreatureAuras {

using EffectManager::Started;

void CreateModelAruaEffect(const Pet_InfoTable* pet, platform::Object& model, Started started = {});
void CreateModelAruaEffect(const Polymorph_InfoTable* form, platform::Object& model, Started started = {});

// Of a star grade; in a window they are turned towards the model's camera.
void CreatePetStarGradeAuraEffect(const Pet_StarGradeTable* grade, platform::Object& model, Started started = {});
void CreatePolymorphStarGradeAura(const Polymorph_StarGradeTable* grade, platform::Object& model, Started started = {});

}  // namespace CreatureAuras
