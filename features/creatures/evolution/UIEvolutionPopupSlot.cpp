/*
 * Fills one row of an evolution list: stars, grade text, material cards and a button to the stats
 * of that grade. Init sets the plain parts itself and leaves the materials to ShowMaterials,
 * turning the card type known at run time into a compile-time kind on the way.
 */
#include "features/creatures/evolution/UIEvolutionPopupSlot.h"

#include "features/creatures/evolution/EvolutionGradesPopup.h"
#include "features/creatures/info/GradeStatsPopup.h"
#include "gamedata/lookups/Locale.h"
#include "rules/creatures/Supply.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

static const ui::LayoutFile layout{"UIEvolutionPopupSlot", R"(
    size    690x84 plate
    left    16,0  stars~stars 100x18
    left    130,0 starGradeText~text.caption 90x22
    left    236,0 materials~none 240x72
    right   14,0  statInfoBtn~button.small 120x36
)"};

UIEvolutionPopupSlot::UIEvolutionPopupSlot() {
    materials.SetHorizontal(true);
    materials.SetCell({72, 72});
    materials.SetSpacing(8);
}

void UIEvolutionPopupSlot::Init(PortraitCardType type, uint32_t tid, uint32_t starGrade) {
    stars.Set(starGrade);
    starGradeText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0580", starGrade));
    creatures::OfKind(type, [&]<class Kind>(Kind) { ShowMaterials<Kind>(tid, starGrade); });
    // Copies the parameters, since they are gone by the time the button is pressed.
    statInfoBtn.OnClick(ui::Sound::Press, [=] {
        if (type == PortraitCardType::Pet)
            UIMgr::OpenPanel<UIPetEvolutionStatInfoPopup>(tid, starGrade);
        else
            UIMgr::OpenPanel<UIPolymorphEvolutionInfoPopup>(tid, starGrade);
    });
}

template <class Kind>
void UIEvolutionPopupSlot::ShowMaterials(uint32_t tid, uint32_t starGrade) {
    using Tables = creatures::TablesOf<Kind>;
    std::vector<const typename Kind::Material*> rows;
    // The lookup is asked for the grade below: the materials for grade 3 are found under grade 2.
    // Rows that want something other than a creature get no card.
    for (const auto* row : Tables::Lookup::MaterialsOf(tid, starGrade - 1))
        if (creatures::IsCreature(creatures::WantsOf<Kind>(*row))) rows.push_back(row);
    // Three cells of 72 with gaps of 8 take 232 of the 240 in the layout; a fourth would need 312.
    // The count is taken here, before rows is moved into the callback.
    const int count = std::min(int(rows.size()), 3);
    materials.Fill(count, [rows = std::move(rows)](int at, UIPortraitCard& card) {
        const auto& row = *rows[size_t(at)];
        card.Init({.cardType = Tables::cardType,
                   .tid = row.*Tables::wantedTid,
                   .starGrade = row.StarGrade,
                   .kind = uint8_t(row.*Tables::wantedKind)});
        card.SetCountText(row.ItemValue);
    });
}
