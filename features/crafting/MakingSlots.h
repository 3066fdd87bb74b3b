#pragma once
#include "features/crafting/CraftingRules.h"
#include "features/crafting/RecipeTexts.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/ReddotObject.h"

// A recipe of the list, with how often it can be made now.
struct UIMakingItemSlot : ui::View {
    UIMakingItemSlot();
    void SetData(const MakeItem_InfoTable& recipe, uint32_t times, bool isSelect);

    InvenObject itemIcon{this, "itemIcon"};
    FontColor slotItemNameText{this, "slotItemNameText"};
    ui::Text levelLimitText{this, "levelLimitText"}, slotItemAvailableText{this, "slotItemAvailableText"};
    ui::Button itemSlotButton{this, "itemSlotButton"};
    ui::Group selectFrame{this, "selectFrame"};
};

// A material of the chosen recipe: what the player owns, and what so many makes take.
struct UIMakingResourceSlot : ui::View {
    void SetResourceData(const MakeItem_MaterialTable& material, uint64_t owned, uint32_t times);
    // Others may take its place, and one of them would do.
    void SetActiveReplaceBtn(bool on, bool suffices);

    InvenObject resourceItemIcon{this, "resourceItemIcon"};
    FontColor resourceItemName{this, "resourceItemName"};
    ui::Text resourceFailText{this, "resourceFailText", "CommonUI_1726"};
    FontColor resourceNeedAmount{this, "resourceNeedAmount"};
    ui::Button resourceReplaceButton{this, "resourceReplaceButton", "Polymorph_0008"};
    ReddotObject reddotObj{resourceReplaceButton, "reddotObj"};
};
