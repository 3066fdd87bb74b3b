#include "world/play/AutoPlay.h"

#include "client/model/character/CharInfo.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "platform/text/Format.h"
#include "world/map/InGameMapMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

static bool autoMode = false, autoMove = false;

bool CharacterMgr::AutoMode() { return autoMode; }
void CharacterMgr::SetAutoMode(bool on) { autoMode = on; }

bool CharacterMgr::isAutoMove() { return autoMove; }
bool CharacterMgr::StartAutoMove(platform::Vector3) { return false; }
void CharacterMgr::FinishAutoMove() { autoMove = false; }
void CharacterMgr::TalkAutoMoveQuestNpc() {}

bool CharacterMgr::isMainPlayerClassType(uint32_t classes) { return classes & NetData::GetMyClassType(); }
bool CharacterMgr::isMainPlayerInTown() {
    const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    return area && area->AreaKind == 0;
}
bool CharacterMgr::isMainPlayerEndTaunt() { return true; }
std::string CharacterMgr::GetCameraPresetName() {
    return platform::Format("CameraPreset{0}", NetData::GetCharInfoCuid());
}

bool CharacterMgr::isMainPlayerTargets(const UnitBase& unit) {
    return unit.Usable() && (isMainPlayerAttackTarget(unit.GetSuid()) || isMainPlayerTarget(unit.GetSuid()));
}
bool CharacterMgr::isMainPlayerAttackTarget(uint64_t suid) {
    return suid && m_MainPlayer && m_MainPlayer->GetAttackTargetSuid() == suid;
}
bool CharacterMgr::isMainPlayerTarget(uint64_t suid) {
    return suid && m_MainPlayer && m_MainPlayer->GetTargetSuid() == suid;
}
void CharacterMgr::OnMainPlayerTargetClearSetting(uint64_t) {}
void CharacterMgr::MainPlayerShowWINMessage(bool) {}
void CharacterMgr::ShowMainPlayerDamageMsg() {}
