/*
 * Shows and hides the pieces that came with the scene, group by group. MapLoadScene starts and
 * ends the agents; each agent then listens for changes of the graphic settings and for the
 * player's move to another square. On such a move it switches off what it showed before and
 * switches on the pieces filed under the squares around the player. The keys of PositionObjectDic
 * must therefore be made with Cell::Key from squares of EnableCellBase.
 */
#include "world/map/MapLoadScene.h"

#include "platform/render/Views.h"
#include "platform/scene/Scene.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

void SetCastShadow(Object& object, bool on) {
    std::vector<MeshView*> meshes;
    object.GetAllBelow(meshes);
    for (MeshView* mesh : meshes) mesh->material.castsShadow = on;
}

void MapLoadScene::Start() {
    for (auto* agent : Scenes::FindComponents<MapLoadSceneSplitAgent>()) agent->Init();
}
void MapLoadScene::End() {
    std::vector<MapLoadSceneSplitAgent*> agents;
    for (Scene* scene : Scenes::All())
        for (Object* root : scene->Roots()) root->GetAllBelow(agents);
    for (auto* agent : agents) agent->End();
}

void MapLoadSceneSplitAgent::Create() {
    for (Object* child : Owner()->Children()) FindedChildObjectList.push_back(child);
}

void MapLoadSceneSplitAgent::Init() {
    End();
    // No square of the player equals this, so the next NewGridMapLoad is not passed over as
    // unchanged.
    cell = {INT_MIN, INT_MIN};
    OnENVGraphicQualitySetting();
    OnENVShadowEnable(eEnvShadowEnableType::Environment);
}
void MapLoadSceneSplitAgent::End() {
    PositionObjectDic.Clear();
    ActiveObjectList.clear();
}

void MapLoadSceneSplitAgent::OnEnable() {
    EventListner::RegisterListner(events::OnENVGraphicQualitySetting, {this, [this] { OnENVGraphicQualitySetting(); }});
    EventListner::RegisterListner(events::OnENVShadowEnable,
                                  {this, [this](eEnvShadowEnableType kind) { OnENVShadowEnable(kind); }});
    // MapLoadSplit sends this when its own, wider square changes, so the small squares here are
    // compared only then and not at each one crossed.
    EventListner::RegisterListner(events::NewGridMapLoad, {this, [this] { OnUpdateSplitEnableObject(); }});
}
void MapLoadSceneSplitAgent::OnDisable() {
    EventListner::RemoveEvent(events::OnENVGraphicQualitySetting, this);
    EventListner::RemoveEvent(events::OnENVShadowEnable, this);
    EventListner::RemoveEvent(events::NewGridMapLoad, this);
}

void MapLoadSceneSplitAgent::OnENVGraphicQualitySetting() {
    // Only groups of point lights depend on the setting; others stay possible.
    isEnablePossible = !isPointLight || InGameEnvironmentMgr::isPossibleUsePointLight();
}
void MapLoadSceneSplitAgent::OnENVShadowEnable(eEnvShadowEnableType kind) {
    // A muted group keeps the shadows its pieces already have.
    if (kind != eEnvShadowEnableType::Environment || isMuteGraphicOptionShadow) return;
    for (const auto& piece : FindedChildObjectList)
        if (piece) SetCastShadow(*piece, InGameEnvironmentMgr::isShadowEnableValue(kind));
}
void MapLoadSceneSplitAgent::OnSettingObjectsNotDither() {
    for (const auto& piece : FindedChildObjectList)
        if (piece) piece->SetLayer(int(Layer::MapObjectByNotDither));
}

void MapLoadSceneSplitAgent::OnUpdateSplitEnableObject() {
    if (!isEnablePossible || !CharacterMgr::m_MainPlayer) return;
    const auto now = MapLoadSetting::CellOf(CharacterMgr::m_MainPlayer->Position(), MapLoadSetting::EnableCellBase);
    if (now == cell) return;
    cell = now;
    // Everything shown is switched off first, and the loop below switches on again what is still
    // near. The list is emptied in the same step, ready to be filled anew.
    for (const auto& piece : std::exchange(ActiveObjectList, {}))
        if (piece) piece->SetActive(false);
    // With 10 squares to each side this looks up 21 by 21, or 441 keys, and reaches about 50
    // metres at 5 metres a square.
    for (int i = -MapSearchMeter; i <= MapSearchMeter; ++i)
        for (int j = -MapSearchMeter; j <= MapSearchMeter; ++j) {
            const auto* pieces = PositionObjectDic.Find(MapLoadSetting::Cell{now.x + i, now.z + j}.Key());
            if (!pieces) continue;
            for (const auto& piece : *pieces) {
                if (!piece) continue;
                piece->SetActive(true);
                ActiveObjectList.push_back(piece);
            }
        }
}
