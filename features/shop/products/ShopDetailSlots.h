#pragma once
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "views/creatures/UIPortraitCard.h"

struct Record_ShopItemDetail {
    uint32_t ItemTid = 0;
    uint64_t ItemCount = 0;
};
struct Record_ShopSummonDetail {
    PortraitCardData Data;
    uint64_t ItemCount = 0;
};

// "+4 Sunken Idol x12", in the colour of the grade.
struct GradedLine : ui::View {
    using View::View;
    void Show(uint32_t grade, std::string_view name, uint64_t count);

    FontColor GradeText{this, "gradeText"}, UnitNameText{this, "nameText"}, ItemCountText{this, "countText"};
};

// So many of an item, for lists of what a product brings.
struct UIShopItemDetailSlot : ui::View {
    void ScrollCellContent(int index, const Record_ShopItemDetail& record);

    InvenObject ItemObject{this, "item"};
    GradedLine line{this, "line"};
};

// The same for a creature.
struct UIShopPolymorphAndPetDetailSlot : ui::View {
    void ScrollCellContent(int index, const Record_ShopSummonDetail& record);

    UIPortraitCard PrtraitCard{this, "card"};
    GradedLine line{this, "line"};
};
