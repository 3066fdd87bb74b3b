#pragma once
#include <cstdint>

// What people say when the player comes near: a line, or a talk among several of them, as the speech table has it.
namespace NpcMgr {

void CachingNpcSpeakDirectTable();  // once; the first stage does it
void StartTalk(uint32_t npcTid);    // unless this person has spoken lately
void Clear();                       // whoever speaks ends

}  // namespace NpcMgr
