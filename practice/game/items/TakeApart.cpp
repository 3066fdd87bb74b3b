// Taking apart, throwing away, and more room for the rest.
#include <set>

#include "client/model/items/ItemHelper.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "protocol/message_item.h"
#include "protocol/message_world.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/Melting.h"

using namespace projectvosk_messages;
using namespace practice;
using GameCoreGroupLowData::ConfigNumber;
using GameCoreGroupLowData::GetConfigValue1_Tid;
using projectvosk_enum::eItemCategory;

namespace {

// A tid of 0 stands for "nothing found". Enchant stays 0 for stacks and for records that have no
// such grade, and the checks then get that 0.
struct Thing {
    uint32_t tid = 0, enchant = 0;
    bool isLocked = false;
};

Thing ThingOf(const ResCharacterLogin& state, uint64_t gsn) {
    Thing thing;
    // Generic, because the four lists hold different record types. A gsn that is in none of them
    // leaves thing as it was built.
    const auto look = [&](const auto& records) {
        for (const auto& record : records) {
            if (record->Gsn != gsn) continue;
            thing = {record->Tid, 0, record->IsLock};
            // The test is made per record type, so lists whose records have no EnchantGrade still
            // compile and keep the 0 set just above.
            if constexpr (requires { record->EnchantGrade; }) thing.enchant = record->EnchantGrade;
        }
    };
    look(state.EquipmentInfos);
    look(state.listAccessoryInfo);
    look(state.listCrestInfo);
    look(state.listRuneInfo);
    // Without this a gsn in no list would go on to the table lookup as item 0.
    Require(thing.tid, eServerErrorCode::ItemNotFoundInInven);
    return thing;
}

// A locked stack can be used, but neither taken apart nor thrown away.
Thing StackOf(const ResCharacterLogin& state, uint32_t tid) {
    for (const auto& stack : state.StackableItemInfos)
        if (stack->Tid == tid) {
            Require(!stack->IsLock, eServerErrorCode::IsLocked);
            return {tid};
        }
    throw Refused{eServerErrorCode::ItemNotFoundInInven};
}

using Check = bool (*)(uint32_t tid, eItemCategory category, uint32_t enchantGrade, bool isLock);
// A missing table row and a failed check give the same refusal. The row is tested first, so check
// is never called through a null one.
void RequireAllowed(Check check, const Thing& thing) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(thing.tid);
    Require(row && check(thing.tid, row->ItemCategory, thing.enchant, thing.isLocked),
            eServerErrorCode::ItemNotFoundInInven);
}

// Takes the thing, pays, and gives what it was made of. The answer tells what was spent and what was gained.
void Melt(Player& player, const InvenSlotData& item, auto take, auto& answer) {
    // Both requirements stand before take(), so a refusal by either leaves the thing where it was.
    // take() in turn comes before the payment: if it refuses, as it does for something worn,
    // nothing has been paid yet. The caller decides through take how the thing goes, by serial or
    // by count.
    const Melting melting = ItemHelper::GetMelting(item);
    Require(!melting.parts.empty(), eServerErrorCode::ItemNotFoundInInven);
    Require(CountOf(*player.character, melting.costItem) >= melting.costCount, eServerErrorCode::NotEnoughStackItem);
    take();
    // With a cost of 0 the check above passes even for an empty bag, and no stack is touched. The
    // answer still gets its CostItem, with Cnt 0.
    if (melting.costCount) TakeStack(player, melting.costItem, melting.costCount);
    auto& cost = answer.CostItem.Ensure();
    cost.Tid = melting.costItem;
    cost.Cnt = melting.costCount;
    for (const Melting::Part& part : melting.parts) {
        GiveStack(player, part.tid, part.count);
        auto& got = protocol::Add(answer.RewardItems);
        got.Tid = part.tid;
        got.Cnt = part.count;
    }
}

// Worn ones are refused.
void Throw(Player& player, uint64_t gsn) {
    // TakeItem asks for a result to write to. The answers here name only the gsn, so it is dropped
    // at the end of the function.
    ResultDelItem gone;
    TakeItem(player, gsn, gone);
}

On<ReqDecompositionEquip> takeApart{[](Player& player, auto& request, auto& answer) {
    const Thing thing = ThingOf(player.State(), request.Gsn);
    RequireAllowed(ItemHelper::ReturnDisassemblePossible, thing);
    // One piece, with its serial and grade, so that GetMelting sees the very item that the lambda
    // then removes.
    Melt(
        player, InvenSlotData(thing.tid, 1, request.Gsn, thing.enchant), [&] { Throw(player, request.Gsn); }, answer);
    answer.TargetGsn = request.Gsn;
    answer.SlotType = request.SlotType;
    answer.ItemCategory = request.ItemCategory;
}};

On<ReqDecompositionStackableItem> takeStackApart{[](Player& player, auto& request, auto& answer) {
    const uint32_t tid = request.Item->Tid;
    const uint64_t count = request.Item->Cnt;
    // StackOf has already refused a locked or absent stack, so the check gets enchant 0 and isLock
    // false.
    RequireAllowed(ItemHelper::ReturnDisassemblePossible, StackOf(player.State(), tid));
    // Taking zero pieces apart is refused here, before Melt can work out parts or a price for it.
    Require(count, eServerErrorCode::ItemNotFoundInInven);
    Melt(
        player, InvenSlotData(tid, count), [&] { TakeStack(player, tid, count); }, answer);
    answer.TargetItem = request.Item;
}};

On<ReqDelEquip> throwAway{[](Player& player, auto& request, auto& answer) {
    RequireAllowed(ItemHelper::ReturnDeletePossible, ThingOf(player.State(), request.Gsn));
    Throw(player, request.Gsn);
    answer.Gsn = request.Gsn;
    answer.SlotType = request.SlotType;
    answer.ItemCategory = request.ItemCategory;
}};

On<ReqDelRune> throwRunesAway{[](Player& player, auto& request, auto& answer) {
    // Gsns that passed already in this request. For 5, 7, 5 the third insert answers false and the
    // whole request is refused. Otherwise the second loop would come to 5 again after it had gone.
    std::set<uint64_t> known;
    for (const uint64_t gsn : request.Gsns) {  // all of them or none
        Require(known.insert(gsn).second, eServerErrorCode::ItemGsnDuplicate);
        RequireAllowed(ItemHelper::ReturnDeletePossible, ThingOf(player.State(), gsn));
        RequireFree(*player.character, gsn);
    }
    // Reached only when each gsn has passed all three checks. A refusal at the third of five
    // therefore leaves the first two in place.
    for (const uint64_t gsn : request.Gsns) {
        Throw(player, gsn);
        answer.Gsns.push_back(gsn);
    }
}};

On<ReqDelStackableItem> throwStackAway{[](Player& player, auto& request, auto& answer) {
    const uint32_t tid = request.Item->Tid;
    RequireAllowed(ItemHelper::ReturnDeletePossible, StackOf(player.State(), tid));
    auto& left = answer.Item.Ensure();
    left.Tid = tid;
    // TakeStack answers the stack as it is afterwards, so Cnt is what remains and not what was
    // thrown away.
    left.Cnt = TakeStack(player, tid, request.Item->Cnt)->Cnt;
}};

// So many more slots, at the price of one item each. Answers what was spent.
template <class Slots>
uint64_t BuySlots(Player& player, Slots& slots, uint32_t more, uint32_t limits) {
    // limits is the first of two neighbouring config keys, and the ceiling is the sum of both:
    // values of 100 and 50 allow 150 slots. Whoever moves InventorySlots or RuneSlots must keep
    // the partner key right behind it.
    const uint32_t most = uint32_t(GetConfigValue1_Tid(limits) + GetConfigValue1_Tid(limits + 1));
    Require(more && uint32_t(slots) + more <= most, eServerErrorCode::ItemNotFoundInInven);
    // Widened before the multiplication, so the product is worked out in 64 bits. At a cost of 50,
    // 10 more slots make 500.
    const uint64_t price = uint64_t(ConfigNumber(config::InventorySlotCost)) * more;
    // Paid before the slots grow, so that a refusal here leaves their number unchanged.
    TakeStack(player, ConfigNumber(config::InventorySlotCostItem), price);
    slots = uint32_t(slots) + more;
    player.Remember();
    return price;
}

On<ReqExtendInvenNormalSlot> moreRoom{[](Player& player, auto& request, auto& answer) {
    // A reference into the player's state, not a copy: BuySlots raises the number in place, and
    // the answer below reads the new total. With 40 slots and 5 bought it says 45.
    auto& slots = player.State().CharSlotInfo.Ensure().InvenNormalSlotCount;
    answer.ConsumedItemCnt = BuySlots(player, slots, request.SlotCnt, config::InventorySlots);
    answer.ConsumedItemTid = ConfigNumber(config::InventorySlotCostItem);
    answer.InvenNormalSlotCount = slots;
}};

On<ReqExtendInvenRuneSlot> moreRunes{[](Player& player, auto& request, auto& answer) {
    auto& slots = player.State().CharSlotInfo.Ensure().InvenRuneSlotCount;
    // The same purchase at the same price per slot, but against the ceiling for runes and with a
    // count of its own.
    answer.ConsumedItemCnt = BuySlots(player, slots, request.SlotCnt, config::RuneSlots);
    answer.ConsumedItemTid = ConfigNumber(config::InventorySlotCostItem);
    answer.InvenRuneSlotCount = slots;
}};

}  // namespace
