#pragma once
#include "ui/kit/DropDown.h"
#include "ui/kit/UICheckBox.h"

struct PartyTable;

// What a party is for: a content, and its difficulty where it has some.
struct PartyGoalView : ui::View {
    PartyGoalView(ui::Node* parent, const char* name);

    void OnChoose(platform::Callback<void()> action) { chosen = std::move(action); }
    void Show(const PartyTable* goal);  // without telling
    const PartyTable* Goal() const { return goal; }

    ui::Text objectiveText{this, "objectiveText", "CommonUI_1731"};
    ui::DropDown objectiveBtn{this, "objectiveBtn"};
    ui::Text difficultyText{this, "difficultyText", "CommonUI_1239"};
    ui::DropDown difficultyBtn{this, "difficultyBtn"};

private:
    void Fill();

    const PartyTable *goal = nullptr, *objective = nullptr;  // of a content that is closed today only the latter
    platform::Callback<void()> chosen;
};

// Whom it takes: levels from and to, and whether neighbours may fill it.
struct PartyTermsView : ui::View {
    PartyTermsView(ui::Node* parent, const char* name);

    void Show(const PartyTable* goal, int least, int most, bool takesBots);
    void SetGoal(const PartyTable* goal);  // raises what is too low for it

    int minLv = 1, maxLv = 1;

    ui::Text minLvText{this, "lowestText", "CommonUI_1732"};
    ui::DropDown minLvBtn{this, "lowestBtn"};
    ui::Text maxLvText{this, "highestText", "CommonUI_1733"};
    ui::DropDown maxLvBtn{this, "highestBtn"};
    UICheckBox botToggle{this, "botToggle", "CommonUI_1734"};

private:
    void Fill();
    int openLevel = 1;
};
