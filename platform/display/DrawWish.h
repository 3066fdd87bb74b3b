#pragma once
#include <optional>

#include "platform/render/Views.h"

namespace platform {

// How the picture is drawn.
struct Drawing {
    int perSecond = 60;  // frames of the game; 0: as many as there can be
    int interval = 1;    // only every so manieth is drawn
    SceneDetail detail{};
    int textureLimit = 0;  // so many of the finest steps of the world's textures are left out
    float sceneScale = 1;  // the scene has fewer pixels, as a share of the window's; what lies over it stays sharp
};

// What somebody wants of it, for as long as he is there: weak machines, screens that sleep, testers. Of rates the
// thriftiest holds, of all else the newest wish.
//
//     platform::DrawWish thrifty;
//     thrifty.interval = 5;
struct DrawWish {
    DrawWish();
    ~DrawWish();
    DrawWish(const DrawWish&) = delete;

    std::optional<int> perSecond, interval;
    std::optional<SceneDetail> detail;
    std::optional<int> textureLimit;
    std::optional<float> sceneScale;
    bool isUnpaced = false;  // each frame, as soon as the last is done, whatever others wish: to measure them

    static Drawing Now();
};

}  // namespace platform
