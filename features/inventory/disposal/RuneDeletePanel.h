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

protected:
    Routine DoAll(std::vector<InvenSlotData> items) override;

private:
    bool Offers(const InvenSlotData& item) const override;
    void ChosenChanged() override;
};

// The same, but who opened it deletes what was picked.
class UIRuneDeletePanel : public RuneDeletePanel {
public:
    using Delete = platform::Bound<void(const std::vector<InvenSlotData>& picked)>;
    void LateInit(Delete action) { deleAction = std::move(action); }

private:
    Routine DoAll(std::vector<InvenSlotData> items) override;
    void BatchEnded() override { Close(); }
    bool IsPrecious(const InvenSlotData& item) const override;

    Delete deleAction;
};
template <>
struct OpenArgs<UIRuneDeletePanel> : Takes<UIRuneDeletePanel::Delete> {};
