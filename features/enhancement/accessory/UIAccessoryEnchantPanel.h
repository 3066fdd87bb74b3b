/*
 * Lays out the accessory window and holds the state its three pages share: the current tab, the
 * chosen slot and the scroll position still to be set. The pages for grades, smelting and the
 * total are all built with the window, and Refresh switches them and the two side sections on or
 * off.
 */
#pragma once
#include "features/enhancement/accessory/AccessoryGradePage.h"
#include "features/enhancement/accessory/AccessoryScorePage.h"
#include "features/enhancement/accessory/AccessorySmeltPage.h"
#include "ui/doors/Enhancement.h"
#include "ui/kit/UIDynamicTab.h"

// Makes accessories better: the slots that they are worn in, their sub-options, and what all slots give together.
class UIAccessoryEnchantPanel : public EnhanceWindow {
public:
    UIAccessoryEnchantPanel();
    void AwakeInit() override;
    void LateInit(AccessoryEnchantContentType type, uint64_t gsn);
    void Refresh() override;

    ui::Text title{this, "title", "MakeItemMainCategory_300"};
    UIDynamicTab contentTab{this, "contentTab"};
    ui::Button closeBtn{this, "closeBtn"};

    AccessoryGradePage gradePage{this, "gradePage", "CommonUI_1803"};
    AccessorySmeltPage smeltPage{this, "smeltPage", "CommonUI_1803"};
    AccessoryScorePage scorePage{this, "scorePage", "CommonUI_1306"};

    // Serves both the grade and the smelting tab; totalSide takes its place on the total tab.
    ui::Section slotSide{this, "slotSide", "CommonUI_1913"};
    ui::Button helpBtn{slotSide, "helpBtn"};
    ui::List<UIEquipAccessorySlot> accessorySlotList{slotSide, "accessorySlotList"};
    RondoRect<AccessoryGradeSlot> gradeList{slotSide, "gradeList"};

    ui::Section totalSide{this, "totalSide", "CommonUI_1806"};
    ui::Button scoreHelpBtn{totalSide, "helpBtn"};
    UICommonCombatPower totalCombatPower{totalSide, "totalCombatPower"};
    RondoRect<UINameValuePairSlot> totalList{totalSide, "totalList"};

private:
    TryingPage& ShownPage() override;
    void ShowPage(AccessoryEnchantContentType to);
    void ShowSlots();
    void Choose(accessories::eEquipSlotType slot);

    // Its number is also the tab's place in contentTab and the row of the help texts.
    AccessoryEnchantContentType type = AccessoryEnchantContentType::Enchant;
    // Kept when the tab changes, so each page opens on the same slot.
    accessories::eEquipSlotType slot{};
    uint32_t lastNext = 0;  // the highest grade that is open, or could be
    // Set by Choose or when lastNext changes, and used up by the next Refresh.
    bool goesToTop = false;
};
