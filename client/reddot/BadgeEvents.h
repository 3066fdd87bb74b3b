/*
 * Declares the events that are raised when something a red dot may depend on has changed. The five
 * aliases are the payload shapes: nothing, one value, two values, or a kind of change followed by
 * one or two values. reddot::Listen registers a handler for each event and hands it on to
 * ReddotMgr as an eEventType with a value and a sub value, where missing numbers become 0. The
 * shape matters there, because only events that begin with a kind of change can choose between an
 * added, updated and deleted variant.
 */
#pragma once
#include "client/reddot/ReddotTypes.h"
#include "core/EventListner.h"

// What the red dots on buttons follow. Most of these events name a thing by its serial or table id, some begin with
// what happened to it.
namespace events {

using Badge = Event<>;
using BadgeValue = Event<uint64_t>;
using BadgeValues = Event<uint64_t, uint64_t>;
using BadgeChange = Event<eRedDotContentsUpdateType, uint64_t>;
using BadgeChangeOf = Event<eRedDotContentsUpdateType, uint64_t, uint64_t>;

// Being inline, these constants are one object each across all files that include the header. The
// bindings keep references to them, so they have to live as long as the handlers. This event goes
// to the TimeDungeon contents alone, not to every follower of an event type.
inline const Badge TimeDungeonUpdateByRedDot{"TimeDungeonUpdateByRedDot"};
// Carries no id, so the rules hear it with value and sub value 0.
inline const Badge UnitDeathByRedDot{"UnitDeathByRedDot"};
inline const Badge GuildJoinByRedDot{"GuildJoinByRedDot"};
inline const Badge GuildLeaveByRedDot{"GuildLeaveByRedDot"};
inline const Badge GuildMemberAppointByReddot{"GuildMemberAppointByReddot"};
inline const Badge GuildAttendanceByRedDot{"GuildAttendanceByRedDot"};
inline const Badge GuildDonationByRedDot{"GuildDonationByRedDot"};
inline const Badge GuildJoinRequireByReddot{"GuildJoinRequireByReddot"};
inline const Badge GuildDungeonInfoUpdateByReddot{"GuildDungeonInfoUpdateByReddot"};
inline const Badge CharacteristicPointUpdateByReddot{"CharacteristicPointUpdateByReddot"};
inline const Badge EventShopUpdateByReddot{"EventShopUpdateByReddot"};

// The one number of these events arrives as the value, and the sub value stays 0.
inline const BadgeValue PvPAddByRedDot{"PvPAddByRedDot"};
inline const BadgeValue PvpTextUpdate{"PvpTextUpdate"};
inline const BadgeValue PvpRankingUpdateByRedDot{"PvpRankingUpdateByRedDot"};
inline const BadgeValue LevelUpByRedDot{"LevelUpByRedDot"};
inline const BadgeValue FriendAddByRedDot{"FriendAddByRedDot"};
inline const BadgeValue TowerInfinityInfoUpdateByRedDot{"TowerInfinityInfoUpdateByRedDot"};
inline const BadgeValue ExchangeMarketBuyHistoryAddByReddot{"ExchangeMarketBuyHistoryAddByReddot"};
inline const BadgeValue ExchangeMarketSellHistoryAddByReddot{"ExchangeMarketSellHistoryAddByReddot"};
inline const BadgeValue AccessorySmeltConfirmByRedDot{"AccessorySmeltConfirmByRedDot"};
inline const BadgeValue PolymorphEvolutionByRedDot{"PolymorphEvolutionByRedDot"};
inline const BadgeValue PetEvolutionByRedDot{"PetEvolutionByRedDot"};
inline const BadgeValue PolymorphCollectionAddByRedDot{"PolymorphCollectionAddByRedDot"};
inline const BadgeValue PetCollectionAddByRedDot{"PetCollectionAddByRedDot"};
inline const BadgeValue PolymorphPotentialByRedDot{"PolymorphPotentialByRedDot"};
inline const BadgeValue PolymorphLimitBreakEnchantByRedDot{"PolymorphLimitBreakEnchantByRedDot"};
inline const BadgeValue PetPotentialByRedDot{"PetPotentialByRedDot"};
inline const BadgeValue PetLimitBreakEnchantByRedDot{"PetLimitBreakEnchantByRedDot"};
inline const BadgeValue PolymorphChangeByRedDot{"PolymorphChangeByRedDot"};
inline const BadgeValue PetChangeByRedDot{"PetChangeByRedDot"};
inline const BadgeValue PresetChangeByRedDot{"PresetChangeByRedDot"};
inline const BadgeValue PvpContentsInfoUpdateByRedDot{"PvpContentsInfoUpdateByRedDot"};
inline const BadgeValue PvpContentsRankingUpdateByRedDot{"PvpContentsRankingUpdateByRedDot"};
inline const BadgeValue PvpContentsGetRewardByRedDot{"PvpContentsGetRewardByRedDot"};
inline const BadgeValue PvpContentsTicketUpdateByRedDot{"PvpContentsTicketUpdateByRedDot"};
inline const BadgeValue PvpContentsDeleteByRedDot{"PvpContentsDeleteByRedDot"};
inline const BadgeValue ProveTowerByRedDot{"ProveTowerByRedDot"};
inline const BadgeValue GuildStorageAcquireHistoryUpdateByReddot{"GuildStorageAcquireHistoryUpdateByReddot"};
inline const BadgeValue GuildSkillActiveByReddot{"GuildSkillActiveByReddot"};
inline const BadgeValue GuildSkillEnchantByReddot{"GuildSkillEnchantByReddot"};
inline const BadgeValue GuildRecommandUpdateByReddot{"GuildRecommandUpdateByReddot"};
inline const BadgeValue CharacterEquipUpdateByReddot{"CharacterEquipUpdateByReddot"};
inline const BadgeValue CharacterStatUpdateByReddot{"CharacterStatUpdateByReddot"};
inline const BadgeValue SelectMakeItemByReddot{"SelectMakeItemByReddot"};
inline const BadgeValue CpChangeByRedDot{"CpChangeByRedDot"};

// The numbers are passed on in this order, value first and sub value second. Swapping them where
// the event is raised would still compile, since both are uint64_t.
inline const BadgeValues PolymorphSoulUpdateByRedDot{"PolymorphSoulUpdateByRedDot"};
inline const BadgeValues PetSoulUpdateByRedDot{"PetSoulUpdateByRedDot"};
inline const BadgeValues DungeonClearByRedDot{"DungeonClearByRedDot"};
inline const BadgeValues AccessorySlotEnchantByRedDot{"AccessorySlotEnchantByRedDot"};
inline const BadgeValues CrestSlotOpenByRedDot{"CrestSlotOpenByRedDot"};
inline const BadgeValues SummonBookUpdateByRedDot{"SummonBookUpdateByRedDot"};
inline const BadgeValues ItemCollectionUpdate{"ItemCollectionUpdate"};

// Reaches the rules under the same event types as UniqueItemUpdateByRedDot, so a rule cannot tell
// the two apart by type.
inline const BadgeChange ItemUpdateByRedDot{"ItemUpdateByRedDot"};
inline const BadgeChange PieceItemUpdateByRedDot{"PieceItemUpdateByRedDot"};
inline const BadgeChange AbyssUpdateByRedDot{"AbyssUpdateByRedDot"};
inline const BadgeChange FriendReadyDataUpdateByRedDot{"FriendReadyDataUpdateByRedDot"};
// Additions and deletions count; an update is mapped to None, which CallEvent drops.
inline const BadgeChange DailyCheckUpdateByRedDot{"DailyCheckUpdateByRedDot"};
inline const BadgeChange CashShopCheckUpdateByRedDot{"CashShopCheckUpdateByRedDot"};
// An addition and an update arrive as the same event type, a deletion as its own.
inline const BadgeChange ExchangeMarketAddOrUpdateByRedDot{"ExchangeMarketAddOrUpdateByRedDot"};
inline const BadgeChange PlaceMemoryUpdateByRedDot{"PlaceMemoryUpdateByRedDot"};
inline const BadgeChange PlaceGuildMemoryUpdateByRedDot{"PlaceGuildMemoryUpdateByRedDot"};
inline const BadgeChange GreatManBookUpdateByRedDot{"GreatManBookUpdateByRedDot"};
// Updates are dropped here too, and likewise for GuildMemberByReddot.
inline const BadgeChange GuildAlertByReddot{"GuildAlertByReddot"};
inline const BadgeChange GuildMemberByReddot{"GuildMemberByReddot"};
inline const BadgeChange GuildStorageItemUpdateByReddot{"GuildStorageItemUpdateByReddot"};
inline const BadgeChange GuildStorageEquipUpdateByReddot{"GuildStorageEquipUpdateByReddot"};
inline const BadgeChange GuildStorageSellInfoUpdateByReddot{"GuildStorageSellInfoUpdateByReddot"};
inline const BadgeChange GuildStorageCalcInfoUpdateByReddot{"GuildStorageCalcInfoUpdateByReddot"};
inline const BadgeChange GuildStorageAcquireInfoUpdateByReddot{"GuildStorageAcquireInfoUpdateByReddot"};
// The other way round from the alerts: additions and updates get through, a deletion is dropped.
inline const BadgeChange GuildStorageCalcHistoryUpdateByReddot{"GuildStorageCalcHistoryUpdateByReddot"};
// Updates are dropped, as they are for HallOfGodRelicUpdateByReddot.
inline const BadgeChange GuildInvitationUpdateByReddot{"GuildInvitationUpdateByReddot"};
inline const BadgeChange HallOfGodRelicUpdateByReddot{"HallOfGodRelicUpdateByReddot"};
inline const BadgeChange PartyInviteUpdateByRedDot{"PartyInviteUpdateByRedDot"};
// Updates and deletions count; raised as an addition, it changes no red dot.
inline const BadgeChange ClassChange{"ClassChange"};

// Two numbers follow the kind of change: 12 and 3 reach the rules as value 12 and sub value 3.
inline const BadgeChangeOf EquipmentUpdateByRedDot{"EquipmentUpdateByRedDot"};
// The bindings raise this one themselves, with Update and two zeros, when the preset changes. A
// rule that follows runes therefore has to expect a value of 0 that names no single rune.
inline const BadgeChangeOf RuneUpdateByRedDot{"RuneUpdateByRedDot"};
inline const BadgeChangeOf CrestUpdateByRedDot{"CrestUpdateByRedDot"};
inline const BadgeChangeOf UniqueItemUpdateByRedDot{"UniqueItemUpdateByRedDot"};
inline const BadgeChangeOf PolymorphUpdateByRedDot{"PolymorphUpdateByRedDot"};
inline const BadgeChangeOf PetUpdateByRedDot{"PetUpdateByRedDot"};
// As with the daily check, an update is mapped to None and goes no further.
inline const BadgeChangeOf MailAddByRedDot{"MailAddByRedDot"};
inline const BadgeChangeOf QuestUpdateByRedDot{"QuestUpdateByRedDot"};
inline const BadgeChangeOf RestoreUpdateByRedDot{"RestoreUpdateByRedDot"};
inline const BadgeChangeOf MessageAddByRedDot{"MessageAddByRedDot"};
inline const BadgeChangeOf SkillUpdateByRedDot{"SkillUpdateByRedDot"};

}  // namespace events
