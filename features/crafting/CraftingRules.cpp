/*
 * Decides what the player can make, how often, and what a make brings. MaterialsOf first settles
 * which materials are used, stepping over to substitutes where needed; TimesOf then divides what
 * is spare by what they take together, and IsPossible adds level and guild. The functions that
 * count share one SpareItems given by the caller, so their answers agree with each other. ResultOf
 * works the other way, from the server's answer to a list of items.
 */
#include "features/crafting/CraftingRules.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/MakingLimits.h"
#include "gamedata/lookups/Craft.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MakeItem_FailedItemTable.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "rules/guild/MyGuild.h"
#include "rules/time/Expiry.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemCategory;

namespace {

uint64_t Owned(const MakeItem_MaterialTable& material, const SpareItems& spare) {
    return spare.Count(material.MaterialItemID, material.ConditionEnchant);
}
bool IsSameThing(const MakeItem_MaterialTable& one, const MakeItem_MaterialTable& other) {
    return one.MaterialItemID == other.MaterialItemID && one.ConditionEnchant == other.ConditionEnchant;
}
// What one make takes of that thing, by all the materials together.
uint64_t NeedOf(const MakeItem_MaterialTable& thing, const Crafting::Materials& materials) {
    // Materials that name the same item at the same grade draw on the same pieces, so their needs
    // add up: 2 and 3 make 5.
    uint64_t need = 0;
    for (const MakeItem_MaterialTable* each : materials)
        if (IsSameThing(*each, thing)) need += each->NeedCount;
    return need;
}
bool SufficesBeside(const Crafting::Materials& others, const MakeItem_MaterialTable& material,
                    const SpareItems& spare) {
    // The others' share comes off first: with 5 owned, 3 taken by them and 3 needed here, 5 >= 6
    // fails. A need of 0 never suffices, in line with TimesOf.
    return material.NeedCount && Owned(material, spare) >= NeedOf(material, others) + material.NeedCount;
}

float WeightOf(uint32_t item) {
    const Item_InfoTable* row = GetItemInfoByTid(item);
    return row ? float(row->ItemWeight) : 0;
}

}  // namespace

namespace Crafting {

bool IsOffered(const MakeItem_InfoTable& recipe) {
    return recipe.MakeItemHide != 1 && IsOfferedHere(recipe.ServerApplyGroup, NoServers::Nowhere);
}
bool FitsLevel(const MakeItem_InfoTable& recipe) {
    const auto& window = recipe.MakeItemLimitPlayerLevel;
    const uint32_t level = NetData::GetCharInfoCurrentLevel();
    // Fewer than two entries mean no limit, and a 0 leaves that end open: {20, 0} fits from level
    // 20 upwards, {0, 40} up to 40.
    return window.size() < 2 || ((!window[0] || level >= window[0]) && (!window[1] || level <= window[1]));
}
bool FitsGuild(const MakeItem_InfoTable& recipe) {
    const auto position = uint32_t(UIGuildManager::MyGuildPosition());
    // Position n is bit n - 1 of the mask, so position 3 tests the value 4. A mask of 0 lets
    // everyone in; with any other, position 0 is refused before the shift, which would be by a
    // negative count.
    return !recipe.UseableLimitTarget || (position && recipe.UseableLimitTarget & 1u << (position - 1));
}
std::optional<uint32_t> LeftOfLimit(const MakeItem_InfoTable& recipe) {
    // No limit is nullopt, which callers must tell from 0, a limit that is used up.
    if (!recipe.MakeLimitCount) return std::nullopt;
    // The cap keeps the unsigned subtraction from wrapping: 7 made of a limit of 5 leaves 0.
    return recipe.MakeLimitCount -
           std::min<uint32_t>(recipe.MakeLimitCount, NetData::GetMakeItemLimitCount(recipe.MakeLimitType, recipe.TID));
}

Materials SubstitutesOf(const MakeItem_MaterialTable& material) {
    Materials others;
    // A group of 0 means that nothing can stand in. The material itself belongs to its group and
    // is left out.
    if (material.SubstitutionMaterial)
        for (const MakeItem_MaterialTable* row :
             GetMakeItemMaterialBySubstitutionMaterial(material.SubstitutionMaterial))
            if (row->TID != material.TID) others.push_back(row);
    return others;
}

// Goes through the materials in order, each judged beside those already picked, so an earlier one
// has first claim. With 3 owned and two materials that need 2 of the same thing, the first stays
// and the second looks for a substitute.
Materials MaterialsOf(const MakeItem_InfoTable& recipe, const SpareItems& spare) {
    constexpr uint32_t kStepsIn = 2;  // by itself; others only by hand
    Materials materials;
    for (const uint32_t tid : recipe.ConditioMaterialGroup) {
        const MakeItem_MaterialTable* material = GetMakeItemMaterialByTid(tid);
        // Ids without a row are passed over, so places in the result needn't match those in the
        // recipe.
        if (!material) continue;
        if (!SufficesBeside(materials, *material, spare)) {
            const Materials others = SubstitutesOf(*material);
            const auto found = std::ranges::find_if(others, [&](const MakeItem_MaterialTable* other) {
                return other->MaterialType == kStepsIn && SufficesBeside(materials, *other, spare);
            });
            // If no substitute suffices either, the recipe's own material stays and TimesOf comes
            // to 0 by it.
            if (found != others.end()) material = *found;
        }
        materials.push_back(material);
    }
    return materials;
}

bool Suffices(const MakeItem_MaterialTable& material, const SpareItems& spare) {
    return SufficesBeside({}, material, spare);
}

uint32_t TimesOf(const Materials& materials, const SpareItems& spare) {
    // No materials means no makes. The start value also bounds the result, so the cast at the end
    // loses nothing.
    uint64_t times = materials.empty() ? 0 : INT32_MAX;
    // Divides by the joint need: 10 owned, with 2 and 3 needed of the same thing, gives 10 / 5 = 2
    // for both. A need of 0 gives 0, and the minimum keeps it there.
    for (const MakeItem_MaterialTable* material : materials)
        times = material->NeedCount ? std::min(times, Owned(*material, spare) / NeedOf(*material, materials)) : 0;
    return uint32_t(times);
}
uint32_t TimesOf(const MakeItem_InfoTable& recipe, const SpareItems& spare) {
    const uint32_t times = TimesOf(MaterialsOf(recipe, spare), spare);
    if (!times || !UILogic::CheckMakeAvailableTime(recipe.TID)) return 0;
    // Without a limit, value_or gives back the times themselves and the minimum changes nothing.
    return std::min(times, LeftOfLimit(recipe).value_or(times));
}
bool IsPossible(const MakeItem_InfoTable& recipe, const SpareItems& spare) {
    return FitsLevel(recipe) && FitsGuild(recipe) && TimesOf(recipe, spare);
}

std::vector<uint64_t> PossibleRecipes() {
    std::vector<uint64_t> possible;
    // Counted once for the whole list. Each recipe is judged as if it were the only one, so the
    // same pieces can make several possible.
    const SpareItems spare;
    // IsPossible doesn't ask whether a recipe is offered, so that has to be checked beside it.
    for (const MakeItem_InfoTable* recipe : GetMakeItemInfoList())
        if (IsOffered(*recipe) && IsPossible(*recipe, spare)) possible.push_back(recipe->TID);
    return possible;
}

bool IsTooHeavy(const MakeItem_InfoTable& recipe, const Materials& materials) {
    double more = WeightOf(recipe.MakeResultItemID);
    std::vector<uint32_t> gone;
    for (const MakeItem_MaterialTable* material : materials)
        if (std::ranges::find(gone, material->MaterialItemID) == gone.end()) {
            gone.push_back(material->MaterialItemID);
            more -= WeightOf(material->MaterialItemID);
        }
    return NetData::GetRemainInventoryWeight(more) < 0;
}

bool IsStack(uint32_t item) {
    const Item_InfoTable* row = GetItemInfoByTid(item);
    // An item without a row counts as no stack.
    const auto category = row ? row->ItemCategory : eItemCategory::ItemCategory_None;
    return category == eItemCategory::ItemCategory_ServerStack || category == eItemCategory::ItemCategory_NormalStack;
}

bool CanFail(const MakeItem_InfoTable& recipe) {
    // The rate that counts as certain; at 999,999 a make can still fail.
    constexpr uint32_t kAlways = 1'000'000;
    return recipe.SuccessRate < kAlways;
}
std::vector<InvenSlotData> LeftByFailure(const MakeItem_InfoTable& recipe) {
    std::vector<InvenSlotData> left;
    // Ids without a row are left out, so the list can be empty even for a recipe that can fail.
    for (const uint32_t tid : recipe.FailedMakeResultItemGroup)
        if (const MakeItem_FailedItemTable* row = GetMakeItemFailedItemInfoByTid(tid))
            left.emplace_back(row->FailedMakeResultItemID, row->FailedMakeResultCount, 0,
                              row->FailedMakeResultItemEnchantGrade);
    return left;
}

// The answer tells only new totals of what stacks, so how much came is what the tables promise.
Result ResultOf(const MakeItem_InfoTable& recipe, const razevazurov_urediv::MakingItemResultInfo& told) {
    // Great is asked first and wins even when IsSuccess is set too.
    Result result{told.IsGreateSuccess ? MakeOutcome::Great
                  : told.IsSuccess     ? MakeOutcome::Success
                                       : MakeOutcome::Failure,
                  {}};
    const auto add = [&](const auto& records, eInvenItemType type) {
        for (const auto& record : records) {
            uint32_t grade = 0;
            // Some kinds of record have no EnchantGrade; the check at compile time lets one lambda
            // serve them all, with grade 0 for those.
            if constexpr (requires { record->EnchantGrade; }) grade = record->EnchantGrade;
            result.items.emplace_back(type, record->Tid, 1, 0, grade);
        }
    };
    // Each record is one piece. The mail arrays are listed beside the received ones, so the result
    // names those pieces as well.
    if (const auto& got = told.ResultGetItem) {
        add(got->recv_equip_array, eInvenItemType::Equip);
        add(got->mail_equip_array, eInvenItemType::Equip);
        add(got->recv_rune_array, eInvenItemType::Rune);
        add(got->mail_rune_array, eInvenItemType::Rune);
        add(got->recv_accessory_array, eInvenItemType::Equip);
        add(got->recv_crest_array, eInvenItemType::Equip);
        add(got->recv_uniqueitem_array, eInvenItemType::Unique);
    }
    const auto addStack = [&](uint32_t item, uint64_t count) {
        // Only stacks are added from the tables. Gear is already listed from the answer's records
        // and would otherwise appear twice.
        if (IsStack(item)) result.items.emplace_back(eInvenItemType::Item, item, count);
    };
    if (result.outcome == MakeOutcome::Great) {
        addStack(recipe.GreatMakeResultItemID, recipe.GreatMakeResultCount);
    } else if (result.outcome == MakeOutcome::Success) {
        addStack(recipe.MakeResultItemID, recipe.MakeResultCount);
    } else {
        for (const InvenSlotData& item : LeftByFailure(recipe)) addStack(item.tid, item.cnt);
    }
    return result;
}

}  // namespace Crafting
