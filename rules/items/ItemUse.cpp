/*
 * Decides whether the main player may use an item, how many of it are owned and whether more fits
 * into the inventory. The check for use looks up the item's row and runs through its tests in a
 * fixed order; the first that fails gives both the reason for the slot and the message, and the
 * public functions hand out one or both. Limits of the area and of alignment are separate
 * questions that a caller must ask on its own. The answers depend on the player's model, the
 * server's time and the game tables at the moment of the call, and nothing is changed or
 * remembered.
 */
#include "rules/items/ItemUse.h"

#include <algorithm>
#include <string>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/creatures/Souls.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/InventoryItem.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Equip_NormalAttackTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Item_UseLimitGroupTable.h"
#include "gamedata/rows/Stage_AreaTable.h"

using namespace GameCoreGroupLowData;
using enum ItemUseLimitType;
using enum projectvosk_enum::eItemCategory;
using enum projectvosk_enum::eItemPosition;
using projectvosk_enum::eItemType;

namespace ItemHelper {

namespace {

// As made by default it means that nothing stands in the way.
struct Verdict {
    ItemUseLimitType type = None;
    Refusal why;
};

// Classes are bits, and one shared bit is enough: class 1 may use an item with UseClass 3 but not
// one with 2. An item with UseClass 0 suits nobody. The category only chooses how the refusal is
// shown.
Verdict CheckClass(const Item_InfoTable& item) {
    const CharacterTable* character = GetCharacterByTid(NetData::GetCharInfoCharacterTid());
    if (!character) return {Fail, Refusal::Silent()};
    if (character->ClassType & item.UseClass) return {};
    switch (item.ItemCategory) {
        case ItemCategory_NormalStack:
        case ItemCategory_NormalUnique:
            // Among these items only a skill book tells the player why; the others are refused
            // without a message.
            return {NormalItem,
                    IsSkillBook(int32_t(item.ItemKind)) ? Refusal::Urgent("ItemSystemMsg_0004") : Refusal::Silent()};
        case ItemCategory_Equip:
        case ItemCategory_Rune:
        case ItemCategory_Crest:
        case ItemCategory_Accessory:
            return {EquipItem, Refusal::With("CommonUI_0922")};
        default:
            return {Fail, Refusal::Silent()};
    }
}

// Both limits belong to the allowed range, and an upper limit of 0 means there is none. At level
// 20, "0;19" is refused as too high, while "10;0" passes.
Verdict CheckLevel(const Item_InfoTable& item) {
    const uint32_t level = NetData::GetCharInfoCurrentLevel();
    const uint32_t least = item.UseLevel.Get(0), most = item.UseLevel.Get(1);
    const bool isBelow = level < least, isAbove = most && level > most;
    if (!isBelow && !isAbove) return {};
    // With both limits set the answer is the same on either side, so this must come before the
    // answers for a single limit.
    if (least && most) return {LevelRangeOut, Refusal::With(said::NotAtYourLevel)};
    return isBelow ? Verdict{LevelMinLimit, Refusal::With("CommonUI_0924")}
                   : Verdict{LevelMaxLimit, Refusal::With(said::NotAtYourLevel)};
}

// The order matters, because only the first obstacle is reported: an expired item of a foreign
// class says that it has expired, and the level is named only when nothing else is wrong.
Verdict Check(const Item_InfoTable* item) {
    if (!item) return {Fail, Refusal::Silent()};
    if (ServerTime::Now() > GetDeleteDate(item->TID)) return {LimitTime, Refusal::With(said::ItemExpired)};

    const auto type = item->ItemType;
    const uint32_t polymorphTypes = NetData::CurrentPolymorphType();
    // While the player is transformed, a weapon is judged by the form instead of by the class.
    // Everything else, and weapons without a transformation, takes the class test.
    if (type == eItemType::ItemType_Weapon && polymorphTypes) {
        if (!CanWield(*item, polymorphTypes)) return {EquipItem, Refusal::Urgent("CommonUI_0921")};
    } else {
        // Stands before the class test, so an artifact gets this answer for every class.
        if (type == eItemType::ItemType_Artifact) return {EquipItem, Refusal::With(said::ItemNotUsable)};
        if (const Verdict verdict = CheckClass(*item); verdict.type != None) return verdict;
    }
    if (type == eItemType::ItemType_Accessory) {
        const Item_AccessoryTable* row = GetAccessoryInfoByTid(item->TID);
        if (!row) return {EquipItem, Refusal::Silent()};
        if (!CheckEquipItemSlotState(row->EquipSlotType)) return {EquipItem, Refusal::With("CommonUI_0923")};
    }
    // The cast picks the overload that takes a kind; an unsigned number would be taken for an
    // item's tid.
    if (IsSkillBook(int32_t(item->ItemKind))) {
        // The first function value of a book is the skill that it teaches.
        const Item_NormalTable* book = GetItemNormalByTid(item->TID);
        if (book && NetData::HasSkill(book->ItemFunctionValue.Get(0)))
            return {AlreadyLearnSkill, Refusal::Urgent("ItemSystemMsg_0005")};
    }
    return CheckLevel(*item);
}

// Counts records, each as one item. It is a template because the record type differs from list to
// list.
template <class Record>
uint64_t CountOf(const RecordList<Record>& owned, uint32_t tid, eItemPosition position) {
    return uint64_t(std::ranges::count_if(
        owned, [=](const auto& item) { return item->Tid == tid && item->ItemPosition == position; }));
}

}  // namespace

// The reason is optional; when asked for, it is overwritten even if the item is usable, so an old
// refusal doesn't linger.
ItemUseLimitType ReturnItemUseableByType(uint32_t itemTid, Refusal* why) {
    const Verdict verdict = Check(GetItemInfoByTid(itemTid));
    if (why) *why = verdict.why;
    return verdict.type;
}
Refusal ReturnItemUseable(uint32_t itemTid) { return Check(GetItemInfoByTid(itemTid)).why; }

// The area bars kinds, not single items, so one entry covers every item of that kind. Where the
// player's area has no row, nothing is barred.
Refusal TryUseCurrentStageByItemTid(uint32_t itemTid) {
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    if (!item) return Refusal::Silent();
    const Stage_AreaTable* area = GetStageAreaInfo(ports::GetMainPlayer().areaTid);
    if (area)
        for (const auto* barred : GetItemUseLimitInfosByGroup(area->UseLimitItem))
            if (barred->ItemKind == item->ItemKind) return Refusal::Silent();
    return {};
}

Refusal UsePossibleStackItemTendency(uint32_t itemTid) {
    if (!ports::GetMainPlayer().isUsable) return Refusal::Silent();
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    const auto category = item ? item->ItemCategory : ItemCategory_None;
    // Relies on the order of the enum: only the categories from ServerStack to NormalUnique are
    // bound to alignment, and the rest pass.
    if (category < ItemCategory_ServerStack || category > ItemCategory_NormalUnique) return {};
    const Item_NormalTable* row = GetItemNormalByTid(itemTid);
    const int32_t tendency = NetData::GetCharInfo().Tendency;
    // Both ends are allowed: "-10;10" admits -10 and 10 but not -11. A missing row, or one without
    // exactly two limits, leads to the refusal below.
    if (row && row->TendencyLimited.size() == 2 && tendency >= row->TendencyLimited[0] &&
        tendency <= row->TendencyLimited[1])
        return {};
    return Refusal::With("Tendancy_0001");
}

bool CanWield(const Item_InfoTable& weapon, uint32_t polymorphTypes) {
    constexpr uint32_t kAnyPolymorph = 31;
    // Passes without a look at the attack table, so even a weapon kind that has no row there can
    // be wielded.
    if (polymorphTypes == kAnyPolymorph) return true;
    const Equip_NormalAttackTable* row = GetEquipNormalAttackByEquipItemKind(weapon.ItemKind);
    return row && row->UsePolymorphType & polymorphTypes;
}

// An item ends on a date only if its LifeTimeType has the bit 2 and the date can be read. In all
// other cases the result is the last moment there is, so that callers can compare without a
// special case.
platform::DateTime GetDeleteDate(uint32_t itemTid) {
    constexpr uint32_t kOnADate = 2;
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    // The number lacks the century: 3104302359 becomes 203104302359, which is 23:59 on 30 April
    // 2031.
    if (item && item->DeleteDate && item->LifeTimeType & kOnADate)
        if (const auto date = platform::DateTime::Parse("20" + std::to_string(item->DeleteDate), "yyyyMMddHHmm"))
            return *date;
    return platform::DateTime::Max();
}

uint32_t GetItemFunctionTypeByTid(uint32_t tid) {
    const Item_NormalTable* row = GetItemNormalByTid(tid);
    return row ? uint32_t(row->ItemFunctionType) : 0;
}
uint32_t GetItemUseActionType(uint32_t tid) {
    const Item_NormalTable* row = GetItemNormalByTid(tid);
    return row ? row->ItemUseActionType : 0;
}
bool IsSkillBook(uint32_t itemTid) {
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    return item && IsSkillBook(int32_t(item->ItemKind));
}
bool isCurseItem(uint32_t itemTid) {
    using projectvosk_enum::eItemKind;
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    const auto kind = item ? item->ItemKind : eItemKind();
    return kind == eItemKind::ItemKind_WeaponEnchantCurse || kind == eItemKind::ItemKind_ArmorEnchantCurse;
}
// The last digit must be 1 to 3 within 2001 to 2039: 2001, 2013 and 2032 are books, 2004 and 2010
// are not.
bool IsSkillBook(int32_t itemKind) {  // three for each of the four classes
    return itemKind > 2000 && itemKind < 2040 && itemKind % 10 >= 1 && itemKind % 10 <= 3;
}

// The category decides where to count and which arguments matter: the grade only for equipment,
// the position for equipment and accessories. Unknown items and the remaining categories count as
// 0.
uint64_t GetHaveItemCount(uint32_t itemTid, uint32_t enchantGrade, eItemPosition position) {
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    switch (item ? item->ItemCategory : ItemCategory_None) {
        case ItemCategory_ServerStack:
        case ItemCategory_NormalStack:
            return NetData::GetStackableItemCount(itemTid);
        case ItemCategory_NormalUnique:
            return NetData::GetUniqueItemInfosByTid(itemTid).size();
        case ItemCategory_Equip:
            return uint64_t(NetData::GetEquipmentInfoCnt(itemTid, enchantGrade, position));
        case ItemCategory_Accessory:
            return CountOf(NetData::GetAccessoryInfos(), itemTid, position);
        default:
            return 0;
    }
}

int32_t GetRemainInventoryCount() { return NetData::GetRemainNormalInvenCount(); }
bool HasRemainInventory(uint32_t tid, uint64_t count) {
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    if (!item) return false;
    const auto category = item->ItemCategory;
    // Takes neither weight nor a slot, so it must return before both tests.
    if (category == ItemCategory_ServerStack) return true;
    // Weighs the whole count at once, and comes before the slots because a stack that is already
    // there still gets heavier.
    if (NetData::IsOverWeight(item->ItemWeight * float(count))) return false;
    // A stack that is already owned grows in place; otherwise one free slot is enough, whatever
    // the count.
    return (category == ItemCategory_NormalStack && NetData::GetStackableItemCount(tid)) ||
           GetRemainInventoryCount() > 0;
}

std::pair<eEquipSlotType, eItemCategory> GetItemInfoSendReqData(uint32_t tid) {
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    return {GetEquipSlotType(tid), item ? item->ItemCategory : ItemCategory_None};
}

std::vector<std::shared_ptr<InventoryItem>> GetItemsByItemPositionType(eItemPosition position) {
    auto items = NetData::inventory.GetItemsByType();
    // Drops what has no row or isn't visible at this position, then stacks that are used up.
    // Categories that aren't named here are dropped too, so a new one stays hidden until it is
    // added.
    std::erase_if(items, [=](const auto& item) {
        const Item_InfoTable* row = item->GetItemTableData();
        if (!row || !item->HasVisibleToItemPositionType(position)) return true;
        switch (row->ItemCategory) {
            case ItemCategory_NormalStack:
                return item->GetItemCount() == 0;
            case ItemCategory_NormalUnique:
            case ItemCategory_Equip:
            case ItemCategory_Accessory:
                return false;
            default:
                return true;
        }
    });
    return items;
}

}  // namespace ItemHelper
