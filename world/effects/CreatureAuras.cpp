/*
 * Takes an effect's name from a row of a pet or a form and hangs that effect on a part of the
 * creature's model. The public functions pass a row's effect and a place name to Glow, and those
 * for star grades first wrap the callback in Facing. A null row shows nothing.
 */
#include "world/effects/CreatureAuras.h"

#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "platform/scene/Object.h"
#include "platform/text/Text.h"
#include "rules/units/CharacterHelper.h"
#include "world/effects/QVLookAtTarget.h"

using platform::Object;

namespace {

// The topmost object of that name.
Object* PlaceIn(Object& model, std::string_view name) {
    // Only the model's side is lowered, so the name sought must be in lower case. The search goes
    // depth first, finishing one child's whole branch before the next child.
    if (platform::LowerCase(model.Name()) == name) return &model;
    for (Object* child : model.Children())
        if (Object* place = PlaceIn(*child, name)) return place;
    return nullptr;
}

void Glow(std::string_view effect, Object& model, std::string_view placeName, EffectManager::Started started) {
    constexpr double kAlways = 9999;  // seconds
    // Rows without an effect hold either nothing or "0".
    if (effect.empty() || effect == "0") return;
    // A model without such a part carries the effect on itself.
    Object* place = PlaceIn(model, placeName);
    // A window's camera may see only its model's layer.
    auto begin = [&model, started = std::move(started)](Object& glow) {
        // Done before `started`, so the caller hears of a glow already on the model's layer.
        glow.SetLayer(model.Layer(), true);
        started(glow);
    };
    EffectManager::Spawn_Normal({.name = effect, .seconds = kAlways}, place ? place : &model,
                                {&model, std::move(begin)});
}

// Flat ones face whoever looks at the model in a window.
EffectManager::Started Facing(Object& model, EffectManager::Started started) {
    // Wraps the caller's callback: first the signs are aimed, then the caller is told.
    return {&model, [started = std::move(started)](Object& glow) {
                std::vector<QVLookAtTarget*> signs;
                glow.GetAllBelow<QVLookAtTarget>(signs);
                // The camera is searched for only if there are signs to turn; without one they
                // keep the target they have.
                if (Object* camera = signs.empty() ? nullptr : Object::Find("Character_Camera"))
                    for (QVLookAtTarget* sign : signs) sign->lookAtTarget = camera;
                started(glow);
            }};
}

platform::Bind polymorph{CharacterHelper::CreatePolymorphStarGradeAura,
                         [](const Polymorph_StarGradeTable& grade, Object& model) {
                             CreatureAuras::CreatePolymorphStarGradeAura(&grade, model);
                         }};

}  // namespace

void CreatureAuras::CreateModelAruaEffect(const Pet_InfoTable* pet, Object& model, Started started) {
    if (pet) Glow(pet->PetGradeEffect, model, "none", std::move(started));
}
void CreatureAuras::CreateModelAruaEffect(const Polymorph_InfoTable* form, Object& model, Started started) {
    if (form) Glow(form->PolymorphGradeEffect, model, "none", std::move(started));
}
void CreatureAuras::CreatePetStarGradeAuraEffect(const Pet_StarGradeTable* grade, Object& model, Started started) {
    // A pet's star grade sits at "hit", the other effects at "none".
    if (grade) Glow(grade->PetStarGradeEffect, model, "hit", Facing(model, std::move(started)));
}
void CreatureAuras::CreatePolymorphStarGradeAura(const Polymorph_StarGradeTable* grade, Object& model,
                                                 Started started) {
    if (grade) Glow(grade->PolymorphStarGradeEffect, model, "none", Facing(model, std::move(started)));
}
