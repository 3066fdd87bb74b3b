/*
 * Decides whether a creature's potentials can be raised, whether its limit can be broken and
 * whether a soul slot may open. StepOf finds the row for the creature's present limit break level,
 * and caps, item costs and the conditions for the next break are all read from that row.
 * Conditions are answered as a current value, which the caller compares with the wanted one. Items
 * are counted here but not spent.
 */
#include "rules/creatures/CreaturePotential.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/collections/SummonBook.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "rules/creatures/KindTables.h"

using creatures::TablesOf;
using enum PPOConditionType;

namespace {

template <class Kind>
uint32_t CapOf(const typename Kind::AddPotential& step, uint32_t type) {
    // A type beyond the known caps gets 0, which any value reaches. Callers that count full
    // potentials have to rule such types out first.
    return type < std::size(TablesOf<Kind>::caps) ? step.*TablesOf<Kind>::caps[type] : 0;
}

// Only items count here; creatures of the same set are chosen by the player.
template <class Kind>
bool HasItemsFor(uint32_t materialGroup, uint64_t times) {
    using Material = typename Kind::Material;
    // Rows for anything but items count as met, and so does a group without rows. With an
    // ItemValue of 5, three tries need 15 of the item.
    return std::ranges::all_of(gamedata::Group<&Material::Group>(materialGroup), [times](const Material* row) {
        return row->MaterialType > uint8_t(PPStarEvolutioinMaterialType::MaterialItem) ||
               NetData::GetStackableItemCount(row->Item) >= times * row->ItemValue;
    });
}

}  // namespace

// Step 1 is the first.
template <class Kind>
const typename Kind::AddPotential* CreaturePotential<Kind>::StepOf(const Record* creature) {
    using Step = typename Kind::AddPotential;
    // Steps count from 1 and limit breaks from 0, so an unbroken creature uses step 1 and one
    // broken twice uses step 3. The result is null for no creature, an unknown tid or a level with
    // no row.
    const auto* info = creature ? gamedata::Find<typename Kind::Info>(creature->Tid) : nullptr;
    return info ? gamedata::First<&Step::Group, &Step::PotentialStep>(info->AddPotentialGroup,
                                                                      creature->LimitBreakLevel + 1)
                : nullptr;
}

template <class Kind>
uint64_t CreaturePotential<Kind>::GetConditionCurValue(uint64_t gsn, PPOConditionType type) {
    constexpr bool isPolymorph = std::is_same_v<Kind, creatures::Polymorphs>;
    const Record* creature = TablesOf<Kind>::Owned(gsn);
    if (!creature) return 0;
    switch (type) {
        case ReachCharacterLevel:
            return NetData::GetCharInfoMaxAchieveLevel();
        case ReachCharacterBattlePower:
            // Pets answer 0 here, so a wanted power above 0 is never met for them. The two star
            // grade conditions below likewise answer only for their own kind, while CurStarGrade
            // serves both.
            return isPolymorph ? uint64_t(NetData::GetTotalComBatPower()) : 0;
        case ReachStarGrade:
            return isPolymorph ? creature->Grade : 0;
        case ReachPetStarGrade:
            return isPolymorph ? 0 : creature->Grade;
        case CurStarGrade:
            return creature->Grade;
        case MaxStatsCnt: {
            const auto* step = StepOf(creature);
            if (!step) return 0;
            return uint64_t(std::ranges::count_if(creature->PotentialValues, [step](const auto& potential) {
                const auto type = uint32_t(potential->Type);
                // The range test is needed because CapOf gives 0 for an unknown type, and the
                // potential would then count as full.
                return type < std::size(TablesOf<Kind>::caps) && potential->value >= CapOf<Kind>(*step, type);
            }));
        }
        default:
            return 0;
    }
}

template <class Kind>
bool CreaturePotential<Kind>::CanPotentialEnchant(uint64_t gsn, uint32_t tries, bool costAndMatItemCheck) {
    const Record* creature = TablesOf<Kind>::Owned(gsn);
    const auto* step = StepOf(creature);
    // StepOf gives null for a null creature, so past this line creature can be used too.
    if (!step) return false;
    // Without the test for empty, all_of would be true for a creature with no potentials and call
    // it full.
    const bool isFull = !creature->PotentialValues.empty() &&
                        std::ranges::all_of(creature->PotentialValues, [step](const auto& potential) {
                            return potential->value >= CapOf<Kind>(*step, uint32_t(potential->Type));
                        });
    return !isFull && (!costAndMatItemCheck || HasItemsFor<Kind>(step->UpgradeMaterial, tries));
}

template <class Kind>
bool CreaturePotential<Kind>::CanLimitBreakCondition(uint64_t gsn) {
    const auto* step = StepOf(TablesOf<Kind>::Owned(gsn));
    // On the last step there is nothing left to break into: with a highest step of 5, a creature
    // broken four times stands on step 5 and is refused.
    if (!step || step->PotentialStep >= TablesOf<Kind>::Lookup::MaxPotentialStep(step->Group)) return false;
    for (size_t i = 0; i < step->UpgradeStepConditionType.size(); ++i) {
        // A condition without a value wants 0, which any current value meets.
        const uint64_t wanted = i < step->UpgradeStepConditionValue.size() ? step->UpgradeStepConditionValue[i] : 0;
        if (GetConditionCurValue(gsn, PPOConditionType(step->UpgradeStepConditionType[i])) < wanted) return false;
    }
    return true;
}
template <class Kind>
bool CreaturePotential<Kind>::CanLimitBreak(uint64_t gsn) {
    // The order matters: the condition check fails when there is no step, so StepOf can't be null
    // on the right side. A break is paid once, hence the 1.
    return CanLimitBreakCondition(gsn) && HasItemsFor<Kind>(StepOf(TablesOf<Kind>::Owned(gsn))->UpgradeStepMaterial, 1);
}
template <class Kind>
bool CreaturePotential<Kind>::CheckSameSoulTidUse(const Record& creature) {
    return creature.IsLock || TablesOf<Kind>::IsSoul(creature.Tid);
}

template struct CreaturePotential<creatures::Polymorphs>;
template struct CreaturePotential<creatures::Pets>;

// The meaning of the answer depends on the type. Level and power return the player's own value and
// leave conditionValue unused, a quest returns 1 or 0, and the star grades return a count from the
// summon book, with conditionValue as the grade.
int64_t SoulSlots::CheckSoulSlotOpenCondition(PPOConditionType type, uint32_t conditionValue) {
    using NetData::eSummonBookType;
    switch (type) {
        case ReachCharacterLevel:
            return NetData::GetCharInfoMaxAchieveLevel();
        case ReachCharacterBattlePower:
            return NetData::GetTotalComBatPower();
        case TargetQuestClear:
            return ports::IsQuestComplete(conditionValue);
        case ReachStarGrade:
            return NetData::GetSummonBookFromGradeOverCnt(eSummonBookType::SummonBookDbType_Polymorph, conditionValue);
        case ReachPetStarGrade:
            return NetData::GetSummonBookFromGradeOverCnt(eSummonBookType::SummonBookDbType_Pet, conditionValue);
        default:
            // Below any goal of 0 or more, so an unknown condition keeps the slot shut.
            return -1;
    }
}

template <class Soul>
static bool AreMet(const Soul* row) {
    // Types and values are read in pairs, so lists of different lengths refuse the slot. Two empty
    // lists set no condition and pass.
    if (!row || row->SlotOpenConditionType.size() != row->SlotOpenConditionValue.size()) return false;
    for (size_t i = 0; i < row->SlotOpenConditionType.size(); ++i) {
        const auto type = PPOConditionType(uint8_t(row->SlotOpenConditionType[i]));
        const uint32_t value = row->SlotOpenConditionValue[i];
        // Level 50 is compared with 50 itself. For a star grade the value only selects what is
        // counted: with value 4 and goal 10, the count for grade 4 has to reach 10.
        const int64_t wanted = type == TargetQuestClear                              ? 1
                               : type == ReachStarGrade || type == ReachPetStarGrade ? row->SlotOpenConditionGoalValue
                                                                                     : value;
        if (SoulSlots::CheckSoulSlotOpenCondition(type, value) < wanted) return false;
    }
    return true;
}
bool SoulSlots::CheckSoulSlotOpenConditions(eSoulSlotType slotType, uint32_t slotTid) {
    if (NetData::GetSoulSlotInfo(slotType, slotTid)) return false;
    // Any slot type other than polymorph is looked up among the pets.
    return slotType == eSoulSlotType::SoulSlotType_Polymorph ? AreMet(gamedata::Find<Polymorph_SoulTable>(slotTid))
                                                             : AreMet(gamedata::Find<Pet_SoulTable>(slotTid));
}
