// Trait points: saving, taking back, switching, and what they are good for.
#include <algorithm>
#include <set>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_social.h"
#include "protocol/record_item.h"
#include "rules/skills/Traits.h"

using namespace projectvosk_messages;
using namespace practice;
using razevazurov_urediv::SkillTraitInfo;

namespace {

// Preset indices run from 0 to 2.
constexpr uint32_t kPresets = 3;

// A character without a table row gets class 0. That shares no bit with a ConditionClass, so
// ForEachTrait then finds nothing for it.
Traits::Bearer BearerOf(const Character& character) {
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character.Info().CharacterTid);
    Traits::Bearer bearer{row ? row->ClassType : 0, LevelOf(character), {}};
    for (const auto& skill : character.state.listSkillInfo) bearer.skills.push_back(skill->SkillTid);
    return bearer;
}

// Presets are found by their PresetIndex, not by their place, because one is added when it is
// first asked for. The range is checked first, so a bad index leaves no entry behind.
SkillTraitInfo& PresetOf(Player& player, uint32_t index) {
    Require(index < kPresets, eServerErrorCode::SkillTrait_NotValid);
    auto& presets = player.State().listSkillTraitInfo;
    for (const auto& preset : presets)
        if (preset->PresetIndex == index) return *preset;
    auto& preset = protocol::Add(presets);
    preset.PresetIndex = index;
    return preset;
}

void TellChange(Player& player) {
    player.Remember();
    TellStats(player);
}

// The request replaces the whole preset. Rules and budget are checked before anything is touched,
// so a refused save leaves the old points as they were.
On<ReqSkillTraitSave> save{[](Player& player, auto& request, auto&) {
    Traits::Points points;
    for (const auto& entry : request.TraitMap) points.Set(entry->key, entry->value);
    const auto& info = player.character->Info();
    Require(Traits::IsAllowed(points, BearerOf(*player.character)) &&
                Traits::Spent(points) <= Traits::PointsOfLevels(info.MaxAchieveLevel) + info.TotalExtraSkillTraitPoint,
            eServerErrorCode::SkillTrait_NotValid);
    auto& kept = PresetOf(player, request.PresetIndex).TraitMap;
    // The old levels are copied out before the map is cleared, since the loop below still compares
    // against them.
    Traits::Points before;
    for (const auto& entry : kept) before.Set(entry->key, entry->value);
    kept.clear();
    for (const auto& [trait, level] : points) {
        // Quests count the levels gained over this preset's former state: going from 1 to 3 counts
        // 2, going from 3 to 1 counts nothing.
        if (const uint32_t had = before.Get(trait); level > had)
            CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_SkillTraitLearn, trait, level - had);
        auto& entry = protocol::Add(kept);
        entry.key = trait;
        entry.value = level;
    }
    TellChange(player);
}};

// PresetOf checks the index here. The empty preset stays in the list.
On<ReqSkillTraitInitial> reset{[](Player& player, auto& request, auto& answer) {
    PresetOf(player, request.PresetIndex).TraitMap.clear();
    answer.PresetIndex = request.PresetIndex;
    TellChange(player);
}};

On<ReqSkillTraitPresetIndexChnage> change{[](Player& player, auto& request, auto& answer) {
    Require(request.PresetIndex < kPresets, eServerErrorCode::SkillTrait_NotValid);
    // The preset need not have been saved yet: ForEachTrait then finds no entry with this index,
    // and no trait counts.
    player.State().currentSkillTraitIndex = answer.PresetIndex = request.PresetIndex;
    TellChange(player);
}};

// Those that work now. Of a share group one counts, in the character's own tree.
void ForEachTrait(const Character& character, auto tell) {
    const uint32_t classType = BearerOf(character).classType;
    std::set<uint32_t> groups;
    for (const auto& preset : character.state.listSkillTraitInfo)
        if (preset->PresetIndex == character.state.currentSkillTraitIndex)
            for (const auto& entry : preset->TraitMap) {
                const auto* row = GameCoreGroupLowData::GetSkillTraitByTid(entry->key);
                if (!row || !(row->ConditionClass & classType)) continue;
                // Group 0 means no group, so such traits all count. Otherwise the first one met
                // takes the group. The class is tested before that, so another class's trait can't
                // use the group up.
                if (!row->TraitShareGroup || groups.insert(row->TraitShareGroup).second)
                    tell(*row, uint32_t(entry->value));
            }
}

// A trait's row names a stat, and what each of its levels adds to it.
StatSource traits{[](const Character& character, AddedStats& stats) {
    ForEachTrait(character, [&](const Skill_TraitTable& trait, uint32_t level) {
        // The pair is a stat and its gain per level: a gain of 5 at level 3 adds 15. Rows of
        // another length add no stat.
        if (trait.TraitCallAbilityID.size() == 2)
            stats[projectvosk_enum::eActorStat(trait.TraitCallAbilityID[0])] +=
                int32_t(trait.TraitCallAbilityID[1] * level);
    });
}};

PowerSource traitPower{[](const Character& character, int64_t& power) {
    // Levels count from 1 and the power values from 0, so level 3 reads entry 2. That entry stands
    // for the whole level; the lower ones aren't added to it.
    ForEachTrait(character,
                 [&](const Skill_TraitTable& trait, uint32_t level) { power += trait.CombatPower.Get(level - 1); });
}};

}  // namespace
