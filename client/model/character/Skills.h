#pragma once
#include "client/model/Records.h"
#include "client/model/character/Buffs.h"
#include "protocol/record_character.h"

// The skills that the character has learned, and the passive buffs that work on it.
namespace NetData {

using CharacterSkillData = razevazurov_urediv::CharacterSkillInfo;

void AddSkillInfo(const protocol::Shared<CharacterSkillData>& record);
void RemoveSkillInfo(uint32_t skillId);
RecordList<CharacterSkillData> GetSkillInfos();
CharacterSkillData* GetSkillInfo(uint32_t skillId);
inline CharacterSkillData* GetSkillBySkillID(uint32_t skillId) { return GetSkillInfo(skillId); }
inline bool HasSkill(uint32_t skillId) { return GetSkillInfo(skillId); }

constexpr uint32_t PassiveKind = 0x4000;  // of abilities; others aren't kept
void AddPassiveBuffInfo(uint32_t abilityTid, std::shared_ptr<BuffData> buff);
void DeletePassiveBuffInfo(uint32_t abilityTid);
void ClearPassiveBuffInfo();
const Buffs& GetPassiveBuffInfoDic();

}  // namespace NetData
