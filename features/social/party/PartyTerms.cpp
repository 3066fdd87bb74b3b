/*
 * Fills and reads the dropdowns for a party's goal and its level range. The views keep the chosen
 * values and rebuild their lists from them after each choice, because one choice shifts what the
 * others may offer. PartyGoalView reports choices made by hand through its callback;
 * PartyTermsView takes a goal through SetGoal and fits its levels to it. Lists are selected
 * silently, so filling them doesn't set off the handlers again.
 */
#include "features/social/party/PartyTerms.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/PartyTable.h"
#include "rules/party/PartyGoals.h"

using GameCoreGroupLowData::GetLocaleByTid;

namespace {

// A list of rows by one of their names.
void FillRows(ui::DropDown& list, const std::vector<const PartyTable*>& rows, auto name, auto isChosen) {
    std::vector<std::string> names;
    int selected = -1;
    for (const PartyTable* row : rows) {
        // Taken before the name is added, so the size is this row's own index. It stays -1 if no
        // row fits.
        if (isChosen(*row)) selected = int(names.size());
        names.emplace_back(GetLocaleByTid(row->*name));
    }
    list.SetNames(std::move(names));
    list.SelectSilent(selected);
}

void FillLevels(ui::DropDown& list, int from, int to, int selected) {
    std::vector<std::string> names;
    for (int level = from; level <= to; ++level) names.push_back(std::to_string(level));
    list.SetNames(std::move(names));
    // From 10 to 60 with 25 selected gives index 15; a level outside the range selects nothing.
    list.SelectSilent(selected >= from && selected <= to ? selected - from : -1);
}

}  // namespace

PartyGoalView::PartyGoalView(ui::Node* parent, const char* name) : View(parent, name) {
    objectiveBtn.OnSelect([this](int at) {
        const auto rows = UIPartyManager::GetPartyObjectives();
        // The rows are fetched anew and may be fewer than when the list was filled. A negative
        // index becomes huge in the cast and is turned away too.
        if (size_t(at) >= rows.size()) return;
        objective = rows[size_t(at)];
        goal = UIPartyManager::GetPartyGoal(*objective);
        Fill();
        chosen();
    });
    difficultyBtn.OnSelect([this](int at) {
        // This list is shown only while objective is set, so the pointer can be used here.
        const auto rows = UIPartyManager::GetPartyDifficulties(objective->PartyObjective);
        if (size_t(at) >= rows.size()) return;
        goal = rows[size_t(at)];
        Fill();
        chosen();
    });
}

void PartyGoalView::Show(const PartyTable* to) {
    goal = objective = to;
    Fill();
}

void PartyGoalView::Fill() {
    FillRows(objectiveBtn, UIPartyManager::GetPartyObjectives(), &PartyTable::PartyObjectivesName,
             [&](const PartyTable& row) { return objective && row.PartyObjective == objective->PartyObjective; });
    const bool hasSome = objective && objective->DifficultyLevel;
    if (hasSome)
        FillRows(difficultyBtn, UIPartyManager::GetPartyDifficulties(objective->PartyObjective),
                 &PartyTable::DifficultyLevelName, [&](const PartyTable& row) { return &row == goal; });
    difficultyText.SetActive(hasSome);
    difficultyBtn.SetActive(hasSome);
}

PartyTermsView::PartyTermsView(ui::Node* parent, const char* name) : View(parent, name) {
    minLvBtn.OnSelect([this](int at) {
        // Entry 0 is openLevel: with 10, the entry at 3 means level 13.
        minLv = openLevel + at;
        Fill();
    });
    maxLvBtn.OnSelect([this](int at) {
        // This list always ends at the highest level, so its first level follows from its length.
        // If the highest were 60, 41 entries would start at 20, and the entry at 5 would mean 25.
        maxLv = UIPartyManager::kHighestPartyLevel + 1 - maxLvBtn.Count() + at;
        Fill();
    });
}

void PartyTermsView::Show(const PartyTable* goal, int least, int most, bool takesBots) {
    minLv = least;
    maxLv = most;
    botToggle.SetOnSilent(takesBots);
    SetGoal(goal);
}

void PartyTermsView::SetGoal(const PartyTable* goal) {
    openLevel = UIPartyManager::GetPartyOpenLevel(goal);
    // The lower bound is raised first, as the upper one is measured against it: 5 to 8 with an
    // opening level of 10 becomes 10 to 10.
    minLv = std::max(minLv, openLevel);
    maxLv = std::max(maxLv, minLv);
    Fill();
}

// Nobody founds a party that he doesn't fit into himself.
void PartyTermsView::Fill() {
    // A player of level 30 with a range of 10 to 50 gets minimums up to 30 and maximums from 30.
    // Taking the larger of own and minLv keeps a minimum above his level in the list.
    const int own = std::min(maxLv, int(NetData::GetCharInfoCurrentLevel()));
    FillLevels(minLvBtn, openLevel, std::max(own, minLv), minLv);
    FillLevels(maxLvBtn, std::max(own, minLv), UIPartyManager::kHighestPartyLevel, maxLv);
}
