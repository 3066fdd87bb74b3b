/*
 * Shows a species at one star grade with its skills, stats and materials, or all its steps in a
 * list. LateInit sets species and grade and fills both scrolls from the same range of grades. A
 * press on a grade stores it and calls Refresh, which redraws the sheet from the tables. The step
 * list does not depend on the selected grade and is filled only once for each opening.
 */
#include "features/creatures/evolution/EvolutionGradesPopup.h"

#include "features/creatures/info/ItemCard.h"
#include "gamedata/lookups/Locale.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

static PanelFactory<UIPetEvolutionInfoPopup> petFactory;
static PanelFactory<UIPolymorphEvolutionInfoPopup> polymorphFactory;

// One text serves both kinds, since their sheets have the same fields. The names must match those
// the fields are made with.
static constexpr char kLayout[] = R"(
    size      700x492
    topleft   0,0    starGrades~none 216x492
    topleft   236,0  portraitCard~item 104x104
    topleft   352,0  nameText~text.hero 348x30
    topleft   352,42 skillList~none 348x56
    topleft   236,120 statTitle~heading 464x30
    topleft   236,156 column 8  itemKindTab~none 464x52 statList~none 464x112
    topleft   236,322 materialTitle~heading 464x30
    topleft   236,358 column 6  emptyText~text.paragraph 464x22 materials~none 464x104
)";
static const ui::LayoutFile petLayout{"UIPetEvolutionInfoPopup.sheet", kLayout},
    polymorphLayout{"UIPolymorphEvolutionInfoPopup.sheet", kLayout};
static const ui::LayoutFile slotLayout{"UIStarGradeSlot", R"(
    size    204x40 plate
    fill    0,0   btn~none
    fill    0,0   selectObj~selected
    left    12,0  stars~stars 100x18
    right   10,0  gradeText~text.caption 72x22
)"};

template <class Kind>
void EvolutionGradesPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    // ShowView counts on this order: 0 is the sheet of one grade, 1 the list of steps.
    viewTabs.SetKeys({"CommonUI_0552", "CommonUI_0422"}, [this](int) { ShowView(); });
    evolutionMaterialCardList.SetHorizontal(true);
    evolutionMaterialCardList.SetCell({104, 104});
    evolutionMaterialCardList.SetSpacing(12);
}

template <class Kind>
void EvolutionGradesPopup<Kind>::LateInit(uint32_t of, uint32_t at) {
    tid = of;
    starGrade = at;
    // A species without a row for this grade has nothing to show, so the popup closes before
    // anything is filled.
    if (!Tables::Lookup::StarGradeOf(tid, starGrade)) return Close();
    // Chosen silently, with ShowView called by hand, so that a reopened popup starts on the sheet.
    viewTabs.SelectSilent(0);
    ShowView();
    ShowGrades();
    // The scroll needs its cells first, hence after ShowGrades. Cells count from the lowest grade:
    // with a lowest of 1, grade 4 is cell 3.
    starGradeScroll.ScrollToCell(int(starGrade - Tables::Lookup::MinStarGrade(Tables::Lookup::StarGradesOf(tid))));
}

template <class Kind>
void EvolutionGradesPopup<Kind>::ShowView() {
    const bool isWay = viewTabs.Selected() == 1;
    sheet.SetActive(!isWay);
    steps.SetActive(isWay);
}

template <class Kind>
void EvolutionGradesPopup<Kind>::ShowGrades() {
    const auto rows = Tables::Lookup::StarGradesOf(tid);
    const uint32_t least = Tables::Lookup::MinStarGrade(rows), most = Tables::Lookup::MaxStarGrade(rows);
    // Both ends are included: grades 1 to 6 make 6 - 1 + 1 = 6 cells.
    starGradeScroll.SetScrollItems(
        int(most - least + 1),
        [this, least](int at, UIStarGradeSlot& slot) {
            const uint32_t grade = least + uint32_t(at);
            slot.stars.Set(grade);
            slot.gradeText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0580", grade));
            // Read when the cell is drawn, which is why a press has to refresh the cells to move
            // the mark.
            slot.selectObj.SetActive(grade == starGrade);
            slot.btn.OnClick(ui::Sound::Tab, [this, grade] {
                starGrade = grade;
                // Two redraws are needed: this one for the list of grades, Refresh for the sheet
                // beside it.
                starGradeScroll.RefreshCells();
                Refresh();
            });
        },
        false);
    steps.SetScrollItems(int(most - least + 1), [this, least](int at, UIEvolutionPopupSlot& slot) {
        slot.Init(Tables::cardType, tid, least + uint32_t(at));
    });
}

template <class Kind>
void EvolutionGradesPopup<Kind>::Refresh() {
    const auto* info = gamedata::Find<typename Kind::Info>(tid);
    const auto* row = Tables::Lookup::StarGradeOf(tid, starGrade);
    // If either row is missing, the sheet keeps what it showed before.
    if (!info || !row) return;
    portraitImg.Init({.cardType = Tables::cardType, .tid = tid, .starGrade = starGrade});
    nameText.SetText(GameCoreGroupLowData::GetLocaleByTid(info->Name));
    nameText.OnColorChangerByGrade(info->Grade);
    skillIconList.Show<Kind>(tid, starGrade);
    // Only polymorphs have stats by item kind. Another pick in the tab comes back through Refresh;
    // for pets the tab is hidden.
    if constexpr (std::is_same_v<Kind, creatures::Polymorphs>)
        itemKindTab.Init(row, false, [this] { Refresh(); });
    else
        itemKindTab.SetActive(false);
    // Has to follow the setup of the item kind tab, as its condition selects the lines.
    ShowLines(statInfoScroll, StatTexts<Kind>(itemKindTab.Condition(), BirthRow<Kind>(tid), row));
    ShowMaterials(*row);
}

// The usual ones; the price stands where one evolves.
template <class Kind>
void EvolutionGradesPopup<Kind>::ShowMaterials(const typename Kind::StarGrade& row) {
    // The highest grade is the one without a row above it. Its materials are dropped and the note
    // appears in their place.
    const bool isHighest = !Tables::Lookup::StarGradeOf(tid, row.StarGrade + 1u);
    auto materials = CreatureEvolution<Kind>::GetEvolutionDefaultMatInfos(tid, row.StarGrade);
    std::erase_if(materials, [](const auto* each) {
        return each->MaterialType == uint8_t(PPStarEvolutioinMaterialType::CostItem);
    });
    if (isHighest) materials.clear();
    matEmptyNotiText.SetActive(isHighest);
    // Taken before the call, because the list is moved into the lambda there and the order in
    // which arguments are evaluated is not fixed.
    const int count = int(materials.size());
    evolutionMaterialCardList.Fill(count, [materials = std::move(materials)](int at, UIPortraitCard& card) {
        const auto& material = *materials[size_t(at)];
        // A material is either an item or a creature; an Item of 0 means a creature, described by
        // species, grade and kind.
        if (material.Item) return ShowItem(card, material.Item, material.ItemValue);
        card.Init({.cardType = Tables::cardType,
                   .tid = material.*Tables::wantedTid,
                   .starGrade = material.StarGrade,
                   .kind = uint8_t(material.*Tables::wantedKind)});
        card.SetCountText(material.ItemValue);
        // A creature card does nothing when pressed, whatever click its cell had before.
        card.ClearClick();
    });
}

template class EvolutionGradesPopup<creatures::Pets>;
template class EvolutionGradesPopup<creatures::Polymorphs>;
