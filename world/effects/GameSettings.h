#pragma once
#include <memory>

#include "platform/math/Color.h"

// How units light up when they transform or are hit, and melt away when they die. The values stand in
// assets/Internal/GameSettings.json; times are seconds.
struct GameSettings {
    platform::Color TransformFresnelColor;
    float TransformStrength = 0;
    float TransformFresnelStartIntensity = 0, TransformFresnelEndIntensity = 0;
    float TransformFresnelDuration = 0, TransformFresnelDelay = 0;

    platform::Color HitFresnelColor;
    float HitStrength = 0;
    float HitFresnelStartIntensity = 0, HitFresnelEndIntensity = 0;
    float HitFresnelDuration = 0, HitFresnelDelay = 0;

    platform::Color DeathDissolveColor;
    float DeathDissolveStrength = 0;
    float DeathDissolveDuration = 0, DeathDissolveDelay = 0;

    // None when the file is missing or damaged.
    static std::shared_ptr<const GameSettings> Load();
};
