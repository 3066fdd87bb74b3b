#pragma once
#include <cstdlib>
#include <string>

#include "platform/display/Display.h"
#include "platform/display/DrawWish.h"
#include "platform/scene/TestWorld.h"

// What a test plays as a player would see it, for the eye alone: PNG files in the folder that VOSK_PICTURES names.
// Without one nothing is drawn.
//
//     Pictures pictures{practice.world};
//     pictures.Take("class-info");
class Pictures {
public:
    explicit Pictures(platform::TestWorld& world) : world(world) {
        if (!Folder()) return;
        platform::Display::Open({.width = 1280, .height = 720, .offscreen = true});
        rarely.emplace().interval = 1000;
    }
    Pictures(const Pictures&) = delete;
    ~Pictures() {
        if (!Folder()) return;
        platform::Display::Close();
    }

    static const char* Folder() { return std::getenv("VOSK_PICTURES"); }
    void Take(const std::string& name, double after = 0) {
        if (!Folder()) return;
        if (after > 0) world.Play(after, 0.05);
        world.Frame();
        platform::Display::Draw();
        platform::Display::Picture().SavePng(std::string(Folder()) + "/" + name + ".png");
    }

    // Also in a narrow window.
    void TakeInTwoSizes(const std::string& name, double after = 0) {
        if (!Folder()) return;
        for (const auto& [width, height] : {std::pair{800, 600}, std::pair{1280, 720}}) {
            platform::Window::Main()->SetSize(width, height, false);
            Take(name + "-" + std::to_string(width), after + 0.1);
        }
    }

private:
    platform::TestWorld& world;
    std::optional<platform::DrawWish> rarely;
};
