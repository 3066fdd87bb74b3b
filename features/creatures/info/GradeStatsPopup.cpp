/*
 * Lists what a species is worth at the star grade picked in the stepper. The same code serves two
 * popups, told apart by since: from birth it offers stats and potentials, from the last grade it
 * shows skills and what the step adds. LateInit sets the range, and the stepper, the view switch
 * and the item kind tab all lead back to Refresh.
 */
#include "features/creatures/info/GradeStatsPopup.h"

#include <algorithm>

#include "ui/panel/PanelFactory.h"

static PanelFactory<UIPetBookStatInfoPopup> petBook;
static PanelFactory<UIPolymorphBookStatInfoPopup> polymorphBook;
static PanelFactory<UIPetEvolutionStatInfoPopup> petEvolution;
static PanelFactory<UIPolymorphEvolutionStatInfoPopup> polymorphEvolution;

template <class Kind>
void GradeStatsPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::Normal;
    CloseOnDimClick();
    stepper.OnChange([this] { Refresh(); });
    viewType.SetKeys({"CommonUI_0486", "CommonUI_0473"}, [this](int) { Refresh(); });
    // Without the switch the view stays at 0, so the popups for evolutions show stats only.
    viewType.SetActive(since == Since::Birth);
    skillSlotList.SetActive(since == Since::LastGrade);
}

template <class Kind>
void GradeStatsPopup<Kind>::LateInit(uint32_t of, uint32_t starGrade) {
    tid = of;
    const auto rows = Tables::Lookup::StarGradesOf(tid);
    stepper.Init(Tables::Lookup::MinStarGrade(rows), Tables::Lookup::MaxStarGrade(rows), starGrade);
    viewType.SelectSilent(0);
}

template <class Kind>
void GradeStatsPopup<Kind>::Refresh() {
    const auto* row = Tables::Lookup::StarGradeOf(tid, stepper.StarGrade());
    if (!row) return;
    const bool isStats = viewType.Selected() == 0;
    if constexpr (std::is_same_v<Kind, creatures::Polymorphs>) itemKindTab.Init(row, false, [this] { Refresh(); });
    itemKindTab.SetActive(isStats && itemKindTab.ItemKind());
    skillSlotList.Show<Kind>(tid, row->StarGrade);
    if (!isStats) return ShowLines(statList, Potentials(*row));
    // At grade 3 the evolution popups count from grade 2, the book popups from the birth row.
    const auto* base =
        since == Since::Birth ? BirthRow<Kind>(tid) : Tables::Lookup::StarGradeOf(tid, stepper.StarGrade() - 1);
    // Where there is no row to count from, as below the lowest grade, the row serves as its own
    // base.
    ShowLines(statList, StatTexts<Kind>(itemKindTab.Condition(), base ? base : row, row, since == Since::Birth));
}

// With what the player's own gained by being enhanced.
template <class Kind>
std::vector<StatLineText> GradeStatsPopup<Kind>::Potentials(const typename Kind::StarGrade& row) const {
    const auto all = Tables::AllOwned();
    // Takes the first owned creature of this species; further ones are not looked at.
    const auto own = std::ranges::find(all, tid, [](const auto& creature) { return uint32_t(creature->Tid); });
    std::vector<StatLineText> lines;
    // One index picks the column, the name and the PotentialType, so all three must keep the same
    // order.
    for (size_t type = 0; type < std::size(Tables::potentials); ++type) {
        const int64_t gain =
            own != all.end() ? int64_t(NetData::GetPotentialValue(**own, typename Kind::PotentialType(type))) : 0;
        // The gain is added in and also named after it: 100 in the table with a gain of 20 shows
        // 120, then the text for 20. With none owned the gain is 0.
        lines.push_back({std::string(Tables::potentialName(int(type))),
                         platform::Format("{0:N0}{1}", row.*Tables::potentials[type] + gain, GainText(gain))});
    }
    return lines;
}

template class GradeStatsPopup<creatures::Pets>;
template class GradeStatsPopup<creatures::Polymorphs>;
