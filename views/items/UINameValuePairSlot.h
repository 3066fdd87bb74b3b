#pragma once
#include "ui/kit/FontColor.h"

// A line of a list of values. What a change would add stands behind the value, in green.
struct UINameValuePairSlot : ui::View {
    using View::View;
    void SetData(std::string_view name, std::string_view value, std::string_view gain = {}) {
        SetName(name);
        SetValue(value);
        SetGain(gain);
    }
    void SetName(std::string_view name) { nameText.Set(name); }
    void SetValue(std::string_view value) { valueText.Set(value); }
    void SetGain(std::string_view gain) {
        gainText.Set(gain);
        gainText.OnColorChanger(2);
    }

    ui::Text nameText{this, "nameText"}, valueText{this, "valueText"};
    FontColor gainText{this, "gainText"};
};
