/*
 * Keeps a level's things in layers and passes events to handlers by name. A layer is a root object
 * in the scene plus a list of related assets; parenting and listing are separate calls, and both
 * go by the layer's number. The level offers itself to the agent on waking and gets its common
 * root only once it is accepted, so layers are best created after that. Spawning is left to the
 * current stage.
 */
#include "world/actors/level/QVLevel.h"

#include <algorithm>

#include "platform/nav/NavMesh.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/actors/level/QVGameStage.h"
#include "world/camera/CameraView.h"

using namespace platform;

// An Entity can be a component or an object itself; layers move objects, so a component stands for
// its owner. Anything else gives null, which the callers skip.
static Object* ObjectOf(Entity& thing) {
    auto* component = dynamic_cast<Component*>(&thing);
    return component ? component->Owner() : dynamic_cast<Object*>(&thing);
}

QVGameStage* QVLevel::currentStage() { return QVGameAgent::currentStage(); }
void QVLevel::SetViewTarget(Object* viewTarget) {
    if (levelViewAgent) levelViewAgent->viewTarget = viewTarget;
}

void QVLevel::WakeUp() { QVGameAgent::Instance()->AttachLevel(*this); }
void QVLevel::OnAttachedLevel() {
    constexpr int16_t kRoot = QVLevelAssetLayerType::Type_LayerRoot;
    // Attaching can happen more than once, so an existing root is kept along with the layers below
    // it.
    if (!GetAssetLayer(kRoot)) SetAssetLayer(kRoot, *Object::Create("LevelLayerRoot"), true);
}

// ---- layers

Object* QVLevel::GetAssetLayer(int16_t assetLayer) const {
    const auto found = levelAssetLayers.find(assetLayer);
    return found == levelAssetLayers.end() ? nullptr : found->second.Get();
}
void QVLevel::CreateAssetLayer(int16_t assetLayer, std::string_view layerName) {
    if (!GetAssetLayer(assetLayer)) SetAssetLayer(assetLayer, *Object::Create(layerName), false);
}
void QVLevel::SetAssetLayer(int16_t assetLayer, Object& layerRoot, bool isLayerRoot) {
    // The common root gets no parent. Other layers hang below it, or stay where they are if it
    // doesn't exist yet.
    SetAssetLayer(assetLayer, layerRoot, isLayerRoot ? nullptr : GetAssetLayer(QVLevelAssetLayerType::Type_LayerRoot));
}
void QVLevel::SetAssetLayer(int16_t assetLayer, Object& layerRoot, Object* parentLayer) {
    levelAssetLayers[assetLayer] = &layerRoot;
    // A number that gets a new root starts with an empty list; the earlier root object isn't
    // destroyed.
    levelRelationAssets[assetLayer].clear();
    if (parentLayer) layerRoot.SetParent(parentLayer);
}

void QVLevel::AddRelationAsset(int16_t assetLayer, Entity& levelAsset) {
    auto& list = levelRelationAssets[assetLayer];
    // Entries of destroyed assets are swept out only here, when something is added. Duplicates
    // aren't checked: an asset added twice is listed twice, and RemoveRelationAsset takes out one
    // entry at a time.
    std::erase_if(list, [](const Ref<Entity>& each) { return !each; });
    list.push_back(&levelAsset);
}
void QVLevel::RemoveRelationAsset(int16_t assetLayer, const Entity& levelAsset) {
    const auto list = levelRelationAssets.find(assetLayer);
    if (list == levelRelationAssets.end()) return;
    const auto found = std::ranges::find(list->second, &levelAsset, &Ref<Entity>::Get);
    if (found != list->second.end()) list->second.erase(found);
}

void QVLevel::AddAssetToLayer(int16_t assetLayer, Entity& levelAsset) {
    Object *root = GetAssetLayer(assetLayer), *thing = ObjectOf(levelAsset);
    if (root && thing) thing->SetParent(root);
}
void QVLevel::DetachAssetFromLayer(int16_t assetLayer, Entity& levelAsset, Object* attachRoot) {
    Object *root = GetAssetLayer(assetLayer), *thing = ObjectOf(levelAsset);
    // A thing that isn't directly below this layer's root keeps both its parent and its list
    // entry.
    if (!root || !thing || thing->Parent() != root) return;
    thing->SetParent(attachRoot);
    RemoveRelationAsset(assetLayer, levelAsset);
}
void QVLevel::DestroyFromAssetLayer(int16_t assetLayer, Entity& levelAsset) {
    Object *root = GetAssetLayer(assetLayer), *thing = ObjectOf(levelAsset);
    if (root && thing && thing->Parent() == root) thing->DestroyNow();  // its lists then know it no more
}

QVController* QVLevel::SpawnController(std::string_view spawnClasses, std::string_view objectName) {
    QVGameStage* stage = currentStage();
    // Without a stage nothing is spawned and the result is null.
    return stage ? stage->SpawnController(spawnClasses, objectName) : nullptr;
}

Vector3 QVLevel::GetNearNavigationPoint(Vector3 checkPoint) const {
    // Without a navigation mesh the point comes back unchanged.
    if (NavMesh::Main()) NavMesh::Main()->Nearest(checkPoint, 1, checkPoint);
    return checkPoint;
}

// ---- events

void QVLevel::AddEventAction(std::string_view eventKey, Handler eventHandler) {
    eventRegistry[eventKey].Add(std::move(eventHandler));
}
void QVLevel::ClearEventActions() {
    // Empties each event's handlers but keeps its key.
    for (auto& [key, handlers] : eventRegistry) handlers.RemoveAll();
}
void QVLevel::OnNotifyEventAction(std::string_view eventKey, const std::any& eventParameter) {
    // Looks the key up instead of indexing, so an event nobody listens to is ignored and leaves no
    // entry.
    if (auto* handlers = eventRegistry.Find(eventKey)) handlers->Raise(eventParameter);
}
