#pragma once
#include "platform/assets/ModelAsset.h"

namespace platform {

// What a person of our own making looks like.
struct FigureStyle {
    enum class Head : uint8_t { Short, Long, Hood, Helmet, Hat, Horns };
    enum class Body : uint8_t { Tunic, Robe, Plate };
    enum class Held : uint8_t {
        Nothing,
        Sword,
        SwordAndShield,
        GreatSword,
        Daggers,
        Staff,
        Bow,
        Axe,
        Hammer,
        GreatHammer,
        Orb
    };

    Head head = Head::Short;
    Body body = Body::Tunic;
    Held held = Held::Nothing;
    bool cape = false, pointedEars = false;
    Color skin = Color::Hex(0xE8B893), hair = Color::Hex(0x4A3020), cloth = Color::Hex(0x5A6E8C),
          trim = Color::Hex(0xC9A35A), leather = Color::Hex(0x4B3424), metal = Color::Hex(0xAEB6C2);
    float height = 1.75f, breadth = 1;
};

// Its clips: Idle, Battle_Idle, Walk, Run, Battle_Run, Attack_01 to Attack_03, Cast, Stun, Damage_Up, Damage_Down,
// Damage_Left, Damage_Right, Die. It faces forward and stands on the ground.
std::shared_ptr<ModelAsset> MakeFigure(const FigureStyle& style);
// Only what it holds in one hand, to be hung on that hand's node.
std::shared_ptr<ModelAsset> MakeWeapon(const FigureStyle& style);

}  // namespace platform
