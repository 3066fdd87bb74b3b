/*
 * Answers what the current content allows, and carries the player's state over changes of mode and
 * world. The predicates compare gameModeType with fixed sets through IsIn, so their answers change
 * the moment it is assigned. A penalty notice waits in keptPenalty until the mode is
 * eContentsType_Base again, where CheckInifinityDeathPenalty passes it on and, when called with
 * true, clears it.
 */
#include "client/model/contents/ContentsMode.h"

#include <algorithm>
#include <initializer_list>

#include "client/model/character/ActorInfo.h"
#include "client/model/session/NetClientData.h"
#include "startup/reconnect/Ports.h"

using enum projectvosk_enum::eContentsType;

static ModelPart<protocol::Shared<NetData::NotiDeathPenalty>> keptPenalty;

static bool IsIn(std::initializer_list<projectvosk_enum::eContentsType> modes) {
    return std::ranges::find(modes, *NetData::gameModeType) != modes.end();
}

bool NetData::isPVPMode() {
    return IsIn({eContentsType_1vs1AI, eContentsType_1vs1AIClass, eContentsType_3vs3Relay, eContentsType_3vs3,
                 eContentsType_5vs5});
}
bool NetData::isTeamPVPMode() { return IsIn({eContentsType_3vs3, eContentsType_5vs5}); }
bool NetData::isTurnMode() { return IsIn({eContentsType_3vs3Relay, eContentsType_3vs3, eContentsType_5vs5}); }
bool NetData::canNotUseControllMode() { return isTurnMode(); }
bool NetData::isDungeonMode() {
    return isTowerMode() ||
           IsIn({eContentsType_Accessory_Dungeon, eContentsType_Rune_Dungeon, eContentsType_Crest_dungeon,
                 eContentsType_Goblin_dungeon, eContentsType_Verazidedoru});
}
bool NetData::isTowerMode() { return IsIn({eContentsType_InfinityTower, eContentsType_ProofTower}); }
bool NetData::isSoloMode() { return IsIn({eContentsType_InfinityTower}); }
// Being in a dungeon is not required: eContentsType_Base gives true, as does
// eContentsType_Rune_Dungeon, while eContentsType_ProofTower gives false.
bool NetData::isDungeonResurrect() {
    return !isPVPMode() && !isTowerMode() && !IsIn({eContentsType_Goblin_dungeon, eContentsType_Verazidedoru});
}
bool NetData::isDungeonAiResurrect() { return !IsIn({eContentsType_1vs1AI, eContentsType_1vs1AIClass}); }

void NetData::ClearContentMode() {
    // Must come before the reset below, or the content just left would be recorded as
    // eContentsType_Base.
    contentsModeType = *gameModeType;
    gameModeType = eContentsType_Base;
    m_CurrentDungeonTid = m_CurrentDungeonSubTid = 0;
    m_CurrentDungeonPlayType = eDungeonPlayType::eDungeonPlayType_None;
    Tell(ports::SetAutoMode, false);
    NetClientData::isTimeDungeonPlaying = false;
}
void NetData::ResEnterWorldDataSet(const projectvosk_messages::ResEnterWorld& answer) {
    Tell(ports::ClearStageUnits);
    // Both take the old stage before answer.StageId overwrites it: on the way from stage 10 to 20
    // they hold 10.
    UILogic::m_lastStageTid = m_PrevStageTid = *m_CurrentStageTid;
    m_CurrentStageTid = answer.StageId;
    CreateLocalPlayerActorBaseInfo(answer);
}

void NetData::SaveKeepNotiDeathPenalty(const protocol::Shared<NotiDeathPenalty>& notice) { *keptPenalty = notice; }
void NetData::ClearKeepNotiDeathPenalty() { *keptPenalty = {}; }
bool NetData::CheckInifinityDeathPenalty(bool isShowPanel) {
    if (gameModeType != eContentsType_Base || !*keptPenalty) return false;
    // A call with false passes the notice on but keeps it; the call with true drops it, so true is
    // answered once per saved notice.
    if (isShowPanel)
        ClearKeepNotiDeathPenalty();
    else
        Tell(ports::OnNotiDeathPenalty, *keptPenalty);
    return isShowPanel;
}
