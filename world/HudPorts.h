#pragma once
#include <cstdint>
#include <string_view>

#include "core/EventListner.h"
#include "platform/base/Port.h"

class UnitBase;

// What the world tells the HUD, each under the name that it has there.
namespace ports {

using platform::Port;

inline Port<void()> SetUpStageHud{"SetUpStageHud"};         // a stage was loaded, or the same one again
inline Port<void()> MainPlayerDies{"MainPlayerDies"};       // what shows a target closes
inline Port<void(uint64_t suid)> ForgetUnit{"ForgetUnit"};  // and its place in the scan's list
inline Port<void()> ApplyCameraPreset{"ApplyCameraPreset"};
inline Port<void()> JoystickMoveRefused{"JoystickMoveRefused"};  // a wall is in the way
// Not after a reconnection. isBack: the player was elsewhere before, or has just logged in.
inline Port<void(bool isBack)> EnteredField{"EnteredField"};
inline Port<void()> GameStarted{"GameStarted"};
inline Port<void()> InitAutoScan{"InitAutoScan"};
inline Port<void()> ScanUnits{"ScanUnits"};        // as if the player pressed the button
inline Port<void()> OpenDueQuest{"OpenDueQuest"};  // one that accepts itself
inline Port<void()> ResumeTutorial{"ResumeTutorial"};

// ---- names over heads
inline Port<void(UnitBase&)> RefreshUnitName{"RefreshUnitName"};  // shown, drawn anew or taken away
inline Port<void(uint64_t suid)> WithDrawName{"WithDrawName"};

// ---- bubbles over those who speak; one at a time
inline Port<void(UnitBase& speaker, std::string_view text, float seconds)> Say{"Say"};
inline Port<void(UnitBase& speaker, std::string_view sprite, float seconds)> ShowEmoticon{"ShowEmoticon"};
inline Port<void(UnitBase& speaker)> FallSilent{"FallSilent"};

// ---- the target that a party or a raid shares
inline Port<void(UnitBase& target, bool isRaid)> ShowShareMark{"ShowShareMark"};
inline Port<void(bool isRaid)> HideShareMark{"HideShareMark"};

// ---- numbers and marks over those who are hit
inline Port<void(uint64_t suid, int64_t value, bool isCritical, uint8_t direction)> ShowUnitDamage{"ShowUnitDamage"};
inline Port<void(uint64_t suid, int32_t judgement)> ShowUnitJudgement{"ShowUnitJudgement"};

// ---- what works on the main player for a time; debuffs of one kind share a key
inline Port<void(uint64_t key, uint32_t abilityTid, float seconds, bool isNew)> AddSkillAlarm{"AddSkillAlarm"};
inline Port<void(uint64_t key)> RemoveSkillAlarm{"RemoveSkillAlarm"};

}  // namespace ports

namespace events {
inline const Event<> MainPlayerHpMpChanged{"MainPlayerHpMpChanged"};
inline const Event<> HudScanClearEvent{"HudScanClearEvent"};                    // the list of who is near begins anew
inline const Event<> HudUnitScanEvent{"HudUnitScanEvent"};                      // and now has others in it
inline const Event<> OnUnitNameSettingPanelGame{"OnUnitNameSettingPanelGame"};  // other names shall show
// A line that shows even over the summons' stage, for so many seconds, and whether it tells of an error.
inline const Event<std::string_view, float, bool> OnEventGachaToastMessage{"OnEventGachaToastMessage"};
inline const Event<bool> HudAutoScanEffectEvent{"HudAutoScanEffectEvent"};  // looking around by itself goes on or ended
inline const Event<> AutoButtonUpdate{"AutoButtonUpdate"};                  // hunting by itself was switched on or off
// Somebody was hurt: by which character, and how much.
inline const Event<uint64_t, uint64_t> OnTakeDamage{"OnTakeDamage"};
inline const Event<uint64_t, uint64_t> BattleFieldDmgEvent{"BattleFieldDmgEvent"};  // in a contest: who, and whom
inline const Event<> SleepModeBattleActive{"SleepModeBattleActive"};                // a player attacks who sleeps
}  // namespace events
