/*
 * Declares the tab of the creature panel that describes one chosen creature, for pets and
 * polymorphs alike. Cards supplies the list to choose from, Refresh fills the views and the model,
 * and Leave clears the badges and the model. The item kind lives in itemKindTab and is read from
 * there for stats, power and weapon, so these agree.
 */
#pragma once
#include "features/creatures/info/CreatureModel.h"
#include "features/creatures/info/SkillIcons.h"
#include "features/creatures/info/StatLines.h"
#include "features/creatures/info/UIItemKindTab.h"
#include "features/creatures/panel/CreatureContent.h"
#include "platform/ui/Button.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Stars.h"
#include "views/items/UICommonCombatPower.h"

// The chosen creature: what it is worth, and the button by which it goes with the character or lends its shape.
template <class Kind>
class CreatureInfoTab : public CreatureContent<Kind> {
public:
    CreatureInfoTab(CreaturePanel<Kind>& panel, const char* name);
    std::vector<PortraitCardData> Cards() const override;
    // An item kind chosen for one creature need not suit the next, so it is dropped here and in
    // Chosen.
    void Enter() override { itemKindTab.Forget(); }
    void Chosen() override { itemKindTab.Forget(); }
    void Refresh() override;
    void Leave() override;

    ui::Icon classIcon{this, "classIcon"};
    FontColor nameText{this, "nameText"}, gradeText{this, "gradeText"};
    ui::Stars stars{this, "stars"};
    // The layout finds views by the quoted name, not by the member: helpButton is placed as
    // helpBtn.
    ui::Button lockBtn{this, "lockBtn"}, helpButton{this, "helpBtn"};
    ui::Text txtTitleEvolution{this, "evolutionTitle", "CommonUI_1197"}, evolutionText{this, "evolutionText"};
    UICommonCombatPower combatPower{this, "combatPower"};
    UIItemKindTab itemKindTab{this, "itemKindTab"};
    ui::Text statInfoLocaleText{this, "statTitle", "CommonUI_0552"};
    StatLines statList{this, "statList"};
    ui::Text characteristicSkillLocaleText{this, "skillTitle", "CommonUI_1198"};
    SkillIcons skillList{this, "skillList"};
    ui::Button getPlaceButton{this, "getPlaceBtn", "CommonUI_0488"},
        collectionInfoButton{this, "collectionBtn", "CommonUI_0489"};
    ui::Button summonBtn{this, "summonBtn", creatures::ViewOf<Kind>::use},
        unSummonBtn{this, "unSummonBtn", creatures::ViewOf<Kind>::stopUse};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    void Use(uint64_t gsn);
    void ShowStats();
    // Remembers the row it shows, so a new item kind does not load the model again.
    CreatureModel<Kind> model;
};
