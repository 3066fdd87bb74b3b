#pragma once
#include "platform/ui/Button.h"
#include "platform/ui/Slider.h"
#include "ui/kit/FontColor.h"

// An option that was drawn by chance, and how good the draw was. One at its best is marked. Some can be locked, so that
// another draw leaves them alone.
class UIOptionGaugeSlot : public ui::View {
public:
    UIOptionGaugeSlot() : UIOptionGaugeSlot(nullptr, "option") {}
    UIOptionGaugeSlot(ui::Node* parent, const char* name) : View(parent, name) { lockBtn.SetActive(false); }
    // Below 0 it has no gauge.
    void SetOptionSlot(std::string_view name, std::string_view value, float gauge, bool addEffect = false);
    void SetAsleep(std::string_view until);  // empty: it counts
    void SetLock(bool isLocked, bool isUsable, platform::Callback<void()> pressed);

    ui::Text optionNameText{this, "optionNameText"};
    FontColor optionNumberText{this, "valueText"};
    ui::Text asleepText{this, "unlockValue"};
    ui::Gauge gaugebar{this, "gaugebar"};
    ui::Button lockBtn{this, "lockBtn"};
};
