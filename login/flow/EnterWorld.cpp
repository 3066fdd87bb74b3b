/*
 * Brings a character into the world and the player back to the list of characters. Enter sends two
 * requests in turn, the character's login and then the entry into the world, and undoes the first
 * in the model when the second fails in the foreground. LogOut asks the server and passes its
 * answer to MoveLobby, which swaps the character's data for the list in that answer. The bindings
 * at the end offer these ways to callers of the ports.
 */
#include "login/flow/EnterWorld.h"

#include "client/model/character/Characters.h"
#include "client/model/items/InventorySort.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Ports.h"
#include "core/TempCoroutine.h"
#include "login/flow/Asked.h"
#include "login/flow/GameServerLogin.h"
#include "protocol/enum_error.h"
#include "startup/core/GameCoreManager.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"
#include "ui/actions/Ports.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"

using platform::Routine;
using platform::Task;
using projectvosk_enum::eServerErrorCode;
using projectvosk_messages::ResLogOutCharacterSelect;

namespace NetworkLogic {

// In the background nobody is told anything.
template <class Answer>
static Task<Reply<Answer>> Wait(Sent<Answer> sent, bool isInBackground) {
    // Asked adds the indicator and the check of the connection; Answered only closes a silent
    // connection. Either way a missing answer ends as a Reply that tests false, just like a
    // refusal.
    if (!isInBackground) co_return co_await Asked(std::move(sent));
    co_return (co_await Answered(std::move(sent))).value_or(Reply<Answer>());
}

// Of the character; what it keeps on the device is stored under its name, which the model knows.
static void ForgetCharacter() {
    NetData::InventorySortDataSet::CharLogout();
    NetData::StorageSortDataSet::CharLogout();
    ports::DestroyNetData();
}

// Its things came with the login. The lobby goes on with the list that it had.
static void ReturnToLobby() {
    std::vector<protocol::Shared<razevazurov_urediv::CharSelectionInfo>> characters;
    // List, slots and limit are all taken out before ForgetCharacter destroys the model's data,
    // and put back after it.
    for (const CharSelectionInfo* character : NetData::GetCharacterInfos()) characters.push_back(character->info);
    const protocol::Shared<NetData::UserSlotData> slots(new NetData::UserSlotData(NetData::GetUserSlotInfo()));
    const bool isLimited = NetData::GetLimitCharCreate();
    ForgetCharacter();
    NetData::SetCharacterInfos(characters);
    NetData::SetUserSlotInfo(slots);
    NetData::SetLimitCharCreate(isLimited);
}

static Routine Enter(uint64_t cuid, bool isInBackground, OnEnter callback) {
    // A failure here leaves the model as it was, so there is nothing to bring back.
    if (!co_await Wait(MClient::OnReqLoginCharacter(cuid), isInBackground)) {
        callback(true);
        co_return;
    }
    if (!isInBackground) ports::RemoveMainPlayer();
    // From now on a login to the game server picks this character first, see ChosenCharacter
    // there.
    NetClientData::selectCharCuid = cuid;
    const auto world = co_await Wait(MClient::OnEnterWorld(), isInBackground);
    // This one refusal leads to a reconnect instead of an answer to the callback.
    if (world.error && world.error->Code == eServerErrorCode::EnterStageERROR_NoWorldServerReconnect) {
        GameCoreManager::instance()->ReConnectingStart(true, 1);
        co_return;
    }
    // A new sign-in, which ends this one, has its own choice.
    if (!world && !isInBackground && !isTryingGameSeverLogin()) ReturnToLobby();
    callback(!world);
}

void ReqLoginCharacter(uint64_t cuid, bool backend_update, OnEnter callback) {
    platform::Routines::Start(Enter(cuid, backend_update, std::move(callback)));
}

static Routine LogOut(bool not_move, OnReply<ResLogOutCharacterSelect> callback) {
    // Without Asked, because the indicator is handled by hand below.
    const auto reply = (co_await Answered(MClient::OnReqCharacterLogout())).value_or(Reply<ResLogOutCharacterSelect>());
    if (!reply) {
        ports::EnableIndicatorByServer(false, "LogOutCharacterSelect", 0.5);  // no answer's handler did
        Networkapi::NetClientCore::instance()->CheckConnection();
    }
    // Before the callback, which thus finds the lobby's list in the model. With not_move the
    // world's data stays, and the caller sees to the way out.
    if (reply && !not_move) MoveLobby(*reply);
    callback(reply);
}

void OnReqCharacterLogout(bool not_move, OnReply<ResLogOutCharacterSelect> callback) {
    GameCoreManager::instance()->Run(LogOut(not_move, std::move(callback)));
}

void MoveLobby(const ResLogOutCharacterSelect& answer) {
    // Has to come before the list is filled in below, or the new entries would go with the old
    // data.
    ForgetCharacter();
    ports::DestroyWorldManagers();
    UIUpdate::instance()->OnCharactorLogout();
    if (FadeInOut* curtain = UIMgr::OpenPanel<FadeInOut>()) curtain->StartFadeOut(0.5f, platform::Ease::InOutQuint);
    for (const auto& character : answer.CharSelectionInfos) NetData::AddCharacterInfo(character);
    NetData::SetUserSlotInfo(answer.UserSlotInfo);
    NetData::SetLimitCharCreate(answer.is_limit_char_create);
    // Stays set until OpenCharacters in the game server's login clears it.
    NetClientData::logOut = true;
    FSM_SceneState::instance()->ActionEvent(_ACTION::GO_LOGIN);
}

// Enters as in the background: no indicator and no message, only the callback.
static platform::Bind enterAgain{
    ports::LoginCharacter, [](uint64_t cuid, OnEnter answered) { ReqLoginCharacter(cuid, true, std::move(answered)); }};

static platform::Bind sentBack{ports::MoveLobby, MoveLobby};

static platform::Bind leave{ports::LogOutToCharacters, [](platform::Bound<void()> failed) {
                                // Read before `failed` is moved into the lambda. The callback is
                                // needed for failure alone, since MoveLobby does the rest on
                                // success.
                                platform::Entity* owner = failed.Owner();
                                OnReqCharacterLogout(false, {owner, [failed = std::move(failed)](const auto& reply) {
                                                                 if (!reply) failed();
                                                             }});
                            }};

}  // namespace NetworkLogic
