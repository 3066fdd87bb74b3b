/*
 * A picking panel whose own button deletes what was chosen; the button can be pressed only while
 * something is chosen.
 */
#pragma once
#include "views/items/PickPanel.h"

// Throws things away.
class ItemDeletePanelNew : public PickPanel {
public:
    ItemDeletePanelNew() : PickPanel("CommonUI_0032", "CommonUI_0578", "GuildUI_064") {}
    void AwakeInit() override;

    ui::Button DeleteButton{this, "DeleteButton", "CommonUI_0032"};

private:
    bool Offers(const InvenSlotData& item) const override;
    void ChosenChanged() override { DeleteButton.SetInteractable(!chosen.empty()); }
    Routine DoAll(std::vector<InvenSlotData> items) override;
};
