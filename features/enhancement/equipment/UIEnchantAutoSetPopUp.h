/*
 * Declares the dialog for the automatic choice; its toggle arrays fix how many bits each mask can
 * carry.
 */
#pragma once
#include "client/model/items/MultiEnchant.h"
#include "ui/panel/UIBasePanel.h"

// Which equipment is chosen by itself for enchanting several at once.
class UIEnchantAutoSetPopUp : public UIBasePanel {
public:
    UIEnchantAutoSetPopUp() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit(platform::Bound<void()> saved);

    ui::Text titleText{this, "title", "CommonUI_1945"};
    ui::Text itemTypeText{this, "itemTypeText", "CommonUI_1834"};
    ui::Choice itemType{this, "itemTypeChoice"};
    ui::Text itemGradeText{this, "gradesText", "CommonUI_1946"};
    // Bits 0 to 3 of the grade mask, for grades 1 to 4.
    ui::Many<ui::Toggle, 4> gradeToggles{this, "gradeToggles"};
    ui::Text enchantGradeText{this, "enchantsText", "CommonUI_1830"};
    // Bits 0 to 7 of the level mask, for +0 to +7.
    ui::Many<ui::Toggle, 8> enchantToggles{this, "enchantToggles"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void Save();
    // Held from LateInit until Save moves it out.
    platform::Bound<void()> saved;
};
template <>
struct OpenArgs<UIEnchantAutoSetPopUp> : Takes<platform::Bound<void()>> {};
