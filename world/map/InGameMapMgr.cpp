#include "world/map/InGameMapMgr.h"

void InGameMapMgr::StartGame() {}
bool InGameMapMgr::IsReady() { return true; }
void InGameMapMgr::ExitGame() {}
void InGameMapMgr::ClearEmptyScene() {}
void InGameMapMgr::SetAreaActive(bool) {}

const Stage_AreaTable* InGameMapMgr::GetStageAreaInfoByMainPlayer() { return nullptr; }
const Stage_AreaTable* InGameMapMgr::GetStageAreaInfo(uint32_t, platform::Vector3) { return nullptr; }
void InGameMapMgr::ClearCurrentStageAreaDic() {}

void InGameMapMgr::OnCallStageAreaUpdateCheckEvent() {}
void InGameMapMgr::OnCreateNpcGrid(UnitBase&) {}
platform::Vector3 InGameMapMgr::GetNextPathPos() { return {}; }
