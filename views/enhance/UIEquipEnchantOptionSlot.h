/*
 * A row that shows texts prepared elsewhere and works out nothing but visibility and colour.
 */
#pragma once
#include "platform/ui/Text.h"
#include "rules/items/ItemTexts.h"
#include "ui/kit/Icon.h"

// A stat before and after, and the change between.
class UIEquipEnchantOptionSlot : public ui::View {
public:
    using View::View;
    void SetData(const EquipEnchantOptionData& data);
    // The index isn't used, because what a row shows depends on its data alone.
    void ScrollCellContent(int, const EquipEnchantOptionData& data) { SetData(data); }

    ui::Text statNameText{this, "statNameText"}, beforeStatText{this, "beforeStatText"};
    ui::Icon arrowObj{this, "arrowObj"};
    ui::Text afterStatText{this, "afterStatText"}, comparsionText{this, "comparsionText"};
};
