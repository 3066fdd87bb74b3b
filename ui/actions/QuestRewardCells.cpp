/*
 * Fills a list with one cell per reward of a quest; the lambda holds its own copy of the rewards,
 * so it doesn't depend on the local vector.
 */
#include "ui/actions/QuestRewardCells.h"

#include "rules/quest/QuestRewards.h"

void UIQuestHelper::SetRewardObjectItemInfo(InvenObject& cell, const InvenSlotData& reward) { cell.Explain(reward); }

void UIQuestHelper::SetRewardObjectItemInfo(ui::List<InvenObject>& cells, const Quest_InfoTable& quest) {
    const auto rewards = GetQuestRewards(quest);
    cells.Fill(int(rewards.size()),
               [rewards](int index, InvenObject& cell) { SetRewardObjectItemInfo(cell, rewards[size_t(index)]); });
}
