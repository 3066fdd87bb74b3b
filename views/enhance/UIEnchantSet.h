#pragma once
#include "ui/kit/Tabs.h"

// Until which level to go on: those that are reached can't be chosen.
class UIEnchantSet : public ui::View {
public:
    UIEnchantSet(ui::Node* parent, const char* name) : View(parent, name) {}
    UIEnchantSet(ui::Node& parent, const char* name) : UIEnchantSet(&parent, name) {}

    // Offers every level, or every fifth.
    void Init(uint32_t current, uint32_t most, platform::Callback<void(uint32_t level)> chosen, uint32_t step = 1);
    void SetSelect(uint32_t level) { btns.SelectSilent(int(level / step) - 1); }  // 0: none

    ui::Text targetEnchantSetLocaleText{this, "targetText", "CommonUI_0059"};
    ui::Choice btns{this, "btns"};

private:
    uint32_t step = 1;
};
