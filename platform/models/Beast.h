#pragma once
#include "platform/assets/ModelAsset.h"

namespace platform {

// What a four-legged animal or monster of our own making looks like.
struct BeastStyle {
    enum class Head : uint8_t { Wolf, Boar, Bear, Horse, Deer, Cat, Lizard };

    Head head = Head::Wolf;
    bool wings = false;
    Color fur = Color::Hex(0x7A7468), belly = Color::Hex(0xB8AC98), dark = Color::Hex(0x3A342E);
    float height = 0.9f;  // of the back
    float bulk = 1;
};

// Its clips: Idle, Battle_Idle, Walk, Run, Attack_01 to Attack_03, Stun, Damage_Up, Damage_Down, Damage_Left,
// Damage_Right, Die.
std::shared_ptr<ModelAsset> MakeBeast(const BeastStyle& style);

}  // namespace platform
