#include "features/crafting/MakingSlots.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "platform/text/Format.h"
#include "ui/layout/Role.h"

using namespace GameCoreGroupLowData;
using platform::Format;

std::string MakingNameOf(uint32_t item, uint32_t grade) {
    const Item_InfoTable* row = GetItemInfoByTid(item);
    const std::string name(row ? GetLocaleByTid(row->ItemName) : std::string_view());
    return grade ? Format("{0} +{1}", name, grade) : name;
}
uint32_t MakingGradeOf(uint32_t item) {
    const Item_InfoTable* row = GetItemInfoByTid(item);
    return row ? row->ItemGrade : 0;
}

UIMakingItemSlot::UIMakingItemSlot() { itemSlotButton.SetRole(ui::Role::WholeRow); }

void UIMakingItemSlot::SetData(const MakeItem_InfoTable& recipe, uint32_t times, bool isSelect) {
    itemIcon.Init_View(
        InvenSlotData(recipe.MakeResultItemID, recipe.MakeResultCount, 0, recipe.MakeResultItemEnchantGrade));
    slotItemNameText.Set(MakingNameOf(recipe.MakeResultItemID, recipe.MakeResultItemEnchantGrade));
    slotItemNameText.OnColorChangerByGrade(int(MakingGradeOf(recipe.MakeResultItemID)));
    slotItemAvailableText.SetActive(times);
    slotItemAvailableText.Set(Format("{0} ({1:N0})", GetLocaleByTid("MakeItemLimitTarget_0004"), times));
    levelLimitText.SetActive(!Crafting::FitsLevel(recipe));
    if (levelLimitText.IsSwitchedOn()) {
        const uint32_t least = recipe.MakeItemLimitPlayerLevel[0], most = recipe.MakeItemLimitPlayerLevel[1];
        levelLimitText.Set(!most    ? GetLocaleFormatByTid("CommonUI_1158", least)
                           : !least ? GetLocaleFormatByTid("CommonUI_1159", most)
                                    : GetLocaleFormatByTid("CommonUI_1160", least, most));
    }
    selectFrame.SetActive(isSelect);
    SetGrey(!times);
    UIMgr::CreateReddotObject(&itemIcon, {eReddotContentsType::ItemMake}, {recipe.TID});
}

UIMakingResourceSlot::UIMakingResourceSlot() { resourceItemIcon.OnClickViewTooltipSetting(); }

void UIMakingResourceSlot::SetResourceData(const MakeItem_MaterialTable& material, uint64_t owned, uint32_t times) {
    resourceItemIcon.Init_View(InvenSlotData(material.MaterialItemID, 0, 0, material.ConditionEnchant));
    resourceItemName.Set(MakingNameOf(material.MaterialItemID, material.ConditionEnchant));
    resourceItemName.OnColorChangerByGrade(int(MakingGradeOf(material.MaterialItemID)));
    resourceFailText.SetActive(material.FailedMakeKeepChangeType);
    const uint64_t need = uint64_t(material.NeedCount) * times;
    resourceNeedAmount.Set(Format("{0:N0}/{1:N0}", owned, need));
    resourceNeedAmount.OnColorChanger(owned >= need);
    resourceItemIcon.SetGrey(owned < material.NeedCount);
}

void UIMakingResourceSlot::SetActiveReplaceBtn(bool on, bool suffices) {
    resourceReplaceButton.SetActive(on);
    reddotObj.SetActive(on && suffices);
}
