/*
 * Hangs a coloured cube on the model of each unit that reports ready while the mode is on. SetMode
 * only changes the flag: it neither marks units that are already there nor removes cubes.
 */
#include "tools/gm/QaMarks.h"

#include "platform/models/MeshBuilder.h"
#include "platform/render/Renderer.h"
#include "platform/render/Views.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using platform::Object;

void QaMarks::SetMode(bool on) { instance()->qaMode = on; }

void QaMarks::Listen() {
    EventListner::RegisterListner(events::UnitReady, {this, [this](const platform::Ref<UnitBase>& unit) {
        Object* model = unit ? unit->GetUnitModel() : nullptr;
        platform::Renderer* renderer = platform::Renderer::Main();
        // The search by name keeps a model from getting a second cube when its unit reports again.
        if (!qaMode || !model || !renderer || model->FindBelow("qaMark")) return;
        // Built when first needed and then shared by all marks; 0 means not built yet.
        if (!cube) cube = renderer->AddMesh(platform::MeshBuilder().Paint({230, 60, 200}).Box({0.5f, 0.5f, 0.5f}).Take());
        Object::Create("qaMark", model)->Add<platform::MeshView>(cube);
    }});
}
