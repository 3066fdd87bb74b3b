#pragma once
#include "views/items/PickPanel.h"

// Throws runes away, one by one or a grade at a time.
class RuneDeletePanel : public PickPanel {
public:
    RuneDeletePanel() : PickPanel("CommonUI_0032", "CommonUI_0578", "GuildUI_064") {}
    void AwakeInit() override;
    void AllSelectItemByGrade(uint32_t grade, bool add);

    ui::Many<ui::Toggle, 4> SelectToggles{this, "SelectToggles"};
    ui::Button DeleteButton{this, "DeleteButton", "CommonUI_0032"};

private:
    bool Offers(const InvenSlotData& item) const override;
    void ChosenChanged() override;
    Routine DoAll(std::vector<InvenSlotData> items) override;
};
