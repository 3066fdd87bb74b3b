#pragma once
#include "platform/ui/Text.h"

// A line of a list of values.
struct UINameValuePairSlot : ui::View {
    using View::View;
    void SetData(std::string_view name, std::string_view value) {
        SetName(name);
        SetValue(value);
    }
    void SetName(std::string_view name) { nameText.Set(name); }
    void SetValue(std::string_view value) { valueText.Set(value); }

    ui::Text nameText{this, "nameText"}, valueText{this, "valueText"};
};
