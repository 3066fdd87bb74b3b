/*
 * A part of the sleep screen that keeps running totals of gains and a list of finds, fed by
 * events.
 */
#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"

// What the character has gained since the screen sleeps.
class SleepFinds : public HudPart {
public:
    using HudPart::HudPart;

    ui::Text expNameText{this, "expNameText", "CommonUI_1320"}, txtGetExp{this, "txtGetExp"};
    ui::Icon cpIcon{this, "cpIcon"};
    ui::Text txtGetCp{this, "txtGetCp"};
    // The owner switches behindText on and off; nothing in this class does.
    ui::Text findsNameText{this, "findsNameText", "CommonUI_1841"}, behindText{this, "behindText", "Loot_StaysBehind"};
    RondoRect<InvenObject> scolllItem{this, "scolllItem"};

    void Wire() override;
    // Needed at the start of each sleep, or the last one's sums carry on.
    void Begin();

private:
    void Add(const InvenSlotData& item);
    void ShowGains();
    void ShowFinds();

    uint64_t exp = 0, gold = 0;
    std::vector<InvenSlotData> finds;  // what stacks stands there once
};
