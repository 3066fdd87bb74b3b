#include "rules/units/CharacterHelper.h"

#include "client/requests/Ports.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Sound.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "platform/math/Random.h"
#include "platform/scene/Object.h"
#include "startup/content/GameCoreGroupAssetBundle.h"

namespace CharacterHelper {

std::string_view ModelAniNameOfKind(uint32_t itemKind) {
    constexpr std::string_view kNames[] = {"Sword_1hand_", "Hammer_1hand_", "Sword_2hand_", "Hammer_2hand_",
                                           "Bow_",         "Knife_",        "Staff_",       "Orb_"};
    constexpr uint32_t kFirst = 101;
    return itemKind >= kFirst && itemKind < kFirst + std::size(kNames) ? kNames[itemKind - kFirst] : std::string_view();
}

std::string_view ModelAniName(uint32_t weaponItemTid) {
    const Item_InfoTable* item = weaponItemTid ? GameCoreGroupLowData::GetItemInfoByTid(weaponItemTid) : nullptr;
    return item ? ModelAniNameOfKind(item->ItemKind) : std::string_view();
}

std::string StanceWith(uint32_t weaponItemTid) {
    const std::string_view prefix = ModelAniName(weaponItemTid);
    std::vector<std::string_view> poses;
    if (!prefix.empty())
        GameCoreGroupLowData::GetModelAnimationNames(poses, uint32_t(UnitAnimationClipType::Polymorph_Pose));
    std::erase_if(poses, [&](std::string_view pose) { return pose.find(prefix) == pose.npos; });
    return poses.empty() ? "Idle" : std::string(poses[size_t(platform::Random::Range(0, int(poses.size())))]);
}

// The topmost object called "none" is where a model wants it, or else its root.
static platform::Object* AuraPlace(platform::Object& model) {
    if (model.Name() == "none") return &model;
    for (platform::Object* child : model.Children())
        if (platform::Object* place = AuraPlace(*child); place && place->Name() == "none") return place;
    return nullptr;
}

void CreatePolymorphStarGradeAura(const Polymorph_StarGradeTable& starGrade, platform::Object& model) {
    const std::string_view effect = starGrade.PolymorphStarGradeEffect;
    constexpr float kAlways = 9999;  // seconds
    if (effect.empty() || effect == "0") return;
    platform::Object* place = AuraPlace(model);
    ports::StartEffect(effect, {.on = place ? place : &model, .at = {}}, kAlways);
}

}  // namespace CharacterHelper
