/*
 * Fills the two repeated pieces of character creation, a class in the list and a stat with its
 * buttons. Both just display what they are given; whoever owns them handles the clicks and calls
 * again after a change.
 */
#include "login/characters/ClassChoice.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterTable.h"
#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"

static ui::LayoutFile layout{"UIStatSettingButtons", R"(
    size   320x40
    left   0,0    statText~text.caption 112x24
    left   112,0  row 10  minusBtn@30~button.sign gaugeBar 92x8 plusBtn@30~button.sign
    right  0,0    valueText~text.value 30x24
)"};

void UIClassSelectSlot::InitSlot(const CharacterTable& row, bool isSelected) {
    defaultClassIcon.SetSprite(isSelected ? row.ClassIcon1 : row.ClassIcon2);
    classNameText.Set(GameCoreGroupLowData::GetLocaleByTid(row.ClassName));
    selectFrame.SetActive(isSelected);
}

void UIStatSettingButtons::Show(const StatPoints& points, int stat, bool isOwn) {
    // Indexed by StatPoints::Stat, where INT comes before DEX, so the key numbers run 1, 3, 2, 4.
    constexpr const char* kNames[] = {"StatName_1", "StatName_3", "StatName_2", "StatName_4"};
    const int value = points.value[size_t(stat)];
    statText.SetKey(kNames[stat]);
    valueText.Set(platform::Format("{0}", value));
    gaugeBar.Set(value, StatPoints::kMost);
    plusBtn.SetInteractable(isOwn && points.left > 0);
    minusBtn.SetInteractable(isOwn && points.CanMinus(stat));
}

void UIStatSettingButtons::Flash() {
    // A tween from an earlier click may still be running and would go on changing the scale that
    // is set next.
    flash.Stop();
    valueText.SetScale(1.5f);
    flash = ui::ScaleTo(&valueText, {1, 1}, 0.3);
}
