// What the form and the companion of the current preset add to a character.
#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/Kinds.h"
#include "rules/creatures/CreaturePower.h"

using namespace practice;

namespace {

// The ItemKind of the weapon worn in the current preset, or 0 if none is worn or its item or row
// isn't found. The preset must exist, which ForWorn checks before it calls this.
uint32_t WeaponKindOf(const Character& character) {
    constexpr auto kWeapon = projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon;
    const auto& preset = *character.state.Preset;
    // The list holds what is worn in all presets, so both the preset's index and the slot have to
    // match before the item is looked up by its Gsn.
    for (const auto& worn : preset.Equips)
        if (worn->PresetIndex == preset.CurrentIndex && worn->SlotType == kWeapon)
            for (const auto& item : character.state.EquipmentInfos)
                if (item->Gsn == worn->Gsn)
                    if (const auto* row = GameCoreGroupLowData::GetItemInfoByTid(item->Tid))
                        return uint32_t(row->ItemKind);
    return 0;
}

// The star grade of the one that is in use, if any, and which of its skills hold.
template <class Kind>
void ForWorn(const Character& character, auto use) {
    // The cast is there for the accessors of SideOf. Nothing in this function writes to the state.
    auto& state = const_cast<Character&>(character).state;
    if (!state.Preset) return;
    for (const auto& worn : SideOf<Kind>::Worn(state)) {
        // Creatures set in other presets add nothing until their preset is the current one.
        if (worn->PresetIndex != state.Preset->CurrentIndex) continue;
        const auto& all = SideOf<Kind>::All(state);
        const auto creature = std::ranges::find_if(all, [&](const auto& one) { return one->Gsn == worn->Gsn; });
        // Null if the creature is no longer owned or has no row for its grade. Such a one is
        // passed over.
        const auto* row = creature != all.end() ? creatures::RowOf<Kind>(creature->Get()) : nullptr;
        if (!row) continue;
        // Stays 0 for pets. For polymorphs it depends on the weapon that is worn, so a change of
        // weapon can change what the form adds.
        int condition = 0;
        if constexpr (std::is_same_v<Kind, creatures::Polymorphs>)
            condition = GetPolymorphCondition(row, WeaponKindOf(character));
        use(**creature, *row, condition);
    }
}

template <class Kind>
void AddStats(const Character& character, AddedStats& stats) {
    // The same row is given twice and only the cur side of each line is read, which leaves the
    // values of the present grade.
    ForWorn<Kind>(character, [&](const auto&, const auto& row, int condition) {
        using enum PolymorphAndPetStatGroupType;
        for (const auto group : {Main, Sub})
            for (const CreatureStatLine& line : CreaturePower<Kind>::GetStatData(group, condition, &row, &row))
                if (const auto* option =
                        GameCoreGroupLowData::GetSkillAbilityOptionByTid(line.curSkillAbilityOptionTid))
                    stats[projectvosk_enum::eActorStat(uint32_t(option->StatType))] += option->FixValue.Get(0);
    });
}
template <class Kind>
void AddPower(const Character& character, int64_t& power) {
    ForWorn<Kind>(character, [&](const auto& creature, const auto&, int condition) {
        // Rounded down for each creature before it is added: 12.9 would count as 12.
        power += CreaturePower<Kind>::GetPassiveCombatPowerByTid(creature.Tid, creature.Grade, condition).Floor();
    });
}

StatSource companionStats{AddStats<creatures::Pets>}, formStats{AddStats<creatures::Polymorphs>};
PowerSource companionPower{AddPower<creatures::Pets>}, formPower{AddPower<creatures::Polymorphs>};

}  // namespace
