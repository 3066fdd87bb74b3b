// What the lobby's requests bring: the account's characters, and the way back to them.
#include "client/model/Model.h"
#include "client/model/character/Characters.h"
#include "client/receive/LoginEvents.h"
#include "client/receive/Ports.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"

namespace {

using namespace projectvosk_messages;
using RecvHandler::On;

// What went wrong is told by the one who asked.
On<ResGameServerLogin> gameServerLogin{[](const Reply<ResGameServerLogin>& reply) {
    // A refusal leaves the clock, the slots and the characters as they were.
    if (!reply) return;
    ServerTime::InitServerTime(reply->ServerDt);
    NetData::SetUserSlotInfo(reply->UserSlotInfo);
    NetData::SetLimitCharCreate(reply->is_limit_char_create);
    NetData::SetCharacterInfos(reply->CharSelectionInfos);
}};

On<ResLogOutCharacterSelect> logout{[](const Reply<ResLogOutCharacterSelect>& reply) {
    // Stands before the test of the reply, so that a refused logout ends the indicator too.
    ports::EnableIndicatorByServer(false, "LogOutCharacterSelect", 0.5);
    if (!reply) return RecvHandler::ShowErrorMesseage(*reply.error);
    ports::ForgetSettingsOwner();
    NetData::SetLimitCharCreate(reply->is_limit_char_create);
    Tell(events::CharacterLogOut);
}};

On<ResCreateCharacter> created{[](const Reply<ResCreateCharacter>& reply) {
    ports::ShowIndicator(false);
    if (!reply) return RecvHandler::ShowErrorMesseage(*reply.error);
    // Adds to the characters already known, where the sign-in above sets the whole list: with 1
    // known and 2 in the answer, both are there afterwards.
    for (const auto& character : reply->CharSelectionInfos) NetData::AddCharacterInfo(character);
    // The last character of the list is the one to start with. The test for an empty list must
    // come first, since back() needs an element, and while a lost connection comes back nobody is
    // started.
    if (!reply->CharSelectionInfos.empty() && !GameCoreManager::IsComingBack())
        Tell(ports::StartWithNewCharacter, reply->CharSelectionInfos.back()->Cuid);
    for (const char* milestone : {"character_make", "character_nickname"})
        GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(milestone);
}};

On<ResDeleteCharacter> deleted{[](ResDeleteCharacter& answer) {
    // The character stays in the list with its date of deletion, which is why the answer below can
    // still take the deletion back.
    NetData::OnDeleteCharacter(answer.Cuid, answer.DeleteDT);
    Tell(events::CharacterSelectPanelRefresh, answer.Cuid);
}};

On<ResDeleteCharacterCancel> kept{[](ResDeleteCharacterCancel& answer) {
    NetData::OnDeleteCharacterCancel(answer.Cuid);
    Tell(events::CharacterSelectPanelRefresh, answer.Cuid);
}};

On<NotiSeverKick> kicked{[](NotiSeverKick& notice) {
    Tell(ports::EndTutorial);
    GameCoreManager::instance()->GetGameCoreNative()->Logout();
    // Set before CloseConnection, so that whatever reacts to the closing already finds that no
    // reconnection is wanted.
    GameCoreManager::instance()->isNotReconnection = true;
    // The kind of kick goes to the popup as a plain number, and the popup is asked for while the
    // connection still stands.
    GameCoreManager::ShowErrorPopup(int32_t(notice.kick_type));
    ports::CloseConnection();
}};

}  // namespace
