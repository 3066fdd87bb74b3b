#pragma once
#include "platform/ui/Motion.h"
#include "platform/ui/Text.h"

// A line for a moment where other messages don't show: on the stage of a summon.
class UIGachaToastMessage : public ui::View {
public:
    UIGachaToastMessage(Node* parent, const char* name);
    void OnShowMessage(std::string_view text, float seconds);

    ui::Group Parent{this, "Parent"};
    ui::Text TextToast{Parent, "TextToast"};

private:
    ui::Tween ShowMessageCrt;
};
