#include "libs/asset_library/SimpleAssetPool.h"

#include <algorithm>

#include "libs/asset_library/Constants.h"
#include "libs/asset_library/Messages.h"
#include "libs/asset_library/UniversalAssetManager.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/time/Clock.h"

namespace {

// Where an object comes from; as long as it lives it uses that asset. Copies that others make of it don't count.
struct PoolPath final : platform::Component {
    PoolPath(AssetSetting from, platform::AssetRef<> asset) : from(std::move(from)), asset(std::move(asset)) {}
    PoolPath(const PoolPath&) = delete;
    void OnDestroy() override {
        auto* manager = UniversalAssetManager::Existing();
        // Its bundle may have been unloaded, and loaded anew for others.
        if (manager && std::ranges::count(manager->GetAllAssets(from.AssetBundleName), asset))
            manager->ReleaseAsset(from);
    }
    const AssetSetting from;
    const platform::AssetRef<> asset;
};

}  // namespace

platform::Object* SimpleAssetPool::LoadAsset(const AssetSetting& setting) {
    AssetSetting wanted = setting;
    wanted.AssetExtension = CommonRuntimeConstants::PrefabExtension;
    const auto asset = UniversalAssetManager::Instance()->GetAsset(wanted);
    const auto made = platform::ObjectTemplate::AsTemplate(asset);
    if (!made) return Refuse(kNothingToPool, setting.AssetBundleName, setting.AssetName);
    Object* object = made->Make();
    object->Add<PoolPath>(setting, asset);
    return object;
}

platform::Object* SimpleAssetPool::LoadFreeAsset(std::string_view assetPath) {
    auto* pool = mAssetPool.Find(assetPath);
    if (!pool || pool->empty()) return nullptr;
    Object* object = pool->front().Get();
    pool->pop_front();
    if (object) object->SetActive(true);
    return object;
}

void SimpleAssetPool::Free(Object* asset) {
    if (!asset) return;
    const PoolPath* pooled = asset->Get<PoolPath>();
    if (!pooled) return asset->Destroy();
    asset->SetParent(nullptr);
    asset->SetActive(false);
    auto& pool = mAssetPool[pooled->from.GetPath()];
    if (!std::ranges::count(pool, platform::Ref<Object>(asset))) pool.push_back(asset);
}

void SimpleAssetPool::Free(Object* asset, double delayToDestroy) {
    if (asset) mFreePool.Add(asset, platform::Clock::RealSeconds() + delayToDestroy);
}

void SimpleAssetPool::Update() {
    for (const auto& [asset, due] : mFreePool)
        if (due <= platform::Clock::RealSeconds()) {
            const platform::Ref<Object> freed = asset;
            mFreePool.Remove(freed);
            Free(freed.Get());
            return;
        }
}

void SimpleAssetPool::Destroy() {
    for (const auto& [path, pool] : mAssetPool)
        for (const auto& object : pool)
            if (object) object->DestroyNow();
    mAssetPool.Clear();
}
