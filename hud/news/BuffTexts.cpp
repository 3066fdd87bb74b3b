/*
 * Turns a buff's table rows into the strings that the buff list and the buff window print. Nothing
 * is kept between calls: each function reads the buff or ability it is given and builds a new
 * string, empty where there is nothing to tell. Effects and Notes both walk the options that the
 * ability names and gather their lines through AddLine. Effects also multiplies each option's
 * value by what Strength makes of the stack count.
 */
#include "hud/news/BuffTexts.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "platform/text/Format.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/StatTexts.h"
#include "rules/texts/TimeTexts.h"

using platform::Format;

namespace BuffTexts {

static void AddLine(std::string& text, std::string_view line) {
    // The break goes in front of a line, not behind it, so a text doesn't end in an empty row and
    // one without lines stays empty.
    if (!text.empty()) text += '\n';
    text += line;
}
static std::vector<const Skill_AbilityOptionTable*> OptionsOf(const BuffData& buff) {
    const auto& tids = buff.m_Skill_AbilityTable->AbilityValue;
    return SkillTableHelper::GetAbilityOptionTableList({tids.begin(), tids.end()});
}
static bool HasNote(const Skill_AbilityOptionTable& option) {
    // The table writes "0" as well as nothing for an option without a note.
    return !option.AddInfoText.empty() && option.AddInfoText != "0";
}

std::string KindName(uint32_t abilityKind) {
    const char* key = abilityKind == kPassive       ? "CommonUI_0596"
                      : abilityKind == kBuff        ? "Option_0638"
                      : abilityKind == kFirstDebuff ? "CommonUI_1576"
                                                    : nullptr;
    return key ? std::string(GameCoreGroupLowData::GetLocaleByTid(key)) : std::string();
}
std::string TimeLeft(platform::TimeSpan rest) {
    const double seconds = rest.TotalSeconds();
    // Exactly 10 seconds already takes the second form.
    return seconds > 10 ? StringHelper::GetRemainTimeWithFormat(seconds, true)
                        : GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_1931", seconds);
}

bool IsStacking(const Skill_AbilityTable& ability) { return ability.StackType == 3 || ability.StackType == 4; }
std::string Stacks(const BuffData& buff) {
    return IsStacking(*buff.m_Skill_AbilityTable) ? Format("{0:N0}", buff.stackCount) : std::string();
}

bool isBindSkillKind(uint32_t skillKind) {
    constexpr uint32_t kBound[] = {11, 12, 21, 22, 31, 41};
    return std::ranges::find(kBound, skillKind) != std::end(kBound);
}

// What more stacks of it make of each stat.
static float Strength(const BuffData& buff) {
    const Skill_AbilityTable& ability = *buff.m_Skill_AbilityTable;
    const int steps = int(ability.StackefficiencyValue.size());
    if (!IsStacking(ability) || !steps) return 1;
    // Steps are stored in millionths, so 1500000 gives 1.5. One stack reads entry 0. Counts beyond
    // the table keep its last step: with three steps, five stacks read entry 2.
    return float(ability.StackefficiencyValue[size_t(std::clamp(buff.stackCount - 1, 0, steps - 1))]) * 1e-6f;
}

std::string Effects(const BuffData& buff) {
    std::string text;
    const auto add = [&text](gamedata::Number stat, double value) {
        AddLine(text, Format("{0} <color=#FFDA5B>{1}</color>", ItemHelper::ConvertStatTypeToStatName(stat),
                             ItemHelper::GetStatPointTypeLocale(stat, value)));
    };
    // For these kinds the stats come by kind, not from this buff's own options, and the stack
    // strength isn't applied.
    if (isBindSkillKind(buff.GetSkillKind())) {
        for (const EquipStatPair& stat : SkillTableHelper::GetBuffStatsBySkillKind(buff.GetSkillKind()))
            add(stat.statType, stat.statValue);
        return text;
    }
    const float strength = Strength(buff);
    for (const auto* option : OptionsOf(buff))
        if (option->StatType) add(option->StatType, strength * float(option->FixValue.Get(0)));
    return text;
}

std::string Notes(const BuffData& buff) {
    std::string text;
    for (const auto* option : OptionsOf(buff))
        if (HasNote(*option)) AddLine(text, GameCoreGroupLowData::GetLocaleByTid(option->AddInfoText));
    return text;
}

}  // namespace BuffTexts
