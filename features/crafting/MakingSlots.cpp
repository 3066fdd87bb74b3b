/*
 * Fills the rows of the crafting lists: one kind for a recipe, one for a material. The caller
 * works out the amounts and passes them in; the slots turn them into texts, colours and grey
 * states. Each call sets the states both ways, so a slot can be filled again with other data.
 */
#include "features/crafting/MakingSlots.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "platform/text/Format.h"
#include "ui/layout/Role.h"

using namespace GameCoreGroupLowData;
using platform::Format;

UIMakingItemSlot::UIMakingItemSlot() {
    itemSlotButton.SetRole(ui::Role::WholeRow);
    itemIcon.SetCatchesPointer(false);  // a press on it is one on the row
}

void UIMakingItemSlot::SetData(const MakeItem_InfoTable& recipe, uint32_t times, bool isSelect) {
    itemIcon.Init_View(
        InvenSlotData(recipe.MakeResultItemID, recipe.MakeResultCount, 0, recipe.MakeResultItemEnchantGrade));
    slotItemNameText.Set(Crafting::NameOf(recipe.MakeResultItemID, recipe.MakeResultItemEnchantGrade));
    constexpr int kDim = 3;
    // With 0 makes the name is dimmed, the amount hidden and the row greyed; otherwise the name
    // takes the colour of the item's grade.
    times ? slotItemNameText.OnColorChangerByGrade(Crafting::GradeOf(recipe.MakeResultItemID))
          : slotItemNameText.OnColorChanger(kDim);
    slotItemAvailableText.SetActive(times);
    slotItemAvailableText.Set(Format("{0} ({1:N0})", GetLocaleByTid("MakeItemLimitTarget_0004"), times));
    levelLimitText.SetActive(!Crafting::FitsLevel(recipe));
    levelLimitText.Set(Crafting::LevelsOf(recipe));
    selectFrame.SetActive(isSelect);
    SetGrey(!times);
    UIMgr::CreateReddotObject(&itemIcon, {eReddotContentsType::ItemMake}, {recipe.TID});
}

void UIMakingResourceSlot::SetResourceData(const MakeItem_MaterialTable& material, uint64_t owned, uint32_t times) {
    resourceItemIcon.Explain(InvenSlotData(material.MaterialItemID, 0, 0, material.ConditionEnchant));
    resourceItemName.Set(Crafting::NameOf(material.MaterialItemID, material.ConditionEnchant));
    resourceItemName.OnColorChangerByGrade(Crafting::GradeOf(material.MaterialItemID));
    resourceFailText.SetActive(material.FailedMakeKeepChangeType);
    // Widened before multiplying, so a large amount cannot overflow 32 bits.
    const uint64_t need = uint64_t(material.NeedCount) * times;
    resourceNeedAmount.Set(Format("{0:N0}/{1:N0}", owned, need));
    resourceNeedAmount.OnColorChanger(owned >= need);
    // Grey goes by one make, the colour above by the wanted number: owning 5 of 3 each for 2 makes
    // shows 5/6 as short, yet not grey.
    resourceItemIcon.SetGrey(owned < material.NeedCount);
}

void UIMakingResourceSlot::SetActiveReplaceBtn(bool on, bool suffices) {
    resourceReplaceButton.SetActive(on);
    // The mark never shows without the button, whatever suffices says.
    reddotObj.SetActive(on && suffices);
}
