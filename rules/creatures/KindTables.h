/*
 * Lets one template serve both kinds of creatures by giving their differing tables, columns and
 * player state the same names. A rule written for a Kind reads columns through pointers to members
 * and reaches the player's records through the static functions. OfKind goes from a card type
 * known at run time to a kind known at compile time, and RowOf from a record to the row of its
 * star grade. The two specializations have to stay twins: a name that is in one alone breaks each
 * rule that uses it for both.
 */
#pragma once
#include "client/model/collections/Collections.h"
#include "client/model/collections/SummonBook.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Creature.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Pet_AddPotentialTable.h"
#include "gamedata/rows/Pet_CollectionTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Pet_MaterialTable.h"
#include "gamedata/rows/Pet_SoulBonusTable.h"
#include "gamedata/rows/Pet_SoulTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_AddPotentialTable.h"
#include "gamedata/rows/Polymorph_CollectionTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Polymorph_MaterialTable.h"
#include "gamedata/rows/Polymorph_SoulBonusTable.h"
#include "gamedata/rows/Polymorph_SoulTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "protocol/enum_stat.h"
#include "rules/creatures/Kinds.h"
#include "rules/creatures/PortraitCards.h"
#include "rules/texts/IconNames.h"

// What the rules need of a kind, under the same names: its columns, its records and its place in the player's state.
namespace creatures {

// Declared but not defined, so that a kind without its own specialization fails to compile where
// it is used.
template <class Kind>
struct TablesOf;

template <>
struct TablesOf<Polymorphs> {
    using Lookup = gamedata::CreatureTables<Polymorph_InfoTable, Polymorph_StarGradeTable, Polymorph_MaterialTable,
                                            Polymorph_SoulTable, Polymorph_SoulBonusTable, Polymorph_AddPotentialTable>;
    static constexpr PortraitCardType cardType = PortraitCardType::Polymorph;
    using Soul = Polymorph_SoulTable;
    using Collection = Polymorph_CollectionTable;

    static constexpr auto firstStat = projectvosk_enum::eActorStat::ActorStat_WILL;
    // Will, speed, endurance, charm, luck: potentials below has the same order, so that one index
    // means the same stat in both. Change the order in both or in neither.
    static constexpr uint16_t Polymorph_AddPotentialTable::*caps[] = {
        &Polymorph_AddPotentialTable::AddWillStatMAX, &Polymorph_AddPotentialTable::AddSpeedStatMax,
        &Polymorph_AddPotentialTable::AddEnduranceStatMax, &Polymorph_AddPotentialTable::AddCharmStatMax,
        &Polymorph_AddPotentialTable::AddLuckStatMax};
    // A pointer to member doesn't convert between number types, so each column listed here must be
    // exactly a uint16_t.
    static constexpr uint16_t Polymorph_StarGradeTable::*potentials[] = {
        &Polymorph_StarGradeTable::BaseWillStat, &Polymorph_StarGradeTable::BaseSpeedStat,
        &Polymorph_StarGradeTable::BaseEnduranceStat, &Polymorph_StarGradeTable::BaseCharmStat,
        &Polymorph_StarGradeTable::BaseLuckStat};
    // auto can take the address of a function only while its name isn't overloaded; a second
    // overload would stop this from compiling.
    static constexpr auto potentialName = &GameCoreGroupLowData::GetLocaleByPolymorphPotentialType;
    static constexpr auto book = NetData::eSummonBookType::SummonBookDbType_Polymorph;
    static constexpr auto bookSkill = &Polymorph_StarGradeTable::PolymorphBookSklill;

    // Of materials: the creature, or the kind, that a row asks for.
    static constexpr auto wantedTid = &Polymorph_MaterialTable::Polymorph;
    static constexpr auto wantedKind = &Polymorph_MaterialTable::PolymorphKind;
    static constexpr auto kind = &Polymorph_InfoTable::PolymorphKind;
    static constexpr auto kindIcon = &Polymorph_InfoTable::PolymorphKindIcon;
    static constexpr auto thumbnail = &ResourcesLoader::GetPolymorphThumbnailSprite;
    static constexpr auto iconOfKind = &ResourcesLoader::GetPolymorphKindIcon;
    static constexpr auto anyOfKind = &ResourcesLoader::GetPolymorphPPStarEvolutioinMaterialSprite;
    static constexpr auto anyMaterial = PPStarEvolutioinMaterialType::AnyPolymorph;
    // The two specializations have this and anyMaterial swapped: what is foreign to one kind is
    // the other's own.
    static constexpr auto foreignMaterial = PPStarEvolutioinMaterialType::AnyPet;

    static constexpr auto soulSlot = NetData::eSoulSlotType::SoulSlotType_Polymorph;
    static NetData::PolymorphData* Owned(uint64_t gsn) { return NetData::GetPolymorphData(gsn); }
    static RecordList<NetData::PolymorphData> AllOwned() { return NetData::GetPolymorphDatas(); }
    static bool IsInPreset(uint64_t gsn) { return NetData::HavePolymorphPresetData(gsn); }
    // This form asks about one preset, as isEquip does with the selected one; the form above asks
    // about any preset.
    static bool IsInPreset(uint64_t gsn, uint32_t preset) { return NetData::IsPolymorph(gsn, preset); }
    static bool IsSoul(uint32_t tid) { return NetData::CheckSameSoulTidUseByPolymorph(tid); }
    static const std::vector<uint32_t>& Collections() { return NetData::GetPolymorphCollection(); }
    static constexpr auto members = &Polymorph_CollectionTable::PolymorphID;
};

template <>
struct TablesOf<Pets> {
    using Lookup = gamedata::CreatureTables<Pet_InfoTable, Pet_StarGradeTable, Pet_MaterialTable, Pet_SoulTable,
                                            Pet_SoulBonusTable, Pet_AddPotentialTable>;
    static constexpr PortraitCardType cardType = PortraitCardType::Pet;
    using Soul = Pet_SoulTable;
    using Collection = Pet_CollectionTable;

    // Stats count on from this one in the order of the caps: the tests expect the five caps of
    // pets as stats 620 to 624.
    static constexpr auto firstStat = projectvosk_enum::eActorStat::ActorStat_ATTRIBUTE;
    static constexpr uint16_t Pet_AddPotentialTable::*caps[] = {
        &Pet_AddPotentialTable::AddAttributeStatMAX, &Pet_AddPotentialTable::AddWeaknessStatMax,
        &Pet_AddPotentialTable::AddAdaptationStatMax, &Pet_AddPotentialTable::AddMoraleStatMax,
        &Pet_AddPotentialTable::AddResistanceStatMax};
    static constexpr uint16_t Pet_StarGradeTable::*potentials[] = {
        &Pet_StarGradeTable::BaseAttributeStat, &Pet_StarGradeTable::BaseWeaknessStat,
        &Pet_StarGradeTable::BaseAdaptationStat, &Pet_StarGradeTable::BaseMoraleStat,
        &Pet_StarGradeTable::BaseResistanceStat};
    static constexpr auto potentialName = &GameCoreGroupLowData::GetLocaleByPetPotentialType;
    static constexpr auto book = NetData::eSummonBookType::SummonBookDbType_Pet;
    static constexpr auto bookSkill = &Pet_StarGradeTable::PetBookSklill;

    // A row can name one creature, a whole kind or neither. In the tests row 2 asks for pet 2, row
    // 3 for kind 1, and row 4 for a star grade alone.
    static constexpr auto wantedTid = &Pet_MaterialTable::Pet;
    static constexpr auto wantedKind = &Pet_MaterialTable::PetKind;
    static constexpr auto kind = &Pet_InfoTable::PetKind;
    static constexpr auto kindIcon = &Pet_InfoTable::PetKindIcon;
    static constexpr auto thumbnail = &ResourcesLoader::GetPetThumbnailSprite;
    static constexpr auto iconOfKind = &ResourcesLoader::GetPetKindIcon;
    static constexpr auto anyOfKind = &ResourcesLoader::GetPetPPStarEvolutioinMaterialSprite;
    static constexpr auto anyMaterial = PPStarEvolutioinMaterialType::AnyPet;
    static constexpr auto foreignMaterial = PPStarEvolutioinMaterialType::AnyPolymorph;

    static constexpr auto soulSlot = NetData::eSoulSlotType::SoulSlotType_Pet;
    static NetData::PetData* Owned(uint64_t gsn) { return NetData::GetPetData(gsn); }
    static RecordList<NetData::PetData> AllOwned() { return NetData::GetPetDatas(); }
    static bool IsInPreset(uint64_t gsn) { return NetData::HavePetPresetInfo(gsn); }
    static bool IsInPreset(uint64_t gsn, uint32_t preset) { return NetData::IsSummonPet(gsn, preset); }
    static bool IsSoul(uint32_t tid) { return NetData::CheckSameSoulTidUseByPet(tid); }
    static const std::vector<uint32_t>& Collections() { return NetData::GetPetCollection(); }
    static constexpr auto members = &Pet_CollectionTable::PetID;
};

// Calls it with the kind of a card: OfKind(card.cardType, [&]<class Kind>(Kind) { ... })
template <class Use>
auto OfKind(PortraitCardType type, Use use) {
    // Any type but Pet goes to the polymorphs. Both calls are compiled whatever the type is, so
    // the body must be valid for both kinds, and the results need a common type. The objects
    // passed are empty and only carry the kind.
    return type == PortraitCardType::Pet ? use(Pets()) : use(Polymorphs());
}

// Kind can't be deduced from the type of the parameter, so callers have to name it. A null
// creature gives null, and callers such as Holds allow for a null row too.
template <class Kind>
const typename Kind::StarGrade* RowOf(const typename Kind::Record* creature) {
    // A record's Grade is its star grade. The Grade of an Info row is another value, which the
    // cards sort by separately.
    return creature ? TablesOf<Kind>::Lookup::StarGradeOf(creature->Tid, creature->Grade) : nullptr;
}

}  // namespace creatures
