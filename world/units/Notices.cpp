// What the server tells of those who stand in the world.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/session/NetClientData.h"
#include "client/model/social/Party.h"
#include "client/receive/RecvHandler.h"
#include "client/receive/VectorChange.h"
#include "client/settings/SettingPanelFunction.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "protocol/enum_stat.h"
#include "startup/core/GameCoreManager.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"
#include "world/HudPorts.h"
#include "world/models/UnitModelCtrl.h"
#include "world/units/UnitBase.h"
#include "world/units/UnitEvents.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;
using platform::Vector3;
using projectvosk_enum::eActorState;

namespace {

constexpr float kTooFar = 5;  // metres from where the server has the unit

// Who shall go once a teleport is over, unless it comes again meanwhile.
std::vector<uint64_t> held;

// Takes a unit out of the world, both at once and after a teleport. The main player lets go of it
// before the deletion, so that no target is left naming a unit that is gone. The main player
// itself is never removed.
void Remove(uint64_t suid) {
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (player && player->GetSuid() == suid) return;
    ports::ForgetUnit(suid);
    if (player) {
        // Asked before the targets are cleared below, since afterwards the comparison could no
        // longer match.
        if (player->GetTargetSuid() == suid) player->isloop = false;
        if (player->GetAttackTargetSuid() == suid)
            player->SetAttackTarget(0, false);
        else if (player->GetTargetSuid() == suid)
            player->SetTarget(0);
    }
    CharacterMgr::DeleteUnit(suid);
}

RecvHandler::On<NotiAddActor> added{[](NotiAddActor& notice) {
    const Record_UnitTickMicroSecInfo tick(notice.ServerTickMicroSec);
    for (const auto& info : notice.ActorInfos) {
        if (!info) continue;
        // Whoever is announced again during a teleport loses the pending removal. If 7 is removed
        // and then added, the callback no longer finds 7 and the unit stays.
        std::erase(held, uint64_t(info->ActorOID));
        CharacterMgr::AddCreateUnitReadyData(info, tick);
    }
}};

RecvHandler::On<NotiRemoveActor> removed{[](NotiRemoveActor& notice) {
    if (!NetClientData::isTeleport()) {
        for (uint64_t suid : notice.ActorOIDs) Remove(suid);
        return;
    }
    // Each notice during a teleport adds its ids and queues a callback. The first callback to run
    // takes the whole list by exchange and leaves it empty, so the later ones find nothing to do.
    // It also walks its own copy, which changes to the list can't disturb.
    held.insert(held.end(), notice.ActorOIDs.begin(), notice.ActorOIDs.end());
    NetClientData::AddTeleportReadyPacket(0, {GameCoreManager::instance(), [] {
                                                  for (uint64_t suid : std::exchange(held, {})) Remove(suid);
                                              }});
}};

// ---- states

struct Change {
    // These refer to what the handler holds, so a Change mustn't outlive that call. If the notice
    // has no position, place is the unit's own, and SnapIfFar then measures zero and leaves it
    // alone.
    UnitBase& unit;
    const NotiChangeState& notice;
    Vector3 place;

    void Snap() const { unit.SetMovePosition(TargetMovePositionData(place)); }
    // Small differences are left for the movement to even out: 4.9 metres off stays, 5.1 jumps.
    void SnapIfFar() const {
        if (platform::Distance(unit.Position(), place) > kTooFar) Snap();
    }
};

// What a state needs before the unit takes it. False: it doesn't.
bool Prepare(const Change& change) {
    auto& [unit, notice, place] = change;
    const bool isPlayer = unit.GetUnitType() == eUnitType::Player;
    switch (notice.StateID) {
        case eActorState::eEnterStage:
            // The main player gets no arrival effect, and neither do units that aren't players.
            if (isPlayer && !unit.isMainPlayer()) CharacterMgr::OnCreateUnitEnableFXEffect(true, &unit, place);
            unit.SetNormalStageCharacterAngle(notice.Direction);
            break;
        case eActorState::eExitState:
            if (!isPlayer) break;
            // Another player leaves with an effect at the place where it stands. For the main
            // player the screen fades out instead, unless a teleport is under way.
            if (!unit.isMainPlayer())
                CharacterMgr::OnCreateUnitEnableFXEffect(false, &unit, unit.Position());
            else if (!NetClientData::isTeleport())
                UIMgr::OpenPanel<FadeInOut>()->StartFadeOut(2);
            break;
        case eActorState::eIdle:
            change.SnapIfFar();
            break;
        case eActorState::eMoveAttack:
            // Only the target is taken over; unlike in eAttack, place and direction stay as they
            // are.
            unit.GetAttackTargetCtrl().FollowServer(notice.TargetOID);
            break;
        case eActorState::eAttack:
            unit.GetAttackTargetCtrl().FollowServer(notice.TargetOID);
            change.SnapIfFar();
            unit.SetLookRotation(notice.Direction);
            break;
        case eActorState::eSkill:
        case eActorState::eSkillAction:
            // Stored before the handler calls ChangeState, so that the new state finds the skill
            // it is to show.
            unit.UseAbilityTid = notice.SkillAbilityTid;
            unit.UseSkillAniFxTid = notice.AniFxTid;
            unit.UseSkillTid = notice.SkillTid;
            // Players may be up to five metres off, while all others are put exactly where the
            // server has them.
            isPlayer ? change.SnapIfFar() : change.Snap();
            break;
        case eActorState::eMoveSkillAbility: {
            using enum projectvosk_enum::eSkillAbilityType;
            const auto* ability = GameCoreGroupLowData::GetSkillAbilityByTid(notice.SkillAbilityTid);
            // An ability missing from the table refuses the state, and the unit keeps the one it
            // has.
            if (!ability) return false;
            // Relies on the order of the enum: each value from DashTarget to BlinkRandom moves the
            // unit at once, and a new one put between them would too.
            if (ability->AbilityType >= DashTarget && ability->AbilityType <= BlinkRandom) change.Snap();
            break;
        }
        case eActorState::eWaitBattle:
            unit.SetUpdatePos(place);
            unit.SetDefaultStartRot();
            break;
        case eActorState::eSpawn:
            change.Snap();
            break;
        default:
            break;
    }
    return true;
}

RecvHandler::On<NotiChangeState> changed{[](NotiChangeState& notice) {
    UnitBase* unit = CharacterMgr::GetUnit(notice.ActorOID);
    // A unit that isn't ready keeps the notice for later, as a copy because the handler has only a
    // reference. A newer state replaces an older one, but isArriving stays set: after eEnterStage
    // and then eIdle the idle state is kept, and so is the fact that it arrived.
    if (!unit || !unit->IsObjectActive() || !unit->InitDone()) {
        auto& kept = CharacterMgr::AddUnitCachingNotiData(notice.ActorOID);
        kept._NotiChangeState = protocol::Shared(new NotiChangeState(notice));
        if (notice.StateID == eActorState::eEnterStage) kept.isArriving = true;
        return;
    }
    unit->isUsingMoveSkillAbility = notice.StateID == eActorState::eMoveSkillAbility;
    if (unit->GetUnitModelCtrl()) unit->GetUnitModelCtrl()->AnimationPlayingRewind();
    const Vector3 place = notice.Position ? RecvHandler::VectorChange(*notice.Position) : unit->Position();
    if (Prepare({*unit, notice, place})) unit->ChangeState(notice, true);
}};

// ---- ways

RecvHandler::On<NotiActorMove> moved{[](NotiActorMove& notice) {
    const TargetMovePositionData piece(notice);
    UnitBase* unit = CharacterMgr::GetUnit(notice.ActorOID);
    // An unusable unit gets its move stored as well, and the newest replaces the one before.
    if (unit && unit->Usable())
        unit->SetMovePosition(piece);
    else
        CharacterMgr::AddUnitCachingNotiData(notice.ActorOID).move = piece;
}};

RecvHandler::On<NotiSetMoveDirection> turned{[](NotiSetMoveDirection& notice) {
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    // A direction meant for another stage is dropped, as it could come late, after a change of
    // stage.
    if (!player || notice.StageTid != NetData::m_CurrentStageTid) return;
    player->SetCharacterAngle(notice.DirectionVector);
    if (notice.SetPosition)
        player->SetMovePosition(TargetMovePositionData(RecvHandler::VectorChange(*notice.SetPosition)));
}};

// ---- values

RecvHandler::On<NotiChangedStat> stats{[](NotiChangedStat& notice) {
    using enum projectvosk_enum::eActorTotalStat;
    UnitBase* unit = CharacterMgr::GetUnit(uint64_t(notice.actor_oid));
    if (!unit) {
        // A unit still waiting to be created collects the values in its record. If it isn't
        // waiting either, the notice is dropped.
        const auto waiting = CharacterMgr::WaitingUnit(uint64_t(notice.actor_oid));
        if (!waiting) return;
        for (const auto& stat : notice.totalstat_map) {  // the last of a kind counts
            auto& newest = protocol::Add(waiting->TotalStatMap);
            newest.key = stat->key;
            newest.value = stat->value;
        }
        return;
    }
    for (const auto& stat : notice.totalstat_map) {
        // Of all the totals, just these two speeds are handed to a unit that is already there.
        if (stat->key == int32_t(ResultAttackSpeed)) unit->SetAttackSpeed(stat->value);
        if (stat->key == int32_t(TotalMoveSpeed)) unit->SetNotiMoveSpeed(stat->value);
    }
}};

RecvHandler::On<NotiHpMp> life{[](NotiHpMp& notice) {
    UnitBase* unit = CharacterMgr::GetUnit(uint64_t(notice.actor_oid));
    if (unit && notice.hp_info) {
        unit->SetHPMPInfo(*notice.hp_info);
        if (unit->isMainPlayer() && unit->Usable()) SettingPanelFunction::HPAlarmNotice();
    } else if (const auto waiting = unit ? nullptr : CharacterMgr::WaitingUnit(uint64_t(notice.actor_oid));
               waiting && notice.hp_info) {
        // Encoding and decoding over the record merges the two, where an assignment would wipe the
        // fields that weren't sent. With 80 of 100 stored and only a CurHp of 50 told, the record
        // holds 50 of 100.
        waiting->HpInfo.Ensure().Decode(notice.hp_info->Encode());  // only what is told changes
    }
    // The events go out even if no unit was found, so listeners can show members who are out of
    // sight.
    if (NetData::HaveGuildRaidPary() || NetData::GetPartyInfoOwnerCuid()) Tell(events::UpdatePartyHpMp, notice);
    Tell(events::InGameUpdateHPMP, notice);
    Tell(events::InGamePvpUpdateHPMP, notice);
}};

RecvHandler::On<ResSetAttackTarget> attackTarget{[](const Reply<ResSetAttackTarget>& reply) {
    // A refusal counts as an answer too; otherwise FollowServer would go on ignoring the server
    // until the wait runs out.
    if (UnitBase* player = CharacterMgr::m_MainPlayer.Get()) player->GetAttackTargetCtrl().Answered();
    if (reply.error) RecvHandler::ShowErrorMesseage(*reply.error);
}};

}  // namespace
