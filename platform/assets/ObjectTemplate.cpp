/*
 * Makers chain themselves into a list as they are constructed; Named searches it and keeps the
 * template it makes, while AsTemplate wraps a model in a fresh one at each call. Neither builds a
 * scene object: the first Make does, under an inactive shelf shared by all templates, and later
 * calls clone that original.
 */
#include "platform/assets/ObjectTemplate.h"

#include "platform/base/OrderedMap.h"

namespace platform {

// The newest comes first, so of two makers with the same name the later one is found.
static ObjectTemplate::Maker* makers = nullptr;

ObjectTemplate::Maker::Maker(const char* name, void (*build)(Object* root)) : name(name), build(build), next(makers) {
    makers = this;
}

ObjectTemplate::~ObjectTemplate() {
    if (original) original->Destroy();
}

AssetRef<ObjectTemplate> ObjectTemplate::Named(std::string_view name) {
    static OrderedMap<std::string, AssetRef<ObjectTemplate>> made;
    if (const auto* found = made.Find(name)) return *found;
    for (Maker* maker = makers; maker; maker = maker->next) {
        if (name != maker->name) continue;
        auto fresh = std::make_shared<ObjectTemplate>();
        fresh->name = name;
        fresh->build = maker->build;
        return made.Set(name, fresh);
    }
    // A miss is not kept, so a maker registered later can still be found.
    return nullptr;
}

AssetRef<ObjectTemplate> ObjectTemplate::AsTemplate(const AssetRef<>& asset) {
    if (auto own = std::dynamic_pointer_cast<const ObjectTemplate>(asset)) return own;
    auto model = std::dynamic_pointer_cast<const ModelAsset>(asset);
    if (!model) return nullptr;
    auto made = std::make_shared<ObjectTemplate>();
    made->name = asset->name;
    made->build = [model](Object* root) { ShowModel(root, model); };
    return made;
}

Object* ObjectTemplate::Make(Object* parent) const {
    if (!original) {
        static Ref<Object> shelf;
        if (!shelf) {
            shelf = Object::Create("Templates");
            shelf->SetActive(false);
            shelf->SurviveSceneLoads();
        }
        // The shelf is already inactive here, so nothing that build adds wakes up.
        original = Object::Create(name, shelf.Get());
        build(original.Get());
    }
    return original->Clone(parent);
}

}  // namespace platform
