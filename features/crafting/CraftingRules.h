#pragma once
#include <optional>
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "protocol/record_item.h"
#include "rules/items/SpareItems.h"

struct MakeItem_InfoTable;
struct MakeItem_MaterialTable;

// What can be made, how often and of what.
namespace Crafting {

bool IsOffered(const MakeItem_InfoTable& recipe);  // on the player's server
bool FitsLevel(const MakeItem_InfoTable& recipe);
bool FitsGuild(const MakeItem_InfoTable& recipe);                       // only some positions may make it
std::optional<uint32_t> LeftOfLimit(const MakeItem_InfoTable& recipe);  // until the next reset; none: no limit

// ---- materials, each a row that says how much of an item one make takes

using Materials = std::vector<const MakeItem_MaterialTable*>;

// Those of the recipe. One that is short gives its place to the first substitute of which there is enough.
Materials MaterialsOf(const MakeItem_InfoTable& recipe, const SpareItems& spare);
Materials SubstitutesOf(const MakeItem_MaterialTable& material);
bool Suffices(const MakeItem_MaterialTable& material, const SpareItems& spare);  // for one make
// How often they suffice, where several that are the same item share it. 0 without materials.
uint32_t TimesOf(const Materials& materials, const SpareItems& spare);

// How often the player can make it now, by materials and limit; 0 also when its time is over.
uint32_t TimesOf(const MakeItem_InfoTable& recipe, const SpareItems& spare);
bool IsPossible(const MakeItem_InfoTable& recipe, const SpareItems& spare);  // and is allowed to
std::vector<uint64_t> PossibleRecipes();                                     // of all that are offered

// The result weighs more than what goes, and that is too much.
bool IsTooHeavy(const MakeItem_InfoTable& recipe, const Materials& materials);

// ---- results

bool IsStack(uint32_t item);
bool CanFail(const MakeItem_InfoTable& recipe);
std::vector<InvenSlotData> LeftByFailure(const MakeItem_InfoTable& recipe);

enum class MakeOutcome : uint8_t { Great, Success, Failure };
struct Result {
    MakeOutcome outcome = MakeOutcome::Failure;
    std::vector<InvenSlotData> items;
};
Result ResultOf(const MakeItem_InfoTable& recipe, const razevazurov_urediv::MakingItemResultInfo& told);

}  // namespace Crafting
