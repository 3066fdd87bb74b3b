/*
 * Changes the dissolve and rim values of all models on and below a unit. Each function hands
 * ChangeLook a small change to apply to every model's look.
 */
#include "world/effects/MaterialParameterModifier.h"

#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"

using namespace platform;

template <class Change>
static void ChangeLook(Object* unit, Change change) {
    // The look is copied, changed and set as a whole, so values that a change doesn't name stay as
    // they were.
    std::vector<ModelView*> models;
    unit->GetAllBelow(models);
    for (ModelView* model : models) {
        Look look = model->GetLook();
        change(look);
        model->SetLook(look);
    }
}

void MaterialParameterModifier::ActiveDissolve(Object* unit, Color edge, bool on) {
    // Switching on sets only the edge colour; the melting itself comes from ApplyDissolveStrength.
    // The casts give both branches one type.
    ChangeLook(unit, [&](Look& look) { on ? void(look.dissolveEdge = edge) : void(look.dissolved = 0); });
}

void MaterialParameterModifier::ApplyDissolveStrength(Object* unit, float strength) {
    ChangeLook(unit, [&](Look& look) { look.dissolved = Clamp01(strength); });
}

void MaterialParameterModifier::ActiveRimLighting(Object* unit, bool on) {
    ChangeLook(unit, [&](Look& look) { look.rim.a = on ? 255 : 0; });
}

void MaterialParameterModifier::ApplyRimIntensity(Object* unit, Color color, float power) {
    ChangeLook(unit, [&](Look& look) { look.rim = color.Faded(Clamp01(power)); });
}
