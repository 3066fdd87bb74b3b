/*
 * Fills one row with a stat's name, its present value and, unless hidden, what an enchantment may
 * change. A main stat shows its gain, any other the range of its group.
 */
#include "views/items/UIRuneStatSlot.h"

#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Rune_SubOptionGroupTable.h"
#include "platform/text/Format.h"
#include "rules/texts/StatTexts.h"
#include "ui/layout/LayoutFile.h"

using platform::Format;

static const ui::LayoutFile layout{"UIRuneStatSlot", R"(
    size          0x26
    left          2,0     statNameText~text.line
    right         2,0     row 8  statValueText~text.value gabValueText~text.value
)"};

void UIRuneStatSlot::SetData(const RuneStatSlotData& data, bool hideGabValue) {
    const auto show = [&](int64_t value) { return ItemHelper::GetStatPointTypeLocale(data.statType, double(value)); };
    statNameText.Set(ItemHelper::ConvertStatTypeToStatName(data.statType));
    statValueText.Set(show(data.baseValue));
    gabValueText.Set("");  // nothing of the row's last stat
    if (hideGabValue) return;
    constexpr int kGain = 2, kNone = 3;
    if (data.isMain) {
        // A next value below the present one leaves the text empty: 100 to 90 shows nothing, 100
        // to 120 shows (+20), and 100 to 100 shows (0).
        if (data.difValue() < 0) return;
        gabValueText.Set(Format(data.difValue() ? "(+{0})" : "({0})", show(data.difValue())));
        gabValueText.OnColorChanger(data.difValue() ? kGain : kNone);
        return;
    }
    // Here curValue is the id of a group, so it must not be subtracted or shown.
    const Rune_SubOptionGroupTable* range =
        GameCoreGroupLowData::GetRuneSubOptionGroupInfoByGroupNStatType(uint32_t(data.curValue), data.statType);
    // An unknown group or a single possible value has no range to tell.
    if (!range || range->MinStatValue == range->MaxStatValue) return;
    gabValueText.Set(Format("({0}~{1}▲)", show(range->MinStatValue), show(range->MaxStatValue)));
    gabValueText.OnColorChanger(kGain);
}
