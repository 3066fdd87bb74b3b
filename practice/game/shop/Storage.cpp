// Selling to the village, and what lies in a character's storage.
#include <algorithm>
#include <map>
#include <set>

#include "client/model/items/ItemHelper.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_contents.h"
#include "rules/items/ItemLimits.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemPosition;
using razevazurov_urediv::StackableItemCountInfo;
using razevazurov_urediv::StorageInfo;

namespace {

constexpr uint32_t kGold = 2;

Shared<StackableItemCountInfo> Total(const StackableItemInfo& stack) {
    auto total = protocol::New<StackableItemCountInfo>();
    total->Tid = stack.Tid;
    total->Cnt = stack.Cnt;
    return total;
}

eItemCategory CategoryOf(uint32_t tid) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    Require(row, eServerErrorCode::ItemDataNotFound);
    return row->ItemCategory;
}

// All that a list asks for, added up before any of it is done.
class Asked {
public:
    explicit Asked(const auto& items) {
        for (const auto& item : items) {
            if (item->item_gsn) {
                Require(pieces.insert(item->item_gsn).second, eServerErrorCode::ItemGsnDuplicate);
                continue;
            }
            uint64_t& sum = stacks[item->item_tid];
            Require(item->item_count && item->item_count <= ~sum, eServerErrorCode::NotEnoughStackItem);
            sum += item->item_count;
        }
    }
    void RequireStacks(auto countOf) const {
        for (const auto& [tid, count] : stacks) Require(countOf(tid) >= count, eServerErrorCode::NotEnoughStackItem);
    }
    const std::map<uint32_t, uint64_t>& Stacks() const { return stacks; }
    const std::set<uint64_t>& Pieces() const { return pieces; }

private:
    std::map<uint32_t, uint64_t> stacks;
    std::set<uint64_t> pieces;
};

// Calls `act` with the character's record of that serial, whatever it is.
template <class Act>
void WithRecord(Player& player, uint64_t gsn, Act act) {
    auto& state = player.State();
    const auto find = [&](const auto& records) {
        for (const auto& record : records)
            if (record->Gsn == gsn) {
                act(record);
                return true;
            }
        return false;
    };
    Require(find(state.EquipmentInfos) || find(state.listAccessoryInfo) || find(state.listCrestInfo) ||
                find(state.listRuneInfo) || find(state.UniqueItemInfos),
            eServerErrorCode::ItemNotFoundInInven);
}

uint32_t EnchantOf(const auto& record) {
    if constexpr (requires { record.EnchantGrade; }) return record.EnchantGrade;
    return 0;
}

// What is known of a thing that somebody names by its serial, or of a stack.
struct Facts {
    eItemCategory category{};
    uint32_t enchant = 0;
    bool isLocked = false;
    eItemPosition position = eItemPosition::ItemPosition_Inventory;
};
Facts FactsOf(Player& player, const auto& item) {
    Facts facts{.category = CategoryOf(item.item_tid)};
    for (const auto& stack : player.State().StackableItemInfos)
        if (!item.item_gsn && stack->Tid == item.item_tid) facts.isLocked = stack->IsLock;
    if (item.item_gsn)
        WithRecord(player, item.item_gsn, [&](const auto& record) {
            Require(record->Tid == item.item_tid, eServerErrorCode::ItemNotFoundInInven);
            facts.enchant = EnchantOf(*record);
            facts.isLocked = record->IsLock;
            if constexpr (requires { record->ItemPosition; }) facts.position = eItemPosition(record->ItemPosition);
        });
    return facts;
}

// ---- selling

On<ReqSellItem> sell{[](Player& player, auto& request, auto& answer) {
    const Character& character = *player.character;
    const Asked asked(request.sell_item_array);
    asked.RequireStacks([&](uint32_t tid) { return CountOf(character, tid); });
    for (const uint64_t gsn : asked.Pieces()) RequireFree(character, gsn);
    std::map<uint32_t, uint64_t> gains;
    for (const auto& item : request.sell_item_array) {
        const Facts facts = FactsOf(player, *item);
        Require(ItemHelper::IsForSale(item->item_tid, facts.category, facts.enchant, facts.isLocked),
                eServerErrorCode::SellItem_ItemCategory);
        const auto price = ItemHelper::ReturnSellpriceItemNCount(item->item_tid, facts.category, facts.enchant);
        gains[price.itemTid] += uint64_t(price.count) * (item->item_gsn ? 1 : item->item_count);
    }
    ResultDelItem gone;
    for (const uint64_t gsn : asked.Pieces()) TakeItem(player, gsn, gone);
    for (const auto& [tid, count] : asked.Stacks()) answer.RemoveStackItems.push_back(TakeStack(player, tid, count));
    answer.RemoveUniqueGsns = gone.UniqueItemGsns;
    answer.RemoveEquipGsns = gone.EquipGsns;
    answer.RemoveRuneGsns = gone.RuneGsns;
    answer.RemoveAccessoryGsns = gone.AccessoryGsns;
    answer.RemoveCrestGsns = gone.CrestGsns;
    for (const auto& [money, count] : gains) answer.RewardStackItems.push_back(Total(*GiveStack(player, money, count)));
    player.Remember();
}};

// ---- the storage

StorageInfo* Stored(Player& player, uint32_t tid) {
    auto& stacks = player.State().listStorageInfo;
    const auto found = std::ranges::find_if(stacks, [=](const auto& stack) { return stack->ItemTid == tid; });
    return found == stacks.end() ? nullptr : found->Get();
}
Shared<StorageInfo> Now(const StorageInfo& stack) { return Shared<StorageInfo>(new StorageInfo(stack)); }

size_t SlotsInUse(const Character& character) {
    const auto& state = character.state;
    const auto count = [](const auto& records) {
        return std::ranges::count(records, eItemPosition::ItemPosition_Storage,
                                  [](const auto& record) { return eItemPosition(record->ItemPosition); });
    };
    return state.listStorageInfo.size() + size_t(count(state.EquipmentInfos) + count(state.listAccessoryInfo) +
                                                 count(state.listCrestInfo) + count(state.listRuneInfo));
}

template <class Answer>
void MoveRecord(Player& player, uint64_t gsn, eItemPosition to, Answer& answer) {
    WithRecord(player, gsn, [&](const auto& record) {
        if constexpr (requires { record->ItemPosition; })
            record->ItemPosition = std::decay_t<decltype(record->ItemPosition)>(to);
        const auto tell = [&](auto& gear, auto& accessories, auto& crests, auto& runes) {
            const auto add = [&](auto& list) {
                if constexpr (std::is_same_v<std::decay_t<decltype(record)>,
                                             typename std::decay_t<decltype(list)>::value_type>)
                    list.push_back(record);
            };
            add(gear), add(accessories), add(crests), add(runes);
        };
        if constexpr (requires { answer.StorageEquipments; })
            tell(answer.StorageEquipments, answer.StorageAccessories, answer.StorageCrests, answer.StorageRunes);
        else
            tell(answer.Equipments, answer.Accessories, answer.Crests, answer.Runes);
    });
}

On<ReqInvenToStorage> store{[](Player& player, auto& request, auto& answer) {
    const Character& character = *player.character;
    const Asked asked(request.listAddStorageInfo);
    asked.RequireStacks([&](uint32_t tid) { return CountOf(character, tid); });
    for (const uint64_t gsn : asked.Pieces()) Require(!IsWorn(character, gsn), eServerErrorCode::ItemEquiped);
    for (const auto& item : request.listAddStorageInfo) {
        const Facts facts = FactsOf(player, *item);
        Require(facts.category != eItemCategory::ItemCategory_NormalUnique &&
                    facts.position == eItemPosition::ItemPosition_Inventory,
                eServerErrorCode::ItemNotFoundInInven);
        Require(ItemHelper::ReturnStoragePossible(item->item_tid, facts.category, facts.enchant, facts.isLocked),
                eServerErrorCode::IsLocked);
    }
    const auto isNew = [&](const auto& stack) { return !Stored(player, stack.first); };
    const size_t more = asked.Pieces().size() + size_t(std::ranges::count_if(asked.Stacks(), isNew));
    Require(SlotsInUse(character) + more <= player.account->storageSlots, eServerErrorCode::InvenFull);
    for (const uint64_t gsn : asked.Pieces()) MoveRecord(player, gsn, eItemPosition::ItemPosition_Storage, answer);
    for (const auto& [tid, count] : asked.Stacks()) {
        answer.Items.push_back(TakeStack(player, tid, count));
        StorageInfo* stack = Stored(player, tid);
        if (!stack) {
            stack = &protocol::Add(player.State().listStorageInfo);
            stack->ItemTid = tid;
        }
        stack->ItemCount = stack->ItemCount + count;
        answer.StorageStackItems.push_back(Now(*stack));
    }
    player.Remember();
}};

On<ReqStorageToInven> takeOut{[](Player& player, auto& request, auto& answer) {
    for (const auto& item : request.listGetStorageInfo)
        if (item->item_gsn == ~uint64_t(0)) item->item_gsn = 0;  // so crafting says that it stacks
    const Asked asked(request.listGetStorageInfo);
    asked.RequireStacks([&](uint32_t tid) {
        const StorageInfo* stack = Stored(player, tid);
        return stack ? uint64_t(stack->ItemCount) : 0;
    });
    std::map<uint32_t, uint64_t> fees;  // once an entry, however many
    std::vector<Gain> gains;
    for (const auto& item : request.listGetStorageInfo) {
        const Facts facts = FactsOf(player, *item);
        Require(!item->item_gsn || facts.position == eItemPosition::ItemPosition_Storage,
                eServerErrorCode::ItemNotFoundInInven);
        const Item_InfoTable& row = *GetItemInfoByTid(item->item_tid);
        fees[row.StorageCommissionItemID ? row.StorageCommissionItemID : kGold] += row.StorageCommissionItemCount;
        gains.push_back({item->item_tid, item->item_gsn ? 1 : uint64_t(item->item_count)});
    }
    RequireRoom(*player.character, gains);
    for (const auto& [tid, count] : fees)
        Require(CountOf(*player.character, tid) >= count, eServerErrorCode::NotEnoughStackItem);
    for (const auto& [tid, count] : fees)
        if (count) answer.CommisionStackItems.push_back(Total(*TakeStack(player, tid, count)));
    for (const uint64_t gsn : asked.Pieces()) MoveRecord(player, gsn, eItemPosition::ItemPosition_Inventory, answer);
    for (const auto& [tid, count] : asked.Stacks()) {
        StorageInfo& stack = *Stored(player, tid);
        stack.ItemCount = stack.ItemCount - count;
        answer.StorageStackItems.push_back(Now(stack));
        answer.Items.push_back(GiveStack(player, tid, count));
    }
    std::erase_if(player.State().listStorageInfo, [](const auto& one) { return !one->ItemCount; });
    player.Remember();
}};

On<ReqStorageSlotOpen> moreSlots{[](Player& player, auto& request, auto& answer) {
    Account& account = *player.account;
    const int64_t most = int64_t(GetConfigValue1_Tid(config::StorageSlots)) +
                         GetConfigValue1_Tid(config::StorageSlotsToBuy),
                  count = request.open_slot_count;
    Require(count > 0 && account.storageSlots + count <= most, eServerErrorCode::InvenFull);
    auto& cost = answer.cost_stack_iteminfo.Ensure();  // what it was, not what is left
    cost.Tid = ConfigNumber(config::StorageSlotCostItem);
    cost.Cnt = uint64_t(ConfigNumber(config::StorageSlotCost)) * uint64_t(count);
    TakeStack(player, cost.Tid, cost.Cnt);
    account.storageSlots += uint32_t(count);
    answer.storage_slot_count = int32_t(account.storageSlots);
    player.Remember();
}};

}  // namespace
