#pragma once
#include "platform/assets/ModelAsset.h"
#include "platform/base/Callback.h"
#include "platform/base/Port.h"
#include "platform/base/Ref.h"
#include "platform/scene/Object.h"

namespace platform {

// A scene object to make copies of. Most are put together by code, which registers itself:
//
//     static ObjectTemplate::Maker torch{"Torch", [](Object* root) { root->Add<Flicker>(); }};
//
// and are found under their name, whatever bundle is asked for it. A model is a template too: see AsTemplate.
struct ObjectTemplate final : Asset {
    ~ObjectTemplate() override;
    // Named "...(Clone)" and awake when this returns.
    Object* Make(Object* parent = nullptr) const;

    struct Maker {
        Maker(const char* name, void (*build)(Object* root));
        const char* name;
        void (*build)(Object* root);
        Maker* next;
    };
    static AssetRef<ObjectTemplate> Named(std::string_view name);
    // Null stays null.
    static AssetRef<ObjectTemplate> AsTemplate(const AssetRef<>& asset);

private:
    Callback<void(Object*)> build;
    mutable Ref<Object> original;  // never awake; made again after the world was emptied
};

// Gives an object what it needs to be seen as the model.
inline Port<void(Object*, const AssetRef<ModelAsset>&)> ShowModel{"ShowModel"};

}  // namespace platform
