/*
 * Turns materials and a number of makes into what two requests carry: first the items to bring
 * from storage, with the slots, weight and fee that takes, then the materials of the make itself.
 * WhyNotFetch judges the first before it is sent. Both builders treat rows with equal item id and
 * grade as one thing and take its pieces from the front of the SpareItems list.
 */
#include "features/crafting/MakeRequests.h"

#include <algorithm>
#include <map>

#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"

namespace {

using Thing = std::pair<uint32_t, uint32_t>;  // item id, grade
Thing ThingOf(const MakeItem_MaterialTable& material) { return {material.MaterialItemID, material.ConditionEnchant}; }

void Add(Crafting::Fetch& fetch, const Item_InfoTable& item, uint64_t gsn, uint64_t count) {
    constexpr uint64_t kStacks = ~uint64_t(0);
    auto& line = protocol::Add(fetch.items);
    line.item_tid = item.TID;
    line.item_gsn = gsn ? gsn : kStacks;
    line.item_count = count;
    // A piece takes a slot of its own; a stack takes one if the bag holds none of the item yet.
    fetch.slots += gsn || !NetData::GetStackableItemCount(item.TID);
    fetch.weight += double(item.ItemWeight) * double(count);
    const uint32_t paidIn = item.StorageCommissionItemID ? item.StorageCommissionItemID : GoodsInfo::CpTid();
    // The commission is charged once per line, whatever the count. Lines paid in the same currency
    // are summed, so two at 100 become one cost of 200.
    const auto cost = std::ranges::find(fetch.fee, paidIn, &Cost::tid);
    if (cost == fetch.fee.end())
        fetch.fee.push_back({paidIn, item.StorageCommissionItemCount});
    else
        cost->count += item.StorageCommissionItemCount;
}

}  // namespace

Crafting::Fetch Crafting::FetchFor(const Materials& materials, uint32_t times, const SpareItems& spare) {
    std::map<Thing, uint64_t> needs;
    for (const MakeItem_MaterialTable* material : materials)
        needs[ThingOf(*material)] += uint64_t(material->NeedCount) * times;
    Fetch fetch;
    for (const auto& [thing, need] : needs) {
        const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(thing.first);
        if (!item) continue;
        const auto pieces = spare.Pieces(thing.first, thing.second);
        // Pieces already in the bag count towards the need but get no line.
        for (const SpareItems::Piece& piece : pieces.first(std::min<size_t>(need, pieces.size())))
            if (piece.isStored) Add(fetch, *item, piece.gsn, 1);
        const uint64_t carried = NetData::GetStackableItemCount(thing.first);
        // Rows of 3 and 1 ore for 5 makes need 20 together; with 8 carried, 12 are fetched.
        if (IsStack(thing.first) && carried < need) Add(fetch, *item, 0, need - carried);
    }
    return fetch;
}

Refusal Crafting::WhyNotFetch(const Fetch& fetch) {
    if (NetData::GetRemainInventoryWeight(fetch.weight) < 0) return Refusal::With(said::BagWouldBeTooHeavy);
    if (NetData::GetRemainItemSlotCnt() < fetch.slots) return Refusal::With(said::BagFull);
    if (ItemHelper::FirstMissing(fetch.fee)) return Refusal::With("CommonUI_1168");
    return {};
}

std::vector<protocol::Shared<razevazurov_urediv::MakingMaterialInfo>> Crafting::ListOf(const Materials& materials,
                                                                                       uint32_t times,
                                                                                       const SpareItems& spare) {
    // Gets one line per material in the order given; UsedUp pairs the two by index.
    std::vector<protocol::Shared<razevazurov_urediv::MakingMaterialInfo>> list;
    std::map<Thing, size_t> used;
    for (const MakeItem_MaterialTable* material : materials) {
        auto& line = protocol::Add(list);
        line.Tid = material->TID;
        line.Group = material->SubstitutionMaterial ? material->SubstitutionMaterial : material->TID;
        const auto pieces = spare.Pieces(material->MaterialItemID, material->ConditionEnchant);
        // A reference, so a later row of the same thing goes on where this one stopped: with needs
        // of 1 and 2, the first names piece 0 and the second pieces 1 and 2.
        size_t& next = used[ThingOf(*material)];
        const size_t end = std::min<size_t>(pieces.size(), next + uint64_t(material->NeedCount) * times);
        for (; next < end; ++next) line.Gsns.push_back(pieces[next].gsn);
    }
    return list;
}
