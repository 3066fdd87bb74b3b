#pragma once
#include "platform/ui/Button.h"

// Answers only once it has been in view for a moment, so that a tap meant for what stood there before doesn't press it.
class DelayActiveButton : public ui::Button {
public:
    DelayActiveButton(Node* parent, const char* name, const char* textKey = nullptr);
    DelayActiveButton(Node& parent, const char* name, const char* textKey = nullptr)
        : DelayActiveButton(&parent, name, textKey) {}
    void ActiveButton() { SetInteractable(true); }

    float delayTime = 0.5f;
};
