// What the scene states ask of the player's state.
#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/session/NetClientData.h"
#include "startup/scenes/Ports.h"

// The lambdas read the state at each call. TakeLogOutFlag also clears its flag, so one return to
// the lobby is reported once, and a second call gets false.
static platform::Bind bindings[] = {
    {ports::DestroyNetData, NetData::DestroyGameObject},
    {ports::CurrentStageTid, [] { return uint32_t(NetData::m_CurrentStageTid); }},
    {ports::TakeLogOutFlag, [] { return std::exchange(NetClientData::logOut, false); }},
    {ports::SelectedServerId, [] { return int32_t(NetClientData::selectServerID); }},
};
