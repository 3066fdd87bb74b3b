/*
 * Answers a buff's skill kind, 0 without a skill row, and its seconds left by server time.
 */
#include "client/model/character/Buffs.h"

#include <algorithm>

#include "client/time/ServerTime.h"
#include "gamedata/rows/Skill_InfoTable.h"

uint32_t BuffData::GetSkillKind() const { return m_Skill_InfoTable ? m_Skill_InfoTable->SkillKind : 0; }
double BuffData::GetRemainTime() const { return std::max(0., (m_EndDT - ServerTime::Now()).TotalSeconds()); }
