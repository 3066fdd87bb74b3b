/*
 * Declares the page that works on a single piece with one scroll at a time. Offers, OffersMaterial
 * and Toggle steer the choice, Show redraws everything through the three private helpers, and
 * MayTry, Attempt and Ended carry a run. The chosen piece, the material and the goal are
 * inherited, so they aren't among the members here.
 */
#pragma once
#include "features/enhancement/equipment/EnchantPage.h"
#include "ui/kit/RondoRect.h"
#include "views/enhance/UIEquipEnchantOptionSlot.h"

// One scroll on one piece: its enchant grade rises, and with it its stats. Up to the safe grade nothing can be lost.
class GradePage : public EnchantPage {
public:
    GradePage(EquipEnchantPanelNew* window, const char* name, const char* titleKey);
    bool Offers(const NetData::EquipmentData& item) const override;
    bool OffersMaterial(uint32_t itemTid) const override;
    bool Toggle(const InvenSlotData& thing) override;
    void Clear() override;
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;
    void Ended() override;

    EnchantPair pair{this, "pair"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text effectText{this, "effectText", "CrestEnchant_001"};
    ui::Button infoBtn{this, "infoBtn"};
    ui::List<UIEquipEnchantOptionSlot> optionList{this, "optionList"};
    FontColor cautionText{this, "cautionText"};
    UIEnchantSet targets{this, "targets"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button autoEnchantBtn{this, "autoEnchantBtn", "CommonUI_0078"},
        autoStopBtn{this, "autoStopBtn", "CommonUI_0079"};
    ButtonComponent enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    // Takes a reference because it needs a chosen piece. The two below take a pointer, and null
    // means that none is chosen.
    void ShowStep(const NetData::EquipmentData& item);
    void ShowCaution(const NetData::EquipmentData* item);
    void ShowButtons(const NetData::EquipmentData* item);
};
