#pragma once
#include "core/EventListner.h"
#include "platform/scene/Routine.h"
#include "platform/time/DateTime.h"
#include "protocol/Message.h"
#include "protocol/enum.h"

namespace projectvosk_messages {
struct ResSmeltCrest;
}

// What the client remembers beyond one character's state: the choices of the lobby and flags that many views share.
namespace NetClientData {

using projectvosk_enum::ePresetType;

// ---- the lobby's choices
inline int32_t selectSlotIndex = 0;  // the character's place in the lobby's list
inline uint64_t selectCharCuid = 0;
inline uint32_t selectServerID = 0;
inline bool logOut = false;  // the player went back to the lobby, or on to another server

// ---- the world
inline bool isTimeDungeonPlaying = false;
inline bool isPrevAutoMode = false;  // automatic play goes on behind a change of stage
inline uint32_t LastAreaId = 0;      // whose title was shown last
inline bool isTeleportSound = false;

// While the player is being teleported, what the server says of the world waits, the first slot used going first.
bool isTeleport();
void SetIsTeleport(bool on);
void AddTeleportReadyPacket(int32_t slot, platform::Bound<void()> callBack);

// ---- views
inline bool PushActive = false, PushNightActive = false;
inline bool isInputLock = false;  // the next look at the keys is left out
inline bool isChatPanelInputFocused = false;
inline bool NotShowCombatPowerNoti = false;
inline bool NotUseQuickSlotItemType = false;  // nothing is used by itself
inline void SetNotUseQuickSlotItem(bool to) { NotUseQuickSlotItemType = to; }
inline bool GetNotUseQuickSlotItemType() { return NotUseQuickSlotItemType; }

// ---- presets: when each kind was last changed, and which kind the HUD changes
void SetPresetCooltimeStartDt(ePresetType type);
platform::DateTime GetPresetCooltimeStartDt(ePresetType type);  // the earliest of all when it wasn't
void ClearPrestCooltime();
ePresetType GetHudPresetType();
void SetHudPresetType(ePresetType type);
void ClearHudPresetTypeInfo();  // another character has another one

// Counts down in a question whether a change of the display stays. No answer within five seconds is a no.
platform::Task<bool> KeepsDisplayChange();

}  // namespace NetClientData

namespace events {
inline const Event<projectvosk_enum::ePresetType> HudPresetTypeChangeEvent{"HudPresetTypeChangeEvent"};
}
