#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"

// The way from the game server's login into the world.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqSelectContentsServer = Queued(&ReqSelectContentsServer::server_id);
inline constexpr auto OnReqGameServerLogin =
    Queued(&ReqGameServerLogin::Auid, &ReqGameServerLogin::CertKey, &ReqGameServerLogin::ServerId);
inline constexpr auto OnReqCreateCharacter =
    Queued(&ReqCreateCharacter::CharacterId, &ReqCreateCharacter::NickName, &ReqCreateCharacter::StrStat,
           &ReqCreateCharacter::DexStat, &ReqCreateCharacter::IntStat, &ReqCreateCharacter::ConStat);
inline constexpr auto ReqDelCharacter = Queued(&ReqDeleteCharacter::Cuid);
inline constexpr auto ReqDelCharacterCancel = Queued(&ReqDeleteCharacterCancel::Cuid);
inline constexpr auto OnReqCharacterClassChange = OwningIndicated(&ReqCharacterClassChange::CharacterTid);
inline constexpr auto OnReqCertificationPass = Queued<ReqAuthCertificationPass>();
inline constexpr auto ReqNaverAuthClear = Queued<projectvosk_messages::ReqNaverAuthClear>();
inline constexpr auto OnReqStageLoaded = Queued<ReqStageLoaded>();

Sent<ResCharacterLogin> OnReqLoginCharacter(uint64_t cuid, OnReply<ResCharacterLogin> callBack = {});
// For the account and the session that signed in last.
Sent<ResEnterWorld> OnEnterWorld(OnReply<ResEnterWorld> callBack = {});
// Shows the wait indicator, which the answer's handler takes away.
Sent<ResLogOutCharacterSelect> OnReqCharacterLogout(OnReply<ResLogOutCharacterSelect> callBack = {});

}  // namespace MClient
