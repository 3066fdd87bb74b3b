#pragma once
#include <cstdint>

#include "platform/base/Port.h"
#include "ui/panel/Doors.h"

// What members do with an item in their guild's storage.
class UIGuild_SellSignUpPopup;
class UIGuild_DistributionPopup;
class UIGuildItemDeletePanel;
template <>
struct OpenArgs<UIGuild_SellSignUpPopup> : Takes<uint64_t, uint32_t> {};  // serial, item id
template <>
struct OpenArgs<UIGuild_DistributionPopup> : Takes<uint32_t> {};  // item id

enum class GuildStorageUse : uint8_t { Distribute, Sell, Delete };
namespace ports {
// By the member's rights, and by what the guild distributes.
inline platform::Port<bool(GuildStorageUse, uint32_t itemTid)> MayUseGuildStorage{"UIGuildStorageManager::MayUse"};
}  // namespace ports

enum class eGuildTab : int32_t { Info, GuildRaid = 5 };
class UIGuild_GuildPanel;
template <>
struct OpenArgs<UIGuild_GuildPanel> : Takes<eGuildTab> {};
