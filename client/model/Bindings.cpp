#include <utility>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/session/NetClientData.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"

// What start-up, the scene changes and a reconnection see of the player's state.
static platform::Bind bindings[] = {
    {ports::DestroyNetData, NetData::DestroyGameObject},
    {ports::CurrentStageTid, [] { return uint32_t(NetData::m_CurrentStageTid); }},
    {ports::PvpContentsType, [] { return NetData::isPVPMode() ? uint32_t(*NetData::gameModeType) : 0; }},
    {ports::IsDead, NetData::isDeath},
    {ports::TriggerInventoryChange, [] { NetData::TriggerGlobalEvent(GlobalEventType::Inventory); }},
    {ports::SelectedServerId, [] { return NetClientData::selectServerID; }},
    {ports::TakeLogOutFlag, [] { return std::exchange(NetClientData::logOut, false); }},
};
