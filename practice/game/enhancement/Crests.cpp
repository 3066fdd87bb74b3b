// Crests: grades, awakening, new options, and the slots that they are worn in.
#include <algorithm>

#include "gamedata/lookups/Accessory.h"
#include "gamedata/rows/Item_CrestEnchantTable.h"
#include "gamedata/rows/Item_CrestSlotConditionTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Stats.h"
#include "practice/game/enhancement/Enhancing.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_item.h"
#include "rules/items/GearRules.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eCalcStatReason;
using projectvosk_enum::eEnchantResultType;
using projectvosk_enum::eEquipSlotType;

namespace {

// Enchanting and awakening take a crest through this and so also work on a locked one; the
// smelting requests go through Unlocked.
CrestInfo& Mine(Player& player, uint64_t gsn) { return Owned(player.State().listCrestInfo, gsn); }
CrestInfo& Unlocked(Player& player, uint64_t gsn) {
    CrestInfo& crest = Mine(player, gsn);
    Require(!crest.IsLock, eServerErrorCode::IsLocked);
    return crest;
}
const Item_CrestTable& RowOf(const CrestInfo& crest) {
    const Item_CrestTable* row = GetCrestInfoByTid(crest.Tid);
    Require(row, eServerErrorCode::CrestDataNotFound);
    return *row;
}

// For changes that can touch the stats. Those are told just for a worn crest, as one in the bag
// adds nothing to them.
void Changed(Player& player, uint64_t gsn) {
    player.Remember();
    if (IsWorn(*player.character, gsn)) TellStats(player, eCalcStatReason::CalcStatReason_Equip);
}

// ---- grades

// The table has its failures as for equipment, the answer its own.
eEnchantResultType DrawFailure(const Item_CrestEnchantTable& step) {
    if (step.EnchantFailedResultType.empty()) return eEnchantResultType::eEnchantResultType_NoChange;
    constexpr eEnchantResultType kResults[] = {eEnchantResultType::eEnchantResultType_NoChange,
                                               eEnchantResultType::eEnchantResultType_Destruction,
                                               eEnchantResultType::eEnchantResultType_Sub};
    const std::vector<uint32_t> rates(step.EnchantFailedResultRate.begin(), step.EnchantFailedResultRate.end());
    return kResults[step.EnchantFailedResultType.Get(DrawIndex(rates)) % std::size(kResults)];
}

On<ReqEnchantCrest> enchant{[](Player& player, auto& request, auto& answer) {
    const uint64_t gsn = request.Gsn;
    CrestInfo& crest = Mine(player, gsn);
    // The highest grade depends on the awakening too, so a crest that is full before it may go on
    // after it.
    Require(crest.EnchantGrade < GetCrestMaxEnchantGrade(crest.Tid, crest.AwakeGrade),
            eServerErrorCode::EnchantEquip_MaxGrade);
    const auto* step = GetCrestEnchantInfoByCrestTidNEnchantGrade(crest.Tid, crest.EnchantGrade);
    Require(step, eServerErrorCode::EnchantDataNotFound);
    // Taken before the draw and priced by the present grade, so a failure costs the same as a
    // success.
    Left(player, ItemHelper::GetCrestEnchantPrice(crest.Tid, crest.EnchantGrade), answer.Items);
    answer.Gsn = gsn;
    answer.EnchantResultType =
        Happens(step->SuccessRate) ? eEnchantResultType::eEnchantResultType_Add : DrawFailure(*step);
    if (answer.EnchantResultType == eEnchantResultType::eEnchantResultType_Destruction) {
        // Has to be asked while the crest still exists. After Destroy the reference crest must not
        // be used, which is why this branch works with gsn and returns before the code below that
        // reads the crest.
        const bool wasWorn = IsWorn(*player.character, gsn);
        Destroy(player, player.State().listCrestInfo, gsn);
        // Places without an item or with a count of zero are passed over.
        for (size_t at = 0; at < step->DestructionGetItem.size(); ++at)
            if (const uint32_t count = step->DestructionGetItemCount.Get(at); step->DestructionGetItem[at] && count)
                answer.DestroyRewardItems.push_back(GiveStack(player, step->DestructionGetItem[at], count));
        if (wasWorn) TellStats(player, eCalcStatReason::CalcStatReason_Equip);
        return player.Remember();
    }
    if (answer.EnchantResultType == eEnchantResultType::eEnchantResultType_Add) {
        crest.EnchantGrade = crest.EnchantGrade + 1;
        // Quests count the successes here, and not the attempts as for accessory slots.
        CountForQuests(player, eQuestObjectiveType::QuestObjectiveType_EnchantCrest, crest.Tid);
    } else if (answer.EnchantResultType == eEnchantResultType::eEnchantResultType_Sub && crest.EnchantGrade) {
        crest.EnchantGrade = crest.EnchantGrade - 1;
    }
    answer.Crest.Ensure() = crest;
    Changed(player, gsn);
}};

On<ReqAwakeCrest> awaken{[](Player& player, auto& request, auto& answer) {
    CrestInfo& crest = Mine(player, request.Gsn);
    const Item_CrestTable& row = RowOf(crest);
    // A crest awakens once, from its full ordinary grade, and only if its row has an AwakenType.
    Require(row.AwakenType && !crest.AwakeGrade && crest.EnchantGrade >= row.MaxEnchantGrade,
            eServerErrorCode::EnchantDataNotFound);
    Left(player, ItemHelper::GetCrestAwakenPrice(crest.Tid), answer.Items);
    crest.AwakeGrade = 1;
    answer.Crest.Ensure() = crest;
    Changed(player, request.Gsn);
}};

// ---- options

On<ReqSmeltCrest> smelt{[](Player& player, auto& request, auto& answer) {
    CrestInfo& crest = Unlocked(player, request.Gsn);
    const Item_CrestTable& row = RowOf(crest);
    // A draw that still waits has to be kept or dropped before the next one, or it would be lost
    // though it is paid for.
    Require(crest.SmeltOptions.empty(), eServerErrorCode::Smelt_ResultExist);
    Price price{{row.SmeltCostItem, row.SmeltCostItemValue}};
    for (size_t at = 0; at < row.SmeltMaterialItem.size(); ++at)
        price.push_back({row.SmeltMaterialItem[at], row.SmeltMaterialItemValue.Get(at)});
    // The lock material is asked for once per locked option, so 3 locks at a value of 2 cost 6;
    // without locks it isn't in the price.
    if (const size_t locks = request.LockOptionIndexes.size())
        price.push_back({row.SmeltLockMaterialItem, row.SmeltLockMaterialItemValue * locks});
    Left(player, price, answer.Items);
    DrawAnew(crest, request.LockOptionIndexes, row.CrestSubOption);
    answer.Crest.Ensure() = crest;
    player.Remember();
}};
On<ReqSmeltCrestConfirm> keep{[](Player& player, auto& request, auto& answer) {
    CrestInfo& crest = Unlocked(player, request.Gsn);
    TakeDrawn(crest);
    answer.Crest.Ensure() = crest;
    // Through Changed, since the kept options alter the stats of a worn crest; drawing and
    // dropping leave the present options alone and just remember.
    Changed(player, request.Gsn);
}};
On<ReqSmeltCrestCancel> drop{[](Player& player, auto& request, auto& answer) {
    CrestInfo& crest = Unlocked(player, request.Gsn);
    crest.SmeltOptions.clear();
    answer.Crest.Ensure() = crest;
    player.Remember();
}};

// ---- slots

bool MayOpen(Player& player, const Item_CrestSlotConditionTable& slot) {
    enum { CharacterLv = 1, CombatPower = 3 };
    const uint32_t needed = slot.SlotOpenConditionValue;
    switch (slot.SlotOpenCondiitonType) {
        case CharacterLv:
            return LevelOf(*player.character) >= needed;
        case CombatPower:
            return CombatPowerOf(*player.character) >= int64_t(needed);
        default:
            return false;
    }
}

On<ReqExtendCrestSlot> extend{[](Player& player, auto& request, auto& answer) {
    const eEquipSlotType type = request.SlotType;
    // Points at the count in the player's state, so raising it below is the whole opening of a
    // slot. Null means that the type has no crest slots.
    uint32_t* open = CrestSlotsOf(player.State(), type);
    Require(open, eServerErrorCode::CrestEquipWrongType);
    // The number of open slots picks the condition of the next one: with 2 open, it is the row for
    // 2. No row means that all are open.
    const auto* slot = ItemHelper::GetCrestSlotCondition(type, *open);
    Require(slot, eServerErrorCode::ExtendCrestSlot_Max);
    Require(MayOpen(player, *slot), eServerErrorCode::SlotOpen_ConditionFail);
    // The condition is checked and the price taken before the count goes up, so a refusal leaves
    // the slots as they were.
    Spent(player, ItemHelper::GetCrestSlotPrice(*slot), answer.Items);
    answer.SlotType = type;
    answer.SlotCnt = ++*open;
    player.Remember();
}};

}  // namespace
