#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/base/Port.h"

#include "gamedata/lookups/Lookup.h"

namespace platform {
class Object;
}
struct Polymorph_StarGradeTable;
enum class UnitAnimationClipType : uint8_t;

namespace CharacterHelper {

// What the names of a weapon's movements begin with, as in "Sword_1hand_";
// empty for what nobody fights with.
std::string_view ModelAniName(uint32_t weaponItemTid);
std::string_view ModelAniNameOfKind(gamedata::Number itemKind);
// One of the poses that the tables have for a weapon; otherwise at ease.
std::string StanceWith(uint32_t weaponItemTid);
std::string PoseWith(uint32_t weaponItemTid, UnitAnimationClipType set);  // empty when the tables have none

// The glow of a polymorph of that star grade, as long as its model is there.
inline platform::Port<void(const Polymorph_StarGradeTable& starGrade, platform::Object& model)>
    CreatePolymorphStarGradeAura{"CreatePolymorphStarGradeAura"};

}  // namespace CharacterHelper
