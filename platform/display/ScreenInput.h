#pragma once
#include "platform/base/Ref.h"

namespace platform {

struct InputEvent;

// Hands what the player does to the user interface, as long as it lives.
class ScreenInput : public Entity {
public:
    ScreenInput();
    // Tells the window's input method where something is being written.
    void FollowCaret() const;

private:
    void Hand(const InputEvent& event);
};

}  // namespace platform
