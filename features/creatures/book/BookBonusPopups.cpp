/*
 * Fills two dialogs about the bonuses of the book, built from templates for pets and for
 * polymorphs. One lists the stats that the book's entries give together. The other goes through
 * the star grades of a single species and shows what each adds, lit if the book has it and dimmed
 * if not. That second dialog needs its species id from LateInit before Refresh, since its row
 * lookups start from the id.
 */
#include "features/creatures/book/BookBonusPopups.h"

#include <algorithm>

#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "rules/skills/Abilities.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UIPetBookAllPopup> petSum;
static PanelFactory<UIPolymorphBookAllPopup> polymorphSum;
static PanelFactory<UIPetBookDetailPopup> petGrades;
static PanelFactory<UIPolymorphBookDetailPopup> polymorphGrades;

static const ui::LayoutFile rowLayout{"BookGradeRow", R"(
    size    460x52 plate
    left    12,0   stars~stars 100x18
    left    122,0  gradeText~text.caption 74x22
    left    202,0  bonusText~text.value 214x40
    right   12,0   clearImg~symbol:check 22x22
)"};

template <class Kind>
void BookSumPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

template <class Kind>
void BookSumPopup<Kind>::Refresh() {
    // The emptiness test must come before the move: afterwards the lines belong to the list and
    // can't be relied on here.
    auto lines = TextsOf(CreaturePower<Kind>::GetBookStats());
    emptyText.SetActive(lines.empty());
    ShowLines(statList, std::move(lines));
}

// ---- of one species

template <class Kind>
void BookGradesPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

template <class Kind>
void BookGradesPopup<Kind>::LateInit(uint32_t of) {
    tid = of;
}

// Each with its gain over the star grade of its birth.
static std::string BonusText(uint32_t skill, uint32_t birthSkill) {
    // The two option lists are matched by position, not by stat. Where the birth skill has fewer
    // options, the missing ones count as 0: with three options now and two at birth, the third is
    // compared with 0.
    const auto options = SkillTableHelper::OptionsOfAllAbilities(skill),
               born = SkillTableHelper::OptionsOfAllAbilities(birthSkill);
    std::string text;
    for (size_t at = 0; at < options.size(); ++at) {
        const StatLineText line = TextOf({at < born.size() ? born[at] : 0, options[at]});
        text += platform::Format("{0}{1} {2}", text.empty() ? "" : "\n", line.name, line.value);
    }
    return text;
}

template <class Kind>
void BookGradesPopup<Kind>::Refresh() {
    using Tables = creatures::TablesOf<Kind>;
    // May be null. BonusText then gets birth skill 0 in place of a skill id.
    const auto* birth = BirthRow<Kind>(tid);
    const auto rows = Tables::Lookup::StarGradesOf(tid);
    // The closure copies rows and birth, so filling a line doesn't depend on the locals of
    // Refresh.
    grades.Fill(int(rows.size()), [=, this](int at, BookGradeRow& line) {
        const auto& row = *rows[size_t(at)];
        line.stars.Set(row.StarGrade);
        line.gradeText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0580", uint32_t(row.StarGrade)));
        line.bonusText.Set(BonusText(row.*Tables::bookSkill, birth ? birth->*Tables::bookSkill : 0));
        const bool isInBook = NetData::GetSummonBookInfo(tid, row.StarGrade);
        line.clearImg.SetActive(isInBook);
        line.SetAlpha(isInBook ? 1 : 0.6f);
    });
}

// The method bodies are in this source file, so the kinds that other files use have to be
// instantiated here.
template class BookSumPopup<creatures::Pets>;
template class BookSumPopup<creatures::Polymorphs>;
template class BookGradesPopup<creatures::Pets>;
template class BookGradesPopup<creatures::Polymorphs>;
