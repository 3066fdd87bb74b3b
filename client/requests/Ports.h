#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/Toast.h"
#include "gamedata/Types.h"
#include "platform/base/Bound.h"
#include "platform/base/Ref.h"
#include "platform/math/Vector.h"
#include "protocol/Message.h"

namespace qv::fun_message {
struct FunMessage;
}
namespace platform {
class Object;
}
namespace Vud {
enum class MessageType : int32_t;
}

// What the senders ask of those who stand above them, each under the name that it has there.
namespace ports {

using platform::Port;

// ---- the connection
// False when no session took it.
inline Port<bool(Vud::MessageType, const protocol::Shared<qv::fun_message::FunMessage>&)> SendToServer{
    "ClientCore::Send"};
inline Port<std::string()> ContentsSessionID{"ClientCore::ContentsSessionID"};
inline Port<uint64_t()> RecentAccountId{"NetworkLogic::recentlyAccountInfo"};
// Counts a request, and then its answer, by the answer's name; while one is out, the wait indicator shows.
inline Port<void(bool on, std::string_view answer, double startDelay)> EnableIndicatorByServer{
    "UIMgr::EnableIndicatorByServer"};

// ---- the main player in the world
struct MainPlayer {
    bool isUsable = false;  // alive and able to act; false also while there is none
    bool isDying = false;
    uint32_t hp = 0, maxHp = 0, mp = 0, maxMp = 0;
    uint64_t cuid = 0;
    platform::Vector3 position;
    uint64_t actorId = 0;
    eUnitState state = eUnitState::None;
    uint32_t areaTid = 0;  // of the stage's area that it stands in; 0 outside of all
    bool isInTown = false;
    bool isInBattle = false;
    uint64_t target = 0, attackTarget = 0;  // actor ids
};
inline Port<MainPlayer()> GetMainPlayer{"CharacterMgr::m_MainPlayer"};
inline Port<bool()> IsMainPlayerTaunted{"CharacterMgr::isMainPlayerEndTaunt"};
inline Port<bool()> IsInGameActive{"GameInfoBase::InGameActive"};  // a stage is there and fully loaded
inline Port<bool()> IsJoystickMove{"UIUpdate::isJoystickMove"};
inline Port<float()> CameraYaw{"CameraManager::TargetYaw"};  // degrees
// False, after a word to the player, when it stands there already.
inline Port<bool(const platform::Vector3& to)> StartAutoMove{"CharacterMgr::StartAutoMove"};
inline Port<void()> FinishAutoMove{"CharacterMgr::FinishAutoMove"};
inline Port<void()> DropTargets{"UnitBase::AllTargetClear"};

// ---- everything else in the world
struct Unit {
    eUnitType type = eUnitType::None;  // None: there is no such unit
    uint32_t tid = 0;                  // of a monster or a person
    uint32_t level = 0;
    uint32_t classType = 0;  // of a player
    platform::Vector3 position;
    bool isUsable = false;
};
inline Port<Unit(uint64_t actorId)> GetUnit{"CharacterMgr::GetUnit"};
inline Port<uint32_t(uint32_t stageTid, const platform::Vector3& at)> StageAreaAt{"InGameMapMgr::GetStageAreaInfo"};
// On foot from the main player; none without a way.
inline Port<std::optional<float>(const platform::Vector3& to)> WalkingDistance{
    "CharacterMgr::GetTargetNavDistance_MainPlayer"};
inline Port<bool(uint64_t actorId, bool sayWhy)> IsAttackBarred{"UnitBase::CheckAttakableArea"};
inline Port<bool(uint32_t skillTid, bool sayWhy)> IsSkillBarred{"UnitBuffCtrl::HasBehaviorRestrictionsUseSkill"};
inline Port<bool(uint32_t itemTid, bool sayWhy)> IsItemUseBarred{"UnitBuffCtrl::HasBehaviorRestrictionsUseItem"};

struct EffectPlace {
    platform::Ref<platform::Object> on;  // follows it; none: stays at a place in the world
    platform::Vector3 at;
};
inline Port<void(std::string_view effect, const EffectPlace&, float seconds)> StartEffect{
    "EffectManager::Spawn_Normal"};
inline Port<void(uint64_t actorId, uint32_t itemTid)> ShowItemEffect{"UnitBase::ItemEffect"};  // of using it

// ---- groups
inline Port<void(platform::Bound<void(bool hasLeft)>)> LeaveGuildRaid{"UIGuildAttackManager::ServerGuildRaiderLeave"};

// ---- items
inline Port<bool(uint32_t itemTid)> IsRouletteItem{"UIQuestHelper::isRouletteItem"};
inline Port<void(uint32_t itemTid)> OpenItemRoulette{"UIQuestSummonsRoulettePopUp"};
inline Port<bool(uint32_t itemTid)> IsItemUseRefused{"ItemHelper::UsePossibleStackItemTendency"};  // says why
inline Port<bool(uint32_t itemTid)> IsItemBarred{"ItemHelper::ReturnItemUseable"};  // to this character, now

// ---- quests
inline Port<bool(uint32_t questTid)> BarsItsStage{"UIQuestHelper::isComplete"};  // until it is done
inline Port<void(uint32_t questTid)> OnSetCurrentQuestEffect{"UIHUDQuestSlot::OnSetCurrentQuestEffect"};
inline Port<void(uint32_t tutorialGroup, uint32_t questTid)> SetTutorialQuest{"TutorialLogicGroup::QuestTid"};
inline Port<void(uint32_t tutorialGroup)> StartTutorial{"TutorialMgr::StartTutorial"};
inline Port<void(uint32_t questTid, uint32_t acceptDirect)> OpenQuestDialogThenTutorial{"UIQuestDialog"};

inline Port<void()> ShowLogConsole{"LogConsole"};

// Out of the world, to the account's characters. Tells when that failed; otherwise the lobby comes.
inline Port<void(platform::Bound<void()> failed)> LogOutToCharacters{"NetworkLogic::OnReqCharacterLogout"};

}  // namespace ports
