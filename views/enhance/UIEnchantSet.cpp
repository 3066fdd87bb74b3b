#include "views/enhance/UIEnchantSet.h"

void UIEnchantSet::Init(uint32_t current, uint32_t most, platform::Callback<void(uint32_t)> chosen) {
    std::vector<std::string> levels;
    for (uint32_t level = 1; level <= most; ++level) levels.push_back(std::to_string(level));
    btns.SetNames(levels, [chosen = std::move(chosen)](int index) mutable { chosen(uint32_t(index) + 1); });
    btns.SetSound(ui::Sound::Toggle);
    for (int index = 0; index < btns.Count(); ++index) btns[index].SetInteractable(uint32_t(index) >= current);
}
