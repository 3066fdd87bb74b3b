#pragma once
#include <map>
#include <span>
#include <string>

#include "platform/base/Bound.h"
#include "platform/scene/Component.h"

namespace platform {

// Chooses what its model plays by what it is told. A trigger sets off a movement, once; a number that goes with it says
// which of several.
//
//     constexpr Animator::Move kMoves[] = {{"goTrigger", "Walk", true}, {"goTrigger", "Run", true, "haste", 0.5f}};
//     animator->Set("haste", 1);
//     animator->Set("goTrigger");
class Animator final : public Component {
public:
    struct Move {
        std::string_view trigger, clip;
        bool loops = false;
        std::string_view number = {};  // of a trigger's moves the last one plays whose number is reached
        float least = 0;
    };
    explicit Animator(std::span<const Move> moves) : moves(moves) {}

    void Set(std::string_view name, float to = 1);
    void Clear(std::string_view name) { Set(name, 0); }
    float Get(std::string_view name) const;  // 0 for what was never set

    Bound<void(std::string_view clip)> onBegin;

private:
    void OnFrame() override;

    std::span<const Move> moves;
    std::map<std::string, float, std::less<>> values;
};

}  // namespace platform
