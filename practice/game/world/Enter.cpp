/*
 * Takes a signed-in player through the choice of a character into the world. The handlers are
 * registered by static On objects: login asks for the step SignedIn and sets CharacterSelected,
 * which enter asks for before it sets InWorld. The character chosen at login is what
 * EnterWorldAnswer later reads.
 */
#include "practice/game/world/Enter.h"

#include "gamedata/lookups/Stage.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/lobby/Lobby.h"
#include "protocol/message_world.h"

using namespace projectvosk_messages;
using practice::eServerErrorCode;
using practice::On;

namespace {

constexpr uint64_t kPlayerActor = 2;

On<ReqCharacterLogin, Step::SignedIn> login{[](Player& player, auto& request, auto& answer) {
    Character& character = OwnCharacter(player, request.Cuid);
    // Checked before the player is touched, so a character marked for deletion is neither selected
    // nor remembered.
    Require(character.deleteDT == kNoDate, eServerErrorCode::NotFoundCharacter);
    player.character = &character;
    player.step = Step::CharacterSelected;
    character.lastConnDT = Accounts::Now();
    player.Remember();
    answer = character.state;
    answer.UserSlotInfo = UserSlots(*player.account);
    answer.ServerTime = Accounts::Now();
}};

On<ReqEnterWorld, Step::CharacterSelected> enter{[](Player& player, auto& request, auto& answer) {
    Require(request.Auid == player.account->auid && request.SessionID == player.session,
            eServerErrorCode::EnterWorldERROR_NotLoginAccount);
    // The stage saved with the character must still exist in the game data, since the answer sends
    // the client there.
    Require(GameCoreGroupLowData::GetStageInfoByTid(player.character->Info().LastStageId),
            eServerErrorCode::EnterStageERROR_DisableStage);
    player.step = Step::InWorld;
    answer = EnterWorldAnswer(player);
}};

On<ReqStageLoaded> loaded{[](Player&, auto&, auto&) {}};

}  // namespace

// A character must have been selected: the pointer is used unchecked.
ResEnterWorld EnterWorldAnswer(const Player& player) {
    const auto& info = player.character->Info();
    ResEnterWorld answer;
    answer.WorldID = player.serverId;
    answer.StageId = info.LastStageId;
    answer.StageChannel = 1;
    answer.MyPlayerOID = info.Cuid;
    answer.ActorType = kPlayerActor;
    answer.HpInfo.Ensure() = player.character->health;
    answer.Position.Ensure() = player.character->position;
    return answer;
}
