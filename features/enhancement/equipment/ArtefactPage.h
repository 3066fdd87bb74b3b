/*
 * Declares the artefact page: its widgets, and the steps for offering, showing, checking and
 * making an attempt. No material is picked by hand here; OffersMaterial turns every item down, and
 * the page gathers what it needs itself.
 */
#pragma once
#include "features/enhancement/equipment/EnchantPage.h"
#include "views/enhance/UIMaterialItemSlot.h"

// Makes an artefact better by using up others of its kind that aren't enchanted.
class ArtefactPage : public EnchantPage {
public:
    ArtefactPage(EquipEnchantPanelNew* window, const char* name, const char* titleKey);
    bool Offers(const NetData::EquipmentData& item) const override;
    bool OffersMaterial(uint32_t) const override { return false; }
    bool Toggle(const InvenSlotData& thing) override;
    void Clear() override;
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;
    static void Hush();

    InvenObject targetSlot{this, "targetSlot"};
    FontColor targetNameText{this, "targetNameText"};
    ui::Text gradeText{this, "gradeText"};
    ui::Text materialText{this, "materialText", "EquipAttributeText_0001"};
    UIMaterialItemSlot materialSlot{this, "materialSlot"};
    ui::Text successText{this, "successText"}, failText{this, "failText"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ButtonComponent enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    // Worked out anew on each call and not kept, so Show, MayTry and Attempt each see the bag as
    // it is at that moment.
    std::vector<uint64_t> Materials() const;  // all that could be used up, bound ones first
};
