#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Scene.h"

// A scene for developers, with what it is there to try. ./play --scene NAME opens it:
//
//     static ToolScene scene{"Kites", ToolScene::Needs::Nothing, [] { Object::Create("kite")->Add<Kite>(); }};
//
// One that needs the game's tables and packages comes after start-up, where the lobby would, and a camera looks at the
// object "TargetCameraPos", if there is one. The others come at once: their widgets show their own words ("=Again"). A
// scene's panel is a ScenePanel.
class ToolScene {
public:
    enum class Needs : bool { Nothing, Content };
    ToolScene(const char* name, Needs needs, void (*build)());

    // Makes it the first scene. False when there is none of that name.
    static bool Open(std::string_view name);
    static std::vector<std::string> Names();

private:
    const char* name;
    Needs needs;
    platform::SceneContent content;
    ToolScene* next;
};
