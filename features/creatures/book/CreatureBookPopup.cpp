/*
 * Runs the window of one species in the book. LateInit stores the species and sets up the range of
 * the grade stepper, Refresh fills the part that is the same for all star grades, and ShowGrade
 * fills the part that depends on the chosen one. The stepper and, for polymorphs, the item kind
 * tab call ShowGrade again without a full Refresh. OnPanelDisable takes down the model and the
 * render mode that were set up while the window was open.
 */
#include "features/creatures/book/CreatureBookPopup.h"

#include <numeric>

#include "features/creatures/book/BookBonusPopups.h"
#include "rules/items/ItemTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

static PanelFactory<UIPetBookPopup> petFactory;
static PanelFactory<UIPolymorphBookPopup> polymorphFactory;

// Both kinds use this text. emptyText and bonusList start at the same spot, which works because
// the placeholder is active only when there are no bonus lines.
static constexpr char kLayout[] = R"(
    size      760x552
    topleft   0,0     characterRawImg~none 360x270
    topleft   0,0     dragBox~none 360x270
    topleft   8,8     kindIcon~medal 40x40
    topleft   56,6    nameText~text.hero 290x28
    topleft   56,32   gradeText~text.caption 200x20
    topleft   0,284   completionTitle~text.caption 100x24
    topleft   100,288 completionGauge~gauge 150x14
    topleft   262,284 completionText~text.value 98x24
    topleft   0,318   bonusList~none 360x150
    topleft   0,318   emptyText~text.paragraph 360x40
    bottomleft 0,0    completionInfoBtn~button.blue 360x40
    topright  0,0     gradesTitle~heading 370x30
    topright  0,36    stepper~none 370x36
    topright  0,80    column 4  itemKindTab~none 370x52 statTitle~text.caption 370x24 statList~none 370x104
    topright  0,278   potentialTitle~text.caption 370x24
    topright  0,278   row 8  totalTitle~text.caption totalText~text.value
    topright  0,306   potentialList~none 370x136
    topright  0,448   skillTitle~text.caption 370x24
    topright  0,476   skillList~none 370x56
)";
static const ui::LayoutFile petLayout{"UIPetBookPopup.sheet", kLayout},
    polymorphLayout{"UIPolymorphBookPopup.sheet", kLayout};

template <class Kind>
void CreatureBookPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    dragBox.deleAction = WorldModelingHelper::TurnModel;
    totalPotentialValueText.SetAlign(ui::Along::Right);
    // tid is read through this at the moment of the click, so the constructor-time value 0 isn't
    // what gets passed on once LateInit has run.
    completionInfoBtn.OnClick(ui::Sound::Press,
                              [this] { UIMgr::OpenPanel<typename creatures::ViewOf<Kind>::BookGradesPopup>(tid); });
    stepper.OnChange([this] { ShowGrade(); });
}

template <class Kind>
void CreatureBookPopup<Kind>::LateInit(uint32_t of, uint32_t starGrade) {
    tid = of;
    const auto rows = Tables::Lookup::StarGradesOf(tid);
    // The ends of the stepper come from the species' own rows: with rows for star grades 3 to 6 it
    // gets 3 and 6, and starGrade as its starting point.
    stepper.Init(Tables::Lookup::MinStarGrade(rows), Tables::Lookup::MaxStarGrade(rows), starGrade);
    // The helper is given the address of a member of this window. OnPanelDisable passes null to
    // end this, so the two calls belong together.
    WorldModelingHelper::EnableWorldModelRTMode(&characterRawImg);
}

template <class Kind>
void CreatureBookPopup<Kind>::Refresh() {
    const auto* info = gamedata::Find<typename Kind::Info>(tid);
    // An unknown id hides the whole sheet, and nothing below runs, so info can be read without
    // further tests.
    sheet.SetActive(info);
    if (!info) return;
    kindImg.SetSprite(info->*Tables::kindIcon);
    nameText.SetText(GetLocaleByTid(info->Name));
    nameText.OnColorChangerByGrade(info->Grade);
    birthGradeText.SetText(ItemHelper::GetGradeName(info->Grade));
    birthGradeText.OnColorChangerByGrade(info->Grade);

    // Counts star grades of this species, not species: two entries in the book out of four rows
    // give "2 / 4" and a half-filled gauge.
    const size_t has = NetData::GetSummonBookInfosByTid(tid).size(), most = Tables::Lookup::StarGradesOf(tid).size();
    completionGauge.Set(double(has), double(most));
    completionValueText.Set(Format("{0:N0} / {1:N0}", has, most));
    auto bonuses = TextsOf(CreaturePower<Kind>::GetBookStats(tid));
    emptyText.SetActive(bonuses.empty());
    ShowLines(bookCompletionStatScroll, std::move(bonuses));
    // Comes last so that a refresh also redraws the right-hand side, at the grade where the
    // stepper stands now.
    ShowGrade();
}

template <class Kind>
void CreatureBookPopup<Kind>::ShowGrade() {
    // Without a row for that grade the method returns early, and what was shown before stays.
    const auto* row = Tables::Lookup::StarGradeOf(tid, stepper.StarGrade());
    if (!row) return;
    // The tab has to be initialised with the new row before Condition() and ItemKind() are read
    // below. Pets have no use for it, so it is hidden.
    if constexpr (std::is_same_v<Kind, creatures::Polymorphs>)
        itemKindTab.Init(row, true, [this] { ShowGrade(); });
    else
        itemKindTab.SetActive(false);
    ShowLines(statInfoScroll, StatTexts<Kind>(itemKindTab.Condition(), BirthRow<Kind>(tid), row));
    ShowLines(potentialScroll, PotentialTexts<Kind>(nullptr, row));
    // Adds up the row's potential fields through a list of member pointers: values 3, 5 and 0 give
    // 8. A field added to Tables::potentials is counted without a change here.
    totalPotentialValueText.Set(
        Format("{0:N0}", std::accumulate(std::begin(Tables::potentials), std::end(Tables::potentials), 0,
                                         [row](int sum, auto potential) { return sum + row->*potential; })));
    skillslots.Show<Kind>(tid, row->StarGrade);
    model.Show(row, itemKindTab.ItemKind());
}

template <class Kind>
void CreatureBookPopup<Kind>::OnPanelDisable() {
    // Called without a row, Show gets null and the model goes before the render mode is switched
    // off.
    model.Show(nullptr);
    WorldModelingHelper::EnableWorldModelRTMode(nullptr);
    UIBasePanel::OnPanelDisable();
}

template class CreatureBookPopup<creatures::Pets>;
template class CreatureBookPopup<creatures::Polymorphs>;
