/*
 * Declares the tab that works on a weapon's attribute with stones and change scrolls. The choice
 * itself lives in EnchantPage as target and material; the overrides here decide what the bag
 * offers, how a tap changes the choice and how the page draws it. picks and picked add what a
 * change scroll needs beyond that.
 */
#pragma once
#include "features/enhancement/equipment/EnchantPage.h"
#include "ui/kit/DropDown.h"
#include "views/enhance/Staging.h"
#include "views/enhance/UIMaterialItemSlot.h"

// Stones give a weapon an attribute and make it stronger; a change scroll gives it another one that is as strong.
class AttributePage : public EnchantPage {
public:
    AttributePage(EquipEnchantPanelNew* window, const char* name, const char* titleKey);
    // The panel asks this for pieces that are not locked, so the lock needs no second test here.
    bool Offers(const NetData::EquipmentData& item) const override;
    bool OffersMaterial(uint32_t itemTid) const override;
    bool Toggle(const InvenSlotData& thing) override;
    // Runs for the page being left and again for the one being entered, so it has to bear a page
    // on which nothing is chosen.
    void Clear() override;
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;
    void Ended() override;

    EnchantPair pair{this, "pair"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text attributeText{this, "attributeText", "ContentsMenu_122"}, changeText{this, "changeValue"};
    ui::Text pickText{this, "pickText", "EquipAttributeText_0003"};
    ui::DropDown pickList{this, "pickList"};
    FontColor cautionText{this, "cautionText"};
    UIEnchantSet targets{this, "targets"};
    UIMaterialItemSlot materialSlot{this, "materialSlot"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Text noticeText{this, "noticeText", "CommonUI_1932"};
    ui::Button autoEnchantBtn{this, "autoEnchantBtn", "CommonUI_0078"},
        autoStopBtn{this, "autoStopBtn", "CommonUI_0079"};
    ButtonComponent enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    bool IsChange() const;
    bool IsAtMost(const NetData::EquipmentData& item) const;
    uint32_t NextType(const NetData::EquipmentData& item) const;
    uint32_t NextGrade(const NetData::EquipmentData& item) const;
    void ShowPicks(const NetData::EquipmentData& item);
    platform::Task<bool> AskBeforeReplacing(const NetData::EquipmentData& item);

    std::vector<uint32_t> picks;  // attribute types
    uint32_t picked = 0;          // for a change scroll
};
