/*
 * Works out what the next level of a skill costs and whether the player has it. A caller first
 * gets the step for the current level and passes it to the other functions, which all build on the
 * one ordered list of stones. Stones of a group are interchangeable, so their counts are added up
 * before comparing.
 */
#include "rules/skills/SkillEnchant.h"

#include <algorithm>
#include <tuple>

#include "client/model/items/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_EnchantTable.h"

namespace SkillLogic {

// With a SkillMaxLevel of 10, level 9 still gives a row and level 10 gives null, even if the table
// has a row for it.
const Skill_EnchantTable* GetEnchantStep(uint32_t skillId, uint32_t level) {
    const Skill_EnchantTable* step = GameCoreGroupLowData::GetSkillEnchantBySkillIDNLevel(skillId, level);
    return step && level < step->SkillMaxLevel ? step : nullptr;
}

std::vector<uint32_t> GetEnchantStones(const Skill_EnchantTable& step) {
    std::vector<const Item_InfoTable*> rows;
    if (step.EnchantItemID)
        for (const Item_InfoTable* row : GameCoreGroupLowData::GetItemInfoByItemGroup(step.EnchantItemID))
            rows.push_back(row);
    // The minus puts higher BindType values first; equal ones follow by ascending TID, which keeps
    // the order fixed.
    std::ranges::sort(rows, {}, [](const Item_InfoTable* row) { return std::tuple(-int(row->BindType), row->TID); });
    std::vector<uint32_t> stones;
    for (const Item_InfoTable* row : rows) stones.push_back(row->TID);
    return stones;
}

uint64_t CountEnchantStones(const Skill_EnchantTable& step) {
    uint64_t count = 0;
    for (const uint32_t stone : GetEnchantStones(step)) count += NetData::GetStackableItemCount(stone);
    return count;
}

uint32_t GetEnchantStoneToShow(const Skill_EnchantTable& step) {
    const std::vector<uint32_t> stones = GetEnchantStones(step);
    const auto owned =
        std::ranges::find_if(stones, [](uint32_t stone) { return NetData::GetStackableItemCount(stone); });
    return owned != stones.end() ? *owned : stones.empty() ? 0 : stones.front();
}

// The cost names the full amount, not the shortfall: with 5 needed and 3 and 1 of two stones
// owned, the sum 4 is too little and the result is 5 of the first owned stone. An id of 0 means
// that this part costs nothing.
std::optional<Cost> FirstMissingForEnchant(const Skill_EnchantTable& step) {
    if (step.EnchantItemID && CountEnchantStones(step) < step.EnchantItemCount)
        return Cost{GetEnchantStoneToShow(step), step.EnchantItemCount};
    return step.EnchantCostItemID ? ItemHelper::FirstMissing({{step.EnchantCostItemID, step.EnchantCostItemCount}})
                                  : std::nullopt;
}

}  // namespace SkillLogic
