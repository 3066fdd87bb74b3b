#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// What members do with an item in their guild's storage.
class UIGuild_SellSignUpPopup;
class UIGuild_DistributionPopup;
class UIGuildItemDeletePanel;
template <>
struct OpenArgs<UIGuild_SellSignUpPopup> : Takes<uint64_t, uint32_t> {};  // serial, item id
template <>
struct OpenArgs<UIGuild_DistributionPopup> : Takes<uint32_t> {};  // item id

enum class eGuildTab : int32_t { Info, Members, Skills, Storage, Ranking, GuildRaid };
class UIGuild_GuildPanel;
template <>
struct OpenArgs<UIGuild_GuildPanel> : Takes<eGuildTab> {};
