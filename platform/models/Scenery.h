#pragma once
#include <optional>

#include "platform/assets/ModelAsset.h"

namespace platform {

enum class Prop : uint8_t {
    Oak,
    Pine,
    Bush,
    Rock,
    Grass,
    Pillar,
    BrokenPillar,
    Arch,
    House,
    Tower,
    Tent,
    Torch,
    Crystal,
    Crate,
    Fence,
    Grave,
    Wall,
    Campfire
};
inline constexpr int kPropCount = int(Prop::Campfire) + 1;
std::string_view NameOf(Prop prop);  // "BrokenPillar"
std::optional<Prop> PropNamed(std::string_view name);

// A thing to fill a landscape with; each seed makes another one of its kind.
std::shared_ptr<ModelAsset> MakeProp(Prop prop, uint32_t seed = 1);

// A tile of fine grain that keeps large grounds from looking empty. It repeats, and its mean is white.
Image MakeGroundGrain(int size = 256);

}  // namespace platform
