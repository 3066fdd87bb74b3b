/*
 * Reads what skills give and which effects work on a unit. For skills, the path runs from the
 * skill row to its abilities, then to their option ids, option rows and finally text or stats. For
 * effects, the list functions filter the main player's buffs through one helper, while the
 * counting functions take a set of buffs and count ability groups. Ids without a row are skipped
 * along the way, so unknown data gives empty results.
 */
#include "rules/skills/Abilities.h"

#include <set>

#include "client/model/character/Buffs.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/texts/StatTexts.h"

using namespace GameCoreGroupLowData;

namespace SkillTableHelper {

namespace {

// Kinds of abilities. From kDebuff on all weaken.
constexpr uint32_t kPassive = 16384, kBuff = 32768, kDebuff = 65536;

// Without a main player it hands out an empty set that lives as long as the program, so callers
// can loop over the reference without a null check.
const Buffs& Mine() {
    static const Buffs none;
    const Buffs* mine = ports::MainPlayerBuffs();
    return mine ? *mine : none;
}

template <class Condition>
BuffList Where(Condition condition) {
    BuffList list;
    for (const auto& [tid, buff] : Mine())
        if (buff && condition(*buff)) list.push_back(buff);
    return list;
}

// 0 stands for no ability row, which matches neither the buff kind nor the debuff kinds.
uint32_t KindOf(const BuffData& buff) { return buff.m_Skill_AbilityTable ? buff.m_Skill_AbilityTable->AbilityKind : 0; }
bool IsShownInHud(const BuffData& buff) {
    // The view type is a set of bits: 6 contains 4 and is shown, 2 doesn't and isn't.
    return buff.m_Skill_AbilityTable && buff.m_Skill_AbilityTable->BuffViewType & 4;
}

template <class Condition>
int CountGroups(const Buffs& buffs, Condition isOfKind) {
    // Collecting group numbers in a set makes several effects of one group count once.
    // IsShownInHud has to be asked before the group is read, because it also makes sure that there
    // is an ability row.
    std::set<uint32_t> groups;
    for (const auto& [tid, buff] : buffs)
        if (buff && IsShownInHud(*buff) && buff->HasRemainTime() && isOfKind(KindOf(*buff)))
            groups.insert(buff->m_Skill_AbilityTable->AbilityGroup);
    return int(groups.size());
}

void AddOptions(std::vector<EquipStatPair>& stats, const std::vector<uint32_t>& optionTids) {
    for (const Skill_AbilityOptionTable* option : GetAbilityOptionTableList(optionTids))
        ItemHelper::AddStat(stats, {option->StatType, option->FixValue.Get(0)});
}

}  // namespace

std::vector<uint32_t> GetSkillAbilityValueBySkillInfoTID(uint32_t skillTid) {
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    const Skill_AbilityTable* ability = skill ? GetSkillAbilityByTid(skill->CallAbility.Get(0)) : nullptr;
    if (!ability) return {};
    return {ability->AbilityValue.begin(), ability->AbilityValue.end()};
}
// Goes through the whole CallAbility list, where the function above stops at the first entry.
// Options that several abilities share appear several times.
std::vector<uint32_t> OptionsOfAllAbilities(uint32_t skillTid) {
    std::vector<uint32_t> options;
    if (const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid))
        for (const uint32_t abilityTid : skill->CallAbility)
            if (const Skill_AbilityTable* ability = GetSkillAbilityByTid(abilityTid))
                options.insert(options.end(), ability->AbilityValue.begin(), ability->AbilityValue.end());
    return options;
}
// The result can be shorter than the list of ids, so positions in the two don't correspond.
std::vector<const Skill_AbilityOptionTable*> GetAbilityOptionTableList(const std::vector<uint32_t>& optionTids) {
    std::vector<const Skill_AbilityOptionTable*> options;
    for (const uint32_t tid : optionTids)
        if (const Skill_AbilityOptionTable* option = GetSkillAbilityOptionByTid(tid)) options.push_back(option);
    return options;
}
std::string GetOptionsString(const std::vector<const Skill_AbilityOptionTable*>& options) {
    std::string text;
    for (const auto* option : options) {
        if (!text.empty()) text += " / ";
        text.append(ItemHelper::ConvertStatTypeToStatName(option->StatType)) += ' ';
        text += ItemHelper::GetStatPointTypeLocale(option->StatType, option->FixValue.Get(0));
    }
    return text;
}
std::string GetCollectionRewardSkillAbilityString(uint32_t skillTid) {
    return GetOptionsString(GetAbilityOptionTableList(GetSkillAbilityValueBySkillInfoTID(skillTid)));
}

BuffList GetAbilityAffectsList() {
    return Where([](const BuffData& buff) { return buff.m_Skill_AbilityTable != nullptr; });
}
BuffList GetAbilityAffectsListByAbilityKind(gamedata::Number abilityKind) {
    // The row is tested besides the kind, or a search for kind 0 would also find buffs without an
    // ability.
    return Where([=](const BuffData& buff) { return buff.m_Skill_AbilityTable && KindOf(buff) == abilityKind; });
}
BuffList GetAbilityListBySkillKind(gamedata::Number skillKind) {
    return Where([=](const BuffData& buff) { return buff.m_Skill_InfoTable && buff.GetSkillKind() == skillKind; });
}
// Remaining time and groups play no part here, so two debuffs of one group give two entries,
// though they count as one.
BuffList GetDebuffList() {
    return Where([](const BuffData& buff) { return IsShownInHud(buff) && KindOf(buff) >= kDebuff; });
}
std::vector<EquipStatPair> GetBuffStatsBySkillKind(gamedata::Number skillKind) {
    std::vector<EquipStatPair> stats;
    // The list was chosen by the skill row, which says nothing about the ability row, so that one
    // is tested here.
    for (const auto& buff : GetAbilityListBySkillKind(skillKind))
        if (const Skill_AbilityTable* ability = buff->m_Skill_AbilityTable)
            AddOptions(stats, {ability->AbilityValue.begin(), ability->AbilityValue.end()});
    return stats;
}

int BuffSkillCount() { return BuffSkillCount(Mine()); }
int BuffSkillCount(const Buffs& ofUnit) {
    return CountGroups(ofUnit, [](uint32_t kind) { return kind == kBuff; });
}
int DeBuffSkillCount() {
    return CountGroups(Mine(), [](uint32_t kind) { return kind >= kDebuff; });
}
int DeBuffSkillCount(const Buffs& ofUnit) {  // without those that stun, bind and the like
    return CountGroups(ofUnit, [](uint32_t kind) { return kind == kDebuff; });
}
// A passive effect is enough by itself, whether or not it has the HUD bit or time left.
bool HasBuffData() { return BuffSkillCount() || !GetAbilityAffectsListByAbilityKind(kPassive).empty(); }

}  // namespace SkillTableHelper

// A line break follows the last option too, unlike the separators in GetOptionsString.
std::string StringHelper::GetSkillAbilityValueDescText(const std::vector<uint32_t>& optionTids) {
    std::string text;
    for (const auto* option : SkillTableHelper::GetAbilityOptionTableList(optionTids))
        text += platform::Format("{0} <color=#FFDA5B>{1}</color>\n",
                                 ItemHelper::ConvertStatTypeToStatName(option->StatType),
                                 ItemHelper::GetStatPointTypeLocale(option->StatType, option->FixValue.Get(0)));
    return text;
}
