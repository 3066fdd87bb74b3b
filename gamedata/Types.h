/*
 * Gives names to numbers that the game's tables store, so a value has to change together with the
 * data and not on its own. Several lists have gaps or start at one or below zero, which makes a
 * cast from a table number valid only where a name exists.
 */
#pragma once
#include <cstdint>

#include "gamedata/table/Enums.h"

// The client's own enumerations of what tables store as plain numbers. Those that columns are declared with stand in
// table/Enums.h.

enum class eContentsType : uint32_t {
    None = 0,
    InfiniteTower = 37,
    TowerOfProof = 38,
    DuelPit = 39,
    BattleArena = 40,
    Arena = 41,
    BattlefieldOfHonor = 42,
    Accessory = 46,
    ClassDuelPit = 48,
    BattlefieldOfHero = 49,
    AccessoryDungeon = 50,
    RuneDungeon = 51,
    CrestDungeon = 52,
    GuildRaid = 55,
    TreasureDungeon = 56,
    Conquest = 61,
    RepeatQuest = 101,
    RecommendationRank = 102,
    Event = 103,
    Attendance = 104,
    CashShop = 105,
    Memory = 106,
    Party = 107,
    GuildAttack = 108,
    Skill = 109,
    SkillEnchant = 110,
    Polymorph = 111,
    PolymorphSoul = 112,
    PolymorphEvolution = 113,
    PolymorphPotential = 114,
    Pet = 115,
    PetSoul = 116,
    PetEvolution = 117,
    PetPotential = 118,
    Mission = 119,
    EquipEnchant = 120,
    EquipMultyEnchant = 121,
    EquipElementEnchant = 122,
    EquipMagicEnchant = 123,
    AccessoryEnchant = 124,
    AccessorySmelting = 125,
    RuneEquip = 126,
    RuneEnchant = 127,
    Crest = 128,
    CrestEnchant = 129,
    CrestSmelting = 130,
    CrestAwaken = 131,
    ItemCollection = 132,
    Boss = 133,
    GoblinScout = 134,
    Verazidedoru = 135,
    WorldBoss = 136,
    Dungeon = 137,
    Scramble = 138,
    PvPRecord = 139,
    Guild = 140,
    ExchangeMarket = 141,
    Making = 142,
    Ranking = 143,
    ResourceHarvesting = 144,
    AbyssExploration = 145,
    HallOfGod = 146,
    Characteristic = 147,
    ArtefactEnchant = 148,
    ContentsTipAlarm = 211,
    ImportantContentsAlarm = 212,
    PolymorphCollection = 220,
    PolymorphBook = 221,
    PetCollection = 230,
    PetBook = 231,
    CityRanking = 240,
    CityRankingA = 241,
    CityRankingB = 242,
    CityRankingC = 243,
    CityRankingD = 244,
    PieceItem = 250,
    Union = 300,
    PolymorphDismantle = 310,
    PetDismantle = 311,
};

enum class eContentsOpenState : uint8_t { None, Open, Dim, Hide };

// Bits; a schedule is a set of them.
enum class eDayWeekType : uint32_t {
    None = 0,
    Sunday = 1,
    Monday = 2,
    Tuesday = 4,
    Wednesday = 8,
    Thuersday = 16,
    Friday = 32,
    Saturday = 64,
    Weekday = 62,
    WeekEnd = 65,
};

// Has no name for zero, so an empty column matches none of these.
enum class eSkillType : uint32_t {
    NormalAttack = 1,
    Active = 2,
    Passive = 3,
    Toggle = 4,
    Channeling = 5,
    Active_NoneMotion = 6,
};

// Signed because of Stat. Entries without a number count on from the one before: the polymorph's
// run from 0 to 4, the pet's from 10 to 14. An entry put in the middle would shift those after it.
enum class ePotentialType : int32_t {
    Stat = -1,
    PolymorphPotential_Will = 0,
    PolymorphPotential_Speed,
    PolymorphPotential_Endurance,
    PolymorphPotential_Charm,
    PolymorphPotential_Luck,
    PetPotential_Attribute = 10,
    PetPotential_Weakness,
    PetPotential_Adaptation,
    PetPotential_Morale,
    PetPotential_Resistance,
};

enum class TendencyType : int32_t { None = -1, LAWFUL, NETURAL, CHAOTIC };
enum class eGuildDonationType : uint8_t { None, Normal, Advanced, Special };
enum class eHallOfGodLockType : uint8_t { Normal = 1, Cash = 2 };
enum class eMapAreaObjectType : int32_t { Box, Sphere };

// What evolving a pet or polymorph takes.
enum class PPStarEvolutioinMaterialType : uint8_t {
    CostItem = 0,
    MaterialItem = 1,
    AnyPolymorph = 11,
    TypePolymorph = 12,
    TidPolymorph = 13,
    AnyPet = 21,
    TypePet = 22,
    TidPet = 23,
};

// What stands in the world, and what it does.
enum class eUnitType : uint32_t { None = 0, Player = 1, Monster = 2, Npc = 3, TeleportSpot = 4, AbilityObject = 5 };
// None is 10 here and zero is Idle, so a state that was merely zeroed reads as Idle, unlike
// eUnitType, where zero is None.
enum class eUnitState : uint32_t {
    Idle = 0,
    Move = 1,
    Attack = 2,
    MoveAttack = 3,
    Skill = 4,
    Wander = 5,
    Adnormal = 6,
    Dying = 7,
    Casting = 8,
    Spawn = 9,
    None = 10,
    End = 11,
};
