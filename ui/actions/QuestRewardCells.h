#pragma once
#include "platform/ui/List.h"
#include "ui/kit/InvenObject.h"

struct Quest_InfoTable;

namespace UIQuestHelper {

// What a quest gives to the character's class, a cell each. Pressing one tells of it.
void SetRewardObjectItemInfo(ui::List<InvenObject>& cells, const Quest_InfoTable& quest);
void SetRewardObjectItemInfo(InvenObject& cell, const InvenSlotData& reward);

}  // namespace UIQuestHelper
