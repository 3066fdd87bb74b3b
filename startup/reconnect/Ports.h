#pragma once
#include <cstdint>

#include "platform/base/Bound.h"
#include "platform/base/Port.h"

// What a reconnection asks of those who stand above it, each under the name that it has there.
namespace ports {

using platform::Bound;
using platform::Port;

// ---- the login server
inline Port<void(Bound<void(bool isError)> answered)> LoginAccount{"LoginAccount"};  // the last guest
inline Port<void(Bound<void(bool isError)> answered)> GetServerInfo{"GetServerInfo"};

// ---- the game server
inline Port<void()> CloseConnection{"CloseConnection"};
inline Port<bool()> IsConnected{"IsConnected"};
inline Port<void()> RestartRequests{"RestartRequests"};
inline Port<void(int restarts, Bound<void(bool success, uint64_t cuid)> answered)> LoginLastGameServer{
    "LoginLastGameServer"};
inline Port<void(uint64_t cuid, Bound<void(bool isError)> answered)> LoginCharacter{"LoginCharacter"};

// ---- the world
inline Port<void()> HoldMainPlayer{"HoldMainPlayer"};  // and stand still
inline Port<bool()> IsAutoMode{"IsAutoMode"};
inline Port<void(bool on)> SetAutoMode{"SetAutoMode"};
inline Port<bool()> IsDead{"IsDead"};
inline Port<bool()> HasStage{"HasStage"};                // one is loaded
inline Port<void()> AdoptMainPlayer{"AdoptMainPlayer"};  // its new actor id; all other units go
inline Port<void()> MoveToOwnPlace{"MoveToOwnPlace"};
inline Port<void()> TriggerInventoryChange{"TriggerInventoryChange"};

}  // namespace ports
