/*
 * Lays out a stat's row and fills it from ready-made texts, hiding the change and the arrow when
 * there is nothing for them to show.
 */
#include "views/enhance/UIEquipEnchantOptionSlot.h"

#include "ui/layout/LayoutFile.h"
#include "ui/theme/Colours.h"

static const ui::LayoutFile layout{"UIEquipEnchantOptionSlot", R"(
    size   0x26
    left   2,0  statNameText~text.line
    right  2,0  row 6  beforeStatText~text.value arrowObj=chevron-right@14 afterStatText~text.value comparsionText~text.value
)"};

void UIEquipEnchantOptionSlot::SetData(const EquipEnchantOptionData& data) {
    statNameText.Set(data.statNameText);
    beforeStatText.Set(data.beforeStatText);
    afterStatText.Set(data.afterStatText);
    // Without a change the text set next would read "()", so it is hidden.
    comparsionText.SetActive(!data.comparsionText.empty());
    comparsionText.Set("(" + data.comparsionText + ")");
    // The arrow needs something to point to: a new value or a change.
    arrowObj.SetActive(!data.afterStatText.empty() || !data.comparsionText.empty());
    const bool isLess = data._isDecreaseStat;
    afterStatText.SetColor(isLess ? ui::colour::kBad : ui::colour::kGold);
    comparsionText.SetColor(isLess ? ui::colour::kBad : ui::colour::kGood);
}
