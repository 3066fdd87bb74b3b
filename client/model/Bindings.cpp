// What start-up, the scene changes and a reconnection ask of the player's state.
#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/session/NetClientData.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"

using platform::Bind;

static Bind stage{ports::CurrentStageTid, [] { return uint32_t(NetData::m_CurrentStageTid); }};
static Bind contents{ports::PvpContentsType,
                     [] { return NetData::isPVPMode() ? uint32_t(*NetData::gameModeType) : 0; }};
static Bind server{ports::SelectedServerId, [] { return NetClientData::selectServerID; }};
static Bind drop{ports::DestroyNetData, NetData::DestroyGameObject};
static Bind death{ports::IsDead, NetData::isDeath};
static Bind inventory{ports::TriggerInventoryChange, [] { NetData::TriggerGlobalEvent(GlobalEventType::Inventory); }};
