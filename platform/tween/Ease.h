#pragma once
#include <cstdint>
#include <vector>

namespace platform {

// How a change runs between its start and its end. The numbers stand in stored settings.
enum class Ease : uint8_t {
    Unset,  // as OutQuad
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
};

// What part of the way is done at a part of the time, 0 to 1; some go beyond on their way.
float Eased(Ease ease, float time);

// A line through keys, smooth or with corners, as its tangents say.
struct Curve {
    struct Key {
        float time, value;
        float in = 0, out = 0;  // how steeply it arrives and leaves
    };
    std::vector<Key> keys;  // by time

    static Curve Straight() { return {{{0, 0, 1, 1}, {1, 1, 1, 1}}}; }
    float At(float time) const;  // before the first and after the last key: theirs
};

}  // namespace platform
