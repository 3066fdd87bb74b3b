/*
 * Offers the weapon kinds of a form's star grade row and keeps the chosen one, from which
 * Condition is derived. Init settles the kind and draws; a press changes it, redraws and then
 * calls back. The lists of the row are parallel: the index of a kind in UseWeapon is also its
 * place in the groups, weapons and scales.
 */
#include "features/creatures/info/UIItemKindTab.h"

#include <algorithm>

#include "client/model/items/InvenSlotData.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "rules/creatures/CreaturePower.h"
#include "rules/texts/IconNames.h"

// Null if the current preset has no weapon, if its equipment isn't found, or if that has no item
// row.
static const Item_InfoTable* OwnWeapon() {
    const auto* worn = NetData::GetCurrentPresetBySlotType(projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon);
    const auto* weapon = worn ? NetData::GetEquipmentInfo(worn->Gsn) : nullptr;
    return weapon ? GameCoreGroupLowData::GetItemInfoByTid(weapon->Tid) : nullptr;
}

UIItemKindTab::UIItemKindTab(Node* parent, const char* name) : List(parent, name) {
    SetHorizontal(true);
    SetCell({40, 40});
    SetSpacing(6);
}

void UIItemKindTab::Init(const Polymorph_StarGradeTable* starGrade, bool mine, ui::Callback<void()> to) {
    // Show pairs kinds with groups by index, so a row whose two lists differ in length is treated
    // as no row.
    row = starGrade && starGrade->UseWeapon.size() == starGrade->UseWeaponGroup.size() ? starGrade : nullptr;
    isMine = mine;
    chosen = std::move(to);
    // Reads row, so it may be called only once row is known not to be null.
    const auto has = [this](uint32_t kind) { return std::ranges::find(row->UseWeapon, kind) != row->UseWeapon.end(); };
    if (!row || row->UseWeapon.empty()) {
        row = nullptr;
        itemKind = 0;
    } else if (!itemKind || !has(itemKind)) {
        const Item_InfoTable* weapon = isMine ? OwnWeapon() : nullptr;
        itemKind = weapon && has(uint32_t(weapon->ItemKind)) ? uint32_t(weapon->ItemKind) : row->UseWeapon[0];
    }
    SetActive(row);
    Show();
}

int UIItemKindTab::Condition() const { return GetPolymorphCondition(row, itemKind); }

void UIItemKindTab::Show() {
    Fill(row ? int(row->UseWeapon.size()) : 0, [this](int at, ui::Item& button) {
        const auto& groups = row->UseWeaponGroup;
        const uint32_t kind = row->UseWeapon[size_t(at)], group = groups[size_t(at)];
        ui::ItemFace face{.sprite = ResourcesLoader::GetItemKindSprite(kind), .chosen = kind == itemKind};
        // Only a group shared by several kinds gets letters: with groups 1, 1 and 2 the first two
        // signs have one and the third has none. Condition 0 is written as A, 1 as B.
        if (std::ranges::count(groups, group) > 1)
            face.level = std::string(1, char('A' + GetPolymorphCondition(row, kind)));
        const Item_InfoTable* weapon = isMine ? OwnWeapon() : nullptr;
        face.equipped = weapon && uint32_t(weapon->ItemKind) == kind;
        button.Set(std::move(face));
        button.OnClick(ui::Sound::Tab, [this, kind] {
            // Set first, so that both the redraw and the callback see the new kind.
            itemKind = kind;
            Refresh();
            if (chosen) chosen();
        });
    });
}

// Gives the size of UseWeapon if the kind isn't in it, which WeaponOf checks for.
static size_t PlaceOf(const Polymorph_StarGradeTable& starGrade, uint32_t itemKind) {
    return size_t(std::ranges::find(starGrade.UseWeapon, itemKind) - starGrade.UseWeapon.begin());
}

float WeaponScaleOf(const Polymorph_StarGradeTable& starGrade, uint32_t itemKind) {
    const float percent = starGrade.WeaponScale.Get(PlaceOf(starGrade, itemKind));
    // The table holds percentages: 150 becomes 1.5, while zero or less means the plain size of 1.
    return percent > 0 ? percent / 100 : 1;
}

uint32_t WeaponOf(const Polymorph_StarGradeTable& starGrade, uint32_t itemKind) {
    const size_t place = PlaceOf(starGrade, itemKind);
    if (place >= starGrade.UseWeapon.size() || place >= starGrade.Weapon.size()) return 0;
    const Item_InfoTable* usual = GameCoreGroupLowData::GetItemInfoByTid(starGrade.Weapon[place]);
    const Item_InfoTable* own = OwnWeapon();
    // His own weapon needs the same kind and at least the grade of the usual one, so a tie goes to
    // his own.
    const bool isOwn = own && usual && uint32_t(own->ItemKind) == itemKind && own->ItemGrade >= usual->ItemGrade;
    return isOwn ? own->TID : starGrade.Weapon[place];
}
