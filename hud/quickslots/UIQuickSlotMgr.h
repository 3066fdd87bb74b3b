#pragma once
#include "client/model/presets/QuickSlots.h"
#include "core/Immortal.h"

struct Skill_InfoTable;

// What the quick slots do by themselves: the potion when life runs low, things with automatic use, and the skill that
// the player reserved because it couldn't be used yet. At most the potion and one thing more in a tenth of a second.
namespace UIQuickSlotMgr {

using NetData::QuickSlotData;

constexpr int quickSlotCount = 5;  // on a page
inline ModelValue<int32_t> middleSelectedPage, rightSelectedPage;
void SaveQuickSlotIndex(int32_t middlePage, int32_t rightPage);

// ---- the reserved skill
void SetReservationSkill(const QuickSlotData& slot);
void ClearReservationSkill();
bool HasReservationSkill();
bool SameCheckReservationSkill(uint32_t skillId);
bool CheckReservationCancel();  // another tap gives it up now; at first it may be a slip

// The skill's row for this character; null for one that neither it nor its souls have.
const Skill_InfoTable* GetSkillInfoByQuickSlotInfo(uint32_t skillId);
bool CanAutoUseCheck(uint32_t itemTid);  // what the item's row asks for

void StartQuickSlotItemUse();  // at the start of each stage

}  // namespace UIQuickSlotMgr

namespace events {
inline const Event<> ReservationSkillUpdate{"ReservationSkillUpdate"};
}
