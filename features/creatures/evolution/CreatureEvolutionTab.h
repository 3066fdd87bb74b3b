/*
 * Shows the chosen creature beside its next star grade and gathers in a MaterialPlan what that
 * step takes. Entering the tab and choosing another creature run through the same Chosen(), which
 * clears the mark in planned and makes the item kind tab forget its state. The places on the cards
 * are held apart from the plan, and planned says which creature they belong to.
 */
#pragma once
#include "features/creatures/info/SkillIcons.h"
#include "features/creatures/info/StatLines.h"
#include "features/creatures/info/UIItemKindTab.h"
#include "features/creatures/panel/CreatureContent.h"
#include "platform/ui/Button.h"
#include "rules/creatures/MaterialPlan.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/FontColor.h"
#include "views/creatures/UIPortraitCard.h"
#include "views/items/UICommonCombatPower.h"

// One star more for the chosen creature, for items and other creatures that one picks place by place, or all at once.
template <class Kind>
class CreatureEvolutionTab : public CreatureContent<Kind> {
public:
    CreatureEvolutionTab(CreaturePanel<Kind>& panel, const char* name);
    std::vector<PortraitCardData> Cards() const override;
    const char* EmptyText() const override { return creatures::ViewOf<Kind>::noneToEvolve; }
    // Coming in counts as a new choice, so no mark from an earlier visit is kept.
    void Enter() override { Chosen(); }
    void Chosen() override {
        PlanAnew();
        itemKindTab.Forget();
    }
    // Only the mark is reset: plan and places keep their content here, and 0 just says that they
    // belong to no creature.
    void PlanAnew() { planned = 0; }  // some of what was chosen may be gone
    void Leave() override;
    void Refresh() override;
    bool IsBusy() const override { return isBusy; }

    FontColor nameText{this, "nameText"};
    ui::Text stepText{this, "stepText"};
    // The lock button gets no text here, unlike the info button beside it.
    ui::Button lockBtn{this, "lockBtn"}, evolutionInfoBtn{this, "evolutionInfoBtn", "CommonUI_1235"};
    UIPortraitCard targetCard{this, "targetCard"};
    ui::Icon arrow{this, "arrow"};
    UIPortraitCard nextCard{this, "nextCard"};
    ui::Text fullText{this, "fullText", "CommonUI_1237"};
    UICommonCombatPower combatPower{this, "combatPower"};
    UIItemKindTab itemKindTab{this, "itemKindTab"};
    StatLines statList{this, "statList"};
    ui::Text materialTitle{this, "materialTitle", "CommonUI_1256"};
    ui::List<UIPortraitCard> matCardList{this, "matCardList"};
    ui::Button autoRegistrationBtn{this, "autoRegistrationBtn", "CommonUI_0507"};
    // The text depends on the kind, so it comes from ViewOf and not from a fixed key.
    ui::Text helpNoticeText{this, "helpNoticeText", creatures::ViewOf<Kind>::neverSpent};
    ui::Text characteristicSkillLocaleText{this, "skillTitle", "CommonUI_1198"};
    SkillIcons skillSlotList{this, "skillList", 48};
    FontColor limitInfoText{this, "limitInfoText"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button batchEvolutionBtn{this, "batchEvolutionBtn", "CommonUI_0508"},
        evolutionBtn{this, "evolutionBtn", "CommonUI_0478"};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    using Material = typename Kind::Material;

    void Plan();
    void SelectAll();
    void ShowStats();
    void ShowPlaces();
    void ShowPlace(size_t place, UIPortraitCard& card);
    void PickFor(size_t place);
    void ShowButtons(const typename Kind::StarGrade& row, bool isFull);
    Routine Evolve();

    MaterialPlan<Kind> plan;
    uint64_t planned = 0;        // the one whose places these are
    // Positions in the plan's choice, not serials or item ids; they mean nothing once the choice
    // is another.
    std::vector<size_t> places;  // of the choice; the price stands on the button
    // Handed out through IsBusy().
    bool isBusy = false;
};
