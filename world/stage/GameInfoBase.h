#pragma once
#include <cstdint>
#include <string_view>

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

// ---- who killed whom in a battle
void Add3vs3RelayDeathInfo(uint64_t cuid);
void AddBattleContentsKillInfo(uint64_t killerCuid, uint64_t cuid);

}  // namespace GameInfoBase
