#pragma once
#include "features/creatures/KindViews.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"

// Picks some of the player's creatures, up to a number, and hands over their serials in the order of the taps.
template <class Kind>
class CandidatesPopup : public UIBasePanel {
public:
    using Serials = std::vector<uint64_t>;
    using Done = platform::Bound<void(const Serials& chosen)>;

    CandidatesPopup() : UIBasePanel({.form = Form::Dialog, .width = 560, .height = 520}) {}
    void AwakeInit() override;
    // Those to choose from, how many, and what was chosen before.
    void LateInit(Serials all, uint32_t most, Serials chosen, Done done);
    void Refresh() override;

    ui::Text txtTitle{this, "title", creatures::ViewOf<Kind>::choose};
    ui::List<UIPortraitCard> cards{this, "cards"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn"};

private:
    void Press(uint64_t gsn);
    Serials all, chosen;  // the weakest first
    uint32_t most = 0;
    Done done;
};

class UIPetEvolutionPossibleInfoPopup : public CandidatesPopup<creatures::Pets> {};
class UIPolymorphEvolutionPossibleInfoPopup : public CandidatesPopup<creatures::Polymorphs> {};
template <>
struct OpenArgs<UIPetEvolutionPossibleInfoPopup>
    : Takes<std::vector<uint64_t>, uint32_t, std::vector<uint64_t>, CandidatesPopup<creatures::Pets>::Done> {};
template <>
struct OpenArgs<UIPolymorphEvolutionPossibleInfoPopup>
    : Takes<std::vector<uint64_t>, uint32_t, std::vector<uint64_t>, CandidatesPopup<creatures::Polymorphs>::Done> {};
