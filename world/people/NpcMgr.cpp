#include "world/people/NpcMgr.h"

void NpcMgr::CachingNpcSpeakDirectTable() {}
void NpcMgr::StartTalk(uint32_t) {}
void NpcMgr::Clear() {}
void NpcMgr::ShowNpcChat(UnitBase&, std::string_view, float) {}
