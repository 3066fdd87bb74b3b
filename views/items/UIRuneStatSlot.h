#pragma once
#include <cstdint>

#include "ui/kit/FontColor.h"

// A stat of a rune, and what the next enchantment would make of it.
struct RuneStatSlotData {
    bool isMain = false;
    uint32_t statType = 0;
    int64_t baseValue = 0;  // now
    int64_t curValue = 0;   // of a main stat its next value, of any other the group of the values that it may get

    int64_t difValue() const { return curValue - baseValue; }
};

class UIRuneStatSlot : public ui::View {
public:
    using View::View;
    void SetData(const RuneStatSlotData& data, bool hideGabValue = false);
    void ScrollCellContent(int, const RuneStatSlotData& data) { SetData(data); }

    ui::Text statNameText{this, "statNameText"}, statValueText{this, "statValueText"};
    FontColor gabValueText{this, "gabValueText"};
};
