#pragma once
#include "platform/math/Rect.h"
#include "platform/ui/Node.h"

namespace platform {

struct InputEvent;

// Hands what the player does to the user interface, as long as it lives.
class ScreenInput : public Entity {
public:
    ScreenInput();
    // Tells the window's input method where something is being written.
    void FollowCaret();

private:
    void Hand(const InputEvent& event);
    ui::NodeRef written;  // the field
    Rect caret;
};

}  // namespace platform
