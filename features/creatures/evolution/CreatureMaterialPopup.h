/*
 * Describes one place of an evolution and the dialog that fills it. The opener passes a
 * MaterialPlace and a callback; the dialog works on its own copy and gives the result back through
 * the callback. Each kind of creature has a panel type of its own, with OpenArgs naming what
 * LateInit expects.
 */
#pragma once
#include "features/creatures/KindViews.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"

// What may fill a place of an evolution: for each alternative, the creatures that fit it.
template <class Kind>
struct MaterialPlace {
    struct Alternative {
        // Points to the row without owning it, so the row must outlive the popup.
        const typename Kind::Material* row;
        // Shown for creature rows only; for a row with an Item the popup uses nothing but the row.
        typename CreatureEvolution<Kind>::Creatures fitting;
    };
    // Null means there is nothing to fill: the popup then leaves its tabs and cards alone.
    const typename Kind::Material* chosen = nullptr;
    // In the order of picking. Presses in the popup add none beyond the ItemValue of the chosen
    // row.
    std::vector<uint64_t> serials;  // that are there now
    std::vector<Alternative> alternatives;
};

// Fills it by hand: with so many creatures, or with an item in their stead.
template <class Kind>
class CreatureMaterialPopup : public UIBasePanel {
public:
    using Material = typename Kind::Material;
    using Done = platform::Bound<void(const Material& row, std::vector<uint64_t> serials)>;

    CreatureMaterialPopup() : UIBasePanel({.form = Form::Dialog, .width = 560, .height = 480}) {}
    void AwakeInit() override;
    void LateInit(MaterialPlace<Kind> place, Done done);
    void Refresh() override;

    ui::Text title{this, "title", "CommonUI_1683"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs typeTabs{this, "typeTabs"};
    FontColor situationText{this, "mainText"};
    ui::List<UIPortraitCard> cardList{this, "cardList"};
    ui::Text emptyText{this, "emptyText", "CommonUI_2012"};
    ui::Button detailsBtn{this, "detailsBtn", "CommonUI_0197"}, okBtn{this, "okBtn", "CommonUI_0274"};

private:
    using Alternatives = std::vector<typename MaterialPlace<Kind>::Alternative>;
    // True gives the alternatives whose row names an Item, false the others.
    Alternatives Offers(bool items) const;
    void Choose(bool items);
    void ShowCreature(uint64_t gsn, UIPortraitCard& card);
    void ShowItem(const Material& row, UIPortraitCard& card);

    MaterialPlace<Kind> place;
    // Run by the OK button alone, before the popup closes; for an item the serials are empty.
    Done done;
};

class UIPetEvolutionMaterial : public CreatureMaterialPopup<creatures::Pets> {};
class UIPolymorphEvolutionMaterial : public CreatureMaterialPopup<creatures::Polymorphs> {};
template <>
struct OpenArgs<UIPetEvolutionMaterial>
    : Takes<MaterialPlace<creatures::Pets>, CreatureMaterialPopup<creatures::Pets>::Done> {};
template <>
struct OpenArgs<UIPolymorphEvolutionMaterial>
    : Takes<MaterialPlace<creatures::Polymorphs>, CreatureMaterialPopup<creatures::Polymorphs>::Done> {};
