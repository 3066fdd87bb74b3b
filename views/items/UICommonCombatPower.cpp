/*
 * Shows a power as a number, a range or a placeholder. Each way goes through Clear, which ends a
 * running flash and restores the size before the text changes.
 */
#include "views/items/UICommonCombatPower.h"

#include <utility>

#include "platform/text/Format.h"

using platform::Format;

void UICommonCombatPower::Init(uint64_t value, bool needPlayParticle, bool samePowerCheck) {
    Clear(Format("{0:N0}", value));
    // Stores the value even when no flash follows, so the next comparison is with the latest one.
    const bool isOther = std::exchange(PrevPowerValue, value) != value;
    if (!needPlayParticle || (samePowerCheck && !isOther)) return;
    combatPowerValueText.SetScale(1.35f);
    flash = ui::ScaleTo(&combatPowerValueText, {1, 1}, 0.4);
}

void UICommonCombatPower::TooltipInit(const platform::Exact& least, const platform::Exact& most) {
    // An upper bound of zero counts as unknown.
    Clear(most == platform::Exact() ? "???" : Format("{0:N0} ~ {1:N0}", least.Round(), most.Round()));
}

void UICommonCombatPower::Clear(std::string_view text) {
    flash.Stop();
    combatPowerValueText.SetScale(1);
    combatPowerValueText.Set(text);
}
