/*
 * Shows up to four magic options of a piece, either alone or as a current and a resulting list
 * with arrows. Both setters switch one group on and the other off, then pass their options through
 * Fill, which turns each value into a share of its possible range.
 */
#include "views/enhance/UIEnchantSpellOption.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/items/StatRanges.h"
#include "rules/texts/StatTexts.h"

void UIEnchantSpellOption::Reset() {
    beforeObj.SetActive(false);
    afterObj.SetActive(false);
}

void UIEnchantSpellOption::Fill(Slots& slots, std::span<const MagicOption> options, const Source& source) {
    for (int at = 0; at < kOptions; ++at) {
        const MagicOption option = size_t(at) < options.size() ? options[size_t(at)] : MagicOption();
        // An id of 0 marks an empty place, so a shorter list than before leaves no old rows
        // behind.
        slots[at].SetActive(option.id);
        if (!option.id) continue;
        const auto range =
            ItemHelper::GetStatMinMax(source.equipTid, source.enchantGrade, source.materialGrade, option.id);
        const uint32_t least = range ? range->minStatValue : 0, most = range ? range->maxStatValue : option.value;
        // In a range from 10 to 20, a value of 15 gives 5 / 10 = 0.5. Without a range, most is the
        // value itself and the share is 1. A range without width also gives 1 instead of dividing
        // by zero.
        const float share =
            option.value >= most || most <= least ? 1 : float(option.value - least) / float(most - least);
        slots[at].SetOptionSlot(ItemHelper::ConvertStatTypeToStatName(option.id),
                                "+" + ItemHelper::GetStatPointTypeLocale(option.id, option.value), share);
    }
}

void UIEnchantSpellOption::SetBeforeSpellOption(std::span<const MagicOption> options, const Source& source) {
    beforeObj.SetActive(true);
    afterObj.SetActive(false);
    Fill(beforeCurrentOptionList, options, source);
}

void UIEnchantSpellOption::SetAfterSpellOption(std::span<const MagicOption> previous,
                                               std::span<const MagicOption> result, const Source& source) {
    beforeObj.SetActive(false);
    afterObj.SetActive(true);
    Fill(afterCurrentOptionList, previous, source);
    Fill(afterResultOptionList, result, source);
    // Has to follow both fills, because it reads which slots they switched on.
    for (int at = 0; at < kOptions; ++at)
        afterArrow[at].SetActive(afterCurrentOptionList[at].IsSwitchedOn() || afterResultOptionList[at].IsSwitchedOn());
}
