// What those below ask of the units.
#include "client/model/character/Ability.h"
#include "client/model/character/ActorInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/social/Party.h"
#include "client/receive/Ports.h"
#include "client/receive/VectorChange.h"
#include "client/requests/Ports.h"
#include "client/settings/KeyPorts.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "platform/time/Clock.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/map/InGameMapMgr.h"
#include "world/map/MapMarks.h"
#include "world/models/UnitModelCtrl.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using CharacterMgr::m_MainPlayer;
using platform::Bind;

namespace {

// Takes a snapshot of the player, whose values don't follow later changes. Without a player the
// defaults are returned, and areaTid likewise keeps its default when the player stands in no known
// area.
ports::MainPlayer MainPlayer() {
    UnitBase* player = m_MainPlayer.Get();
    if (!player) return {};
    ports::MainPlayer now;
    now.isUsable = player->Usable();
    now.isDying = player->GetUnitState() == eUnitState::Dying;
    now.hp = uint32_t(player->GetCurrentHp());
    now.maxHp = uint32_t(player->GetCurrentMaxHp());
    now.mp = uint32_t(player->GetCurrentMp());
    now.maxMp = uint32_t(player->GetCurrentMaxMp());
    now.cuid = player->GetCuid();
    now.position = player->Position();
    now.actorId = player->GetSuid();
    now.state = player->GetUnitState();
    if (const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer()) now.areaTid = area->TID;
    now.isInTown = CharacterMgr::isMainPlayerInTown();
    now.isInBattle = player->GetBattleType();
    now.target = player->GetTargetSuid();
    now.attackTarget = player->GetAttackTargetSuid();
    return now;
}

// A unit with monster data takes its level from that table, any other from PlayerLevel. An unknown
// actor gives a default Unit. The values are listed by position, so their order must match the
// fields of ports::Unit.
ports::Unit UnitOf(uint64_t actorId) {
    const UnitBase* unit = CharacterMgr::GetUnit(actorId);
    if (!unit) return {};
    const uint32_t level = unit->GetMonsterData() ? unit->GetMonsterData()->Level : unit->PlayerLevel();
    return {unit->GetUnitType(), unit->GetCid(), level, unit->GetClassType(), unit->Position(), unit->Usable()};
}

// Looks the fighter up by cuid, not by actor id as UnitOf does, and ignores one who isn't there.
void ChangeFighter(uint64_t cuid, ports::FighterChange change) {
    using enum ports::FighterChange;
    UnitBase* unit = CharacterMgr::GetUnitByCuid(cuid);
    if (!unit) return;
    switch (change) {
        case ShowIfVisible:
            // Applies the flag the unit already has, whichever it is. With the flag true this
            // shows the unit, while HideIfWaiting does nothing; with it false, both cases hide it.
            return unit->BattlewaitVisible(unit->is_battlewait_visible());
        case HideIfWaiting:
            if (!unit->is_battlewait_visible()) unit->BattlewaitVisible(false);
            return;
        case Ally:
            // Only marks the unit. The colour of its name is refreshed by a separate
            // RefreshNameColor.
            unit->isTeam = true;
            return;
        case RefreshNameColor:
            return unit->OnRefreshUnitNameUI(eUnitNameRefreshType::NameColor);
        case ReleaseTargets:
            return unit->AllTargetClear(0);
    }
}

// Ties each port to its answer while the program's static objects are built, before there is a
// player. The lambdas therefore look at m_MainPlayer when they are called and have to cope with
// its absence each time.
Bind bindings[] = {
    {ports::GetMainPlayer, MainPlayer},
    {ports::GetUnit, UnitOf},
    {ports::StageAreaAt,
     [](uint32_t stageTid, const platform::Vector3& at) {
         const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfo(stageTid, at);
         // No area at that place is told as 0.
         return area ? area->TID : 0u;
     }},
    {ports::WalkingDistance,
     [](const platform::Vector3& to) {
         const float distance = CharacterMgr::GetTargetNavDistance_MainPlayer(to);
         // kNoDistance or more stands for no way there, which callers get as an empty optional and
         // not as a huge number.
         return distance < CharacterMgr::kNoDistance ? std::optional(distance) : std::nullopt;
     }},
    {ports::ClearUnits, CharacterMgr::ClearEmptyScene},
    {ports::ClearStageUnits,
     [] {
         CharacterMgr::ForgetWaiting();
         CharacterMgr::ClearMapMarks();
     }},
    {ports::DestroyWorldManagers,
     [] {
         CharacterMgr::Drop();
         InGameCameraMgr::Drop();
     }},
    {ports::AdoptMainPlayer, CharacterMgr::AdoptMainPlayer},
    {ports::RemoveMainPlayer,
     [] {
         if (m_MainPlayer) CharacterMgr::DeleteUnit(m_MainPlayer->GetSuid());
     }},
    {ports::HoldMainPlayer,
     [] {
         if (!m_MainPlayer) return;
         // The old movement is dropped before the change to Idle, so that the player doesn't go
         // idle with a destination still set.
         m_MainPlayer->ResetMoveData();
         m_MainPlayer->ChangeState(eUnitState::Idle);
     }},
    {ports::MoveToOwnPlace,
     [] {
         // The place comes from the session's own actor info in the form the protocol uses, hence
         // VectorChange. It may be unset, and then the player stays put.
         const auto& place = NetData::GetActorBaseInfo()->Position;
         if (m_MainPlayer && place)
             m_MainPlayer->SetMovePosition(TargetMovePositionData(RecvHandler::VectorChange(*place)));
     }},
    {ports::SetUnitHp,
     [](uint64_t cuid, const NetData::HpData& hp) {
         if (UnitBase* unit = CharacterMgr::GetUnitByCuid(cuid)) unit->SetHPMPInfo(hp);
     }},
    {ports::ChangeMainPlayerClass,
     [](uint32_t classType, uint32_t characterTid) {
         if (!m_MainPlayer) return;
         // Sets just type and Cid. Unlike ChangeClass in Appearance.cpp, it touches neither the
         // actor info nor the model and shows no effect.
         m_MainPlayer->SetClassType(classType);
         m_MainPlayer->SetCid(characterTid);
     }},
    {ports::ChangeFighter, ChangeFighter},
    {ports::MainPlayerBuffs, [] { return m_MainPlayer ? &m_MainPlayer->GetUnitBuffCtrl().GetBuffDataDic() : nullptr; }},
    {ports::IsMainPlayerTaunted, [] { return !CharacterMgr::isMainPlayerEndTaunt(); }},
    {ports::IsMainPlayerInstanceDungeon, [] { return CharacterMgr::isMainPlayerInstanceDungeon; }},
    {ports::BlockAutoAttack,
     [](float seconds) { CharacterMgr::AutoAttackClickPosibleTime = platform::Clock::RealSeconds() + seconds; }},
    {ports::ReleaseAttackTarget,
     [] {
         if (!m_MainPlayer) return;
         // In auto mode all targets are cleared; in manual mode only the attack target is given
         // up.
         CharacterMgr::AutoMode() ? m_MainPlayer->AllTargetClear(0) : m_MainPlayer->SetAttackTarget(0, false);
     }},
    {ports::ShowPlayerAbilityGain,
     [] {
         // Tied to no state, so it runs for its 10 seconds.
         if (m_MainPlayer) m_MainPlayer->SpawnEffect({.name = "Fx_Com_Transform", .seconds = 10});
     }},
    {ports::IsAttackBarred,
     [](uint64_t actorId, bool sayWhy) {
         const UnitBase* target = CharacterMgr::GetUnit(actorId);
         // CheckAttakableArea says whether one may attack, hence the negation. If player or target
         // is missing the answer is "not barred", so a false doesn't prove that there is anyone to
         // attack. The reason is shown only if sayWhy asks for it.
         return m_MainPlayer && target && !m_MainPlayer->CheckAttakableArea(target, sayWhy);
     }},
    {ports::IsSkillBarred,
     [](uint32_t skillTid, bool sayWhy) {
         // Without a player nothing is barred, here as for items below.
         return m_MainPlayer && m_MainPlayer->GetUnitBuffCtrl().HasBehaviorRestrictionsUseSkill(skillTid, sayWhy);
     }},
    {ports::IsItemUseBarred,
     [](uint32_t itemTid, bool sayWhy) {
         return m_MainPlayer && m_MainPlayer->GetUnitBuffCtrl().HasBehaviorRestrictionsUseItem(itemTid, sayWhy);
     }},
    {ports::IsFighterVisible,
     [](uint64_t cuid) {
         const UnitBase* unit = CharacterMgr::GetUnitByCuid(cuid);
         // A fighter who has no unit counts as not visible, so callers needn't ask first whether
         // he exists.
         return unit && unit->is_battlewait_visible();
     }},
};

}  // namespace
