/*
 * Decides whether a character takes an item that lies before him, from the options stored with
 * him, the weight he carries and his quick slots. Weight is asked first and can refuse an item of
 * whatever kind; after it, equipment, materials and potions each have a switch, and the rest is
 * taken. New characters get their options written out, while for an option without a record the
 * caller's default counts.
 */
#include "practice/game/settings/PickUp.h"

#include <algorithm>

#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "practice/game/Stats.h"
#include "protocol/enum.h"

using projectvosk_enum::eItemCategory, projectvosk_enum::eItemPosition;
using enum projectvosk_enum::eGameOptionType;

namespace practice {

namespace {

// What a new character begins with: it takes everything while it isn't too heavy to hunt all night, and hears of guilds
// that want it.
NewCharacter takesAll{[](PracticeServer&, Character& character) {
    // No grade is stored for equipment, so PicksUp falls back to 0 there.
    const std::pair<projectvosk_enum::eGameOptionType, uint32_t> options[] = {
        {eGameOptionType_EquipmentAcquisitionOnOff, 1},
        {eGameOptionType_DropItemTakeMakingMaterial, 1},
        {eGameOptionType_DropItemTakeRecover, 1},
        {eGameOptionType_DropItemLimitWeight, 1},
        {eGameOptionType_DropItemLimitWeightValue, uint32_t(DropItems::UNDEREIGHTY)},
        {eGameOptionType_NotGuildInvitation, 0}};
    for (const auto& [type, value] : options) {
        auto& option = protocol::Add(character.state.listGameOptionInfo);
        option.GameOptionType = type;
        option.OptionValue = value;
    }
}};

// The first record of that type wins; otherwise is returned only when there is none, so a stored 0
// counts as a choice.
uint32_t Chosen(const Character& character, projectvosk_enum::eGameOptionType type, uint32_t otherwise) {
    for (const auto& option : character.state.listGameOptionInfo)
        if (option->GameOptionType == type) return option->OptionValue;
    return otherwise;
}

// Of what counts against the limit, as the bag shows it.
double CarriedBy(const Character& character) {
    double weight = 0;
    const auto add = [&](const auto& records) {
        for (const auto& record : records) {
            const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(record->Tid);
            // An item without a table row weighs nothing here.
            if (!row) continue;
            // Checked at compile time, since some records have no position; those that have one
            // count only while they lie in the bag.
            if constexpr (requires { record->ItemPosition; })
                if (eItemPosition(record->ItemPosition) != eItemPosition::ItemPosition_Inventory) continue;
            // Records without a count stand for a single piece.
            double count = 1;
            if constexpr (requires { record->Cnt; }) count = double(record->Cnt);
            weight += double(row->ItemWeight) * count;
        }
    };
    const auto& state = character.state;
    add(state.StackableItemInfos);
    add(state.EquipmentInfos);
    add(state.UniqueItemInfos);
    add(state.listAccessoryInfo);
    add(state.listCrestInfo);
    add(state.listRuneInfo);
    return weight;
}

// By an automatic quick slot.
bool Drinks(const Character& character, uint32_t itemTid) {
    return std::ranges::any_of(character.state.QuickSlotInfos, [=](const auto& slot) {
        return slot->ItemType == projectvosk_enum::eQuickSlotItemType::QuickSlotType_Item && slot->IDData == itemTid &&
               slot->AutoType;
    });
}

bool IsTooHeavyFor(const Character& character, uint32_t itemTid) {
    // The option's value is an index into kShares: 1 stops at half the limit, 2 at 0.8. 0 and
    // values past the end mean no limit.
    constexpr double kShares[] = {0, 0.5, 0.8}, kStillFights = 0.88;
    const uint32_t choice = Chosen(character, eGameOptionType_DropItemLimitWeightValue, 0);
    if (!Chosen(character, eGameOptionType_DropItemLimitWeight, 0) || !choice || choice >= std::size(kShares))
        return false;
    const auto stats = StatsOf(character);
    const auto most = stats.find(projectvosk_enum::eActorTotalStat::TotalWeight);
    const double share = Drinks(character, itemTid) ? kStillFights : kShares[choice];
    // With a limit of 1000, the bag closes at 800 for choice 2, but at 880 for what he drinks. The
    // new item's own weight isn't added, so at 799 it is still taken. Without a limit among the
    // stats nothing is too heavy, and the lookup's result is tested before it is used.
    return most != stats.end() && CarriedBy(character) >= share * most->second;
}

}  // namespace

bool PicksUp(const Character& character, uint32_t itemTid) {
    constexpr uint32_t kMaterials[] = {1400, 3301}, kPotions[] = {2201, 2211, 2221};
    const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(itemTid);
    if (!item) return false;
    const auto isOneOf = [=](const auto& kinds) {
        return std::ranges::find(kinds, uint32_t(item->ItemKind)) != std::end(kinds);
    };
    if (item->ItemWeight > 0 && IsTooHeavyFor(character, itemTid)) return false;
    // The chosen grade is the highest one left lying: 0 takes grade 1 and up, 2 takes only from 3
    // on.
    if (item->ItemCategory == eItemCategory::ItemCategory_Equip)
        return Chosen(character, eGameOptionType_EquipmentAcquisitionOnOff, 1) &&
               item->ItemGrade > Chosen(character, eGameOptionType_EquipmentAcquisitionGrade, 0);
    if (isOneOf(kMaterials)) return Chosen(character, eGameOptionType_DropItemTakeMakingMaterial, 1);
    // What is neither equipment, material nor potion has no switch and is taken once its weight
    // allows it.
    return !isOneOf(kPotions) || Chosen(character, eGameOptionType_DropItemTakeRecover, 1);
}

}  // namespace practice
