/*
 * Builds the text and the colour that show a grade of alignment. TendencyStats follows the row's
 * ability to its options and joins their values; ColourOfTendency maps a type to a theme colour.
 */
#include "hud/character/TendencyText.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/TendencyTable.h"
#include "platform/text/Format.h"

std::string TendencyStats(const TendencyTable& grade, const char* separator) {
    std::string text;
    const auto* ability = GameCoreGroupLowData::GetSkillAbilityByTid(grade.GetTendencyAbility);
    if (!ability) return text;
    // An id without an option row is passed over before the separator is added, so a gap leaves no
    // doubled separator.
    for (const uint32_t tid : ability->AbilityValue) {
        const auto* option = GameCoreGroupLowData::GetSkillAbilityOptionByTid(tid);
        if (!option) continue;
        if (!text.empty()) text += separator;
        text += platform::Format("{0} <color=#FFDA5B>{1}</color>",
                                 GameCoreGroupLowData::GetStrLocaleByTid(option->StatType),
                                 option->FixValue.empty() ? 0 : option->FixValue[0]);
    }
    return text;
}

ui::colour::Color ColourOfTendency(uint8_t tendencyType) {
    constexpr ui::colour::Color kColours[] = {ui::colour::kDiamond, ui::colour::kText, ui::colour::kBad};
    // Types 0, 1 and 2 are indices into the array; another value, such as 7, takes index 1, the
    // plain text colour.
    return kColours[tendencyType < 3 ? tendencyType : 1];
}
