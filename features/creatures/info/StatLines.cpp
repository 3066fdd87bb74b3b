/*
 * Formats creature stats as pairs of name and value and puts them into a list. TextOf derives a
 * gain from two option rows and writes it only if it is positive, while GainText takes a finished
 * difference and writes losses too, in another colour.
 */
#include "features/creatures/info/StatLines.h"

#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "rules/texts/StatTexts.h"
#include "ui/kit/FontColor.h"

constexpr int kGood = 2;

StatLineText TextOf(const CreatureStatLine& line, bool gainsNew) {
    const auto* now = GameCoreGroupLowData::GetSkillAbilityOptionByTid(line.curSkillAbilityOptionTid);
    const auto* born = GameCoreGroupLowData::GetSkillAbilityOptionByTid(line.baseSkillAbilityOptionTid);
    if (!now) return {};
    // Growth is measured against the option at birth: 15 now and 10 then give a gain of 5. Without
    // an option at birth all 15 are gain; with gainsNew off the value is compared with itself, and
    // the gain is 0.
    const int32_t value = now->FixValue.Get(0),
                  before = born       ? born->FixValue.Get(0)
                           : gainsNew ? 0
                                      : value,
                  gain = value - before;
    StatLineText text{std::string(ItemHelper::ConvertStatTypeToStatName(now->StatType)),
                      ItemHelper::GetStatPointTypeLocale(now->StatType, value)};
    if (gain > 0)
        text.value += FontColor::Coloured(
            platform::Format(" (+{0})", ItemHelper::GetStatPointTypeLocale(now->StatType, gain)), kGood);
    return text;
}

std::vector<StatLineText> TextsOf(const std::vector<EquipStatPair>& stats) {
    std::vector<StatLineText> lines;
    for (const EquipStatPair& stat : stats)
        lines.push_back({std::string(ItemHelper::ConvertStatTypeToStatName(stat.statType)),
                         ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue)});
    return lines;
}

std::string GainText(int64_t gain) {
    if (!gain) return {};
    return FontColor::Coloured(platform::Format(gain > 0 ? " (+{0:N0})" : " ({0:N0})", gain), gain > 0 ? kGood : 1);
}

void ShowLines(StatLines& list, std::vector<StatLineText> lines) {
    // Read before the move below takes the lines away.
    const int count = int(lines.size());
    list.Fill(count, [lines = std::move(lines)](int at, UINameValuePairSlot& row) {
        row.SetData(lines[size_t(at)].name, lines[size_t(at)].value);
    });
}
