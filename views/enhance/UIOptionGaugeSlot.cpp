#include "views/enhance/UIOptionGaugeSlot.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "views/enhance/Staging.h"

void UIOptionGaugeSlot::SetOptionSlot(std::string_view name, std::string_view value, float gauge, bool addEffect) {
    optionNameText.Set(name);
    const bool isBest = gauge >= 1;
    optionNumberText.Set(isBest
                             ? platform::Format("{0} {1}", value, GameCoreGroupLowData::GetLocaleByTid("CommonUI_0149"))
                             : std::string(value));
    optionNumberText.OnColorChanger(isBest ? 2 : 0);
    gaugebar.Set(gauge);
    if (addEffect) Shine(*this, 0.6);
}

void UIOptionGaugeSlot::SetLock(bool isLocked, bool isUsable, platform::Callback<void()> pressed) {
    lockBtn.SetActive(true);
    lockBtn.SetSelected(isLocked);
    lockBtn.SetInteractable(isUsable);
    lockBtn.OnClick(std::move(pressed));
}
