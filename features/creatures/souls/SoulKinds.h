#pragma once
#include "features/creatures/KindViews.h"

class UIPetSoulEquipPopupNew;
class UIPolymorphSoulEquipPopupNew;

// What the views of souls need of a kind: their window, and their words.
namespace creatures {

template <class Kind>
struct SoulViewOf;

template <>
struct SoulViewOf<Pets> {
    using EquipPopup = UIPetSoulEquipPopupNew;
    static constexpr auto preset = projectvosk_enum::ePresetType::PresetType_PetSoul;
    static constexpr const char *noSkills = "Pet_0007", *noSoul = "Pet_0004", *noOther = "Pet_0006",
                                *isSoul = "Pet_0009";
    static constexpr uint32_t firstExplanation = 672;  // of the potentials' texts
};
template <>
struct SoulViewOf<Polymorphs> {
    using EquipPopup = UIPolymorphSoulEquipPopupNew;
    static constexpr auto preset = projectvosk_enum::ePresetType::PresetType_PolymorphSoul;
    static constexpr const char *noSkills = "Polymorph_0011", *noSoul = "Polymorph_0004", *noOther = "Polymorph_0006",
                                *isSoul = "Polymorph_0016";
    static constexpr uint32_t firstExplanation = 667;
};

}  // namespace creatures
