#pragma once
#include <cstdint>

// Plain numbers in tables that no enumeration names.

namespace ItemKindDefine {
constexpr uint32_t potion = 1302;
}
namespace ScrollItemGroupDefine {
constexpr uint32_t NormalEnchantScrollItemGroup = 29, BlessEnchantScrollItemGroup = 30,
                   CurseEnchantScrollItemGroup = 31;
}
namespace SkillIDType {  // from these on
constexpr uint32_t polymorphCollectionStats = 30000, petCollectionStats = 40000;
}

enum class InventoryTypeDefine : uint8_t { stackableAccount, normalInventory, runeInventory };
enum class ChangeGetType : uint8_t { polymorphType = 1, petType = 2 };
enum class SkillEffectType : uint32_t { singular = 1, projectile, chain, link };
enum class SkillActionDefine : uint32_t { PreCast = 1, Cast, Action, Loop };
enum class SocKetTypeDefine : uint32_t { none, head, hit, root, prop_R, prop_L, weapon_L, weapon_R };

// Times stand in milliseconds, speeds in hundredths.
constexpr uint32_t kTimeRatio = 1000, kMoveSpeedRatio = 100;
