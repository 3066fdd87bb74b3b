#pragma once
#include <array>

#include "hud/panel/HudPart.h"
#include "platform/tween/Tween.h"

// What was just found: the newest at the bottom, pushing the older ones upwards. Each comes and goes by itself.
class UIDropItemGenerater : public HudPart {
public:
    UIDropItemGenerater(HudPanel* panel, const char* name);

    ui::Effect stage{this, "stage"};

    void Wire() override;
    void OnAddItem(bool isDisassembled, uint32_t itemTid, uint32_t enchantGrade, uint64_t count);

private:
    struct Slot;
    static constexpr int kSlots = 5;  // the oldest makes room for one more
    std::array<Slot*, kSlots> slotList{};
    std::vector<Slot*> currentViewSlotList;  // oldest first
    int currentNum = 0;
};

// How much gold or experience a kill brought: small notes that rise and fade.
class UIDropMiniSlotGenerater : public HudPart {
public:
    UIDropMiniSlotGenerater(HudPanel* panel, const char* name, bool isGold) : HudPart(panel, name), isGold(isGold) {}

    ui::Effect stage{this, "stage"};

    void Wire() override;
    void AddMiniDrop(uint32_t amount);

private:
    struct Note;
    std::vector<Note*> sleepSlotList;
    bool isGold;
};
