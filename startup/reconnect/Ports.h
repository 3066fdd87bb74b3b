#pragma once
#include <cstdint>

#include "platform/base/Bound.h"
#include "platform/base/Port.h"

// What a reconnection asks of those who stand above it, each under the name that it has there.
namespace ports {

using platform::Bound;
using platform::Port;

// ---- the login server
inline Port<void(Bound<void(bool isError)> answered)> LoginAccount{
    "NetworkLogic::LoginAccountAsync"};  // the last guest
inline Port<void(Bound<void(bool isError)> answered)> GetServerInfo{"NetworkLogic::GetRecommandServerInfoAsync"};

// ---- the game server
inline Port<void()> CloseConnection{"ClientCore::Close"};
inline Port<bool()> IsConnected{"ClientCore::ContentsSessionConnct"};
inline Port<void()> RestartRequests{"MClient::ReStart"};
inline Port<void(int restarts, Bound<void(bool success, uint64_t cuid)> answered)> LoginLastGameServer{
    "NetworkLogic::LoginGameServer"};
inline Port<void(uint64_t cuid, Bound<void(bool isError)> answered)> LoginCharacter{"NetworkLogic::ReqLoginCharacter"};

// ---- the world
inline Port<void()> HoldMainPlayer{"UnitBase::ResetMoveData"};  // and stand still
inline Port<bool()> IsAutoMode{"CharacterMgr::AutoMode"};
inline Port<void(bool on)> SetAutoMode{"CharacterMgr::m_AutoMode"};
inline Port<bool()> IsDead{"NetData::m_isDeath"};
inline Port<bool()> HasStage{"GameInfoBase::CurrentGameInfoBase"};  // one is loaded
inline Port<void()> AdoptMainPlayer{"UnitBase::m_Suid"};  // its new actor id; all other units go
inline Port<void()> MoveToOwnPlace{"UnitBase::SetMovePosition"};
inline Port<void()> TriggerInventoryChange{"NetData::TriggerGlobalEvent"};

}  // namespace ports
