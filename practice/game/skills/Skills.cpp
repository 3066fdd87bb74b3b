// Raising the level of a skill: it may fail, and high levels may even fall.
#include <algorithm>

#include "gamedata/rows/Skill_EnchantTable.h"
#include "platform/math/Random.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_social.h"
#include "rules/skills/SkillEnchant.h"

using namespace projectvosk_messages;
using namespace practice;
using enum projectvosk_enum::eQuestObjectiveType;

namespace {

// Every stone of the group will do, in the order in which the client counts them.
void TakeStones(Player& player, const Skill_EnchantTable& step, ResSkillEnchant& answer) {
    // First counts all stones of the group, then takes them in order. If 5 are needed and there
    // are 3 and 4 of two kinds, it takes 3 and then 2.
    const std::vector<uint32_t> stones = SkillLogic::GetEnchantStones(step);
    uint64_t left = step.EnchantItemCount, owned = 0;
    for (const uint32_t stone : stones) owned += CountOf(*player.character, stone);
    // A step without EnchantItemID passes whatever is owned.
    Require(!step.EnchantItemID || owned >= left, eServerErrorCode::ItemNotFoundInInven);
    for (const uint32_t stone : stones)
        if (const uint64_t take = std::min(left, CountOf(*player.character, stone))) {
            answer.CostItems.push_back(TakeStack(player, stone, take));
            left -= take;
        }
}

On<ReqSkillEnchant> enchant{[](Player& player, auto& request, auto& answer) {
    auto& known = player.State().listSkillInfo;
    const auto skill =
        std::ranges::find_if(known, [&](const auto& each) { return each->SkillTid == request.SkillId; });
    Require(skill != known.end(), eServerErrorCode::GameServerError);
    // Null if there is no step from the present level, which refuses the request.
    const Skill_EnchantTable* step = SkillLogic::GetEnchantStep(request.SkillId, (*skill)->SkillLevel);
    Require(step, eServerErrorCode::GameServerError);
    // Checked before TakeStones, so that a missing price doesn't cost the player the stones.
    Require(!step->EnchantCostItemID ||
                CountOf(*player.character, step->EnchantCostItemID) >= step->EnchantCostItemCount,
            eServerErrorCode::ItemNotFoundInInven);
    TakeStones(player, *step, answer);
    if (step->EnchantCostItemID)
        answer.CostItems.push_back(TakeStack(player, step->EnchantCostItemID, step->EnchantCostItemCount));

    // A reference into the character's own list, so a change here is the change of the skill.
    auto& level = (*skill)->SkillLevel;
    const uint32_t before = level;
    // Rates are in ten-thousandths: 2500 succeeds about once in four tries. Only a failure draws
    // again for a fall, and level 1 can't fall.
    if (platform::Random::Range(0, 10000) < int(step->EnchantRate))
        level = level + 1;
    else if (level > 1 && platform::Random::Range(0, 10000) < int(step->EnchantFailGradeDownRate))
        level = level - 1;
    // Filled in after the draw, so that the client gets the new level.
    answer.CharacterSkillinfo = *skill;
    player.Remember();
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_Skill);
    // Each try counts for quests, but success only if the level has risen.
    CountForQuests(player, QuestObjectiveType_SkillEnchantTry, request.SkillId);
    if (level > before) CountForQuests(player, QuestObjectiveType_SkillEnchant, request.SkillId);
}};

}  // namespace
