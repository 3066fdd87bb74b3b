// The answer that puts the character into a stage of the world.
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/Ports.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "protocol/enum_error.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundMgr.h"

namespace {

using namespace projectvosk_messages;
using projectvosk_enum::eContentsType;
using projectvosk_enum::eServerErrorCode;

constexpr uint32_t kArrivalSound = 40040;
constexpr int kTeleportSlot = 1;

// Only RedirectFail costs the connection. With another code the player gets a toast with its name
// and number, and stays where he is.
void ShowRefusal(const ResError& error) {
    const eServerErrorCode code = error.Code;
    if (code != eServerErrorCode::EnterWorldERROR_RedirectFail)
        return ports::ShowErrorToast(platform::Format("{0} ({1})", protocol::NameOf(code), int32_t(code)));
    ports::CloseConnection();
    if (GameCoreManager::IsComingBack()) return;  // the reconnection tries again, and tells the end itself
    FSM_SceneState* scenes = FSM_SceneState::instance();
    // Both buttons of the popup lead here, since the connection is closed by then and there is
    // nothing to stay for.
    const auto toTitle = [scenes] { scenes->ActionLoginState(); };
    ports::SetPopup({.text = std::string(GameCoreGroupLowData::GetLocaleByTid("CommonUI_0989")),
                     .ok = {scenes, toTitle},
                     .no = {scenes, toTitle}});
}

// The kind of HUD that a stage asks for tells which content it belongs to.
void SetModeOf(uint32_t stageTid) {
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(stageTid);
    // An unknown stage leaves the mode and the dungeon as they were, and so does a kind of HUD
    // without a case below.
    if (!stage) return;
    // The values are those of HUDType and must not shift: Field is 0, Battle5vs5 is 6, ClassDuel
    // is set to 9 and Battle3vs3 follows with 10. 7 and 8 have no case.
    enum Hud { Field, Dungeon, Endless, Tower, Relay3vs3, Duel, Battle5vs5, ClassDuel = 9, Battle3vs3 };
    switch (stage->HUDType) {
        case Field:  // whoever was carried out; who left by itself has ended it already
            NetData::runLimit = {};
            if (NetData::gameModeType != eContentsType::eContentsType_Base) NetData::ClearContentMode();
            break;
        case Endless:
            NetData::gameModeType = eContentsType::eContentsType_InfinityTower;
            // This mode has no dungeon, so the numbers of an earlier one must not remain.
            NetData::m_CurrentDungeonTid = NetData::m_CurrentDungeonSubTid = 0;
            break;
        case Duel:
            NetData::gameModeType = eContentsType::eContentsType_1vs1AI;
            break;
        case ClassDuel:
            NetData::gameModeType = eContentsType::eContentsType_1vs1AIClass;
            break;
        case Dungeon: {
            if (!stage->UseDungeonGroup) break;
            const auto* dungeon = GameCoreGroupLowData::GetStageDungeonInfoByDungeonGroup(stage->UseDungeonGroup);
            const auto* step = GameCoreGroupLowData::GetStageDungeonSubInfoByDungeonStage(stageTid);
            // Both rows are looked up before anything is written, so a missing one can't leave a
            // new mode beside the old dungeon's numbers.
            if (!dungeon || !step) break;
            NetData::gameModeType = eContentsType(dungeon->ContentsType);
            NetData::m_CurrentDungeonTid = step->DungeonSubGroup;
            NetData::m_CurrentDungeonSubTid = step->TID;
            break;
        }
        case Tower: {
            const auto* floor = GameCoreGroupLowData::GetStageTowerInfoByTid(stage->TowerInfoTID);
            // Other towers keep the mode that is set.
            if (!floor || eContentsType(floor->ContentsType) != eContentsType::eContentsType_ProofTower) break;
            NetData::gameModeType = eContentsType::eContentsType_ProofTower;
            NetData::m_CurrentDungeonTid = stage->TowerInfoTID;
            NetData::m_CurrentDungeonSubTid = 0;
            break;
        }
        case Relay3vs3:
            NetData::gameModeType = eContentsType::eContentsType_3vs3Relay;
            break;
        case Battle5vs5:
            NetData::gameModeType = eContentsType::eContentsType_5vs5;
            break;
        case Battle3vs3:
            NetData::gameModeType = eContentsType::eContentsType_3vs3;
            break;
    }
}

void EnterStage(const ResEnterWorld& answer) {
    using enum ports::eGameInfoLoadStageType;
    ports::LeaveStageView();
    // Both are read before the answer is stored, because they decide below how the stage is
    // loaded.
    const bool wasDead = NetData::m_isDeath;
    const uint32_t before = NetData::m_CurrentStageTid;
    NetData::ResEnterWorldDataSet(answer);
    NetData::m_isDeath = false;
    SetModeOf(answer.StageId);
    // With stage 101 before and 101 in the answer, the stage is loaded as an equal one, marked
    // apart if the player was dead; 102 goes on to the change of scene. A number with all bits set
    // never counts as the same stage.
    if (answer.StageId == before && answer.StageId != ~0u)
        return ports::LoadStage(wasDead ? EqualStageDied : EqualStage, {});
    ports::EndSummonShow();
    FSM_SceneState::instance()->ActionEvent(_ACTION::GO_STAGE);
}

void Apply(const Reply<ResEnterWorld>& reply) {
    if (!reply) return ShowRefusal(*reply.error);
    if (!GameCoreManager::IsComingBack()) {
        EnterStage(*reply);
    } else {  // the reconnection decides at once what to load
        ports::EndSummonShow();
        NetData::ResEnterWorldDataSet(*reply);
        SetModeOf(reply->StageId);
        // Dead only if the answer gives a CurHp and it is 0. Without HpInfo or CurHp the player
        // counts as alive. EnterStage, by contrast, always sets him alive.
        NetData::m_isDeath = reply->HpInfo && reply->HpInfo->CurHp.Specified() && !reply->HpInfo->CurHp;
    }
    // Reached on both ways into the world, but not after a refusal.
    ports::CheckTimeDungeon();
}

RecvHandler::On<ResEnterWorld> enterWorld{[](const Reply<ResEnterWorld>& reply) {
    // Only a teleport in normal play is held back. While a connection comes back, or without a
    // teleport, the reply is applied at once.
    if (GameCoreManager::IsComingBack() || !NetClientData::isTeleport()) return Apply(reply);
    // The sound is for a teleport within the same stage.
    if (reply && reply->StageId == NetData::m_CurrentStageTid) {
        SoundMgr::instance()->PlayAudio(kArrivalSound, false);
        NetClientData::isTeleportSound = false;
    }
    // Happens now and not on arrival. SetModeOf chooses the mode again when the reply is applied.
    if (NetData::gameModeType != eContentsType::eContentsType_Base) {
        NetData::gameModeType = eContentsType::eContentsType_Base;
        Tell(ports::SetAutoMode, false);
    }
    // Captures the reply by value, because it runs after this handler has returned and its
    // reference is gone.
    const auto arrive = [reply] {  // a new connection tells anew where the player is
        if (!GameCoreManager::instance()->IsReconnecting()) Apply(reply);
    };
    NetClientData::AddTeleportReadyPacket(kTeleportSlot, {GameCoreManager::instance(), arrive});
}};

}  // namespace
