/*
 * Lets one template serve both pets and polymorphs. SideOf turns a kind into its lists within the
 * login state, its quest objectives and its error codes, and IsInUse builds on it to tell whether
 * a creature may be given away. Code that takes a Kind reaches the state through these accessors,
 * which return references, so a change made through them is a change of the state itself.
 */
#pragma once
#include "practice/game/Giving.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_character.h"
#include "protocol/message_item.h"
#include "rules/creatures/Helpers.h"
#include "rules/creatures/KindTables.h"

// Pets and polymorphs, as a character's state holds them. Their answers are twins: each is written once, for a kind.
namespace practice {

// Only declared, so a kind without a specialization below fails to compile instead of falling back
// on something.
template <class Kind>
struct SideOf;

template <>
struct SideOf<creatures::Pets> {
    static auto& All(projectvosk_messages::ResCharacterLogin& state) { return state.listPetInfo; }
    // Worn and Souls go through Preset, which must therefore be set before either is called; All
    // does without it.
    static auto& Worn(projectvosk_messages::ResCharacterLogin& state) { return state.Preset->Pets; }
    static auto& Souls(projectvosk_messages::ResCharacterLogin& state) { return state.Preset->PetSoulPresets; }
    static constexpr auto opensMainSoul = eQuestObjectiveType::QuestObjectiveType_PetMainSlotOpen;
    static constexpr auto opensSideSoul = eQuestObjectiveType::QuestObjectiveType_PetSubSlotOpen;
    static constexpr auto evolves = eQuestObjectiveType::QuestObjectiveType_PetStarEnchant;
    static constexpr auto trains = eQuestObjectiveType::QuestObjectiveType_PetEnchantPotential;
    static constexpr auto unknown = eServerErrorCode::PetGsnNotFound;
    static constexpr auto badMaterial = eServerErrorCode::PetMaterialDataNotFound;
};
// Has the same member names as the side of the pets. A name that a template uses has to be added
// to both.
template <>
struct SideOf<creatures::Polymorphs> {
    static auto& All(projectvosk_messages::ResCharacterLogin& state) { return state.listPolymorphInfo; }
    static auto& Worn(projectvosk_messages::ResCharacterLogin& state) { return state.Preset->Polymorphs; }
    static auto& Souls(projectvosk_messages::ResCharacterLogin& state) { return state.Preset->PolymorphSoulPresets; }
    static constexpr auto opensMainSoul = eQuestObjectiveType::QuestObjectiveType_PolymorphMainSlotOpen;
    static constexpr auto opensSideSoul = eQuestObjectiveType::QuestObjectiveType_PolymorphSubSlotOpen;
    static constexpr auto evolves = eQuestObjectiveType::QuestObjectiveType_PolymorphStarEnchant;
    static constexpr auto trains = eQuestObjectiveType::QuestObjectiveType_PolymorphEnchantPotential;
    static constexpr auto unknown = eServerErrorCode::PolymorphGsnNotFound;
    static constexpr auto badMaterial = eServerErrorCode::PolymorphMaterialDataNotFound;
};

// Locked, in a preset, a soul, or enhanced: nothing takes it from its owner.
template <class Kind>
bool IsInUse(Player& player, const typename Kind::Record& creature) {
    if (creature.IsLock || IsWorn(*player.character, creature.Gsn) || NetData::isEnchanted(creature)) return true;
    // Souls can be null when there are no soul presets, and the creature then counts as not being
    // a soul. The tests above come first, so a locked creature never gets this far.
    const auto& souls = SideOf<Kind>::Souls(player.State());
    return souls && std::ranges::any_of(souls->soul_preset_infos,
                                        [&](const auto& soul) { return soul->soul_gsn == creature.Gsn; });
}

}  // namespace practice
