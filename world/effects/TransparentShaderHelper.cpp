/*
 * Fades the meshes below an object and gives them their old alpha back once the object is no
 * longer asked for. Each round clears the marks, sets them again for the objects named, then
 * restores and forgets whatever stayed unmarked.
 */
#include "world/effects/TransparentShaderHelper.h"

#include <algorithm>

#include "platform/render/Views.h"
#include "platform/scene/Object.h"

using namespace platform;

static constexpr float kRest = 0.35f;  // of its coverage

struct TransparentShaderHelper::TransparentObject {
    struct Part {
        Ref<MeshView> view;
        uint8_t alpha;  // before
    };
    Ref<Object> object;
    bool enabled = true;  // still in the way
    std::vector<Part> parts;

    // The alpha has to be saved before it is faded. A second entry for the same object would save
    // the faded value and restore that.
    explicit TransparentObject(Object* object) : object(object) {
        std::vector<MeshView*> views;
        object->GetAllBelow(views);
        for (MeshView* view : views) {
            parts.push_back({view, view->look.tint.a});
            view->look.tint = view->look.tint.Faded(kRest);
        }
    }
    void Restore() const {
        for (const Part& part : parts)
            if (MeshView* view = part.view.Get()) view->look.tint.a = part.alpha;
    }
};

TransparentShaderHelper::TransparentShaderHelper() = default;
TransparentShaderHelper::~TransparentShaderHelper() { ClearAll(); }

void TransparentShaderHelper::AllTransparentDisabled() {
    for (TransparentObject& known : objects) known.enabled = false;
}

void TransparentShaderHelper::MakeTransparent(Object* object) {
    // An entry whose object has gone matches no living one, so it stays unmarked and the next
    // check drops it.
    auto known = std::ranges::find(objects, object, [](const TransparentObject& one) { return one.object.Get(); });
    if (known != objects.end())
        known->enabled = true;
    else
        objects.emplace_back(object);
}

void TransparentShaderHelper::CheckTransparentEnabled() {
    std::erase_if(objects, [](const TransparentObject& known) {
        if (!known.enabled) known.Restore();
        return !known.enabled;
    });
}

// With every mark cleared, the check restores all.
void TransparentShaderHelper::ClearAll() {
    AllTransparentDisabled();
    CheckTransparentEnabled();
}
