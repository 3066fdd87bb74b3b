/*
 * Keeps two switches of the main player, hunting by itself and walking to a place, and answers
 * short questions about its state. The bindings hand the switches to callers that know only the
 * ports. Switching hunting resets the start position and the quest automatism and then raises an
 * event. Starting a walk drops targets, sends the request and shows or closes the panel, while
 * finishing one only resets what is kept here. The questions about targets compare an id with the
 * one the main player holds.
 */
#include "world/play/AutoPlay.h"

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "core/EventListner.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "startup/reconnect/Ports.h"
#include "ui/doors/Quest.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/map/InGameMapMgr.h"
#include "world/map/InGameNpcArea.h"
#include "world/units/UnitBase.h"
#include "world/units/UnitStates.h"
#include "world/units/Units.h"

using namespace GameCoreGroupLowData;
using platform::Vector3;

static bool autoMode = false, autoMove = false;

// ---- hunting

bool CharacterMgr::AutoMode() { return autoMode; }
void CharacterMgr::SetAutoMode(bool on) {
    // The flag changes before the event below, so its listeners already read the new value. The
    // event is raised on every call, even if the value stays the same.
    autoMode = on;
    if (!on) {
        m_AutoModeStartPos = {};
    } else {
        const Stage_InfoTable* stage = GetStageInfoByTid(NetData::m_CurrentStageTid);
        const bool isField = stage && stage->StageType == eStageType::Field && !stage->UseDungeonGroup;
        if (m_MainPlayer) {
            // A stage without a row counts as no field, so the start becomes zero there. Without a
            // main player the former start is left as it was.
            m_AutoModeStartPos = isField ? m_MainPlayer->Position() : Vector3{};
            if (auto* idle = m_MainPlayer->GetCurrentFsmState<IdleState>()) idle->AutoTargetSearchDelay = 0;
        }
        NetData::QuestAutoType = eQuestAutoType::None;
    }
    EventListner::TriggerEvent(events::AutoButtonUpdate);
}

// ---- walking somewhere

bool CharacterMgr::isAutoMove() { return autoMove; }
bool CharacterMgr::StartAutoMove(Vector3 target) {
    if (!m_MainPlayer) return false;
    // Targets and the reserved NPC are dropped before the distance is looked at, so a call that
    // returns false has cleared them too, and it still sends the position.
    m_MainPlayer->AllTargetClear(0);
    m_MainPlayer->OnClearReservationNPCEvent();
    NetData::AutoMoveQuestTalkNpcTid = 0;  // an earlier walk led to them
    // The distance is straight, and one of exactly NpcDefaultDistance counts as far. Flag,
    // message, panel and result all follow from it, so a near goal also ends an earlier walk.
    const bool isFar = Distance(m_MainPlayer->Position(), target) >= InGameNpcArea::NpcDefaultDistance;
    UIMgr::Say(isFar ? "CommonUI_0948" : "CommonUI_0947");
    autoMove = isFar;
    MClient::ReqSetMovePosition(target);
    if (isFar)
        UIMgr::OpenPanel<UIBossAutoMovePanel>(target);
    else
        UIMgr::Close<UIBossAutoMovePanel>();
    return isFar;
}
void CharacterMgr::FinishAutoMove() {
    autoMove = false;
    NetData::AutoMoveQuestTalkNpcTid = 0;
    UIMgr::Close<UIBossAutoMovePanel>();
}

static platform::Bind bindings[] = {
    {ports::IsAutoMode, CharacterMgr::AutoMode},
    {ports::SetAutoMode, CharacterMgr::SetAutoMode},
    {ports::StartAutoMove, [](const Vector3& to) { return CharacterMgr::StartAutoMove(to); }},
    {ports::FinishAutoMove, CharacterMgr::FinishAutoMove},
    {ports::DropTargets,
     [] {
         if (CharacterMgr::m_MainPlayer) CharacterMgr::m_MainPlayer->AllTargetClear(0);
     }},
};

// ---- what it is

bool CharacterMgr::isMainPlayerClassType(uint32_t classes) { return classes & NetData::GetMyClassType(); }
bool CharacterMgr::isMainPlayerInTown() {
    const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    return area && area->AreaKind == 0;
}
// False has two meanings: the player is taunted, or there is none.
bool CharacterMgr::isMainPlayerEndTaunt() { return m_MainPlayer && !m_MainPlayer->GetUnitBuffCtrl().IsTaunted(); }
std::string CharacterMgr::GetCameraPresetName() {
    return platform::Format("CameraPreset{0}", NetData::GetCharInfoCuid());
}

bool CharacterMgr::isMainPlayerTargets(const UnitBase& unit) {
    return unit.Usable() && isSelectTargetUnit(unit.GetSuid());
}
bool CharacterMgr::isSelectTargetUnit(uint64_t suid) {
    return isMainPlayerAttackTarget(suid) || isMainPlayerTarget(suid);
}
bool CharacterMgr::isMainPlayerAttackTarget(uint64_t suid) {
    // Zero stands for nobody. Without this check a player who attacks nobody would match a suid of
    // 0.
    return suid && m_MainPlayer && m_MainPlayer->GetAttackTargetSuid() == suid;
}
bool CharacterMgr::isMainPlayerTarget(uint64_t suid) {
    return suid && m_MainPlayer && m_MainPlayer->GetTargetSuid() == suid;
}
