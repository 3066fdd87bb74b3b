#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/Icon.h"
#include "ui/kit/RondoRect.h"

struct EmoticonTable;

struct UIEmoticonSlot : ui::View {
    UIEmoticonSlot() : UIEmoticonSlot(nullptr, "UIEmoticonSlot") {}
    UIEmoticonSlot(Node* parent, const char* name) : View(parent, name) {}

    ui::Button EmoticonBtn{this, "EmoticonBtn"};
    ui::Icon emoticon{this, "emoticon"};
};

// What the player may show the others without a word. A button opens the choice.
class UIEmoticon : public HudPart {
public:
    using HudPart::HudPart;
    void Wire() override;
    void Refresh(HUDType) override;

    ui::Button emoticonBtn{this, "emoticonBtn"};
    RondoHorizontalRect<UIEmoticonSlot> emoticonPopup{this, "emoticonPopup"};
};
