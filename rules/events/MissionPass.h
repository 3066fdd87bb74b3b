/*
 * Holds the steps of a mission pass as pairs of table rows, one for everybody and one for buyers,
 * with a state beside each row. Reading points goes through one private choice of the side, which
 * copes with a row that isn't set.
 */
#pragma once
#include "gamedata/rows/Pass_RewardTable.h"
#include "rules/quest/QuestRecords.h"

enum class ePassRewardSlotState : int32_t { None, PremiumLock, NotPossible, Possible, Clear };

struct Record_MissionPassNewSlot {
    const Pass_RewardTable* LowPassReward = nullptr;
    ePassRewardSlotState RewardState{};
};

// A step of a mission pass: what everybody gets, and what a bought pass adds.
struct Record_MissionPassGroup {
    int32_t OrderIndex = 0;
    uint32_t Order = 0;
    bool isFirstOrder = false;
    Record_MissionPassNewSlot NormalSlotRecord, PremiumSlotRecord;

    // The rows stay, so the states can be judged again without pairing anew.
    void InitData() { NormalSlotRecord.RewardState = PremiumSlotRecord.RewardState = ePassRewardSlotState::None; }
    // One missing row is enough for the step to count as empty.
    bool isEmptyStaticData() const { return !NormalSlotRecord.LowPassReward || !PremiumSlotRecord.LowPassReward; }
    // True reads the normal side, false the premium one; a side without a row gives 0.
    uint32_t GetPassStepTotalPoint(bool isNormal) const {
        const Pass_RewardTable* row = RowOf(isNormal);
        return row ? row->PassStepTotalPoint : 0;
    }
    uint32_t GetPassStepNeedPoint(bool isNormal) const {
        const Pass_RewardTable* row = RowOf(isNormal);
        return row ? row->PassStepNeedPoint : 0;
    }

private:
    const Pass_RewardTable* RowOf(bool isNormal) const {
        return (isNormal ? NormalSlotRecord : PremiumSlotRecord).LowPassReward;
    }
};

// A line of quests that earns points for a pass.
struct Record_MissinPassInfo {
    uint32_t FirstQuestTid = 0, QuestGroup = 0;
    // Looked up at each call and not kept; FirstQuestTid is all it needs.
    uint32_t CurrentQuestTid() const { return UIQuestHelper::GetMissionPassCurrentQuestTid(FirstQuestTid); }
};
