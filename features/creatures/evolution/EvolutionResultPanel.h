/*
 * Holds the panel that lists freshly evolved creatures as cards. One template serves both kinds;
 * the two empty classes below give pets and polymorphs a panel type of their own, on which
 * OpenArgs is specialised, so that opening either takes a vector of gsns. The panel keeps that
 * vector apart from the set of those already uncovered.
 */
#pragma once
#include <set>

#include "features/creatures/KindViews.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"

// Those that evolved, covered until they are pressed. Who has seen enough of that skips it from then on.
template <class Kind>
class EvolutionResultPanel : public UIBasePanel {
public:
    EvolutionResultPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(std::vector<uint64_t> evolved);
    void Refresh() override;

    ui::Text panelTitleText{this, "title", "CommonUI_0579"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::List<UIPortraitCard> cards{this, "cards"};
    ui::Toggle skipToggle{this, "skipToggle", "GachaUI_001_01"};
    ui::Button autoOpenBtn{this, "autoOpenBtn", "CommonUI_0747"}, confirmBtn{this, "confirmBtn", "CommonUI_0027"};

private:
    void Uncover(uint64_t gsn);
    Routine UncoverAll();
    std::string SkipKey() const;
    std::vector<uint64_t> evolved;
    // A set keeps a gsn once, so uncovering the same one again adds nothing.
    std::set<uint64_t> uncovered;
};

class UIPetEvolutionResultPanel : public EvolutionResultPanel<creatures::Pets> {};
class UIPolymorphEvolutionResultPanel : public EvolutionResultPanel<creatures::Polymorphs> {};
template <>
struct OpenArgs<UIPetEvolutionResultPanel> : Takes<std::vector<uint64_t>> {};
template <>
struct OpenArgs<UIPolymorphEvolutionResultPanel> : Takes<std::vector<uint64_t>> {};
