#pragma once
#include <cstdint>
#include <type_traits>

#include "gamedata/table/Schema.h"
#include "protocol/enum.h"

// What schema/tables.tsv may say behind a column's type, "uint8:eOpenConditionType": any enumeration of the protocol,
// and these of the client's own, which are named below, too. A value that an enumeration doesn't know loads all the
// same.

enum class eOpenConditionType : uint8_t { None, CharacterLv, GuildLv, CombatPower, QuestComplete, QuestAccept };

enum class eQuestType : uint8_t {
    Main = 1,
    Sub = 2,
    ClassChange = 3,
    DailyMission = 11,
    WeekMission = 12,
    MonthMission = 13,
    Achivement = 21,
    NormalEventMission = 31,
    ServerEventMission = 32,
    PolymorphSummonQuest = 51,
    PetSummonQuest = 52,
    Max = 255,
};

// The open world has two more kinds, which have no rows and no names of their own.
enum class eStageType : uint32_t {
    None = 0,
    Field = 101,
    Dungeon = 102,
    Arena = 103,
    Town = 201,
    Open202 = 202,
    Open301 = 301,
};

enum class eMonsterGrade : uint32_t { None = 0, Normal = 1, Elite = 2, Boss = 4 };
enum class eDungeonLock : uint8_t {
    DungeonOn = 0,
    DungeonOff = 1,
    BossOn = 10,
    BossOff = 11,
    GuildRaidOn = 101,
    GuildRaidOff = 111,
    SummonNConquestOn = 201,
    SummonNConquestOff = 222,
};

namespace gamedata::enums {

using namespace projectvosk_enum;
using ::eDungeonLock;
using ::eMonsterGrade;
using ::eOpenConditionType;
using ::eQuestType;
using ::eStageType;

}  // namespace gamedata::enums

namespace gamedata {

// In memory such a column is as wide as its enumeration, whatever files say.
template <class Enum>
consteval ColumnType TypeOf() {
    using Value = std::underlying_type_t<Enum>;
    static_assert(std::is_same_v<Value, uint8_t> || std::is_same_v<Value, int32_t> || std::is_same_v<Value, uint32_t>);
    return std::is_same_v<Value, uint8_t>   ? ColumnType::Uint8
           : std::is_same_v<Value, int32_t> ? ColumnType::Int32
                                            : ColumnType::Uint32;
}

}  // namespace gamedata
