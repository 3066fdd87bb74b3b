#pragma once
#include <functional>
#include <memory>
#include <sstream>
#include <string>
#include <vector>

#include "platform/assets/Asset.h"

namespace platform {

// What happens beside a movement, at its moments: effects, sounds, a shaken camera. The file is a text with a clip a
// line, from second to second, in groups of which some may be played alone:
//
//     0.18 0.30 effect Fx_Slash at Weapon_R
//     0.20 0.30 sound 60002
//     group Great
//     0.18 0.40 always effect Fx_Dust      (each frame, not once)
class TimelineClip {
public:
    virtual ~TimelineClip() = default;
    // For a model that plays it. What comes back ends it, at its second moment or when the playing is broken off.
    using End = std::function<void()>;
    virtual End Act(Object& model) const = 0;

    float from = 0, to = 0;  // seconds
    bool always = false;
    std::string group;

    // A kind of clip, registered where it can be carried out. It reads the rest of its line, and throws what is wrong.
    //
    //     static TimelineClip::Kind sound{"sound", [](std::istream& words) -> std::unique_ptr<TimelineClip> { ... }};
    struct Kind {
        using Read = std::unique_ptr<TimelineClip> (*)(std::istream& words);
        Kind(const char* word, Read read);
        const char* word;
        Read read;
        Kind* next;
    };
};

struct Timeline final : Asset {
    std::vector<std::unique_ptr<const TimelineClip>> clips;
    float seconds = 0;

    static std::shared_ptr<Timeline> Read(const std::string& text);  // throws std::runtime_error, with the line
};

}  // namespace platform
