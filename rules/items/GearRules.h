#pragma once
#include <cstdint>
#include <vector>

#include "client/model/Model.h"
#include "client/model/items/Gear.h"
#include "client/requests/Reply.h"
#include "gamedata/lookups/Lookup.h"
#include "protocol/enum.h"
#include "protocol/message_item.h"
#include "rules/items/Price.h"

struct Item_CrestSlotConditionTable;
struct Polymorph_InfoTable;

// What is worn where, and what could be done with it.
namespace ItemHelper {

using NetData::CrestInfoData;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;

// How many worn crests carry a set.
struct CrestSetCountInfo {
    uint32_t SetGroupID = 0;
    int setCount = 0;
};

// Whether something owned is stronger than what is worn in its slot, or than the weakest there.
bool CheckEquipItemCompareCombatPower(uint32_t tid, uint64_t gsn);
inline ModelValue<bool> openSubCrestContents;  // crests are being compared with those of the sub slot

// ---- the weapon in the current preset
uint32_t GetCurrentAttackKind();       // 1 without one
uint32_t CheckCurrentPolymorphType();  // the forms that can wield it, as bits; 1 without one
bool ItemGradeComparison(uint32_t nextWeaponTid);
// The options of the ability that a form has with this weapon.
std::vector<uint32_t> GetPolymorphAbilityStatValues(const Polymorph_InfoTable& form, uint32_t starGrade);

// ---- crests. missingItem: what there is too little of, if that is the reason.
bool CanCrestEnchant(uint64_t crestGsn, uint32_t* missingItem = nullptr);
bool CanCrestAwaken(uint64_t crestGsn);
bool CanCrestSmelt(uint64_t crestGsn);
bool IsCrestGroupOverCnt(uint64_t crestGsn, bool isSubSlot);
int32_t GetTargetCrestSlotIdx(uint64_t crestGsn, bool isSubSlot);  // -1: it has none, or is worn already
int GetCrestSetCnt(const CrestInfoData& crest, uint32_t setGroup);
bool IsActiveCrestSetOption(const CrestInfoData& crest);
int GetMaxOpenCount(eEquipSlotType slotType);  // slots of a crest slot type
// What opens one more slot, and what that, a try at a grade, and awakening cost.
const Item_CrestSlotConditionTable* GetCrestSlotCondition(eEquipSlotType slotType, uint32_t slotIndex);
Price GetCrestSlotPrice(const Item_CrestSlotConditionTable& slot);
Price GetCrestEnchantPrice(uint32_t tid, uint32_t enchantGrade);
Price GetCrestAwakenPrice(uint32_t tid);

// ---- the slots of accessories, each with grades of its own
uint64_t GetAccessoryGsnBySlotType(eEquipSlotType slotType);  // what is worn there; 0 for nothing
bool CanAccessorySlotEnchant(eEquipSlotType slotType, uint32_t targetEnchantGrade, bool isCostCheck);
bool CheckAccessorySlotCanOpen(eEquipSlotType slotType, uint32_t targetEnchantGrade);

// Locks what is unlocked, and the other way round.
void SetLock(eItemCategory category, uint32_t tid, uint64_t gsn, OnReply<projectvosk_messages::ResLock> callBack = {});

}  // namespace ItemHelper
