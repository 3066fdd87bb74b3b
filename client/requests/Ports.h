#pragma once
#include <string>
#include <string_view>

#include "core/Toast.h"
#include "platform/base/Bound.h"
#include "platform/math/Vector.h"
#include "protocol/Message.h"

namespace qv::fun_message {
struct FunMessage;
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
};
inline Port<MainPlayer()> GetMainPlayer{"CharacterMgr::m_MainPlayer"};
inline Port<bool()> IsMainPlayerEndTaunt{"CharacterMgr::isMainPlayerEndTaunt"};
inline Port<bool()> IsInGameActive{"GameInfoBase::InGameActive"};  // a stage is there and fully loaded
inline Port<bool()> IsJoystickMove{"UIUpdate::isJoystickMove"};
inline Port<float()> CameraYaw{"CameraManager::TargetYaw"};  // degrees

// ---- items
inline Port<bool(uint32_t itemTid)> IsRouletteItem{"UIQuestHelper::isRouletteItem"};
inline Port<void(uint32_t itemTid)> OpenItemRoulette{"UIQuestSummonsRoulettePopUp"};
// Says why when it isn't.
inline Port<bool(uint32_t itemTid)> IsItemUsePossible{"ItemHelper::UsePossibleStackItemTendency"};

// ---- quests
inline Port<void(uint32_t questTid)> OnSetCurrentQuestEffect{"UIHUDQuestSlot::OnSetCurrentQuestEffect"};
inline Port<void(uint32_t tutorialGroup, uint32_t questTid)> SetTutorialQuest{"TutorialLogicGroup::QuestTid"};
inline Port<void(uint32_t tutorialGroup)> StartTutorial{"TutorialMgr::StartTutorial"};
inline Port<void(uint32_t questTid, uint32_t acceptDirect)> OpenQuestDialogThenTutorial{"UIQuestDialog"};

inline Port<void()> ShowLogConsole{"LogConsole"};

// Out of the world, to the account's characters. Tells when that failed; otherwise the lobby comes.
inline Port<void(platform::Bound<void()> failed)> LogOutToCharacters{"NetworkLogic::OnReqCharacterLogout"};

}  // namespace ports
