/*
 * Fills the slot of a drawn option with its texts and gauge, and on demand its sleeping state and
 * lock. SetOptionSlot clears the sleeping state, so SetAsleep has to be called after it.
 */
#include "views/enhance/UIOptionGaugeSlot.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "views/enhance/Staging.h"

void UIOptionGaugeSlot::SetOptionSlot(std::string_view name, std::string_view value, float gauge, bool addEffect) {
    optionNameText.Set(name);
    // A full gauge, 1 or more, gets an extra word and its own colour.
    const bool isBest = gauge >= 1;
    optionNumberText.Set(isBest
                             ? platform::Format("{0} {1}", value, GameCoreGroupLowData::GetLocaleByTid("CommonUI_0149"))
                             : std::string(value));
    optionNumberText.OnColorChanger(isBest ? 2 : 0);
    gaugebar.SetActive(gauge >= 0);
    gaugebar.Set(std::max(gauge, 0.f));
    SetAsleep({});
    if (addEffect) Shine(*this, 0.6);
}

void UIOptionGaugeSlot::SetAsleep(std::string_view until) {
    asleepText.Set(until);
    SetGrey(!until.empty());
}

void UIOptionGaugeSlot::SetLock(bool isLocked, bool isUsable, platform::Callback<void()> pressed) {
    // The constructor hides the button, so a slot shows a lock only once this was called.
    lockBtn.SetActive(true);
    lockBtn.SetSelected(isLocked);
    lockBtn.SetInteractable(isUsable);
    lockBtn.OnClick(std::move(pressed));
}
