#pragma once
#include "ui/kit/UIBtnCntTrigger.h"

// So many of something: up and down, also held, by ten or a hundred where there are as many, all, or typed.
class CountStepper : public ui::View {
public:
    CountStepper(ui::Node* parent, const char* name);
    CountStepper(ui::Node& parent, const char* name) : CountStepper(&parent, name) {}

    void Init(uint64_t most, uint64_t count);
    void Set(uint64_t to);  // at least one, at most what there is
    uint64_t Count() const { return count; }
    void OnChange(platform::Callback<void()> action) { changed = std::move(action); }

    ui::Text curCntText{this, "curCntText"};
    ui::Button minusBtn{this, "minusBtn"}, plusBtn{this, "plusBtn"}, textkeyPad{this, "keyPadBtn"};
    ui::Button clearBtn{this, "clearBtn", "CommonUI_0181"}, plus10Btn{this, "plus10Btn"},
        plus100Btn{this, "plus100Btn"}, maxBtn{this, "maxBtn", "CommonUI_0149"};

private:
    UIBtnCntTrigger holdsMinus{minusBtn, [this] { Set(count - 1); }}, holdsPlus{plusBtn, [this] { Set(count + 1); }};
    uint64_t most = 1, count = 1;
    platform::Callback<void()> changed;
};
