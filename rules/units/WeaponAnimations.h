#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "gamedata/lookups/Lookup.h"

namespace platform {
struct ModelAsset;
}

enum class eUnitAni : int32_t {
    Idle,
    BattleIdle,
    Walk,
    Run,
    BattleRun,
    Attack_01,
    Attack_02,
    Attack_03,
    Skill,
    Stun,
    Battle,
    Damage_Down,
    Damage_Left,
    Damage_Right,
    Damage_Up,
    Weapon_On,
    Weapon_Off,
    Dying,
    None_Idle,
    Intro_01,
    Intro_02,
    Spawn,
    None,
};

enum class HeroWeaponType : int32_t {
    Type_None = -1,
    Type_Hand,
    Type_Bow,
    Type_Knife,
    Type_Sword_SingleHand,
    Type_Sword_DoubleHands,
    Type_Staff,
    Type_Orb,
    Type_Hammer_SingleHand,  // hammers are moved like swords
    Type_Hammer_DoubleHands,
};

namespace ItemHelper {
HeroWeaponType GetIAttachmentKindByWeaponType(gamedata::Number itemKind);
uint32_t GetAttachmentWeaponTypeByItemKind(HeroWeaponType weapon);  // the other way round; 0 for none
}  // namespace ItemHelper

namespace UIMgr {
// What the clips of a character in the lobby are called, by the weapon that it holds; 0 for none.
std::map<eUnitAni, std::string> GetAniName(uint32_t weaponItemTid);
// How many seconds they take on a model. What it lacks isn't there.
std::map<eUnitAni, float> GetLegacyAniTime(const platform::ModelAsset& model,
                                           const std::map<eUnitAni, std::string>& names);
}  // namespace UIMgr
