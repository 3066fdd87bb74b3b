// Creatures as souls: slots that open one by one, what stands in them, and what that adds to their owner.
#include "practice/game/creatures/Souls.h"

#include <algorithm>

#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "practice/game/creatures/Kinds.h"
#include "protocol/message_contents.h"
#include "rules/creatures/SoulWorth.h"
#include "rules/skills/Abilities.h"

using namespace projectvosk_messages;
using namespace practice;
using creatures::TablesOf;
using projectvosk_enum::eSoulSlotType;
using razevazurov_urediv::SoulPresetInfos;
using razevazurov_urediv::SoulSlotInfo;

namespace {

// Turns the slot type, known only at run time, into a type: the lambda is called with a tag
// object, and its Kind picks the right tables and lists. Whatever is not a pet slot counts as a
// polymorph slot. Both branches are compiled, so the lambda must fit both kinds and return the
// same type for them.
template <class Use>
auto OfKind(eSoulSlotType type, Use use) {
    return type == eSoulSlotType::SoulSlotType_Pet ? use(creatures::Pets()) : use(creatures::Polymorphs());
}

// A record exists only once its slot has been opened, so null means "not open yet". The pointer
// leads into the player's own state, and writing through it changes what is kept.
SoulSlotInfo* Find(Player& player, eSoulSlotType type, uint32_t slot) {
    for (const auto& record : player.State().listSoulSlotInfo)
        if (record->soul_slot_type == type && record->slot_id == slot) return record.Get();
    return nullptr;
}

// ---- opening a slot

// A line of quests stands at the last one that was begun.
bool HasDoneQuest(const Character& character, uint32_t tid) {
    const Quest_InfoTable* wanted = GameCoreGroupLowData::GetQuestInfo(tid);
    // Finds the line of the same group and compares places. If the wanted quest has order 3, a
    // line at order 5 proves it done and one at order 2 does not; at order 3 itself the date of
    // completion decides. No line of that group means not done.
    for (const auto& line : character.state.listQuestNormalInfo) {
        const Quest_InfoTable* at = GameCoreGroupLowData::GetQuestInfo(line->quest_tid);
        if (wanted && at && at->Group == wanted->Group)
            return at->Order > wanted->Order || (at == wanted && line->quest_complete_dt != kNoDate);
    }
    return false;
}

// Gives what the player has, to be held against a goal by the caller. The value matters only for
// quests, as their tid, and for star grades, as the lowest grade that counts. Unknown conditions
// give -1, below any goal, so they keep the slot shut.
int64_t Reached(Player& player, PPOConditionType type, uint32_t value) {
    using enum PPOConditionType;
    const auto& state = player.State();
    const auto booked = [&](auto book) {
        // With a value of 3, book entries of grades 2, 3 and 5 count as two.
        return std::ranges::count_if(state.listSummonBookInfo, [&](const auto& entry) {
            return entry->summon_type == book && entry->star_grade >= value;
        });
    };
    switch (type) {
        case ReachCharacterLevel:
            return player.character->Info().MaxAchieveLevel;
        case ReachCharacterBattlePower:
            return CombatPowerOf(*player.character);
        case TargetQuestClear:
            return HasDoneQuest(*player.character, value);
        case ReachStarGrade:
            return booked(projectvosk_enum::eSummonBookType::SummonBookDbType_Polymorph);
        case ReachPetStarGrade:
            return booked(projectvosk_enum::eSummonBookType::SummonBookDbType_Pet);
        default:
            return -1;
    }
}

On<ReqSoulSlotOpen> open{[](Player& player, auto& request, auto& answer) {
    const eSoulSlotType type = request.soul_slot_info->soul_slot_type;
    const uint32_t slot = request.soul_slot_info->slot_id;
    // A slot that is open already is refused before anything is paid, so a repeated request costs
    // nothing more.
    Require(!Find(player, type, slot), eServerErrorCode::SoulSlotOpen_ConditionFail);
    OfKind(type, [&]<class Kind>(Kind) {
        const auto* row = gamedata::Find<typename TablesOf<Kind>::Soul>(slot);
        Require(row && row->SoulSlotOpen, eServerErrorCode::SoulSlotOpen_ConditionFail);
        for (size_t at = 0; at < row->SlotOpenConditionType.size(); ++at) {
            const auto condition = PPOConditionType(uint8_t(row->SlotOpenConditionType[at]));
            const uint32_t value = row->SlotOpenConditionValue.Get(at);
            const bool isCounted =
                condition == PPOConditionType::ReachStarGrade || condition == PPOConditionType::ReachPetStarGrade;
            // A quest gives 0 or 1, and its value is a tid, so the goal is 1. For star grades the
            // value is the grade and the goal a number of entries: value 3 with goal 2 asks for
            // two entries of grade 3 or better. Otherwise the value itself is the goal.
            const int64_t goal = condition == PPOConditionType::TargetQuestClear ? 1
                                 : isCounted ? int64_t(row->SlotOpenConditionGoalValue)
                                             : int64_t(value);
            Require(Reached(player, condition, value) >= goal, eServerErrorCode::SoulSlotOpen_ConditionFail);
        }
        // Paid only after the loop has found all conditions met.
        const auto left = TakeStack(player, row->SlotOpenCostItem, row->SlotOpenCostValue);
        auto& used = answer.used_stackitem_info.Ensure();
        used.Tid = left->Tid;
        used.Cnt = left->Cnt;
        constexpr uint8_t kMain = 1;
        using Side = SideOf<Kind>;
        CountForQuests(player, row->SlotType == kMain ? Side::opensMainSoul : Side::opensSideSoul, slot);
    });
    SoulSlotInfo& record = protocol::Add(player.State().listSoulSlotInfo);
    record.soul_slot_type = type;
    record.slot_id = slot;
    // Zero stands for an empty slot here and in the functions below.
    record.equiped_gsn = 0;
    answer.soul_slot_info.Ensure() = record;
    player.Remember();
}};

// ---- filling and emptying it

void KeepInPreset(SoulPresetInfos& presets, uint32_t slot, uint64_t gsn) {
    const uint32_t active = presets.active_preset_index;
    // Two kinds of entries go from the active preset: what stood in this slot, and this soul
    // wherever it stood. With 70 in slot 1 and 80 in slot 2, putting 80 into slot 1 drops both and
    // adds one. Other presets keep theirs.
    std::erase_if(presets.soul_preset_infos, [=](const auto& soul) {
        return soul->soul_prest_index == active && (soul->soul_slot_tid == slot || soul->soul_gsn == gsn);
    });
    // To empty a slot, dropping its entry is enough.
    if (!gsn) return;
    auto& soul = protocol::Add(presets.soul_preset_infos);
    soul.soul_prest_index = active;
    soul.soul_slot_tid = slot;
    soul.soul_gsn = gsn;
}

// No species is in two slots; a soul that is in another one leaves it.
template <class Kind>
void Equip(Player& player, uint64_t gsn, const SoulSlotInfo& slot, ResSoulEquip& answer) {
    const auto& all = SideOf<Kind>::All(player.State());
    const uint32_t tid = Owned(all, gsn, SideOf<Kind>::unknown).Tid;
    for (const auto& other : player.State().listSoulSlotInfo) {
        if (other->soul_slot_type != slot.soul_slot_type || other->slot_id == slot.slot_id || !other->equiped_gsn)
            continue;
        if (Owned(all, other->equiped_gsn, SideOf<Kind>::unknown).Tid != tid) continue;
        // The same species elsewhere is fine only if it is the very same creature, which then
        // moves. With 70 in slot 2, a second creature of its species, 71, is refused for slot 1.
        // This runs before the preset and the new slot are written.
        Require(other->equiped_gsn == gsn, eServerErrorCode::DuplicateTidEquipSoul);
        other->equiped_gsn = 0;
        answer.unequip_soul_slot_info = other;
    }
}

On<ReqSoulEquip> equip{[](Player& player, auto& request, auto& answer) {
    const eSoulSlotType type = request.soul_slot_type;
    SoulSlotInfo* slot = Find(player, type, request.slot_id);
    Require(slot, eServerErrorCode::SoulSlotOpen_ConditionFail);
    OfKind(type, [&]<class Kind>(Kind) {
        if (request.target_gsn) Equip<Kind>(player, request.target_gsn, *slot, answer);
        // The preset has to change along with the slot: BringSouls fills slots from the preset
        // alone and would undo a change made only in the slot.
        KeepInPreset(SideOf<Kind>::Souls(player.State()).Ensure(), slot->slot_id, request.target_gsn);
    });
    slot->equiped_gsn = request.target_gsn;
    answer.soul_slot_info.Ensure() = *slot;
    player.Remember();
    // Comes after the slot is written, as the sources below read equiped_gsn.
    TellStats(player);
}};

// ---- what souls add

template <class Use>
void ForEachSoul(const Character& character, Use use) {
    auto& state = const_cast<Character&>(character).state;
    for (const auto& slot : state.listSoulSlotInfo)
        if (slot->equiped_gsn)
            OfKind(slot->soul_slot_type, [&]<class Kind>(Kind) {
                for (const auto& creature : SideOf<Kind>::All(state))
                    if (creature->Gsn == slot->equiped_gsn)
                        use(SoulRules<Kind>::WorthOf(creature.Get(), slot->slot_id));
            });
}

// Adds a soul's own stats and then those behind its skills, from skill to abilities to option
// rows. Only the first fixed value of an option counts, and abilities without a row are passed
// over.
StatSource souls{[](const Character& character, AddedStats& stats) {
    ForEachSoul(character, [&](const SoulWorth& worth) {
        for (const EquipStatPair& stat : worth.stats)
            stats[projectvosk_enum::eActorStat(stat.statType)] += stat.statValue;
        for (const uint32_t skill : worth.skills)
            for (const uint32_t tid : SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(skill))
                if (const auto* option = GameCoreGroupLowData::GetSkillAbilityOptionByTid(tid))
                    stats[projectvosk_enum::eActorStat(uint32_t(option->StatType))] += option->FixValue.Get(0);
    });
}};
PowerSource soulPower{[](const Character& character, int64_t& power) {
    // Rounded down soul by soul: two souls worth 10.6 each add 20, not 21.
    ForEachSoul(character, [&](const SoulWorth& worth) { power += worth.power.Floor(); });
}};

}  // namespace

// Walks the slots that are open, so preset entries for closed ones have no effect, and slots of
// the other kind stay as they are.
void practice::BringSouls(Player& player, eSoulSlotType type) {
    const auto& presets = OfKind(type, [&]<class Kind>(Kind) { return SideOf<Kind>::Souls(player.State()); });
    for (const auto& slot : player.State().listSoulSlotInfo) {
        if (slot->soul_slot_type != type) continue;
        // Emptied first, or a slot the active preset does not name would keep the soul of the
        // preset before.
        slot->equiped_gsn = 0;
        for (const auto& soul : presets->soul_preset_infos)
            if (soul->soul_prest_index == presets->active_preset_index && soul->soul_slot_tid == slot->slot_id)
                slot->equiped_gsn = soul->soul_gsn;
    }
}
