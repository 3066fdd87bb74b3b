/*
 * Adds items to a character's lists, takes them out again, and checks beforehand whether either
 * can be done. GiveItem looks up the category and hands over to the function for it: a stack is
 * one record per tid whose count changes, while things with a serial are appended through Make and
 * then get their drawn values. Refusals are thrown, so the checks of each of these functions stand
 * before its first change, and a change is reported with MarkChanged. Giving doesn't look at the
 * room in the bag; a caller who cares about it calls RequireRoom first. Things with a serial come
 * back as the very records in the list, stacks as copies.
 */
#include "practice/game/Giving.h"

#include <algorithm>

#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Common_RandomOptionTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_SubOptionGroupTable.h"
#include "platform/math/Random.h"
#include "practice/PracticeServer.h"
#include "practice/game/Draw.h"
#include "protocol/message_social.h"

using namespace projectvosk_enum;
using platform::Random;

namespace practice {

// The player must have a character already, since it is dereferenced here. Only this constructor
// sets `player`; an Owner made from a server and a character leaves it null, and then no notices
// go out.
Owner::Owner(Player& player) : Owner(player.server, *player.character) { this->player = &player; }

namespace {

// The common start of whatever has a serial. It appends the record, so callers can return the
// list's back() as the shared record after they have filled in the rest. It checks nothing: a
// caller has to refuse before it calls, or a half-made record stays in the list.
template <class T>
T& Make(Owner to, std::vector<Shared<T>>& among, uint32_t tid) {
    T& record = protocol::Add(among);
    record.Gsn = decltype(record.Gsn)(to.server.accounts.NewSerial());
    record.Tid = tid;
    // The record types differ in their fields, so each date is set only where the type has it.
    if constexpr (requires { record.RegDT; }) record.RegDT = Accounts::Now();
    if constexpr (requires { record.ExpireDT; }) {
        constexpr uint32_t kOwnTime = 1;
        constexpr int64_t kMinute = 60'000;
        const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
        // The bit test binds tighter than &&, so an item is lent only if it has a row, a LifeTime
        // other than 0 and the kOwnTime bit. A LifeTime of 60 then gives 60 * 60,000 = 3,600,000
        // added to the present time; everything else gets kNoDate.
        const bool isLent = row && row->LifeTime && row->LifeTimeType & kOwnTime;
        record.ExpireDT = isLent ? Accounts::Now() + row->LifeTime * kMinute : kNoDate;
    }
    to.server.accounts.MarkChanged();
    return record;
}

// The check that each function for things with a serial makes first. It tells an unknown tid from
// a known one of the wrong category, and the row it returns is never null.
const Item_InfoTable& Item(uint32_t tid, eItemCategory category) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    Require(row, eServerErrorCode::ItemDataNotFound);
    Require(row->ItemCategory == category, eServerErrorCode::WrongItemCategory);
    return *row;
}

// Both ends can be drawn: for 3 and 5 the remainder of a division by 3 is 0 to 2, so the result is
// 3, 4 or 5. If `most` isn't above `least`, the result is `least`, which also keeps a reversed
// range from wrapping around in the subtraction.
uint32_t Between(uint64_t least, uint64_t most) {
    return uint32_t(most > least ? least + Random::Bits() % (most - least + 1) : least);
}

// `count` is the least and the most of them.
void DrawOptions(std::vector<Shared<razevazurov_urediv::SubOption>>& options, gamedata::List<uint8_t> count,
                 gamedata::List<uint32_t> groups) {
    // Without this, an empty count list would be read at place 0 and at size - 1, which wraps. A
    // single entry is both the least and the most, so {2} means exactly two, and {1, 3} means one
    // to three.
    if (count.empty() || groups.empty()) return;
    const uint32_t wanted = Between(count[0], count[count.size() - 1]);
    for (uint32_t index = 0; index < wanted; ++index) {
        razevazurov_urediv::SubOption option;
        // A place whose draw fails is left out and the loop goes on, so fewer than `wanted` may
        // come. Those that do come keep their own index.
        if (DrawOption(option, index, groups)) protocol::Add(options) = option;
    }
}

}  // namespace

// Writes to `option` only when a row was drawn; on false the caller's option is as it was.
bool DrawOption(razevazurov_urediv::SubOption& option, uint32_t index, gamedata::List<uint32_t> groups) {
    constexpr uint32_t kSetOption = 9999;  // the value names a set, not an amount
    if (groups.empty()) return false;
    // With two groups, index 0 takes the first, and index 1, 2 and so on take the second. The
    // empty list has to be refused before this, because size - 1 would wrap.
    const uint32_t group = groups[std::min<size_t>(index, groups.size() - 1)];
    const auto* row =
        Draw<&Common_RandomOptionTable::SelectRate>(GameCoreGroupLowData::GetCommonRandomOptionByGroup(group));
    if (!row) return false;
    option.Index = index;
    option.SubOpitonId = row->OptionType ? kSetOption : row->StatType;
    // A set option carries the set itself as its value; otherwise the amount is drawn, both ends
    // included.
    option.SubOpitonValue = row->OptionType ? row->SetOption : Between(row->StatMintValue, row->StatMaxValue);
    return true;
}

// False for an unknown tid too, so GiveStack looks for the row first to give the right refusal.
bool IsStack(uint32_t tid) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    return row && (row->ItemCategory == eItemCategory::ItemCategory_ServerStack ||
                   row->ItemCategory == eItemCategory::ItemCategory_NormalStack);
}

// A stack adds one record to `got`, holding the new total and not the amount given; the other
// categories add one record for each piece. `enchantGrade` counts for equipment, runes and crests
// and is ignored for the rest. The tid and the grade are the same for each piece, so their checks
// refuse at the first one, before anything was added. With a count of 0 the loop doesn't run, and
// a category that can't be given isn't refused.
void GiveItem(Owner to, uint32_t tid, uint64_t count, ResultGetItem& got, uint32_t enchantGrade) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    Require(row, eServerErrorCode::ItemDataNotFound);
    const auto category = row->ItemCategory;
    if (IsStack(tid)) return void(got.recv_stackitem_array.push_back(GiveStack(to, tid, count)));
    // Each break leaves the switch only, so the loop goes on to the next piece.
    for (; count > 0; --count) switch (category) {
            case eItemCategory::ItemCategory_NormalUnique:
                got.recv_uniqueitem_array.push_back(GiveUnique(to, tid));
                break;
            case eItemCategory::ItemCategory_Equip:
                got.recv_equip_array.push_back(GiveEquipment(to, tid, enchantGrade));
                break;
            case eItemCategory::ItemCategory_Rune:
                got.recv_rune_array.push_back(GiveRune(to, tid, enchantGrade));
                break;
            case eItemCategory::ItemCategory_Crest:
                got.recv_crest_array.push_back(GiveCrest(to, tid, enchantGrade));
                break;
            case eItemCategory::ItemCategory_Accessory:
                got.recv_accessory_array.push_back(GiveAccessory(to, tid));
                break;
            default:
                throw Refused{eServerErrorCode::WrongItemCategory};
        }
}

// Counts the taken and the wanted slots for each part of the bag, then compares both with what the
// character has open. It changes nothing and has to be called before the giving.
void RequireRoom(const Character& character, const std::vector<Gain>& gains) {
    constexpr size_t kNormal = 1, kRunes = 2, kTypes = 4;  // as items name their part of the bag
    uint64_t filled[kTypes] = {}, wanted[kTypes] = {};
    const auto typeOf = [](uint32_t tid) {
        const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
        // Unknown tids fall to 0 and high types are pressed down to 3, so the index stays within
        // the arrays. Neither of these two has a limit below.
        return row ? std::min<size_t>(size_t(row->InventoryType), kTypes - 1) : 0;
    };
    const auto count = [&](const auto& records) {
        for (const auto& record : records) {
            // A record that has a position takes a slot only while it lies in the inventory; types
            // without a position always count.
            if constexpr (requires { record->ItemPosition; })
                if (eItemPosition(record->ItemPosition) != eItemPosition::ItemPosition_Inventory) continue;
            ++filled[typeOf(record->Tid)];
        }
    };
    const auto& state = character.state;
    count(state.StackableItemInfos);
    count(state.UniqueItemInfos);
    count(state.EquipmentInfos);
    count(state.listAccessoryInfo);
    count(state.listCrestInfo);
    count(state.listRuneInfo);
    // A stack needs a slot only if the character has none of it yet: `!CountOf` is 1 then and 0
    // otherwise, however large the gain is. Anything else needs a slot for each piece.
    for (const Gain& gain : gains)
        wanted[typeOf(gain.tid)] += IsStack(gain.tid) ? !CountOf(character, gain.tid) : gain.count;

    const auto fits = [&](size_t type, uint64_t slots) {
        // A part in which nothing is wanted passes even when it is over its limit, which can
        // happen because drops come without this check. With 98 filled and 100 slots, 2 more fit
        // and 3 don't.
        return !wanted[type] || filled[type] + wanted[type] <= slots;
    };
    Require(state.CharSlotInfo && fits(kNormal, state.CharSlotInfo->InvenNormalSlotCount) &&
                fits(kRunes, state.CharSlotInfo->InvenRuneSlotCount),
            eServerErrorCode::InvenFull);
}

// Gives without asking for room and sends one notice for each record that came, so three swords
// make three notices and a stack of any size makes one.
void DropItem(Player& to, uint32_t tid, uint64_t count) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    // This compares the order of the enum's values, so a category added or moved there changes
    // what can be dropped.
    Require(row && row->ItemCategory <= eItemCategory::ItemCategory_Equip, eServerErrorCode::WrongItemCategory);
    ResultGetItem got;
    GiveItem(to, tid, count, got);
    projectvosk_messages::NotiMonsterItemDrop notice;
    // `field` refers to a member of `notice` itself. Clearing the notice first and then setting
    // the field makes sure that each one sent carries a single record and nothing from the one
    // before.
    const auto tell = [&](auto& field, const auto& records) {
        for (const auto& record : records) {
            notice = {};
            field = record;
            to.Send(notice);
        }
    };
    tell(notice.EquiItemInfo, got.recv_equip_array);
    tell(notice.UniqueItemInfo, got.recv_uniqueitem_array);
    tell(notice.StackItemInfo, got.recv_stackitem_array);
}

// ---- stacks

static StackableItemInfo* FindStack(const Character& character, uint32_t tid) {
    // Null if there is none. The character is const but the record isn't, so GiveStack and
    // TakeStack change the count through this pointer. The first match is enough, because
    // GiveStack adds a record only when none was found.
    const auto& stacks = character.state.StackableItemInfos;
    const auto found = std::ranges::find_if(stacks, [=](const auto& stack) { return stack->Tid == tid; });
    return found == stacks.end() ? nullptr : found->Get();
}

// What is told stays true for that moment, whatever comes after it.
static Shared<StackableItemInfo> Now(const StackableItemInfo& stack) {
    return Shared<StackableItemInfo>(new StackableItemInfo(stack));
}

uint64_t CountOf(const Character& character, uint32_t tid) {
    const StackableItemInfo* stack = FindStack(character, tid);
    return stack ? uint64_t(stack->Cnt) : 0;
}

Shared<StackableItemInfo> GiveStack(Owner to, uint32_t tid, uint64_t count) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    Require(row, eServerErrorCode::ItemDataNotFound);
    Require(IsStack(tid), eServerErrorCode::WrongItemCategory);
    StackableItemInfo* stack = FindStack(to.character, tid);
    if (!stack) {
        stack = &protocol::Add(to.State().StackableItemInfos);
        stack->Tid = tid;
    }
    constexpr uint64_t kMost = INT64_MAX;  // of everything; counts are subtracted from one another
    // Both parts are at most INT64_MAX, so their sum can't wrap in 64 unsigned bits, and the outer
    // limit brings it back into range. Adding 5 to a full stack leaves it at INT64_MAX.
    stack->Cnt = std::min(kMost, stack->Cnt + std::min(count, kMost));
    to.server.accounts.MarkChanged();
    return Now(*stack);
}

// Refuses before it changes anything. Taking 0 of what the character doesn't have is allowed and
// answers with an empty record of that tid, so a cost of 0 needs no special case.
Shared<StackableItemInfo> TakeStack(Owner from, uint32_t tid, uint64_t count) {
    StackableItemInfo* stack = FindStack(from.character, tid);
    Require(count == 0 || (stack && stack->Cnt >= count), eServerErrorCode::NotEnoughStackItem);
    if (!stack) {
        auto none = protocol::New<StackableItemInfo>();
        none->Tid = tid;
        return none;
    }
    stack->Cnt = stack->Cnt - count;
    // The copy has to come before the erasing, which may free the record that `stack` points to.
    // Taking 5 of 7 leaves 2 in the list; taking all 7 removes the record, and the copy still
    // tells 0.
    auto left = Now(*stack);
    if (!left->Cnt)
        std::erase_if(from.State().StackableItemInfos, [=](const auto& kept) { return kept.Get() == stack; });
    from.server.accounts.MarkChanged();
    return left;
}

// ---- things with a serial

// The least and the most that a piece can have.
static std::pair<uint32_t, uint32_t> PowersOf(const Item_EquipTable& row) {
    return {GameCoreGroupLowData::GetItemEquipPowerMinPowerByPowerGroup(row.PowerGroup),
            GameCoreGroupLowData::GetItemEquipPowerMaxPowerByPowerGroup(row.PowerGroup)};
}

// Only draws, from the same range as GiveEquipment, and changes no record; what is done with the
// power is up to the caller.
uint32_t DrawPower(uint32_t tid) {
    const Item_EquipTable* row = GameCoreGroupLowData::GetItemEquipByTid(tid);
    Require(row, eServerErrorCode::EquipDataNotFound);
    const auto [least, most] = PowersOf(*row);
    return Between(least, most);
}

Shared<EquipmentInfo> GiveEquipment(Owner to, uint32_t tid, uint32_t enchantGrade, uint32_t powerId) {
    Item(tid, eItemCategory::ItemCategory_Equip);
    const Item_EquipTable* row = GameCoreGroupLowData::GetItemEquipByTid(tid);
    Require(row, eServerErrorCode::EquipDataNotFound);
    Require(enchantGrade <= row->MaxEnchantGrade, eServerErrorCode::EnchantEquip_MaxGrade);
    const auto [least, most] = PowersOf(*row);
    // A power of 0 means that one is to be drawn. With a range of 1 to 3, a power of 2 is kept as
    // asked and 4 is refused. This and the grade are checked before Make, so nothing is left
    // behind by a refusal.
    Require(!powerId || (powerId >= least && powerId <= most), eServerErrorCode::PowerIdNotFound);
    EquipmentInfo& item = Make(to, to.State().EquipmentInfos, tid);
    item.EnchantGrade = enchantGrade;
    item.PowerId = powerId ? powerId : Between(least, most);
    if (row->DefaultAttributeType) {
        item.AttributeType = eAttributeType(row->DefaultAttributeType);
        item.AttributeEnchantGrade = row->DefaultAttributeEnchantGrade;
    }
    return to.State().EquipmentInfos.back();
}

// Neither the tid nor the grades are checked against the tables here; they are taken from `like`
// as they are.
Shared<EquipmentInfo> GiveEquipment(Owner to, const EquipmentInfo& like) {
    EquipmentInfo& item = Make(to, to.State().EquipmentInfos, like.Tid);
    // The assignment below overwrites the whole record, so what Make wrote is set aside first. The
    // serial, the date, the lock and the position go back in: a locked or stored model still gives
    // a piece that is as free as any new one.
    const EquipmentInfo fresh = item;
    item = like;
    item.Gsn = fresh.Gsn;
    item.RegDT = fresh.RegDT;
    item.IsLock = fresh.IsLock;
    item.ItemPosition = fresh.ItemPosition;
    return to.State().EquipmentInfos.back();
}

Shared<AccessoryInfo> GiveAccessory(Owner to, uint32_t tid) {
    Item(tid, eItemCategory::ItemCategory_Accessory);
    const Item_AccessoryTable* row = GameCoreGroupLowData::GetAccessoryInfoByTid(tid);
    Require(row, eServerErrorCode::AccessoryDataNotFound);
    AccessoryInfo& item = Make(to, to.State().listAccessoryInfo, tid);
    DrawOptions(item.Options, row->AccessorySubOptionCnt, row->AccessorySubOption);
    return to.State().listAccessoryInfo.back();
}

// As with accessories, the options are drawn only after the record exists, since they are written
// straight into it. The grade is checked before that.
Shared<CrestInfo> GiveCrest(Owner to, uint32_t tid, uint32_t enchantGrade) {
    Item(tid, eItemCategory::ItemCategory_Crest);
    const Item_CrestTable* row = GameCoreGroupLowData::GetCrestInfoByTid(tid);
    Require(row, eServerErrorCode::CrestDataNotFound);
    Require(enchantGrade <= row->MaxEnchantGrade, eServerErrorCode::EnchantEquip_MaxGrade);
    CrestInfo& item = Make(to, to.State().listCrestInfo, tid);
    item.EnchantGrade = enchantGrade;
    DrawOptions(item.Options, row->CrestSubOptionCnt, row->CrestSubOption);
    return to.State().listCrestInfo.back();
}

Shared<RuneInfo> GiveRune(Owner to, uint32_t tid, uint32_t enchantGrade) {
    const Item_InfoTable& info = Item(tid, eItemCategory::ItemCategory_Rune);
    const Rune_InfoTable* row = GameCoreGroupLowData::GetRuneInfoByTid(tid);
    Require(row, eServerErrorCode::RuneDataNotFound);
    Require(enchantGrade <= row->MaxEnchant, eServerErrorCode::EnchantEquip_MaxGrade);
    RuneInfo& item = Make(to, to.State().listRuneInfo, tid);
    item.OriginGrade = info.ItemGrade;
    item.EnchantGrade = enchantGrade;
    // A rune gets one option at most. If nothing is drawn from the group, it comes without any.
    if (const auto* drawn = Draw<&Rune_SubOptionGroupTable::Rate>(
            GameCoreGroupLowData::GetRuneSubOptionGroupInfoByGroup(row->SubOptionGroup))) {
        auto& option = protocol::Add(item.Options);
        option.SubOpitonId = drawn->StatType;
        option.SubOpitonValue = Between(uint64_t(drawn->MinStatValue), uint64_t(drawn->MaxStatValue));
    }
    return to.State().listRuneInfo.back();
}

// The item row is all that is needed here; there are no drawn values to fill in after Make.
Shared<UniqueItemInfo> GiveUnique(Owner to, uint32_t tid) {
    Item(tid, eItemCategory::ItemCategory_NormalUnique);
    Make(to, to.State().UniqueItemInfos, tid);
    return to.State().UniqueItemInfos.back();
}

// Looks through all three lists of the presets, so it answers for creatures as well as for gear.
// Without presets nothing is worn.
bool IsWorn(const Character& character, uint64_t gsn) {
    const auto& presets = character.state.Preset;
    const auto isIn = [=](const auto& worn) {
        return std::ranges::any_of(worn, [=](const auto& record) { return record->Gsn == gsn; });
    };
    return presets && (isIn(presets->Equips) || isIn(presets->Polymorphs) || isIn(presets->Pets));
}

void RequireFree(const Character& character, uint64_t gsn) {
    // False means only that this list doesn't have the serial, so the chain below goes on to the
    // next one. A record that is found but not free throws at once with its own reason: position
    // first, then lock, then worn, so a piece both locked and worn is reported as locked.
    const auto isFree = [&](const auto& records) {
        const auto found = std::ranges::find_if(records, [=](const auto& record) { return record->Gsn == gsn; });
        if (found == records.end()) return false;
        if constexpr (requires { (*found)->ItemPosition; })  // stored, sent, lost, or on the market
            Require(eItemPosition((*found)->ItemPosition) == eItemPosition::ItemPosition_Inventory,
                    eServerErrorCode::ItemNotFoundInInven);
        Require(!(*found)->IsLock, eServerErrorCode::IsLocked);
        Require(!IsWorn(character, gsn), eServerErrorCode::ItemEquiped);
        return true;
    };
    const auto& state = character.state;
    Require(isFree(state.EquipmentInfos) || isFree(state.listRuneInfo) || isFree(state.listAccessoryInfo) ||
                isFree(state.listCrestInfo) || isFree(state.UniqueItemInfos),
            eServerErrorCode::ItemNotFoundInInven);
}

// Once RequireFree has passed, the lists are searched for the serial, and it is added to `gone`
// under the kind that lost a record. `gone` isn't cleared, so one answer can gather several calls.
void TakeItem(Owner from, uint64_t gsn, ResultDelItem& gone) {
    RequireFree(from.character, gsn);
    const auto take = [&](auto& records, std::vector<uint64_t>& serials) {
        if (std::erase_if(records, [=](const auto& record) { return record->Gsn == gsn; })) serials.push_back(gsn);
    };
    auto& state = from.State();
    take(state.EquipmentInfos, gone.EquipGsns);
    take(state.listRuneInfo, gone.RuneGsns);
    take(state.listAccessoryInfo, gone.AccessoryGsns);
    take(state.listCrestInfo, gone.CrestGsns);
    take(state.UniqueItemInfos, gone.UniqueItemGsns);
    from.server.accounts.MarkChanged();
}

// The pointer leads into the state itself, so a caller can open slots through it. Nothing is
// marked as changed here; whoever writes has to do that.
uint32_t* CrestSlotsOf(projectvosk_messages::ResCharacterLogin& state, projectvosk_enum::eEquipSlotType type) {
    auto& slots = state.CharSlotInfo.Ensure();
    switch (type) {
        case projectvosk_enum::eEquipSlotType::EquipSlotType_CrestAtk:
            return &slots.CrestAttackSlotCnt;
        case projectvosk_enum::eEquipSlotType::EquipSlotType_CrestDef:
            return &slots.CrestDefenseSlotCnt;
        case projectvosk_enum::eEquipSlotType::EquipSlotType_CrestUtil:
            return &slots.CrestUtilSlotCnt;
        case projectvosk_enum::eEquipSlotType::EquipSlotType_CrestSub:
            return &slots.CrestSubSlotCnt;
        default:
            return nullptr;
    }
}

}  // namespace practice
