/*
 * Gives access to the state of the character in play: its record, stage, presets, death and combat
 * power, with the events that announce changes. The record's inline accessors work directly on the
 * one object behind GetCharInfo, so a write is seen by the next reader. Those setters raise no
 * event themselves; a caller whose change must reach the panels has to send it.
 */
#pragma once
#include <string_view>

#include "client/model/Model.h"
#include "protocol/record_character.h"

namespace projectvosk_messages {
// A declaration is enough for the reference below and spares those who include this header the
// message definitions.
struct ResCharacterClassChange;
}

// The character in play.
namespace NetData {

using CharData = razevazurov_urediv::CharInfo;

CharData& GetCharInfo();  // empty until a character has logged in
void SetCharInfo(const protocol::Shared<CharData>& record);

// A view into the record's own string: copy it to keep it, as a new record may replace the text
// behind it.
inline std::string_view GetCharInfoNickName() { return GetCharInfo().NickName; }
inline std::string_view GetPlayerNickname() { return GetCharInfo().NickName; }
inline uint64_t GetCharInfoCuid() { return GetCharInfo().Cuid; }
inline uint32_t GetCharInfoAuid() { return GetCharInfo().Auid; }
inline uint64_t GetCharInfoExp() { return GetCharInfo().Exp; }
inline uint32_t GetCharInfoHunterPoint() { return GetCharInfo().HunterPoint; }
inline uint32_t GetCharInfoWarPoint() { return GetCharInfo().WarPoint; }
inline uint32_t GetCharInfoMaxAchieveLevel() { return GetCharInfo().MaxAchieveLevel; }
inline uint32_t GetCharInfoStatPoint() { return GetCharInfo().StatPoint; }
inline uint32_t GetCharInfoCityId() { return GetCharInfo().CityId; }
inline uint32_t GetCharInfoCharacterTid() { return GetCharInfo().CharacterTid; }
// These setters take the new total and not a difference.
inline void SetCharInfoStatPoint(uint32_t to) { GetCharInfo().StatPoint = to; }
inline void SetCharInfoMaxAchieveLevel(uint32_t to) { GetCharInfo().MaxAchieveLevel = to; }
inline void SetCharInfoExp(uint64_t to) { GetCharInfo().Exp = to; }
inline void SetCharInfoHunterPoint(uint32_t to) { GetCharInfo().HunterPoint = to; }
inline void SetCharInfoWarPoint(uint32_t to) { GetCharInfo().WarPoint = to; }
inline void SetCharInfoCityId(uint32_t to) { GetCharInfo().CityId = to; }
inline void SetCharTendency(int32_t to) { GetCharInfo().Tendency = to; }

void SetCharInfoClassChange(const projectvosk_messages::ResCharacterClassChange& answer);

uint32_t GetPlayerLevel();           // the highest level reached; 0 without a character
uint32_t GetCharInfoCurrentLevel();  // by experience, which death takes away
// 0 when the character's table row isn't found.
uint32_t GetMyClassType();
uint64_t GetAccountId();

// Being inline, these variables exist once in the program, however many sources include the
// header.
inline ModelValue<uint32_t> m_PrevStageTid, m_CurrentStageTid;
// Gives the current stage, not m_PrevStageTid.
inline uint32_t GetCharInfoLastStageId() { return m_CurrentStageTid; }

// The two presets are switched independently; the local player's weapon, polymorph and pet follow
// m_PresetIndex.
inline ModelValue<uint32_t> m_PresetIndex, m_CrestPresetIndex;
inline uint32_t GetPresetIndex() { return m_PresetIndex; }
inline void SetPresetIndex(uint32_t to) { m_PresetIndex = to; }
inline uint32_t GetCrestPresetIndex() { return m_CrestPresetIndex; }
inline void SetCrestPresetIndex(uint32_t to) { m_CrestPresetIndex = to; }

inline ModelValue<bool> m_isDeath;
inline bool isDeath() { return m_isDeath; }
inline void SetisDeath(bool to) { m_isDeath = to; }

inline ModelValue<int64_t> m_totalCombatPower;
// Sends NotiCombatPower at each call, even when the total is the same as before.
void SetCharacterTotalCombatPower(int64_t to);
inline int64_t GetTotalComBatPower() { return m_totalCombatPower; }

}  // namespace NetData

namespace events {
// Carries no value; listeners fetch the total with GetTotalComBatPower.
inline const Event<> NotiCombatPower{"NotiCombatPower"};
inline const Event<> UpdateExp{"UpdateExp"};
inline const Event<> LevelUp{"LevelUp"};  // the current level, which death can lower
inline const Event<> LevelDown{"LevelDown"};
inline const Event<> OnNotiLevelUp{"OnNotiLevelUp"};  // the highest level reached
inline const Event<> ChangePreset{"ChangePreset"};
inline const Event<> NotiCharacterClassChange{"NotiCharacterClassChange"};
inline const Event<> RefreshSkillPanel{"RefreshSkillPanel"};
inline const Event<> RefreshCharacterInfoPanel{"RefreshCharacterInfoPanel"};  // stats, gear or points changed
// The main player came into an area of the stage; 0: it left them all.
inline const Event<uint32_t> StageAreaUpdateCheck{"StageAreaUpdateCheck"};
}  // namespace events
namespace ports {
// Both arguments are uint32_t, so the compiler doesn't notice when they are swapped.
inline platform::Port<void(uint32_t classType, uint32_t characterTid)> ChangeMainPlayerClass{"ChangeMainPlayerClass"};
}
