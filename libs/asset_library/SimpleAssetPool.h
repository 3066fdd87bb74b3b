#pragma once
#include <deque>

#include "libs/asset_library/AssetSetting.h"
#include "libs/common/Singletons.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/Object.h"

// Objects made from the library's assets, for reuse. A path is a bundle and an asset: "monsters/wolf".
class SimpleAssetPool final : public LazySingleton<SimpleAssetPool>, public ISingleton {
public:
    using Object = platform::Object;

    void Initialize() override {}
    Object* LoadAsset(const AssetSetting& setting);     // a new one
    Object* LoadFreeAsset(std::string_view assetPath);  // the one that was freed first, or null
    void Free(Object* asset);                           // ends what isn't from here
    void Free(Object* asset, double delayToDestroy);
    void Update();   // once a frame: frees one whose delay is over
    void Destroy();  // all that are free

private:
    platform::OrderedMap<std::string, std::deque<platform::Ref<Object>>> mAssetPool;
    platform::OrderedMap<platform::Ref<Object>, double> mFreePool;  // until when, in real seconds
};
