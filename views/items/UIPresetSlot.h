#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/FontColor.h"
#include "ui/theme/Colours.h"

// The number of a preset, with another look for the one that is on.
class UIPresetSlot : public ui::View {
public:
    using View::View;
    void SetState(bool on) {
        isOn = on;
        onBg.SetActive(on);
        slotNumText.SetColor(on ? ui::colour::kGlow : ui::colour::kSoft);
    }
    bool IsOn() const { return isOn; }

    ui::Group onBg{this, "selectFrame"};
    FontColor slotNumText{this, "slotNumText"};

private:
    bool isOn = false;
};
