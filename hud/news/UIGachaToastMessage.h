#pragma once
#include "platform/ui/Motion.h"
#include "platform/ui/Text.h"

// A line for a moment where other messages don't show: on the stage of a summon.
class SummonStageLine : public ui::View {
public:
    void OnShowMessage(std::string_view text, float seconds);

    ui::Group Parent{this, "Parent"};
    ui::Text text{Parent, "text"};

protected:
    SummonStageLine(Node* parent, const char* name, bool isForErrors);

private:
    ui::Tween ShowMessageCrt;
};

struct UIGachaToastMessage : SummonStageLine {
    UIGachaToastMessage(Node* parent, const char* name) : SummonStageLine(parent, name, false) {}
};
struct UIGachaErrorMessage : SummonStageLine {
    UIGachaErrorMessage(Node* parent, const char* name) : SummonStageLine(parent, name, true) {}
};
