#pragma once
#include <cstdint>
#include <string_view>

class UnitBase;

// What people say when somebody comes near.
namespace NpcMgr {

void CachingNpcSpeakDirectTable();
void StartTalk(uint32_t npcTid);
void Clear();
void ShowNpcChat(UnitBase& person, std::string_view text, float seconds);

}  // namespace NpcMgr
