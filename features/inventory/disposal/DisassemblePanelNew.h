#pragma once
#include "rules/items/Melting.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ButtonComponent.h"
#include "views/items/PickPanel.h"

// Takes things apart for what they are made of, chosen by hand or by the player's settings. Drops can go that way by
// themselves.
class DisassemblePanelNew : public PickPanel {
public:
    DisassemblePanelNew() : PickPanel("ContentOpenTitle_058", "CommonUI_0578", "CommonUI_1392") {}
    void AwakeInit() override;
    void LateInit(eInvenMenuType menu);
    void RefreshUI();  // after a change of the settings

    ui::Text getableItemLocaleText{chosenSide, "getableItemLocaleText", "CommonUI_1827"};
    RondoRect<InvenObject> InvenMeltingScrollRect{chosenSide, "InvenMeltingScrollRect"};
    ui::Toggle AutoDisassembleToggle{chosenSide, "AutoDisassembleToggle", "CommonUI_1826"};
    ui::Button btnAutoSetting{this, "btnAutoSetting", "CommonUI_1393"};
    ButtonComponent btnAutoRegist{this, "btnAutoRegist", "CommonUI_0507"};
    ButtonComponent DisassembleButton{this, "DisassembleButton", "ContentOpenTitle_058"};

private:
    bool IsRune() const { return filter.menu == eInvenMenuType::Rune; }
    bool IsAutoSettingPossible() const;
    bool Offers(const InvenSlotData& item) const override;
    void ChosenChanged() override;
    Routine DoAll(std::vector<InvenSlotData> items) override;
    void OnDisassemble();
    void OnAutoRegist();
    void OnAutoToggle(bool on);
    void SetAuto(bool on);

    Melting sum;
};
