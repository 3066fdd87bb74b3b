/*
 * Turns a skill's row into titled lines for display, in a fixed order from weapons to description.
 * Both public functions find a row in their own way and hand it to Tell, which leaves out lines
 * that have nothing to say. Titles and texts come from the locale table; durations are in
 * milliseconds there and shown in whole seconds.
 */
#include "rules/skills/SkillTexts.h"

#include "gamedata/Types.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"

using namespace GameCoreGroupLowData;

namespace SkillLogic {

namespace {

// A weapon kind has no name of its own here, so the first item of that kind lends its
// ItemKindName; a kind without items gets a general text.
std::string Weapons(const Skill_InfoTable& skill) {
    std::string names;
    for (const auto kind : skill.NeedEquipItemKind) {
        const auto items = GetItemInfoByItemKind(kind);
        if (!names.empty()) names += ", ";
        names += GetLocaleByTid(items.empty() ? "CommonUI_0584" : items[0]->ItemKindName);
    }
    return names;
}

// Needs at least one time, which Tell checks before. Division drops the rest: 3000 and 5500 give
// "3~5".
std::string Duration(const Skill_AbilityTable& ability) {
    const auto& times = ability.DurationTime;
    std::string seconds = std::to_string(times[0] / 1000);
    if (times.size() > 1) seconds += "~" + std::to_string(times[1] / 1000);
    return GetLocaleFormatByTid("CommonUI_0259", seconds);
}

// ApplyTargetType is a mask, and the user goes before the party: 5 holds both bits and names the
// user. The count matters only if neither bit is set.
std::string Targets(const Skill_AbilityTable& ability) {
    constexpr uint32_t kSelf = 1, kParty = 4;
    if (ability.ApplyTargetType & kSelf) return std::string(GetLocaleByTid("CommonUI_0591"));
    if (ability.ApplyTargetType & kParty) return std::string(GetLocaleByTid("CommonUI_0592"));
    if (ability.ApplyTargetCount == 1) return std::string(GetLocaleByTid("CommonUI_1270"));
    return GetLocaleFormatByTid("CommonUI_1271", ability.ApplyTargetCount);
}

std::vector<SkillInfoStrData> Tell(const Skill_InfoTable& skill, bool withWeapons) {
    std::vector<SkillInfoStrData> rows;
    const auto add = [&](const char* title, std::string text) {
        rows.push_back({std::string(GetLocaleByTid(title)), std::move(text)});
    };
    // Duration and targets are told for the first ability only, even if the skill calls several.
    const auto* ability = skill.CallAbility.empty() ? nullptr : GetSkillAbilityByTid(skill.CallAbility[0]);
    // ItemKind_None in the first place means that any weapon will do, so there is nothing to list.
    if (withWeapons && !skill.NeedEquipItemKind.empty() &&
        skill.NeedEquipItemKind[0] != projectvosk_enum::eItemKind::ItemKind_None)
        add("CommonUI_0583", Weapons(skill));
    if (ability && !ability->DurationTime.empty() && ability->DurationTime[0]) add("CommonUI_0585", Duration(*ability));
    if (skill.CostHP) add("CommonUI_0586", std::to_string(skill.CostHP));
    if (skill.CostMP) add("CommonUI_0587", std::to_string(skill.CostMP));
    if (const Item_InfoTable* item = GetItemInfoByTid(skill.CostItemID))
        add("CommonUI_0588", platform::Format("{0} : {1}", GetLocaleByTid(item->ItemName), skill.CostItemCount));
    // Less than a second would be shown as 0, so it is left out; 1500 is shown as 1.
    if (skill.CoolTime > 999) add("CommonUI_0589", GetLocaleFormatByTid("CommonUI_0259", skill.CoolTime / 1000));
    if (ability) add("CommonUI_0590", Targets(*ability));
    add("CommonUI_0593", std::string(GetLocaleByTid(skill.SkillDes)));
    return rows;
}

}  // namespace

std::vector<SkillInfoStrData> GetSkillInfoStrData(uint32_t skillTid) {
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    return skill ? Tell(*skill, true) : std::vector<SkillInfoStrData>();
}
// The row is chosen by the player's class and current weapon, so the same id and level can give
// other texts after a change of weapon. The weapons line is left out here.
std::vector<SkillInfoStrData> GetSkillInfoStrDataByLevel(uint32_t skillId, uint32_t skillLevel) {
    const Skill_InfoTable* skill = GetSkillInfoBySkillIDNLevel(skillId, skillLevel);
    return skill ? Tell(*skill, false) : std::vector<SkillInfoStrData>();
}

// Normal attacks and active skills without motion get an empty text instead of a type name.
std::string_view GetSkillType(gamedata::Number skillType) {
    const auto type = eSkillType(uint32_t(skillType));
    return type == eSkillType::NormalAttack || type == eSkillType::Active_NoneMotion ? ""
                                                                                     : GetLocaleBySkillType(skillType);
}

}  // namespace SkillLogic
