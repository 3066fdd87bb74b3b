/*
 * Keeps the developers' scenes in a linked list built by their constructors, and opens one by
 * name. Open either loads the scene at once or leaves its name in the settings and sends the game
 * through StartScene. The function bound to StartUnitTestScene then closes the loading panel and
 * sets up the camera.
 */
#include "tools/scenes/ToolScene.h"

#include <algorithm>

#include "core/GameCoreSetting.h"
#include "core/UILanguageSettingHelper.h"
#include "startup/core/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"
#include "ui/message/UIUpdate.h"
#include "world/camera/InGameCameraMgr.h"

// Null is a constant, so this is set before any constructor runs, and scenes in other files can
// register in whatever order static objects are built.
static ToolScene* scenes = nullptr;

ToolScene::ToolScene(const char* name, Needs needs, void (*build)())
    : name(name), needs(needs), content(name, build), next(scenes) {
    scenes = this;
}

std::vector<std::string> ToolScene::Names() {
    std::vector<std::string> names;
    for (const ToolScene* scene = scenes; scene; scene = scene->next) names.emplace_back(scene->name);
    std::ranges::sort(names);
    return names;
}

bool ToolScene::Open(std::string_view name) {
    const ToolScene* scene = scenes;
    while (scene && scene->name != name) scene = scene->next;
    if (!scene) return false;
    if (scene->needs == Needs::Nothing) {
        UILanguageSettingHelper::InitLanguageSetting();
        ports::InitUi();
        UIUpdate::instance();  // messages, and the way out by Escape
        return platform::Scenes::Load(name);
    }
    GameCoreSetting::instance()->IsUnitTestCreate = true;
    GameCoreSetting::instance()->UnitTestScene = name;
    platform::Scenes::Load("StartScene");
    FSM_SceneState::instance();
    return true;
}

static platform::Bind start{ports::StartUnitTestScene, [] {
                                ports::CloseLoadingPanel();
                                InGameCameraMgr::InitCamera();
                                if (auto* seen = platform::Object::Find("TargetCameraPos"))
                                    InGameCameraMgr::SetTargetCamera(seen);
                            }};
