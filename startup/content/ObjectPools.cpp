/*
 * Hands out game objects by file name, reuses returned ones, and drops them together with their
 * bundles. A request first tries TakeIdle and otherwise loads the asset and lets MakePooled copy
 * it; ReleaseObject puts the object back. A pool keeps what it made in all and what has come back
 * in idle, and a mark on the object names its pool and tells whether it is out. The counter scenes
 * tells objects made before EmptySceneRestartData from those of the current pools, so a late
 * return doesn't land in a new pool.
 */
#include <algorithm>

#include "gamedata/lookups/MapData.h"
#include "platform/assets/Assets.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/base/Log.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/content/Ports.h"

using platform::Object;

namespace {

// Marks an object of the pools. Copies that others make of it don't belong to them: whoever returns one ends it.
struct PooledObject final : platform::Component {
    PooledObject(std::string_view file, uint32_t scenes) : file(file), scenes(scenes) {}
    // ReleaseObject compares this number with the current count of scenes. ~0u lies far from any
    // count reached, so the copy is destroyed before its empty file name is used.
    PooledObject(const PooledObject&) : scenes(~0u) {}

    std::string file;
    uint32_t scenes;
    bool isUsing = true;
};

}  // namespace

Object* GameCoreGroupAssetBundle::TakeIdle(std::string_view file) {
    Pool& pool = m_CachedGameObjectDic[file];
    while (!pool.idle.empty()) {
        Object* object = pool.idle.back().Get();
        pool.idle.pop_back();
        // Entries whose object was destroyed meanwhile are dropped on the way.
        if (!object) continue;
        object->Get<PooledObject>()->isUsing = true;
        return object;
    }
    return nullptr;
}

Object* GameCoreGroupAssetBundle::MakePooled(std::string_view file, const AssetRef<>& from, Object* parent) {
    Pool& pool = m_CachedGameObjectDic[file];
    // The first asset makes the model, and later ones are ignored while the pool lasts. A null
    // asset leaves no model, so the next call can try again.
    if (!pool.model) pool.model = platform::ObjectTemplate::AsTemplate(from);
    if (!pool.model) return nullptr;
    Object* object = pool.model->Make(parent);
    object->Add<PooledObject>(file, scenes);
    auto& all = pool.all;
    // Dead references are swept only when the vector is about to grow: with 8 places full and 3 of
    // them dead, 5 remain and the new one needs no larger block.
    if (all.size() == all.capacity()) std::erase_if(all, [](const auto& each) { return !each; });
    all.push_back(object);
    return object;
}

Object* GameCoreGroupAssetBundle::GetGameObjectByPool(std::string_view file, Object* parent, std::string_view bundle,
                                                      bool onlyFromPool) {
    if (Object* object = TakeIdle(file)) {
        object->SetParent(parent);
        object->SetActive(true);
        return object;
    }
    if (onlyFromPool) return nullptr;
    if (bundle.empty()) bundle = GameCoreGroupLowData::GetModelAssetbundleName(file);
    if (bundle.empty()) bundle = "ui_prefab";
    return MakePooled(file, AssetBundleLoad(file, bundle), parent);
}

void GameCoreGroupAssetBundle::GetGameObjectByPoolAndSync(std::string_view file, std::string_view bundle,
                                                          std::string& tag, eAssetAsyncLoadLayer layer, Made done,
                                                          platform::Bound<void()> failed) {
    if (AssetLoadTagIndex == ~0u) AssetLoadTagIndex = 0;
    // Written before anything is called back, since with an idle object done runs before this
    // function returns.
    tag = std::to_string(AssetLoadTagIndex++);
    if (Object* object = TakeIdle(file)) {
        object->SetParent(nullptr);
        done(std::string(tag), file, object);
        return;
    }
    // Both ways of failing tell the same callback.
    struct Callbacks {
        Made done;
        platform::Bound<void()> failed;
    };
    auto both = std::make_shared<Callbacks>(std::move(done), std::move(failed));
    auto make = [this, both, bundle = std::string(bundle)](std::string_view tag, std::string_view file,
                                                           const AssetRef<>& asset) {
        // Without a living receiver no object is made, as nobody would be there to return it to
        // the pool.
        if (Object* object = both->done.IsAlive() ? MakePooled(file, asset, nullptr) : nullptr) {
            both->done(tag, file, object);
            return;
        }
        both->failed();
        platform::Log::Warning("Assets", ">>>>>>>>>>>>> Not AssetBundle {} , {}", file, bundle);
    };
    AssetBundleLoadBySyncNew(file, bundle, tag, layer, {this, make}, {this, [both] { both->failed(); }});
}

void GameCoreGroupAssetBundle::ReleaseObject(Object* object) {
    PooledObject* pooled = object ? object->Get<PooledObject>() : nullptr;
    if (!pooled) return;
    // Its pool was reset while it was out.
    if (pooled->scenes != scenes) return object->Destroy();

    Pool& pool = m_CachedGameObjectDic[pooled->file];
    if (!AssetGameObjectPoolParent) AssetGameObjectPoolParent = Object::Create("AssetGameObjectPoolParent");
    if (!pool.root) pool.root = Object::Create(pooled->file, AssetGameObjectPoolParent.Get());
    object->SetParent(pool.root.Get());
    object->SetActive(false);
    // A second return of the same object finds isUsing false and isn't queued again; otherwise two
    // callers could be given the same object.
    if (std::exchange(pooled->isUsing, false)) pool.idle.push_back(object);
}

void GameCoreGroupAssetBundle::RemoveAssetBundle(std::string_view file) {
    if (Pool* pool = m_CachedGameObjectDic.Find(file)) {
        // Objects still in use are destroyed too, which is why RemoveUnusedAssetBundle checks
        // first. The list is taken out of the pool beforehand, so that nothing run by DestroyNow
        // can change it under the loop.
        for (const auto& object : std::exchange(pool->all, {}))
            if (object) object->DestroyNow();
        if (pool->root) pool->root->DestroyNow();
        m_CachedGameObjectDic.Remove(file);
    }
    for (auto& queue : waiting) std::erase_if(queue, [&](const Waiting& each) { return each.file == file; });
    CachedAssetbundleDic.Remove(file);
}

void GameCoreGroupAssetBundle::RemoveAssetBundle(const Object* object) {
    if (!object) return;
    std::string file = object->Name();
    // Copies of copies carry the suffix more than once: Orc(Clone)(Clone) becomes Orc. The 7 is
    // the length of the suffix.
    for (size_t at; (at = file.find("(Clone)")) != file.npos;) file.erase(at, 7);
    RemoveAssetBundle(file);
}

void GameCoreGroupAssetBundle::RemoveUnusedAssetBundle(std::string_view file) {
    const auto isOut = [](const auto& object) { return object && object->template Get<PooledObject>()->isUsing; };
    const Pool* pool = m_CachedGameObjectDic.Find(file);
    if (pool && std::ranges::any_of(pool->all, isOut)) return;
    // A load still queued counts as use, because RemoveAssetBundle would drop the request.
    for (const auto& queue : waiting)
        if (std::ranges::find(queue, file, &Waiting::file) != queue.end()) return;
    RemoveAssetBundle(file);
}

Object* GameCoreGroupAssetBundle::CreatePolymorphModel(std::string_view model, Object* parent,
                                                       UnitAnimationClipType animations) {
    Object* object = GetGameObjectByPool(model);
    if (!object) return nullptr;
    if (parent) object->SetParent(parent);
    if (animations != UnitAnimationClipType::None) ports::ChangeAni(object, animations);
    return object;
}

void GameCoreGroupAssetBundle::EmptySceneRestartData() {
    ++scenes;
    m_CachedGameObjectDic.Clear();
    // The loading routine is stopped before the queues are emptied, and started again once the
    // caches are clear.
    StopRoutine("AssetBundleAsyncLoadUpdate");
    for (auto& queue : waiting) queue.clear();
    CachedAssetbundleDic.Clear();
    m_CachedAssetbundleDicByBundleNameKey.Clear();
    StartAsseBundleAsyncLoadUpdate();
}

void GameCoreGroupAssetBundle::UnloadInGameAssets() {
    if (GameCoreSetting::instance()->FULL_BUILD) return;
    // A bundle is unmounted only if it was still listed in m_AssetBundleDic, so a second call in a
    // row does nothing.
    for (const char* bundle : {"directors/monsters", "animations_polymorph_dependency", "directors/polymorph",
                               "mapobject/common", "mapsource_dungeons", "monster", "npc", "pet", "polymorph/knight",
                               "polymorph/rogue", "polymorph/wizard", "weapon"})
        if (m_AssetBundleDic.Remove(bundle)) platform::Assets::Unmount(bundle);
}
