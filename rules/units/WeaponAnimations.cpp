/*
 * Works out which clips a character uses for the weapon it holds, and how long they last on a
 * given model. The item's kind is brought to a HeroWeaponType, the type picks a Style, and the
 * Style's prefix builds the names. GetLegacyAniTime then takes that map of names and measures
 * those clips that the model has.
 */
#include "rules/units/WeaponAnimations.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/assets/ModelAsset.h"
#include "protocol/enum.h"

using enum projectvosk_enum::eItemKind;
using enum HeroWeaponType;

// The place in kKinds is the number of the HeroWeaponType, so both must keep the same order:
// Type_Hammer_DoubleHands is 8 and gives 104. The range check keeps Type_None, which is -1, from
// becoming an index.
uint32_t ItemHelper::GetAttachmentWeaponTypeByItemKind(HeroWeaponType weapon) {
    constexpr uint32_t kKinds[] = {0, 105, 106, 101, 103, 107, 108, 102, 104};
    return weapon > Type_Hand && weapon <= Type_Hammer_DoubleHands ? kKinds[int(weapon)] : 0;
}
// Hammers come out as swords, so the way back isn't exact: 104 gives Type_Sword_DoubleHands, and
// that gives 103. Bare hands are Type_Hand, but a kind that no case names is Type_None.
HeroWeaponType ItemHelper::GetIAttachmentKindByWeaponType(gamedata::Number itemKind) {
    switch (projectvosk_enum::eItemKind(itemKind.value)) {
        case ItemKind_None:
            return Type_Hand;
        case ItemKind_Bow:
            return Type_Bow;
        case ItemKind_DualDagger:
            return Type_Knife;
        case ItemKind_OneHandSword:
        case ItemKind_OneHandHammer:
            return Type_Sword_SingleHand;
        case ItemKind_TwoHandSword:
        case ItemKind_TwoHandHammer:
            return Type_Sword_DoubleHands;
        case ItemKind_Staff:
            return Type_Staff;
        case ItemKind_Orb:
            return Type_Orb;
        default:
            return Type_None;
    }
}

std::map<eUnitAni, std::string> UIMgr::GetAniName(uint32_t weaponItemTid) {
    struct Style {
        HeroWeaponType weapon;
        const char* prefix;
        const char* intro;  // followed by 001 and 002
        const char* emptyIdle = "None_Idle";
    };
    // Type_Hand has to stay last: the search below stops there, also for Type_None, which has no
    // row.
    static constexpr Style kStyles[] = {
        {Type_Bow, "Bow_", nullptr},
        {Type_Knife, "Knife_2hand_", "Intro_Knife_"},
        {Type_Sword_SingleHand, "Sword_1hand_", "Sword_1hand_Intro_"},
        {Type_Sword_DoubleHands, "Sword_2hand_", "Sword_2hand_Intro_", "Sword_2hand_None_Idle"},
        {Type_Staff, "Staff_", "Intro_Staff_"},
        {Type_Orb, "Orb_", nullptr},
        {Type_Hand, "Hand_", nullptr},  // and all others
    };
    const Item_InfoTable* item = weaponItemTid ? GameCoreGroupLowData::GetItemInfoByTid(weaponItemTid) : nullptr;
    HeroWeaponType weapon = item ? ItemHelper::GetIAttachmentKindByWeaponType(item->ItemKind) : Type_Hand;
    const Style* style = kStyles;
    while (style->weapon != weapon && style->weapon != Type_Hand) ++style;

    // A hammer is held like a sword, but moves its own way.
    const auto kind = item ? item->ItemKind : projectvosk_enum::eItemKind::ItemKind_None;
    std::string prefix = style->prefix, moving = kind == ItemKind_OneHandHammer   ? "Hammer_1hand_"
                                                 : kind == ItemKind_TwoHandHammer ? "Hammer_2hand_"
                                                                                  : prefix;
    // Of a hammer's clips only idling and running bear its own name; it walks, strikes and falls
    // with those of the sword.
    std::map<eUnitAni, std::string> names = {
        {eUnitAni::None_Idle, style->emptyIdle},
        {eUnitAni::Idle, moving + "Idle"},
        {eUnitAni::Run, moving + "Run"},
        {eUnitAni::BattleIdle, moving + "Battle_Idle"},
        {eUnitAni::BattleRun, moving + "Battle_Run"},
        {eUnitAni::Walk, prefix + "Walk"},
        {eUnitAni::Attack_01, prefix + "Attack_01"},
        {eUnitAni::Attack_02, prefix + "Attack_02"},
        {eUnitAni::Attack_03, prefix + "Attack_03"},
        {eUnitAni::Stun, prefix + "Stun"},
        {eUnitAni::Damage_Down, prefix + "Damage_Down"},
        {eUnitAni::Damage_Left, prefix + "Damage_Left"},
        {eUnitAni::Damage_Right, prefix + "Damage_Right"},
        {eUnitAni::Damage_Up, prefix + "Damage_Up"},
        {eUnitAni::Dying, prefix + "Die"},
        {eUnitAni::Weapon_Off, "nonCombatTrigger"},
    };
    // Bow, orb and bare hands get no intro keys at all, so look before reading one.
    if (style->intro) {
        names[eUnitAni::Intro_01] = std::string(style->intro) + "001";
        names[eUnitAni::Intro_02] = std::string(style->intro) + "002";
    }
    return names;
}

std::map<eUnitAni, float> UIMgr::GetLegacyAniTime(const platform::ModelAsset& model,
                                                  const std::map<eUnitAni, std::string>& names) {
    std::map<eUnitAni, float> seconds;
    // A movement without a clip gets no key, which tells it from one of 0 seconds.
    for (const auto& [movement, name] : names)
        if (const platform::ModelAsset::Clip* clip = model.FindClip(name)) seconds[movement] = clip->seconds;
    return seconds;
}
