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
inline Port<bool(Vud::MessageType, const protocol::Shared<qv::fun_message::FunMessage>&)> SendToServer{"SendToServer"};
inline Port<std::string()> ContentsSessionID{"ContentsSessionID"};
inline Port<uint64_t()> RecentAccountId{"RecentAccountId"};
// Counts a request, and then its answer, by the answer's name; while one is out, the wait indicator shows.
inline Port<void(bool on, std::string_view answer, double startDelay)> EnableIndicatorByServer{
    "EnableIndicatorByServer"};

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
inline Port<MainPlayer()> GetMainPlayer{"GetMainPlayer"};
inline Port<bool()> IsMainPlayerTaunted{"IsMainPlayerTaunted"};
inline Port<bool()> IsInGameActive{"IsInGameActive"};  // a stage is there and fully loaded
inline Port<bool()> IsJoystickMove{"IsJoystickMove"};
inline Port<float()> CameraYaw{"CameraYaw"};  // degrees
// False, after a word to the player, when it stands there already.
inline Port<bool(const platform::Vector3& to)> StartAutoMove{"StartAutoMove"};
inline Port<void()> FinishAutoMove{"FinishAutoMove"};
inline Port<void()> DropTargets{"DropTargets"};

// ---- everything else in the world
struct Unit {
    eUnitType type = eUnitType::None;  // None: there is no such unit
    uint32_t tid = 0;                  // of a monster or a person
    uint32_t level = 0;
    uint32_t classType = 0;  // of a player
    platform::Vector3 position;
    bool isUsable = false;
};
inline Port<Unit(uint64_t actorId)> GetUnit{"GetUnit"};
inline Port<uint32_t(uint32_t stageTid, const platform::Vector3& at)> StageAreaAt{"StageAreaAt"};
// On foot from the main player; none without a way.
inline Port<std::optional<float>(const platform::Vector3& to)> WalkingDistance{"WalkingDistance"};
inline Port<bool(uint64_t actorId, bool sayWhy)> IsAttackBarred{"IsAttackBarred"};
inline Port<bool(uint32_t skillTid, bool sayWhy)> IsSkillBarred{"IsSkillBarred"};
inline Port<bool(uint32_t itemTid, bool sayWhy)> IsItemUseBarred{"IsItemUseBarred"};

struct EffectPlace {
    platform::Ref<platform::Object> on;  // follows it; none: stays at a place in the world
    platform::Vector3 at;
};
inline Port<void(std::string_view effect, const EffectPlace&, float seconds)> StartEffect{"StartEffect"};
inline Port<void(uint64_t actorId, uint32_t itemTid)> ShowItemEffect{"ShowItemEffect"};  // of using it

// ---- groups
inline Port<void(platform::Bound<void(bool hasLeft)>)> LeaveGuildRaid{"LeaveGuildRaid"};

// ---- items
inline Port<bool(uint32_t itemTid)> IsRouletteItem{"IsRouletteItem"};
inline Port<void(uint32_t itemTid)> OpenItemRoulette{"OpenItemRoulette"};
inline Port<bool(uint32_t itemTid)> IsItemUseRefused{"IsItemUseRefused"};  // says why
inline Port<bool(uint32_t itemTid)> IsItemBarred{"IsItemBarred"};          // to this character, now

// ---- quests
inline Port<bool(uint32_t questTid)> BarsItsStage{"BarsItsStage"};  // until it is done
inline Port<void(uint32_t questTid)> OnSetCurrentQuestEffect{"OnSetCurrentQuestEffect"};
inline Port<void(uint32_t tutorialGroup, uint32_t questTid)> SetTutorialQuest{"SetTutorialQuest"};
inline Port<void(uint32_t tutorialGroup)> StartTutorial{"StartTutorial"};
inline Port<void(uint32_t questTid, uint32_t acceptDirect)> OpenQuestDialogThenTutorial{"OpenQuestDialogThenTutorial"};

inline Port<void()> ShowLogConsole{"ShowLogConsole"};

// Out of the world, to the account's characters. Tells when that failed; otherwise the lobby comes.
inline Port<void(platform::Bound<void()> failed)> LogOutToCharacters{"LogOutToCharacters"};

}  // namespace ports
