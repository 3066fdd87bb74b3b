#include "practice/game/settings/PickUp.h"

#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "practice/game/Stats.h"
#include "protocol/enum.h"

using projectvosk_enum::eItemCategory;
using enum projectvosk_enum::eGameOptionType;

namespace practice {

namespace {

// What a new character begins with: it takes everything, and hears of guilds that want it.
NewCharacter takesAll{[](PracticeServer&, Character& character) {
    const std::pair<projectvosk_enum::eGameOptionType, uint32_t> options[] = {
        {eGameOptionType_EquipmentAcquisitionOnOff, 1},
        {eGameOptionType_DropItemTakeMakingMaterial, 1},
        {eGameOptionType_DropItemTakeRecover, 1},
        {eGameOptionType_NotGuildInvitation, 0}};
    for (const auto& [type, value] : options) {
        auto& option = protocol::Add(character.state.listGameOptionInfo);
        option.GameOptionType = type;
        option.OptionValue = value;
    }
}};

uint32_t Chosen(const Character& character, projectvosk_enum::eGameOptionType type, uint32_t otherwise) {
    for (const auto& option : character.state.listGameOptionInfo)
        if (option->GameOptionType == type) return option->OptionValue;
    return otherwise;
}

double WeightOf(const auto& records, auto isCarried) {
    double weight = 0;
    for (const auto& record : records)
        if (const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(record->Tid);
            row && isCarried(*record)) {
            if constexpr (requires { record->Cnt; })
                weight += double(row->ItemWeight) * double(record->Cnt);
            else
                weight += double(row->ItemWeight);
        }
    return weight;
}

bool IsHeavy(const Character& character, uint32_t choice) {
    constexpr double kShares[] = {0, 0.5, 0.8};
    if (!choice || choice >= std::size(kShares)) return false;
    const auto lies = [](const auto& item) {
        return item.ItemPosition == projectvosk_enum::eItemPosition::ItemPosition_Inventory;
    };
    const auto stats = StatsOf(character);
    const auto most = stats.find(projectvosk_enum::eActorTotalStat::TotalWeight);
    const double carried = WeightOf(character.state.EquipmentInfos, lies) +
                           WeightOf(character.state.StackableItemInfos, [](const auto&) { return true; });
    return most != stats.end() && carried >= kShares[choice] * most->second;
}

}  // namespace

bool PicksUp(const Character& character, uint32_t itemTid) {
    constexpr uint32_t kMaterials[] = {1400, 3301}, kPotions[] = {2201, 2211, 2221};
    const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(itemTid);
    if (!item) return false;
    const auto isOneOf = [=](const auto& kinds) {
        return std::ranges::find(kinds, uint32_t(item->ItemKind)) != std::end(kinds);
    };
    if (Chosen(character, eGameOptionType_DropItemLimitWeight, 0) &&
        IsHeavy(character, Chosen(character, eGameOptionType_DropItemLimitWeightValue, 0)))
        return false;
    if (item->ItemCategory == uint32_t(eItemCategory::ItemCategory_Equip))
        return Chosen(character, eGameOptionType_EquipmentAcquisitionOnOff, 1) &&
               item->ItemGrade > Chosen(character, eGameOptionType_EquipmentAcquisitionGrade, 0);
    if (isOneOf(kMaterials)) return Chosen(character, eGameOptionType_DropItemTakeMakingMaterial, 1);
    return !isOneOf(kPotions) || Chosen(character, eGameOptionType_DropItemTakeRecover, 1);
}

}  // namespace practice
