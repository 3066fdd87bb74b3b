#pragma once
#include "rules/creatures/Kinds.h"

enum class PPOConditionType : uint8_t {
    None = 0,
    ReachCharacterLevel = 1,
    ReachCharacterBattlePower = 2,
    TargetQuestClear = 3,
    ReachStarGrade = 4,
    ReachPetStarGrade = 5,
    CurStarGrade = 101,
    MaxStatsCnt = 102,
};

// Potentials rise up to a cap, and breaking a limit lifts the caps.
template <class Kind>
struct CreaturePotential {
    using Record = typename Kind::Record;

    // The row by which a creature's potentials are capped and paid now.
    static const typename Kind::AddPotential* StepOf(const Record* creature);
    static uint64_t GetConditionCurValue(uint64_t gsn, PPOConditionType type);
    // Something is below its cap; with the items for so many tries, if asked.
    static bool CanPotentialEnchant(uint64_t gsn, uint32_t tries, bool costAndMatItemCheck);
    static bool CanLimitBreakCondition(uint64_t gsn);
    static bool CanLimitBreak(uint64_t gsn);  // with the items for it
    // Locked, or another of its kind is a soul already.
    static bool CheckSameSoulTidUse(const Record& creature);
};

// Slots for souls open one by one.
namespace SoulSlots {

using NetData::eSoulSlotType;

int64_t CheckSoulSlotOpenCondition(PPOConditionType type, uint32_t conditionValue);  // how far it is; -1: no such thing
bool CheckSoulSlotOpenConditions(eSoulSlotType slotType, uint32_t slotTid);          // false for one that is open

}  // namespace SoulSlots
