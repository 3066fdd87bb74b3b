/*
 * Holds the fixed table that ties kinds of tips to the events after which their conditions are
 * asked again, to the badge that says the same, and to the material they depend on. Rows that
 * react to the same things share a list of events, which is made first and then copied into them;
 * `with` adds a few more for a single row. Callers get a reference to one table that they can't
 * change. The conditions themselves aren't here: a TipRule gives them by kind.
 */
#include "hud/tips/TipTable.h"

// Returns the same table at each call: `rows` is static, so it is filled by the first one and
// lives until the program ends. Nothing is added to it later, so references to its rows stay valid
// for as long.
const std::vector<TipRow>& TipTable() {
    using enum eEventType;
    using Tip = eContentsTipType;
    using enum projectvosk_enum::eItemKind;
    using Place = eReddotContentsType;
    using Events = std::vector<eEventType>;
    // Ids that tell apart several meanings of one place. PvpContents1vs1AI, for one, stands in two
    // rows: with 100 for CanEnterDualfit and with 200 for RemainDualfitRankReward. By the place
    // alone the two would look the same.
    constexpr uint64_t kMayEnter = 100, kReward = 200, kAchievements = 21;

    // Shared by the tips on empty slots and on better items, for equipment and accessories alike.
    const Events worn = {
        LevelUp, PresetChange, EquipAdd, EquipUpdate, EquipDelete, PositionChangeEquipAdd, PositionChangeEquipRemove};
    // For the three enchanting tips of equipment, which listen to items that come and go and not
    // just to the equipment itself.
    const Events equipment = {LevelUp,
                              EquipAdd,
                              EquipUpdate,
                              EquipDelete,
                              ItemAdd,
                              ItemDelete,
                              PositionChangeItemAdd,
                              PositionChangeItemRemove,
                              PositionChangeEquipAdd,
                              PositionChangeEquipRemove};
    const Events runes = {
        LevelUp, PresetChange, RuneAdd, RuneUpdate, RuneDelete, PositionChangeRuneAdd, PositionChangeRuneRemove};
    // A slot that opens can be one more empty slot, hence CrestSlotOpen.
    const Events crests = {
        LevelUp, CrestAdd, CrestUpdate, CrestDelete, CrestSlotOpen, PositionChangeCrestAdd, PositionChangeCrestRemove};
    // For enchanting, smelting and awakening crests. These three rows differ only in kind and
    // material.
    const Events crestMaterials = {LevelUp, ItemAdd, ItemUpdate, ItemDelete, CrestAdd, CrestUpdate, CrestDelete};
    // TimeUpdate lets these tips change as time passes, without anything the player did.
    const Events dungeons = {TimeUpdate, LevelUp, DungeonClear};
    // Five contests use this list, each in a pair of rows: one for entering, one for the reward.
    // An event added here has ten conditions asked again.
    const Events contests = {LevelUp, PvpContentsInfoUpdate, PvpContentsGetReward, PvpContentsTicketUpdate,
                             PvpContentsDelete};
    // CanEvolutionPolymorph takes this list as it is, CanOpenSoulSlotPolymorph with two more
    // events. `pets` plays the same part for pets.
    const Events polymorphs = {LevelUp,        PolymorphAdd,    PolymorphUpdate,   PolymorphDelete,
                               PolySoulUpdate, PolymorphChange, PolymorphEvolution};
    const Events pets = {LevelUp, PetAdd, PetUpdate, PetDelete, PetSoulUpdate, PetChange, PetEvolution};
    // Takes the list by value, so that the shared one stays as it is for other rows.
    // with(dungeons, {ProveTowerUpdate}) gives TimeUpdate, LevelUp, DungeonClear,
    // ProveTowerUpdate. Duplicates aren't dropped, so pass only events that the list doesn't have
    // yet.
    const auto with = [](Events events, std::initializer_list<eEventType> more) {
        events.insert(events.end(), more);
        return events;
    };

    // Fields go by position: kind, events, badge, material. A row with a material but no badge
    // needs {} in between, as CanCrestSmelt has. What is left out takes TipRow's defaults:
    // CanReceiveMail writes its id 0 only to reach Badge::Any behind it, while ExchangeMarketSell
    // alone means id 0 and Badge::Main. Each kind has one row at most, and the rows follow the
    // ascending values of the enum.
    static const std::vector<TipRow> rows = {
        {Tip::RemainStatPoints, {LevelUp, CharacterStatUpdate}},
        {Tip::RemainTraitPoints, {LevelUp, CharacteristicPointUpdate}},
        {Tip::CanEvolutionPolymorph, polymorphs},
        {Tip::CanOpenSoulSlotPolymorph, with(polymorphs, {QuestUpdate, CombatPowerUpdate})},
        {Tip::EmptySoulSlotPolymorph, {PolymorphSoulUnEquip, PolySoulUpdate}},
        {Tip::CanLimitBreakPolymorph,
         {PolySoulUpdate, ItemAdd, ItemUpdate, ItemDelete, PositionChangeItemAdd, PositionChangeItemRemove,
          PolymorphChange, PolymorphPotential, PolymorphLimitBreakEnchant}},
        {Tip::CanEvolutionPet, pets},
        {Tip::CanOpenSoulSlotPet, with(pets, {QuestUpdate, CombatPowerUpdate})},
        {Tip::EmptySoulSlotPet, {PolymorphSoulUnEquip, PetSoulUpdate}},
        {Tip::CanLimitBreakPet,
         {PetSoulUpdate, ItemAdd, ItemUpdate, ItemDelete, PositionChangeItemAdd, PositionChangeItemRemove, PetChange,
          PetPotential, PetLimitBreakEnchant}},
        {Tip::HallOfGod, {LevelUp, ItemAdd, ItemUpdate, ItemDelete}, {Place::HallOfGodPray}},

        {Tip::EmptyEquipSlot, worn},
        {Tip::BetterEquipExist, worn},
        {Tip::CanEquipEnchant, equipment, {Place::EquipEnchant}},
        {Tip::CanEquipElementEnchant, equipment, {Place::EquipAttrEnchant}},
        {Tip::CanEquipMagicEnchant, equipment, {Place::EquipMagicEnchant}},
        {Tip::EmptyAccessorySlot, worn},
        {Tip::BetterAccessoryExist, worn},
        {Tip::CanAccessorySlotEnchant,
         {LevelUp, EquipUpdate, ItemAdd, ItemUpdate, ItemDelete},
         {},
         ItemKind_AccessoryEnchant},
        {Tip::CanAccessorySmelt,
         {LevelUp, PresetChange, ItemAdd, ItemUpdate, ItemDelete, EquipUpdate, EquipDelete, AccessorySmeltConfirm},
         {},
         ItemKind_AccessorySmelt},
        {Tip::EmptyRuneSlot, runes},
        {Tip::BetterRuneExist, runes},
        {Tip::CanRuneEnchant,
         {LevelUp, ItemAdd, ItemUpdate, ItemDelete, RuneAdd, RuneUpdate, RuneDelete, PositionChangeRuneAdd,
          PositionChangeRuneRemove},
         {},
         ItemKind_RuneEnchant},
        {Tip::EmptyMainCrestSlot, crests},
        {Tip::BetterGradeMainCrestExist, crests},
        {Tip::EmptySubCrestSlot, crests},
        {Tip::BetterGradeSubCrestExist, crests},
        {Tip::CanCrestEnchant, crestMaterials, {}, ItemKind_CrestEnchant},
        {Tip::CanCrestSmelt, crestMaterials, {}, ItemKind_CrestSmelt},
        {Tip::CanCrestAwake, crestMaterials, {}, ItemKind_CrestAwaken},
        {Tip::CanRegistCollection,
         {EquipAdd, EquipUpdate, EquipDelete, LevelUp, ItemCollectionUpdate, PositionChangeEquipAdd,
          PositionChangeEquipRemove},
         {Place::ItemCollection}},

        {Tip::GoblinScout, dungeons},
        {Tip::Verazidedoru, dungeons},
        {Tip::AccessoryDungeon, dungeons, {Place::AccessoryDungeon}},
        {Tip::RuneDungeon, dungeons, {Place::RuneDungeon}},
        {Tip::CrestDungeon, dungeons, {Place::CrestDungeon}},
        {Tip::InfinityTower, with(dungeons, {InfinityTowerUpdate, CombatPowerUpdate})},
        {Tip::ResourceHarvestingCheck, {TimeUpdate, DungeonClear, InfinityTowerUpdate}},
        {Tip::AbyssExploration, {LevelUp, ItemAdd, ItemUpdate, ItemDelete}},
        {Tip::CanGetAbyssExplorationReward, {LevelUp, AbyssAdd, AbyssDelete, AbyssUpdate, TimeUpdate}, {Place::Abyss}},
        {Tip::TimeDungeon, {DungeonUpdate, LevelUp}, {Place::TimeDungeon}},
        {Tip::TowerOfProof, with(dungeons, {ProveTowerUpdate}), {Place::ProveTower}},

        {Tip::CanEnterDualfit, contests, {Place::PvpContents1vs1AI, kMayEnter}},
        {Tip::RemainDualfitRankReward, contests, {Place::PvpContents1vs1AI, kReward}},
        {Tip::CanEnterClassDualfit, contests, {Place::PvpContents1vs1AIClass, kMayEnter}},
        {Tip::RemainClassDualfitReward, contests, {Place::PvpContents1vs1AIClass, kReward}},
        {Tip::CanEnterBattleArena, contests, {Place::PvpContents3vs3Relay, kMayEnter}},
        {Tip::RemainBattleArenaReward, contests, {Place::PvpContents3vs3Relay, kReward}},
        {Tip::CanEnterBattlefieldOfHero, contests, {Place::PvpContents3vs3, kMayEnter}},
        {Tip::RemainBattlefieldofHeroReward, contests, {Place::PvpContents3vs3, kReward}},
        {Tip::CanEnterBattlefieldOfHonor, contests, {Place::PvpContents5vs5, kMayEnter}},
        {Tip::RemainBattlefieldOfHonorReward, contests, {Place::PvpContents5vs5, kReward}},
        {Tip::CanGetCitizenRankingReward,
         {LevelUp, TimeUpdate, CitizenRankingGetReward},
         {Place::CityRankingGetReward}},

        {Tip::CanGuildAttendance, {TimeUpdate, GuildJoin, LeaveGuild, GuildAttendance}},
        {Tip::CanGuildDonation, {TimeUpdate, GuildJoin, LeaveGuild, GuildDonation}},
        {Tip::CanGetMissionReward, {TimeUpdate, QuestUpdate}, {Place::Mission}},
        {Tip::CanGetAchievementReward, {TimeUpdate, QuestUpdate}, {Place::Quest_Hud, kAchievements}},
        {Tip::ExchangeMarketSellComplete,
         {LevelUp, TimeUpdate, ExchangeMarketDataAddOrUpdate, ExchangeMarketDataDelete},
         {Place::ExchangeMarketCharge, 0, TipRow::Badge::Sub}},
        {Tip::ExchangeMarketSellFail,
         {LevelUp, ExchangeMarketDataAddOrUpdate, ExchangeMarketDataDelete},
         {Place::ExchangeMarketSell}},
        {Tip::CanReceiveMail, {TimeUpdate, MailAdd, MailDelete, MailUpdate}, {Place::Mail, 0, TipRow::Badge::Any}},
    };
    return rows;
}
