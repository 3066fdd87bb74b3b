#pragma once
#include <map>
#include <vector>

#include "libs/common/QVReferenceCache.h"
#include "platform/base/Listeners.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/Object.h"
#include "world/actors/level/QVEventSet.h"
#include "world/actors/level/QVLevelVolumes.h"

class QVCameraViewAgent;
class QVController;
class QVGameStage;

struct QVLevelAssetLayerType {
    static constexpr int16_t Type_LayerRoot = -1, Type_Characters = 0, Type_AreaAssets = 100, Type_ExtraCanvas = 1000,
                             Type_CharacterNameLabels = 2000;
};
struct QVLevelAssetCacheType {
    static constexpr int16_t Type_LocalControllers = 0, Type_PlayerControllers = 100, Type_PlayerActors = 200,
                             Type_AIControllers = 300, Type_AIActors = 400, Type_CharacterNameLabels = 1000;
};

// What a scene contains, in layers: each has an object below which its things stand, and a list of those that belong to
// it, wherever they stand. The things are scene objects and components.
class QVLevel : public platform::Component, public QVIEventSet {
public:
    QVLevel() = default;
    QVLevel(const QVLevel&) = delete;

    static QVGameStage* currentStage();
    QVLevelVolumeAgent levelVolumeAgent;
    platform::Ref<QVCameraViewAgent> levelViewAgent;  // steered by the level; can be none
    void SetViewTarget(platform::Object* viewTarget);

    // ---- layers
    void CreateAssetLayer(int16_t assetLayer, std::string_view layerName);  // unless it exists
    // In place of the root it had, with an empty list; below the level's own root unless it is that.
    void SetAssetLayer(int16_t assetLayer, platform::Object& layerRoot, bool isLayerRoot);
    void SetAssetLayer(int16_t assetLayer, platform::Object& layerRoot, platform::Object* parentLayer);
    platform::Object* GetAssetLayer(int16_t assetLayer) const;  // its root; can be none

    void AddRelationAsset(int16_t assetLayer, platform::Entity& levelAsset);
    void RemoveRelationAsset(int16_t assetLayer, const platform::Entity& levelAsset);
    // Those of a class, in the order in which they came.
    template <class T>
    std::vector<T*> GetRelationAsset(int16_t assetLayer) const {
        std::vector<T*> found;
        if (const auto list = levelRelationAssets.find(assetLayer); list != levelRelationAssets.end())
            for (const auto& each : list->second)
                if (T* asset = dynamic_cast<T*>(each.Get())) found.push_back(asset);
        return found;
    }

    // Below the layer's root, and away from there. Nothing happens when there is no such layer or thing.
    void AddAssetToLayer(int16_t assetLayer, platform::Entity& levelAsset);
    void DestroyFromAssetLayer(int16_t assetLayer, platform::Entity& levelAsset);
    void DetachAssetFromLayer(int16_t assetLayer, platform::Entity& levelAsset, platform::Object* attachRoot = nullptr);

    // ---- things for reuse
    template <class T>
    using Package = QVReferencePackage<platform::Ref<T>>;
    template <class T>
    void CreateAssetCache(int16_t cacheType, typename Package<T>::Create onCreate,
                          typename Package<T>::Moved onPushed = {}, typename Package<T>::Moved onPoped = {}) {
        levelAssetCache.RemovePackage(cacheType);
        levelAssetCache.CreatePackage(cacheType, std::make_unique<Package<T>>(cacheType, std::move(onCreate),
                                                                              std::move(onPushed), std::move(onPoped)));
    }
    template <class T>
    void PushToAssetCache(int16_t assetLayer, int16_t cacheKey, T& cacheObject) {
        levelAssetCache.PushReference<platform::Ref<T>>(cacheKey, &cacheObject);
        RemoveRelationAsset(assetLayer, cacheObject);
    }
    template <class T>
    T* PopFromAssetCache(int16_t assetLayer, int16_t cacheKey) {
        T* taken = levelAssetCache.PopReference<platform::Ref<T>>(cacheKey).Get();
        if (taken && levelRelationAssets.contains(assetLayer)) AddRelationAsset(assetLayer, *taken);
        return taken;
    }

    QVController* SpawnController(std::string_view spawnClasses, std::string_view objectName);  // by the stage
    // The next point to walk on within a metre, else the point itself.
    platform::Vector3 GetNearNavigationPoint(platform::Vector3 checkPoint) const;

    void AddEventAction(std::string_view eventKey, Handler eventHandler) override;
    void ClearEventActions() override;
    void OnNotifyEventAction(std::string_view eventKey, const std::any& eventParameter = {}) override;

protected:
    friend class QVGameAgent;
    virtual void OnAttachedLevel();  // may come again
    virtual void OnUpdate() {}       // each frame, while it is current
    void WakeUp() override;

private:
    std::map<int16_t, platform::Ref<platform::Object>> levelAssetLayers;
    std::map<int16_t, std::vector<platform::Ref<platform::Entity>>> levelRelationAssets;
    QVReferenceCache levelAssetCache;
    platform::OrderedMap<std::string, platform::Listeners<const std::any&>> eventRegistry;
};
