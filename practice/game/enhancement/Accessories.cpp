// Accessories: the slots that they are worn in, and new options for them.
#include <algorithm>

#include "gamedata/lookups/Accessory.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "practice/game/enhancement/Enhancing.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_item.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eCalcStatReason;
using projectvosk_enum::eEquipSlotType;
using razevazurov_urediv::AccessorySlotInfo;

namespace {

AccessorySlotInfo* Find(Player& player, eEquipSlotType slot, uint32_t grade) {
    for (const auto& record : player.State().listAccessorySlotInfo)
        if (record->SlotType == slot && record->EnchantGrade == grade) return record.Get();
    return nullptr;
}
uint32_t Completion(Player& player, eEquipSlotType slot, bool ofAll) {
    uint32_t sum = 0;
    for (const auto& record : player.State().listAccessorySlotInfo)
        if (ofAll || record->SlotType == slot) sum += record->CompletionGrade;
    return sum;
}

bool MayOpen(Player& player, eEquipSlotType slot, const Item_AccessoryEnchantTable& row) {
    enum { CharLv = 1, PrvSlotCompletion = 11, CurSlotTypeTotalCompletion = 12, AllSlotTypeTotalCompletion = 13 };
    const uint32_t level = LevelOf(*player.character), grade = row.EnchantGrade;
    if (level < GetAccessorySlotLvLimitBySlotType(slot)) return false;
    const AccessorySlotInfo* before = Find(player, slot, grade - 1);
    const auto* rowBefore = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slot, uint8_t(grade - 1));
    if (grade > 1 && !before && rowBefore && rowBefore->EnchantGradeOpenCoditonType) return false;
    const uint32_t needed = row.EnchantGradeOpenCoditonValue;
    switch (row.EnchantGradeOpenCoditonType) {
        case CharLv:
            return level >= needed;
        case PrvSlotCompletion:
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
    Require(row && row->EnchantGrade == grade, eServerErrorCode::EnchantAccessorySlot_MaxGrade);
    Require(!Find(player, slot, grade), eServerErrorCode::AccessorySlotAlreadyOpen);
    Require(MayOpen(player, slot, *row), eServerErrorCode::AccessorySlotNotOpen);
    AccessorySlotInfo& record = protocol::Add(player.State().listAccessorySlotInfo);
    record.SlotType = slot;
    record.EnchantGrade = grade;
    record.CompletionGrade = 0;
    answer.SlotInfo.Ensure() = record;
    player.Remember();
}};

On<ReqEnchantAccessorySlot> enchant{[](Player& player, auto& request, auto& answer) {
    AccessorySlotInfo* record = Find(player, request.SlotType, request.EnchantGrade);
    const auto* row = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(eEquipSlotType(request.SlotType),
                                                                        uint8_t(request.EnchantGrade));
    Require(record && row, eServerErrorCode::AccessorySlotNotOpen);
    Require(record->CompletionGrade < row->MAXCompletionGrade, eServerErrorCode::EnchantAccessorySlot_MaxGrade);
    Left(player, {{row->MaterialItem, row->MaterialItemValue}, {row->CostItem, row->CostItemValue}}, answer.Items);
    CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_AccessorySlotEnchant,
                   uint32_t(eEquipSlotType(request.SlotType)));
    if (Happens(row->CompletionPointRate)) record->CompletionGrade = record->CompletionGrade + 1;
    answer.SlotInfo.Ensure() = *record;
    player.Remember();
    TellStats(player, eCalcStatReason::CalcStatReason_Equip);
}};

AccessoryInfo& Mine(Player& player, uint64_t gsn) {
    AccessoryInfo& item = Owned(player.State().listAccessoryInfo, gsn);
    Require(!item.IsLock, eServerErrorCode::IsLocked);
    return item;
}

On<ReqSmeltAccessory> smelt{[](Player& player, auto& request, auto& answer) {
    AccessoryInfo& item = Mine(player, request.Gsn);
    const Item_AccessoryTable* row = GetAccessoryInfoByTid(item.Tid);
    Require(row, eServerErrorCode::AccessoryDataNotFound);
    Require(item.SmeltOptions.empty(), eServerErrorCode::Smelt_ResultExist);
    Price price{{row->SmeltMaterialItem, row->SmeltMaterialItemValue}, {row->SmeltCostItem, row->SmeltCostItemValue}};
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
    if (IsWorn(*player.character, item.Gsn)) TellStats(player, eCalcStatReason::CalcStatReason_Equip);
}};
On<ReqSmeltAccessoryCancel> drop{[](Player& player, auto& request, auto& answer) {
    AccessoryInfo& item = Mine(player, request.Gsn);
    item.SmeltOptions.clear();
    answer.Accessory.Ensure() = item;
    player.Remember();
}};

}  // namespace
