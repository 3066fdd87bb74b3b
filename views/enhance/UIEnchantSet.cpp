/*
 * Offers target levels as a row of choices, one for each multiple of the step up to the highest
 * level, and disables those already reached.
 */
#include "views/enhance/UIEnchantSet.h"

#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"UIEnchantSet", R"(
    size   0x44
    fill   0,2  row 8  targetText~text.caption 62x0 btns~choice
)"};

void UIEnchantSet::Init(uint32_t current, uint32_t most, platform::Callback<void(uint32_t)> chosen, uint32_t every) {
    step = every;
    std::vector<std::string> levels;
    for (uint32_t level = step; level <= most; level += step) levels.push_back(std::to_string(level));
    // Index 0 stands for the first multiple: with a step of 5, index 2 reports (2 + 1) * 5 = 15.
    btns.SetNames(levels, [this, chosen = std::move(chosen)](int at) mutable { chosen((uint32_t(at) + 1) * step); });
    for (int at = 0; at < btns.Count(); ++at) {
        btns[at].SetInteractable((uint32_t(at) + 1) * step > current);
        btns[at].OnClick(ui::Sound::Toggle, [this, at] { btns.Select(at); });  // also of the one that is on
    }
}
