#pragma once
#include <cstdint>

// What the client remembers beyond one character's state: the choices of the lobby and flags that many views share.
namespace NetClientData {

inline int32_t selectSlotIndex = 0;  // the character's place in the lobby's list
inline uint64_t selectCharCuid = 0;
inline uint32_t selectServerID = 0;
inline bool isTimeDungeonPlaying = false;

}  // namespace NetClientData
