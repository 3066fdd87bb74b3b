#pragma once
#include "features/creatures/panel/CreatureContent.h"
#include "features/creatures/potential/PotentialRow.h"
#include "platform/ui/List.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/FontColor.h"
#include "views/creatures/UIPortraitCard.h"
#include "views/items/UICommonCombatPower.h"

// What the next breakthrough asks for, and how far that is.
struct LimitBreakConditionSlot : ui::View {
    FontColor titleText{this, "nameText"}, valueText{this, "valueText"};
};

// Raises a creature's potentials, some tries at a time, up to the limit of its step, and breaks that limit.
template <class Kind>
class CreaturePotentialTab : public CreatureContent<Kind> {
public:
    CreaturePotentialTab(CreaturePanel<Kind>& panel, const char* name);
    std::vector<PortraitCardData> Cards() const override;
    void Enter() override;
    void Chosen() override { Enter(); }
    void Refresh() override;
    bool IsBusy() const override { return isBusy; }

    UIPortraitCard targetPortraitCard{this, "targetCard"};
    FontColor nameText{this, "nameText"};
    ui::Text evolutionGradeValueText{this, "stepText"};
    ui::Button lockBtn{this, "lockBtn"}, helpBtn{this, "helpBtn"}, potentHelpBtn{this, "potentHelpBtn"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::List<PotentialRow> statSlotList{this, "statSlotList"};
    ui::Text conditionTitle{this, "conditionTitle", "CommonUI_1800"};
    ui::List<LimitBreakConditionSlot> conditionList{this, "conditionList"};
    ui::Text fullText{this, "fullText", "CommonUI_1259"};
    ui::Text cntTitle{this, "cntTitle", "CommonUI_1687"};
    ui::Choice cntToggles{this, "cntToggles"};
    ui::Text limitBreakLocaleText{this, "breakTitle", "CommonUI_1258"}, limitBreakText{this, "breakText"};
    UISimpleCostGroup materialCostGroup{this, "materialCostGroup"}, costGroup{this, "costGroup"};
    ui::Button resetButton{this, "resetBtn", "CommonUI_0518"}, confirmBtn{this, "confirmBtn", "CommonUI_0517"};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    using Rules = CreaturePotential<Kind>;
    using Material = typename Kind::Material;

    uint32_t Tries() const;
    std::vector<uint32_t> Potentials() const;  // of the chosen one
    void ShowPotentials(const typename Kind::AddPotential& step);
    void ShowConditions(const typename Kind::AddPotential& step);
    void ShowButtons(const typename Kind::AddPotential& step);
    bool CanPay(uint32_t materialGroup, uint32_t times) const;  // otherwise it leads to what lacks
    Routine Confirm();
    Routine AskReset();

    std::vector<uint32_t> before;  // the potentials as they were seen last
    bool isBusy = false, hasRisen = false;
};
