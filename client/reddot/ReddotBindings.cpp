/*
 * Translates game events into the changes that the red dot rules listen for. A binding is a
 * function that, given a ReddotMgr, registers a handler for one event; when the event fires, Call
 * picks an eEventType from the binding's Kinds and passes it on with the values to
 * ReddotMgr::CallEvent. On builds the regular bindings, Do the ones whose handler needs code of
 * its own. Listen runs the whole table for one manager. A new event needs a declaration, a row in
 * the table and a rule that lists the resulting eEventType.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/character/Tendency.h"
#include "client/model/items/ItemEvents.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "protocol/enum.h"

namespace reddot {

namespace {

using enum eEventType;
using enum eRedDotContentsUpdateType;
using projectvosk_enum::eItemCategory;
using Listening = std::function<void(ReddotMgr*)>;

// What an event means to the badges: by what happened to the thing, or always the same.
struct Kinds {
    // Not explicit, so a row can simply name an eEventType. With all slots alike, an event that
    // does carry a kind of change gives the same result whatever the change was.
    Kinds(eEventType always) : of{always, always, always} {}
    // A slot set to None silences that change, since CallEvent drops None: {MailAdd, None,
    // MailDelete} ignores updates.
    Kinds(eEventType added, eEventType updated, eEventType deleted) : of{added, updated, deleted} {}
    // Indexed by the number of an eRedDotContentsUpdateType, so the order added, updated, deleted
    // has to match that enum.
    eEventType of[3];
};
// Where a thing's three events follow each other.
Kinds ByChange(eEventType added) { return {added, eEventType(int32_t(added) + 1), eEventType(int32_t(added) + 2)}; }

// Used for events without a kind of change. It reads the first slot alone, so a Kinds with three
// different entries would report every such event as an addition.
void Call(const Kinds& kinds, uint64_t value = 0, uint64_t subValue = 0) {
    ReddotMgr::CallEvent({kinds.of[0], value, subValue});
}
// Used when the event's first argument is a kind of change; events with a single number leave the
// sub value at 0.
void Call(const Kinds& kinds, eRedDotContentsUpdateType change, uint64_t value, uint64_t subValue = 0) {
    // A change beyond the three slots is ignored. A negative one becomes a huge size_t and fails
    // the same test.
    if (const auto at = size_t(change); at < std::size(kinds.of)) ReddotMgr::CallEvent({kinds.of[at], value, subValue});
}

template <class... A, class F>
Listening Do(const Event<A...>& event, F function) {
    // The event is captured by reference and must outlive the handler, as the namespace-level
    // constants do, while the function is copied. Nothing is registered until the returned
    // function is called with a manager.
    return [&event, function](ReddotMgr* mgr) { EventListner::RegisterListner(event, {mgr, function}); };
}
template <class... A>
Listening On(const Event<A...>& event, Kinds kinds) {
    // The event's argument types decide at compile time which Call runs: two plain numbers become
    // value and sub value, while a leading eRedDotContentsUpdateType selects the overload that
    // picks a slot.
    return Do(event, [kinds](const A&... values) { Call(kinds, values...); });
}

// The category picks the family of events and the change picks the member in it: slot 2 for an
// accessory gives PositionChangeEquipAdd + 2.
void PositionChange(eRedDotContentsUpdateType change, eItemCategory category, uint64_t serial) {
    switch (category) {
        case eItemCategory::ItemCategory_NormalStack:
            return Call(ByChange(PositionChangeItemAdd), change, serial);
        case eItemCategory::ItemCategory_Equip:
        // Accessories share the events of equipment, so a rule for equipment positions hears of
        // both.
        case eItemCategory::ItemCategory_Accessory:
            return Call(ByChange(PositionChangeEquipAdd), change, serial);
        case eItemCategory::ItemCategory_Rune:
            return Call(ByChange(PositionChangeRuneAdd), change, serial);
        case eItemCategory::ItemCategory_Crest:
            return Call(ByChange(PositionChangeCrestAdd), change, serial);
        // Other categories have no position events here, so no rule is told.
        default:
            return;
    }
}

}  // namespace

// Meant for one call per manager, since each call registers every row again.
void Listen(ReddotMgr* mgr) {
    // Built on the first call and free of any manager, so the same rows serve a later one.
    // ByChange fits only where the enum has the three events in a row; other rows spell out their
    // slots. A changed preset raises RuneUpdateByRedDot and so comes back through the rune row.
    // The tendency's number is dropped, so its rules learn just that it changed and must look up
    // the rest.
    static const Listening bindings[] = {
        On(events::EquipmentUpdateByRedDot, ByChange(EquipAdd)),
        On(events::RuneUpdateByRedDot, ByChange(RuneAdd)),
        On(events::CrestUpdateByRedDot, ByChange(CrestAdd)),
        On(events::ItemUpdateByRedDot, ByChange(ItemAdd)),
        On(events::PieceItemUpdateByRedDot, ByChange(PieceItemAdd)),
        On(events::UniqueItemUpdateByRedDot, ByChange(ItemAdd)),
        On(events::PolymorphUpdateByRedDot, ByChange(PolymorphAdd)),
        On(events::PolymorphSoulUpdateByRedDot, PolySoulUpdate),
        On(events::PetUpdateByRedDot, ByChange(PetAdd)),
        On(events::PetSoulUpdateByRedDot, PetSoulUpdate),
        On(events::MailAddByRedDot, {MailAdd, None, MailDelete}),
        On(events::PvPAddByRedDot, PvpAdd),
        On(events::PvpTextUpdate, PvpTextUpdate),
        On(events::PvpRankingUpdateByRedDot, PvpRankingUpdate),
        On(events::LevelUpByRedDot, LevelUp),
        Do(events::TimeDungeonUpdateByRedDot,
           [] { ReddotMgr::SendEvent(eReddotContentsType::TimeDungeon, {DungeonUpdate}); }),
        On(events::DungeonClearByRedDot, DungeonClear),
        On(events::AbyssUpdateByRedDot, ByChange(AbyssAdd)),
        On(events::QuestUpdateByRedDot, ByChange(QuestAdd)),
        On(events::AccessorySlotEnchantByRedDot, AccessorySlotEnchant),
        On(events::FriendAddByRedDot, FriendAdd),
        On(events::FriendReadyDataUpdateByRedDot, ByChange(FriendBeInvitedAdd)),
        On(events::TowerInfinityInfoUpdateByRedDot, InfinityTowerUpdate),
        On(events::DailyCheckUpdateByRedDot, {DailyCheckAdd, None, DailyCheckDelete}),
        On(events::CashShopCheckUpdateByRedDot, {CashShopCheckAdd, CashShopCheckUpdate, CashShopheckDelete}),
        On(events::ExchangeMarketAddOrUpdateByRedDot,
           {ExchangeMarketDataAddOrUpdate, ExchangeMarketDataAddOrUpdate, ExchangeMarketDataDelete}),
        On(events::ExchangeMarketBuyHistoryAddByReddot, ExchangeMarketBuyHistoryDataAdd),
        On(events::ExchangeMarketSellHistoryAddByReddot, ExchangeMarketSellHistoryDataAdd),
        On(events::PlaceMemoryUpdateByRedDot, ByChange(PlaceMemoryAdd)),
        On(events::PlaceGuildMemoryUpdateByRedDot, ByChange(GuildPlaceMemoryAdd)),
        On(events::UnitDeathByRedDot, UnitDeath),
        On(events::RestoreUpdateByRedDot, ByChange(RestoreAdd)),
        On(events::MessageAddByRedDot, ByChange(MessageAdd)),
        On(events::SkillUpdateByRedDot, ByChange(SkillAdd)),
        On(events::GreatManBookUpdateByRedDot, ByChange(GreatManBookAdd)),
        On(events::CrestSlotOpenByRedDot, CrestSlotOpen),
        On(events::AccessorySmeltConfirmByRedDot, AccessorySmeltConfirm),
        On(events::SummonBookUpdateByRedDot, SummonBookUpdate),
        On(events::PolymorphEvolutionByRedDot, PolymorphEvolution),
        On(events::PetEvolutionByRedDot, PetEvolution),
        On(events::PolymorphCollectionAddByRedDot, PolymorphCollectionAdd),
        On(events::PetCollectionAddByRedDot, PetCollectionAdd),
        On(events::PolymorphPotentialByRedDot, PolymorphPotential),
        On(events::PolymorphLimitBreakEnchantByRedDot, PolymorphLimitBreakEnchant),
        On(events::PetPotentialByRedDot, PetPotential),
        On(events::PetLimitBreakEnchantByRedDot, PetLimitBreakEnchant),
        On(events::PolymorphChangeByRedDot, PolymorphChange),
        On(events::PetChangeByRedDot, PetChange),
        On(events::PresetChangeByRedDot, PresetChange),
        On(events::PvpContentsInfoUpdateByRedDot, PvpContentsInfoUpdate),
        On(events::PvpContentsRankingUpdateByRedDot, PvpContentsRankingUpdate),
        On(events::PvpContentsGetRewardByRedDot, PvpContentsGetReward),
        On(events::PvpContentsTicketUpdateByRedDot, PvpContentsTicketUpdate),
        On(events::PvpContentsDeleteByRedDot, PvpContentsDelete),
        Do(events::ChangePreset, [] { EventListner::TriggerEvent(events::RuneUpdateByRedDot, Update, 0, 0); }),
        On(events::ProveTowerByRedDot, ProveTowerUpdate),
        On(events::GuildJoinByRedDot, GuildJoin),
        On(events::GuildLeaveByRedDot, LeaveGuild),
        On(events::GuildMemberAppointByReddot, GuildMemberAppoint),
        On(events::GuildAttendanceByRedDot, GuildAttendance),
        On(events::GuildDonationByRedDot, GuildDonation),
        On(events::GuildAlertByReddot, {GuildAlertAdd, None, GuildAlertRemove}),
        On(events::GuildMemberByReddot, {GuildMemberAdd, None, GuildMemberRemove}),
        On(events::GuildJoinRequireByReddot, GuildJoinRequireUpdate),
        On(events::GuildStorageItemUpdateByReddot, ByChange(GuildStorageItemAdd)),
        On(events::GuildStorageEquipUpdateByReddot, ByChange(GuildStorageEquipAdd)),
        On(events::GuildStorageSellInfoUpdateByReddot, ByChange(GuildStorageSellInfoAdd)),
        On(events::GuildStorageCalcInfoUpdateByReddot, ByChange(GuildStorageCalcInfoAdd)),
        On(events::GuildStorageAcquireInfoUpdateByReddot, ByChange(GuildStorageAcquireInfoAdd)),
        On(events::GuildStorageAcquireHistoryUpdateByReddot, GuildStorageAcquireHistoryAdd),
        On(events::GuildStorageCalcHistoryUpdateByReddot,
           {GuildStorageCalcHistoryAdd, GulidStorageCalcHistoryUpdate, None}),
        On(events::GuildSkillActiveByReddot, GuildSkillActive),
        On(events::GuildSkillEnchantByReddot, GuildSkillEnchant),
        On(events::GuildDungeonInfoUpdateByReddot, GuildDungeonInfoUpdate),
        On(events::GuildRecommandUpdateByReddot, RecommandGuildDataGet),
        On(events::GuildInvitationUpdateByReddot, {GuildInvitationAdd, None, GuildInvitationRemove}),
        Do(events::PositionChangeByReddot, PositionChange),
        Do(events::UpdateTendency, [](int32_t) { ReddotMgr::CallEvent({Tendency}); }),
        On(events::CharacterEquipUpdateByReddot, CharacterEquipUpdate),
        On(events::CharacterStatUpdateByReddot, CharacterStatUpdate),
        On(events::SelectMakeItemByReddot, MakeItemUpdate),
        On(events::ClassChange, {None, ChangeClassUpdate, ChangeClassDelete}),
        On(events::NotiCombatPower, CombatPowerUpdate),
        On(events::ItemCollectionUpdate, ItemCollectionUpdate),
        On(events::CharacteristicPointUpdateByReddot, CharacteristicPointUpdate),
        On(events::EventShopUpdateByReddot, EventShopUpdate),
        On(events::HallOfGodRelicUpdateByReddot, {HallOfGodRelicAdd, None, HallOfGodRelicRemove}),
        On(events::PartyInviteUpdateByRedDot, ByChange(PartyInvitedAdd)),
        On(events::CpChangeByRedDot, CpChange),
    };
    // Handlers are registered here, in table order; building the table alone has no effect on the
    // events.
    for (const Listening& binding : bindings) binding(mgr);
}

}  // namespace reddot
