#include "world/map/MapMarks.h"

const Record_MiniMapInfo* CharacterMgr::GetMapMark(uint64_t) { return nullptr; }
void CharacterMgr::AddMapDic(uint64_t, const Record_MiniMapInfo&) {}
void CharacterMgr::RemoveMapDic(uint64_t) {}
void CharacterMgr::AddAndUpdateMapItemDic(UnitBase&) {}
void CharacterMgr::AddAndUpdateMapItemDic(ports::PartyMarker, const projectvosk_messages::NotiPartyMemberHPUpdate&) {}
bool CharacterMgr::CreatePortalRecordMinimap(uint32_t) { return false; }
void CharacterMgr::SetPartyItemClear() {}
void CharacterMgr::ForgetPartyCheckUnit(uint64_t) {}
void CharacterMgr::ClearMapMarks() {}
