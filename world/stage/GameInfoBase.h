#pragma once
#include <cstdint>
#include <string_view>

#include "core/EventListner.h"

class UnitBase;

// The session of a stage: from the loading panel to its end, with what only lives as long.
namespace GameInfoBase {

bool InGameActive();                  // loaded, and the game has started
void SetFog(int32_t cameraDistance);  // the stage's own fog for it

// ---- over the heads of units
void AttachChatLabel(uint64_t suid, std::string_view text);
void AttachChatEmoticonLabel(uint64_t cuid, uint32_t emoticonTid);
void DetachChatEmoticonLabel(uint64_t cuid);
enum class ShareType : uint8_t { Party = 1, Raid, Team };
void ShowShareTarget(UnitBase& target, ShareType type);
void DisableShareTarget(ShareType type);

// ---- clocks of contests, in whole seconds; each is named by its battle's row
void BattleModeCountTimerStart(uint32_t type, int32_t seconds);  // one that runs goes on as it is
int32_t GetCount(uint32_t type);                                 // what is left; -1 for none

// ---- who killed whom in a battle; "BattleHudKillEvent" tells each new one
void Init3vs3RelayKillDic();
void Add3vs3RelayDeathInfo(uint64_t cuid);  // by whoever is in the ring for the others
void InitBattleContentsKillDic();
void AddBattleContentsKillInfo(uint64_t killerCuid, uint64_t cuid);

}  // namespace GameInfoBase

namespace events {
inline const Event<uint64_t, uint32_t> BattleHudKillEvent{"BattleHudKillEvent"};  // a character, and how many by now
}
