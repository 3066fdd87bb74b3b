/*
 * Declares the tab that previews a creature at nine stars beside its present state. The panel asks
 * it for the cards, for the text to show when there are none, and for whether it is busy. A press
 * goes through Ask and then Dismantle, and the one request under way is held in asking, which
 * IsBusy reports.
 */
#pragma once
#include "features/creatures/panel/CreatureContent.h"
#include "platform/ui/Button.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/OneRequest.h"
#include "views/creatures/UIPortraitCard.h"
#include "views/items/UICommonCombatPower.h"

// Takes a creature of many stars back to nine, for what went into it.
template <class Kind>
class CreatureDismantleTab : public CreatureContent<Kind> {
public:
    CreatureDismantleTab(CreaturePanel<Kind>& panel, const char* name);
    std::vector<PortraitCardData> Cards() const override;
    const char* EmptyText() const override { return creatures::ViewOf<Kind>::noneToDismantle; }
    void Refresh() override;
    bool IsBusy() const override { return bool(asking); }

    UIPortraitCard curCard{this, "curCard"};
    ui::Icon arrow{this, "arrow"};
    UIPortraitCard afterCard{this, "afterCard"};
    UICommonCombatPower curCombatPower{this, "curCombatPower"}, afterCombatPower{this, "afterCombatPower"};
    ui::Text rewardTitle{this, "rewardTitle", "Polymorph_0022"};
    ui::List<UIPortraitCard> rewards{this, "rewards"};
    ui::Text noticeText{this, "noticeText", creatures::ViewOf<Kind>::fallsBack};
    ui::Button noticeBtn{this, "noticeBtn", "Polymorph_0025"};
    UISimpleCostGroup dismantleCostGroup{this, "costGroup"};
    ui::Button dismantleBtn{this, "dismantleBtn", "Polymorph_0024"};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    void Ask();
    void Dismantle(uint64_t gsn);
    // Refreshes the whole panel and not just this tab, because the cards beside it depend on the
    // outcome as well.
    OneRequest asking{[this] { this->panel.Refresh(); }};
};
