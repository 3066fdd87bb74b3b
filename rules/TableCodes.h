/*
 * Names codes that tables hold as plain integers, so that rules can compare against a word instead
 * of a literal. Nothing runs here, and the values have to agree with the table data.
 */
#pragma once
#include <cstdint>

// Plain numbers in tables that no enumeration names.

namespace ItemKindDefine {
constexpr uint32_t skillBook = 1201, potion = 1302;
}
namespace ScrollItemGroupDefine {
constexpr uint32_t NormalEnchantScrollItemGroup = 29, BlessEnchantScrollItemGroup = 30,
                   CurseEnchantScrollItemGroup = 31;
}
namespace SkillIDType {  // from these on
// Lower bounds: an id of 40001 is past both, so a test with >= has to try the higher one first.
constexpr uint32_t polymorphCollectionStats = 30000, petCollectionStats = 40000;
}

enum class eSkillKind : uint32_t {
    none = 0,
    pcOnly = 1,
    monsterOnly = 2,
    itemLink = 3,
    otherContentsOption = 4,
    polymorphSynergy = 11,
    polymorphBook = 12,
    petSynergy = 21,
    petBook = 22,
    itemCollection = 31,
    hallOfGod = 41,
};
enum class InventoryTypeDefine : uint8_t { stackableAccount, normalInventory, runeInventory };
enum class ChangeGetType : uint8_t { polymorphType = 1, petType = 2 };
// Just the first value is written out, so chain is 3; a name put in between would shift those
// after it.
enum class SkillEffectType : uint32_t { singular = 1, projectile, chain, link };
enum class SkillActionDefine : uint32_t { PreCast = 1, Cast, Action, Loop };
enum class SocKetTypeDefine : uint32_t { none, head, hit, root, prop_R, prop_L, weapon_L, weapon_R };

// Times stand in milliseconds, speeds in hundredths.
constexpr uint32_t kTimeRatio = 1000, kMoveSpeedRatio = 100;

// Where the timelines of models lie.
namespace PathDefine {
constexpr const char *MonsterPlayerbleDirectorPath = "Characters/Commons/Directors/Monsters/",
                     *HeroPlayerbleDirectorPath = "Characters/Commons/Directors/PolyMorphs/",
                     *NPCPlayerbleDirectorPath = "Characters/Commons/Directors/NPCs/";
}
