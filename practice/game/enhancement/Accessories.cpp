// Accessories: the slots that they are worn in, and new options for them.
#include <algorithm>
#include <map>

#include "gamedata/lookups/Accessory.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_AccessoryTotalScoreTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "practice/game/enhancement/Enhancing.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_item.h"
#include "rules/items/CombatPower.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eCalcStatReason;
using projectvosk_enum::eEquipSlotType;
using razevazurov_urediv::AccessorySlotInfo;

namespace {

// Every opened grade of a slot has a record of its own, so null means that this grade has not been
// opened.
AccessorySlotInfo* Find(Player& player, eEquipSlotType slot, uint32_t grade) {
    for (const auto& record : player.State().listAccessorySlotInfo)
        if (record->SlotType == slot && record->EnchantGrade == grade) return record.Get();
    return nullptr;
}
// Adds up the completions over the opened grades, of one slot type or, with ofAll, of every
// record.
uint32_t Completion(Player& player, eEquipSlotType slot, bool ofAll) {
    uint32_t sum = 0;
    for (const auto& record : player.State().listAccessorySlotInfo)
        if (ofAll || record->SlotType == slot) sum += record->CompletionGrade;
    return sum;
}

// A grade needs the slot's character level, then the grade before it, then its own condition. The
// last two conditions in the enum differ in whether the completions of one slot type or of all of
// them are added up.
bool MayOpen(Player& player, eEquipSlotType slot, const Item_AccessoryEnchantTable& row) {
    enum { CharLv = 1, PrvSlotCompletion = 11, CurSlotTypeTotalCompletion = 12, AllSlotTypeTotalCompletion = 13 };
    const uint32_t level = LevelOf(*player.character), grade = row.EnchantGrade;
    if (level < GetAccessorySlotLvLimitBySlotType(slot)) return false;
    const AccessorySlotInfo* before = Find(player, slot, grade - 1);
    const auto* rowBefore = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slot, uint8_t(grade - 1));
    // A grade without a condition may have no record though it counts as open, so a missing record
    // stops the player only where the grade before has a condition.
    if (grade > 1 && !before && rowBefore && rowBefore->EnchantGradeOpenCoditonType) return false;
    const uint32_t needed = row.EnchantGradeOpenCoditonValue;
    switch (row.EnchantGradeOpenCoditonType) {
        case CharLv:
            return level >= needed;
        case PrvSlotCompletion:
            // Without a record for the grade before, its completion counts as 0.
            return (before ? uint32_t(before->CompletionGrade) : 0) >= needed;
        case CurSlotTypeTotalCompletion:
            return Completion(player, slot, false) >= needed;
        case AllSlotTypeTotalCompletion:
            return Completion(player, slot, true) >= needed;
        default:
            return true;
    }
}

On<ReqOpenAccessorySlot> open{[](Player& player, auto& request, auto& answer) {
    const eEquipSlotType slot = request.SlotType;
    const uint32_t grade = request.EnchantGrade;
    const auto* row = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slot, uint8_t(grade));
    // The lookup sees just the lowest eight bits of the grade: 257 would find the row of grade 1.
    // Comparing the row's grade with the requested one refuses such numbers.
    Require(row && row->EnchantGrade == grade, eServerErrorCode::EnchantAccessorySlot_MaxGrade);
    Require(!Find(player, slot, grade), eServerErrorCode::AccessorySlotAlreadyOpen);
    Require(MayOpen(player, slot, *row), eServerErrorCode::AccessorySlotNotOpen);
    AccessorySlotInfo& record = protocol::Add(player.State().listAccessorySlotInfo);
    record.SlotType = slot;
    record.EnchantGrade = grade;
    record.CompletionGrade = 0;
    answer.SlotInfo.Ensure() = record;
    player.Remember();
    // A new grade can lift the total that scoreStats reads, so the stats may change even with a
    // completion of 0.
    TellStats(player, eCalcStatReason::CalcStatReason_Equip);
}};

On<ReqEnchantAccessorySlot> enchant{[](Player& player, auto& request, auto& answer) {
    AccessorySlotInfo* record = Find(player, request.SlotType, request.EnchantGrade);
    const auto* row = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(eEquipSlotType(request.SlotType),
                                                                        uint8_t(request.EnchantGrade));
    Require(record && row, eServerErrorCode::AccessorySlotNotOpen);
    Require(record->CompletionGrade < row->MAXCompletionGrade, eServerErrorCode::EnchantAccessorySlot_MaxGrade);
    // The price is taken before the draw, so a miss costs as much as a success.
    Left(player, {{row->MaterialItem, row->MaterialItemValue}, {row->CostItem, row->CostItemValue}}, answer.Items);
    // Counts the attempt and not the success, as it stands before the draw.
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_AccessorySlotEnchant,
                   uint32_t(eEquipSlotType(request.SlotType)));
    if (Happens(row->CompletionPointRate)) record->CompletionGrade = record->CompletionGrade + 1;
    answer.SlotInfo.Ensure() = *record;
    player.Remember();
    TellStats(player, eCalcStatReason::CalcStatReason_Equip);
}};

// The way to an accessory for the three smelting requests below, so that a locked one can be
// neither drawn for, nor changed, nor have its drawn options dropped.
AccessoryInfo& Mine(Player& player, uint64_t gsn) {
    AccessoryInfo& item = Owned(player.State().listAccessoryInfo, gsn);
    Require(!item.IsLock, eServerErrorCode::IsLocked);
    return item;
}

On<ReqSmeltAccessory> smelt{[](Player& player, auto& request, auto& answer) {
    AccessoryInfo& item = Mine(player, request.Gsn);
    const Item_AccessoryTable* row = GetAccessoryInfoByTid(item.Tid);
    Require(row, eServerErrorCode::AccessoryDataNotFound);
    // Drawn options wait in SmeltOptions until the player keeps or drops them. Another draw is
    // refused until then, as it would replace a result that is already paid for.
    Require(item.SmeltOptions.empty(), eServerErrorCode::Smelt_ResultExist);
    Price price{{row->SmeltMaterialItem, row->SmeltMaterialItemValue}, {row->SmeltCostItem, row->SmeltCostItemValue}};
    // Each locked option adds the lock material once more: a value of 1 with two locks costs 2.
    // The value is widened first, so the product can't overflow 32 bits.
    if (!request.LockOptionIndexes.empty())
        price.push_back(
            {row->SmeltLockMaterialItem, uint64_t(row->SmeltLockMaterialItemValue) * request.LockOptionIndexes.size()});
    Left(player, price, answer.Items);
    DrawAnew(item, request.LockOptionIndexes, row->AccessorySubOption);
    answer.Accessory.Ensure() = item;
    player.Remember();
}};
On<ReqSmeltAccessoryConfirm> keep{[](Player& player, auto& request, auto& answer) {
    AccessoryInfo& item = Mine(player, request.Gsn);
    TakeDrawn(item);
    answer.Accessory.Ensure() = item;
    player.Remember();
    // Options count for the stats while the accessory is worn, so nothing is told for one in the
    // bag.
    if (IsWorn(*player.character, item.Gsn)) TellStats(player, eCalcStatReason::CalcStatReason_Equip);
}};
// The worn options stay as they were, so no stats are told, and the price of the draw is not given
// back.
On<ReqSmeltAccessoryCancel> drop{[](Player& player, auto& request, auto& answer) {
    AccessoryInfo& item = Mine(player, request.Gsn);
    item.SmeltOptions.clear();
    answer.Accessory.Ensure() = item;
    player.Remember();
}};

// ForEachScoreStat goes through the numbers between these two, both included; a slot type outside
// them adds no grades to the score.
constexpr uint32_t kFirstSlot = uint32_t(eEquipSlotType::EquipSlotType_Necklace),
                   kLastSlot = uint32_t(eEquipSlotType::EquipSlotType_Epaulet);

// Grades without a condition are open to everybody.
uint32_t WithFreeGrades(uint32_t slot, uint32_t grade) {
    for (;; ++grade) {
        const auto* next = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slot, uint8_t(grade + 1));
        if (!next || next->EnchantGradeOpenCoditonType) return grade;
    }
}

// The steps that the grades and the completions of all slots have reached, with their stats.
void ForEachScoreStat(const Character& character, auto tell) {
    enum : uint8_t { kGrades = 1, kCompletions = 2 };
    uint32_t completions = 0, grades = 0;
    std::map<uint32_t, uint32_t> reached;  // by slot
    for (const auto& record : character.state.listAccessorySlotInfo) {
        uint32_t& grade = reached[uint32_t(eEquipSlotType(record->SlotType))];
        // Of the grades just the highest in a slot counts, while the completions of all its
        // records are added up.
        grade = std::max<uint32_t>(grade, record->EnchantGrade);
        completions += record->CompletionGrade;
    }
    // A slot without a record starts from 0 here and can still have free grades. One whose level
    // limit the character hasn't reached adds none.
    for (uint32_t slot = kFirstSlot; slot <= kLastSlot; ++slot)
        if (LevelOf(character) >= GetAccessorySlotLvLimitBySlotType(slot))
            grades += WithFreeGrades(slot, reached[slot]);
    for (const auto [type, score] : {std::pair{kGrades, grades}, std::pair{kCompletions, completions}})
        if (const auto steps = GetAccessoryTotalScoreInfosByStepValue(type, score); !steps.empty())
            for (size_t at = 0; at < steps[0]->StatType.size(); ++at)
                if (steps[0]->StatType[at]) tell(steps[0]->StatType[at], steps[0]->StattValue.Get(at));
}
StatSource scoreStats{[](const Character& character, AddedStats& stats) {
    ForEachScoreStat(character,
                     [&](uint32_t stat, auto value) { stats[projectvosk_enum::eActorStat(stat)] += int32_t(value); });
}};
PowerSource scorePower{[](const Character& character, int64_t& power) {
    // The sum is rounded down once, at its end: two parts of 0.6 add 1, where rounding each part
    // would add 0.
    platform::Exact sum;
    ForEachScoreStat(character,
                     [&](uint32_t stat, auto value) { sum += CombatPowerHelper::GetCombatPower(stat, value); });
    power += sum.Floor();
}};

}  // namespace
