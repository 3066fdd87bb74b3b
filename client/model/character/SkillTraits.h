#pragma once
#include "client/model/Model.h"
#include "platform/base/OrderedMap.h"

// The points spent on skill traits, for each of their presets.
namespace NetData {

using SkillTraitPoints = platform::OrderedMap<uint32_t, uint32_t>;  // by trait

inline ModelValue<uint32_t> m_CurrentSkillTraitPresetIdx, m_TotalExtraSkillTraitPoint;
inline uint32_t GetSkillTraitPresetIdx() { return m_CurrentSkillTraitPresetIdx; }
inline void SetSkillTraitPresetIdx(uint32_t preset) { m_CurrentSkillTraitPresetIdx = preset; }
inline uint32_t GetTotalExtraSkillTraitPoint() { return m_TotalExtraSkillTraitPoint; }
inline void SetTotalExtraSkillTraitPoint(uint32_t point) { m_TotalExtraSkillTraitPoint = point; }

void AddSkillTraitData(uint32_t presetIndex, uint32_t traitId, uint32_t points);
void SetSkillTraitDataDic(uint32_t presetIndex, SkillTraitPoints points);
void SkillTraitClear();
const SkillTraitPoints& GetSkillTraitDataDic(uint32_t presetIndex);
uint32_t GetSkillTraitPoint(uint32_t presetIndex, uint32_t traitId);
uint32_t GetTotalSkillTraitPoint(uint32_t presetIndex);
uint32_t CountSkillTraitPoints(const SkillTraitPoints& points);  // traits of one share group cost theirs once

}  // namespace NetData
