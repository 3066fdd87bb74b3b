/*
 * Gives code that knows only ports its view of the player's state. One static table pairs each
 * port with a function or a small lambda over NetData and NetClientData; it is built with the
 * program's other static objects, so nobody has to call a setup. TakeLogOutFlag changes what it
 * reads: it clears the flag, so a second call answers false until the flag is set again.
 */
#include <utility>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/items/Gear.h"
#include "client/model/session/Account.h"
#include "client/model/session/NetClientData.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "startup/platform/Ports.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundVolumes.h"

// Either of the two Naver steps counts.
static bool IsCertifiedByNaver() {
    using enum CertificationStep;
    return NetData::CurCertificationStep == NAVER || NetData::CurCertificationStep == NAVER_PURCHASE;
}
// The gsn leads to the owned piece, and its Tid to the table row with the sounds. When either is
// missing the answer is 0.
static uint32_t EquipSoundOf(uint64_t gsn, bool isEquipOn) {
    const NetData::EquipmentData* gear = NetData::GetEquipmentInfo(gsn);
    const Item_InfoTable* row = gear ? GameCoreGroupLowData::GetItemInfoByTid(gear->Tid) : nullptr;
    return !row ? 0 : isEquipOn ? row->SoundEquipOn : row->SoundEquipOff;
}

// What those below see of the player's state.
static platform::Bind bindings[] = {
    {ports::DestroyNetData, NetData::DestroyGameObject},
    {ports::CurrentStageTid, [] { return uint32_t(NetData::m_CurrentStageTid); }},
    {ports::PvpContentsType, [] { return NetData::isPVPMode() ? uint32_t(*NetData::gameModeType) : 0; }},
    {ports::IsDead, NetData::isDeath},
    {ports::TriggerInventoryChange, [] { NetData::TriggerGlobalEvent(GlobalEventType::Inventory); }},
    {ports::SelectedServerId, [] { return NetClientData::selectServerID; }},
    {ports::IsCertifiedByNaver, IsCertifiedByNaver},
    {ports::EquipSoundOf, EquipSoundOf},
    {ports::TakeLogOutFlag, [] { return std::exchange(NetClientData::logOut, false); }},
};
