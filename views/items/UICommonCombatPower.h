/*
 * Declares a text for a power that can swell briefly and shrink back. With samePowerCheck an
 * unchanged value doesn't flash; without it, needPlayParticle alone decides.
 */
#pragma once
#include "platform/math/Exact.h"
#include "platform/ui/Motion.h"
#include "platform/ui/Text.h"

// The combat power of something. It flashes when it is another than before.
class UICommonCombatPower : public ui::View {
public:
    UICommonCombatPower(ui::Node* parent, const char* name) : View(parent, name) { Clear(); }
    UICommonCombatPower(ui::Node& parent, const char* name) : UICommonCombatPower(&parent, name) {}

    void Init(uint64_t value, bool needPlayParticle, bool samePowerCheck = false);
    void TooltipInit(const platform::Exact& least, const platform::Exact& most);
    void Clear(std::string_view text = "-");

    ui::Text combatPowerLocaleText{this, "titleText", "CommonUI_0485"};
    ui::Text combatPowerValueText{this, "combatPowerValueText"};

private:
    // Starts at 0, so a first value of 0 counts as unchanged. Clear and TooltipInit leave it
    // alone.
    uint64_t PrevPowerValue = 0;
    ui::Tween flash;
};
