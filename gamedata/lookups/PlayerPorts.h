#pragma once
#include <string_view>
#include <vector>

#include "core/Toast.h"

// What look-ups ask about the player, each under the name that it has above.
namespace ports {

using platform::Port;

inline Port<uint32_t()> CharacterLevel{"CharacterLevel"};
inline Port<bool()> IsInGuild{"IsInGuild"};
inline Port<uint32_t()> GuildLevel{"GuildLevel"};
inline Port<int64_t()> TotalCombatPower{"TotalCombatPower"};
inline Port<bool(uint32_t questTid)> IsQuestComplete{"IsQuestComplete"};
inline Port<bool(uint32_t questTid)> IsQuestAccepted{"IsQuestAccepted"};
inline Port<int32_t()> LastLoginServerID{"LastLoginServerID"};
inline Port<std::vector<uint32_t>()> ItemCollectionBookmarks{"ItemCollectionBookmarks"};
inline Port<void(uint32_t tid)> RemoveItemCollectionBookmark{"RemoveItemCollectionBookmark"};

}  // namespace ports
