#pragma once
#include <string_view>
#include <vector>

#include "core/Toast.h"

// What look-ups ask about the player, each under the name that it has above.
namespace ports {

using platform::Port;

inline Port<uint32_t()> CharacterLevel{"NetData::GetCharInfoCurrentLevel"};
inline Port<bool()> IsInGuild{"UIGuildManager.IsGuildSpecified"};
inline Port<uint32_t()> GuildLevel{"NetData::GetGuildDataLevel"};
inline Port<int64_t()> TotalCombatPower{"NetData.m_totalCombatPower"};
inline Port<bool(uint32_t questTid)> IsQuestComplete{"UIQuestHelper::GetQuestState"};
inline Port<bool(uint32_t questTid)> IsQuestAccepted{"UIQuestHelper::IsAccept"};
inline Port<int32_t()> LastLoginServerID{"NetworkLogic::LastLoginServerID"};
inline Port<std::vector<uint32_t>()> ItemCollectionBookmarks{"ItemCollectionBookmarkDataSet::GetDataList"};
inline Port<void(uint32_t tid)> RemoveItemCollectionBookmark{"ItemCollectionBookmarkDataSet::RemoveTid"};

}  // namespace ports
