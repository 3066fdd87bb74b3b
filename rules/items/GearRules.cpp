/*
 * Joins what the current presets hold with the game's tables to answer whether an item is
 * stronger, which attack and forms the weapon gives, and whether an accessory slot can be raised
 * or opened. The questions about the weapon start from CurrentWeapon, so they agree on what counts
 * as having none. The checks only read the model; SetLock alone sends something, a request to the
 * server. Where a row is lacking, the functions fall back to a fixed answer instead of failing.
 */
#include "rules/items/GearRules.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/creatures/Souls.h"
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Equip_NormalAttackTable.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "rules/items/CombatPower.h"
#include "rules/skills/Abilities.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eEquipSlotType;
using enum projectvosk_enum::eItemCategory;
using projectvosk_enum::eLockType;

namespace ItemHelper {

namespace {

std::optional<InvenSlotData> CurrentWeapon() {
    auto weapon = NetData::GetPresetItem(NetData::m_PresetIndex, EquipSlotType_Weapon, 0);
    // A preset entry with serial 0 is an empty slot. Folding it into nullopt lets callers test the
    // optional alone.
    return weapon && weapon->gsn ? weapon : std::nullopt;
}

// Several crests share a slot type, so there is no single opponent. Being stronger than any one of
// them is the same as being stronger than the weakest: with 100 and 80 worn, 90 passes by beating
// 80. Equal power doesn't pass.
bool IsStrongerCrest(uint32_t tid, uint64_t gsn) {
    const eEquipSlotType slot = openSubCrestContents ? EquipSlotType_CrestSub : GetEquipSlotType(tid);
    // Crests have a preset index of their own, apart from the one for the other gear.
    auto worn = NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, slot);
    // The asked crest may be worn itself and must not be its own opponent.
    std::erase_if(worn, [=](const auto& entry) { return entry->Gsn == gsn; });
    const platform::Exact power = GetItemCombatPower(ItemCategory_Crest, gsn);
    return worn.empty() || std::ranges::any_of(worn, [&](const auto& entry) {
               return power > GetItemCombatPower(ItemCategory_Crest, entry->Gsn);
           });
}

}  // namespace

bool CheckEquipItemCompareCombatPower(uint32_t tid, uint64_t gsn) {
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    const eEquipSlotType slot = GetEquipSlotType(tid);
    // The lookup by serial makes sure that the item is really owned; a tid alone would pass for
    // something the player doesn't have.
    if (!item || slot == EquipSlotType_None || !GetItemTidByEquipSlotTypeAndGsn(slot, gsn)) return false;
    const auto category = item->ItemCategory;
    // Crests leave here because the code below compares with one worn item only.
    if (category == ItemCategory_Crest) return IsStrongerCrest(tid, gsn);
    uint32_t slotIndex = NetData::kAnySlotIndex;
    if (category == ItemCategory_Rune) {
        const Rune_InfoTable* rune = GetRuneInfoByTid(tid);
        if (!rune) return false;
        // Rune slot types count from 1 and preset slots from 0, so type 3 looks at index 2. The
        // other categories keep kAnySlotIndex.
        slotIndex = rune->RuneSlotType - 1u;
    }
    const auto worn = NetData::GetPresetItem(NetData::m_PresetIndex, slot, slotIndex);
    // Anything beats an empty slot.
    if (!worn) return true;
    // Both sides must use the same measure. Accessories are weighed by their base stats, the rest
    // by full combat power.
    return category == ItemCategory_Accessory
               ? GetAccessoryBaseStatCombatPower(gsn) > GetAccessoryBaseStatCombatPower(worn->gsn)
               : GetItemCombatPower(category, gsn) > GetItemCombatPower(category, worn->gsn);
}

uint32_t GetCurrentAttackKind() {
    const auto weapon = CurrentWeapon();
    const Item_EquipTable* row = weapon ? weapon->GetEquipTableData() : nullptr;
    // The default also covers a worn weapon whose row is lacking.
    return row ? row->AttackKind : 1;
}
uint32_t CheckCurrentPolymorphType() {
    const auto weapon = CurrentWeapon();
    const Equip_NormalAttackTable* row = weapon ? weapon->GetEquipNormalAttackTable() : nullptr;
    return row ? row->UsePolymorphType : 1;
}
bool ItemGradeComparison(uint32_t nextWeaponTid) {
    const auto weapon = CurrentWeapon();
    const Item_InfoTable* next = GetItemInfoByTid(nextWeaponTid);
    // With empty hands everything passes, even an unknown tid; with a weapon worn, an unknown tid
    // fails. An equal grade is enough.
    return !weapon || (next && next->ItemGrade >= weapon->GetItemGrade());
}

std::vector<uint32_t> GetPolymorphAbilityStatValues(const Polymorph_InfoTable& form, uint32_t starGrade) {
    const auto* worn = NetData::GetPolymorphPresetDataByIndex(NetData::m_PresetIndex);
    // Without a form in the preset the weapon isn't asked, and the bits are those of having no
    // weapon.
    const uint32_t wielded = worn && worn->Gsn ? CheckCurrentPolymorphType() : 1;
    // A star grade of 0 stands for the form's own grade.
    const Polymorph_StarGradeTable* row =
        GetPolymorphStarGradeByGroupNStarGrade(form.StarGradeGroup, starGrade ? starGrade : form.Grade);
    if (!row) return {};
    const auto& types = row->PolymorphConditionType;
    // The conditions are bit masks, and the first that shares a bit with the weapon wins. Its
    // position then picks the skill from the parallel list. With weapon bits 4 and conditions 1,
    // 6, 4 it is the second, since 6 contains 4; so the order in the table matters.
    const auto fitting = std::ranges::find_if(types, [=](uint32_t type) { return type & wielded; });
    if (fitting == types.end()) return {};
    // ~0u marks a position without a skill, which gives an empty list just as an unmatched weapon
    // does.
    const uint32_t skill = row->PolymorphApplySklill.Get(size_t(fitting - types.begin()), ~0u);
    return skill == ~0u ? std::vector<uint32_t>() : SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(skill);
}

uint64_t GetAccessoryGsnBySlotType(eEquipSlotType slotType) {
    const auto* worn = NetData::GetCurrentPresetBySlotType(slotType);
    return worn ? uint64_t(worn->Gsn) : 0;
}

bool CanAccessorySlotEnchant(eEquipSlotType slotType, uint32_t targetEnchantGrade, bool isCostCheck) {
    // An empty slot can't be raised, whatever materials are there.
    if (!GetAccessoryGsnBySlotType(slotType)) return false;
    const auto* row = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slotType, uint8_t(targetEnchantGrade));
    if (!row) return false;
    const auto* slot = NetData::GetAccessorySlotInfoBySlotTypeAndEnchantGrade(slotType, targetEnchantGrade);
    // No record for this grade means that nothing is completed in it yet, so only an existing
    // record can be full.
    if (slot && slot->CompletionGrade >= row->MAXCompletionGrade) return false;
    // The material is always required. The cost counts only on request, so a caller passing false
    // learns about the material alone.
    return NetData::GetStackableItemCount(row->MaterialItem) >= row->MaterialItemValue &&
           (!isCostCheck || NetData::GetStackableItemCount(row->CostItem) >= row->CostItemValue);
}

bool CheckAccessorySlotCanOpen(eEquipSlotType slotType, uint32_t targetEnchantGrade) {
    enum { CharLv = 1, PrvSlotCompletion = 11, CurSlotTypeTotalCompletion = 12, AllSlotTypeTotalCompletion = 13 };
    // These two limits hold for any grade, so they come before the condition that the grade's own
    // row sets.
    if (NetData::GetCharInfoCurrentLevel() < GetAccessorySlotLvLimitBySlotType(slotType) ||
        NetData::GetAccessorySlotEnchantGradeBySlotType(slotType) >= GetAccessoryEnchantMaxGradeByEquipSlotType(slotType))
        return false;
    const auto* row = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slotType, uint8_t(targetEnchantGrade));
    if (!row) return false;
    const auto total = [](const auto& slots) {
        uint32_t sum = 0;
        for (const auto& slot : slots) sum += slot->CompletionGrade;
        return sum;
    };
    // Each case measures one kind of progress into this number, and the end compares it with the
    // row's value. A lacking record or a type not listed leaves 0, which satisfies only a required
    // value of 0.
    uint32_t reached = 0;
    switch (row->EnchantGradeOpenCoditonType) {
        case CharLv:
            reached = NetData::GetCharInfoCurrentLevel();
            break;
        // Grade 3 asks how far grade 2 of the same slot type was completed.
        case PrvSlotCompletion:
            if (const auto* before =
                    NetData::GetAccessorySlotInfoBySlotTypeAndEnchantGrade(slotType, targetEnchantGrade - 1))
                reached = before->CompletionGrade;
            break;
        // Here all grades of the slot type add up: completions of 3, 5 and 2 reach a required 10.
        // The next case does the same over every slot type.
        case CurSlotTypeTotalCompletion:
            reached = total(NetData::GetAccessorySlotInfosBySlotType(slotType));
            break;
        case AllSlotTypeTotalCompletion:
            reached = total(NetData::GetAccessorySlotInfo());
    }
    return reached >= row->EnchantGradeOpenCoditonValue;
}

void SetLock(eItemCategory category, uint32_t tid, uint64_t gsn, OnReply<projectvosk_messages::ResLock> callBack) {
    // The request carries the wanted state, the opposite of the stored one. callBack may be moved
    // out because at most one case of the switch runs per call.
    const auto send = [&](const auto* item, eLockType type, uint64_t value) {
        MClient::OnReqLock(!(item && item->IsLock), type, value, std::move(callBack));
    };
    switch (category) {
        case ItemCategory_NormalStack:
            // Stacks are named by their tid, having no serial; the others by serial.
            return send(NetData::GetItemData(tid), eLockType::eLockType_Stack, tid);
        case ItemCategory_Equip:
            return send(NetData::GetEquipmentInfo(gsn), eLockType::eLockType_Equip, gsn);
        case ItemCategory_Rune:
            return send(NetData::GetRuneInfo(gsn), eLockType::eLockType_Rune, gsn);
        case ItemCategory_Crest:
            return send(NetData::GetCrestInfoData(gsn), eLockType::eLockType_Crest, gsn);
        case ItemCategory_Accessory:
            return send(NetData::GetAccessoryInfo(gsn), eLockType::eLockType_Accessory, gsn);
        default:
            // Nothing is sent for other categories, so callBack isn't called either.
            return;
    }
}

}  // namespace ItemHelper
