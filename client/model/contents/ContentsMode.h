#pragma once
#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "protocol/enum.h"
#include "protocol/message_character.h"

// Which content the player is in now, and how far its run is.
namespace NetData {

using projectvosk_enum::eContentsType;

enum class eDungeonPlayType : int32_t {
    eDungeonPlayType_None,
    eDungeonPlayType_Wait,  // entered, counting down
    eDungeonPlayType_Playing,
    eDungeonPlayType_End,
};

inline ModelValue gameModeType{eContentsType::eContentsType_Base};
inline ModelValue contentsModeType{eContentsType::eContentsType_Base};  // the content just left
inline eContentsType CurrentStageModeType() { return gameModeType; }
inline eContentsType ContentsOpenModeType() { return contentsModeType; }
inline uint32_t GetStageTid() { return m_CurrentStageTid; }
inline uint32_t PrevStageTid() { return m_PrevStageTid; }
inline ModelValue<uint32_t> m_CurrentDungeonTid, m_CurrentDungeonSubTid;
inline ModelValue<eDungeonPlayType> m_CurrentDungeonPlayType;

bool isPVPMode();
bool isTeamPVPMode();
bool isTurnMode();  // players take turns, and those who wait aren't seen
bool canNotUseControllMode();
bool isDungeonMode();
bool isTowerMode();
bool isSoloMode();
bool isDungeonResurrect();
bool isDungeonAiResurrect();

void ClearContentMode();
void ResEnterWorldDataSet(const projectvosk_messages::ResEnterWorld& answer);

// What dying in the endless tower cost is told only back in the field.
using projectvosk_messages::NotiDeathPenalty;
void SaveKeepNotiDeathPenalty(const protocol::Shared<NotiDeathPenalty>& notice);
void ClearKeepNotiDeathPenalty();
bool CheckInifinityDeathPenalty(bool isShowPanel);  // true when there was one and the death panel may just close

}  // namespace NetData

namespace UILogic {
inline uint32_t m_lastStageTid = 0;  // before the last world entry
}

namespace ports {
inline platform::Port<void()> ClearStageUnits{"ClearStageUnits"};  // map items and party check units
inline platform::Port<void(const protocol::Shared<projectvosk_messages::NotiDeathPenalty>&)> OnNotiDeathPenalty{
    "OnNotiDeathPenalty"};
}  // namespace ports
