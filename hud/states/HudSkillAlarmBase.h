#pragma once
#include "hud/panel/HudPart.h"
#include "platform/time/DateTime.h"
#include "ui/kit/Countdown.h"

// A state that holds the main player, with its time.
struct HudSkillAlarmSlot : ui::View {
    ui::Item skill{this, "skill"};

    void OnInit(uint32_t abilityTid, platform::DateTime from, platform::DateTime to);
    platform::Callback<void()> onEnd;

private:
    ui::Countdown coolTime{*this, [this](float rest, const std::string& text) { Step(rest, text); }};
    void Step(float rest, const std::string& text);
    platform::DateTime end;
    platform::Tween pulse;
};

// Stuns, poisons and the like that work on the main player, the worst first.
class HudSkillAlarmBase : public HudPart {
public:
    HudSkillAlarmBase(HudPanel* panel, const char* name) : HudPart(panel, name) {}

    RondoHorizontalRect<HudSkillAlarmSlot> Scroll{this, "Scroll"};

    void Refresh(HUDType) override { RefreshData(); }
    void OnAddData(uint64_t key, uint32_t abilityTid, float seconds, bool isNewBuff);
    void OnRemoveData(uint64_t key);

    struct Record {
        uint64_t key;
        uint32_t abilityTid, priority;
        platform::DateTime start, end;
    };
    const std::vector<Record>& Records() const { return records; }  // in the order in which they stand

private:
    void RefreshData();  // without those that are over
    std::vector<Record> records;
};
