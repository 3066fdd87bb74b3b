/*
 * Finds the movement names that go with a weapon. The item's kind gives a prefix, PoseWith keeps
 * those names of a set that contain it and picks one at random, and StanceWith falls back to
 * "Idle" when nothing is left. Two calls for the same weapon can therefore differ.
 */
#include "rules/units/CharacterHelper.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Sound.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/math/Random.h"
#include "startup/content/GameCoreGroupAssetBundle.h"

namespace CharacterHelper {

std::string_view ModelAniNameOfKind(gamedata::Number itemKind) {
    constexpr std::string_view kNames[] = {"Sword_1hand_", "Hammer_1hand_", "Sword_2hand_", "Hammer_2hand_",
                                           "Bow_",         "Knife_",        "Staff_",       "Orb_"};
    constexpr uint32_t kFirst = 101;
    // The names stand in the order of the kinds from 101 on: 105 gives index 4, "Bow_". Kinds
    // outside 101 to 108 give an empty name.
    return itemKind >= kFirst && itemKind < kFirst + std::size(kNames) ? kNames[itemKind - kFirst] : std::string_view();
}

std::string_view ModelAniName(uint32_t weaponItemTid) {
    const Item_InfoTable* item = weaponItemTid ? GameCoreGroupLowData::GetItemInfoByTid(weaponItemTid) : nullptr;
    return item ? ModelAniNameOfKind(item->ItemKind) : std::string_view();
}

std::string StanceWith(uint32_t weaponItemTid) {
    const std::string pose = PoseWith(weaponItemTid, UnitAnimationClipType::Polymorph_Pose);
    return pose.empty() ? "Idle" : pose;
}

std::string PoseWith(uint32_t weaponItemTid, UnitAnimationClipType set) {
    const std::string_view prefix = ModelAniName(weaponItemTid);
    std::vector<std::string_view> poses;
    // An empty prefix is found in every name, so without this test an unarmed unit would get a
    // pose of some weapon.
    if (!prefix.empty()) GameCoreGroupLowData::GetModelAnimationNames(poses, uint32_t(set));
    std::erase_if(poses, [&](std::string_view pose) { return pose.find(prefix) == pose.npos; });
    return poses.empty() ? std::string() : std::string(poses[size_t(platform::Random::Range(0, int(poses.size())))]);
}

}  // namespace CharacterHelper
