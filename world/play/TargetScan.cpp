#include "world/play/TargetScan.h"

#include "platform/nav/NavMesh.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

float CharacterMgr::GetTargetDistance_MainPlayer(Vector3 to) {
    return m_MainPlayer ? Distance(m_MainPlayer->Position(), to) : kNoDistance;
}
float CharacterMgr::GetTargetNavDistance_MainPlayer(Vector3 to) {
    return m_MainPlayer ? GetTargetNavDistance(m_MainPlayer->Position(), to) : kNoDistance;
}
float CharacterMgr::GetTargetNavDistance(Vector3 from, Vector3 to) {
    constexpr float kNoWay = 999999, kReach = 100;
    const auto& mesh = NavMesh::Main();
    if (!mesh || !mesh->Nearest(to, kReach, to)) return kNoWay;
    const NavMesh::Path path = mesh->FindPath(from, to);
    return path.corners.empty() ? kNoWay : path.Length();
}

float CharacterMgr::GetMainPlayerAutoAttackDistance() { return kNoDistance; }
UnitBase* CharacterMgr::GetMainSearchTarget() { return nullptr; }
bool CharacterMgr::isAttackTargetRelease(uint64_t) { return false; }
void CharacterMgr::AddAttackTargetReleaseInfo(uint64_t, float) {}
void CharacterMgr::AddMainPlayerAttackUnit(UnitBase*) {}

CharacterMgr::ScanUnits CharacterMgr::GetScanTargets() { return {}; }
void CharacterMgr::AddCachedScanUnitInfos(ScanUnits) {}
int32_t CharacterMgr::GetScanUnitIndex(uint64_t) { return -1; }
void CharacterMgr::ReturnCachedScanUnitData(uint64_t) {}
