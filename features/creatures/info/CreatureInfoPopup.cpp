/*
 * Fills a dialog with the portrait, name and grade of a species and one of two lists, its stats or
 * its potentials. LateInit stores what to show and resets the choices; Refresh draws from that,
 * and runs again when the view or the item kind changes. The template bodies live here, so the two
 * instantiations at the end are what other sources link against.
 */
#include "features/creatures/info/CreatureInfoPopup.h"

#include "gamedata/lookups/Locale.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<UIPetInfoPopup> petFactory;
static PanelFactory<UIPolymorphInfoPopup> polymorphFactory;

template <class Kind>
void CreatureInfoPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    viewType.SetKeys({"CommonUI_0486", "CommonUI_0473"}, [this](int) { Refresh(); });
    viewType.SelectSilent(0);
    CloseOnDimClick();
}

template <class Kind>
void CreatureInfoPopup<Kind>::LateInit(bool isDim, uint32_t of, uint32_t at) {
    DimmedType = isDim ? eDimmedType::Normal : eDimmedType::None;
    SetDock(isDim ? ui::Dock::Centre : ui::Dock::Right);  // beside the list from which it was opened
    tid = of;
    starGrade = at;
    // Back to the stats, with no item kind left over from the species shown before.
    viewType.SelectSilent(0);
    itemKindTab.Forget();
}

template <class Kind>
void CreatureInfoPopup<Kind>::Refresh() {
    const auto* info = gamedata::Find<typename Kind::Info>(tid);
    const auto* row = creatures::TablesOf<Kind>::Lookup::StarGradeOf(tid, starGrade);
    portraitCard.Init({.cardType = creatures::TablesOf<Kind>::cardType, .tid = tid, .starGrade = starGrade});
    // The portrait is already set by now. With a row missing, the texts and the list below keep
    // what they had.
    if (!info || !row) return;
    nameText.SetText(GetLocaleByTid(info->Name));
    nameText.OnColorChangerByGrade(info->Grade);
    starGradeText.Set(GetLocaleFormatByTid("CommonUI_0580", starGrade));
    gradeText.SetText(platform::Format("{0} {1}", GetLocaleByTid("CommonUI_0553"),
                                       GameCoreGroupLowData::GetGradeLocale(info->Grade)));
    gradeText.OnColorChangerByGrade(info->Grade);

    const bool isStats = viewType.Selected() == 0;
    // Pets have no item kinds, so for them this call is not even compiled.
    if constexpr (std::is_same_v<Kind, creatures::Polymorphs>) itemKindTab.Init(row, false, [this] { Refresh(); });
    // The tab belongs to the stats only, and stays hidden when the item kind is 0.
    itemKindTab.SetActive(isStats && itemKindTab.ItemKind());
    const auto* born = BirthRow<Kind>(tid);
    if (!isStats) return ShowLines(statList, PotentialTexts<Kind>(born, row));
    ShowLines(statList, StatTexts<Kind>(itemKindTab.Condition(), born, row));
}

template class CreatureInfoPopup<creatures::Pets>;
template class CreatureInfoPopup<creatures::Polymorphs>;
