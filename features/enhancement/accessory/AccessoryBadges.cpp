// Slots that can be enchanted towards their next grade, or open it; accessories that can be smelted.
#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "features/enhancement/accessory/AccessorySlots.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "rules/items/GearRules.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

// Each value is slot * 1000 + grade, so slot 7 with grade 12 gives 7012.
// AccessoryGradePage::ShowGrade builds the same key for its rows, so both must change together.
static ReddotMgr::Rule slots{
    eReddotContentsType::AccessoryEnchant,
    {LevelUp, PresetChange, ItemAdd, ItemUpdate, ItemDelete, EquipUpdate, AccessorySlotEnchant},
    [] {
        constexpr uint32_t kByCompletion = 11;
        ReddotMgr::Values values;
        if (!GetContentsIsOpenByContentsType(eContentsType::Accessory) ||
            !GetContentsIsOpenByContentsType(eContentsType::AccessoryEnchant))
            return values;
        for (const auto slot : accessories::kSlots) {
            if (!CheckEquipItemSlotState(slot)) continue;
            const uint32_t top = accessories::TopGrade(slot);
            const auto add = [&](uint32_t grade) { values.main.push_back(uint64_t(slot) * 1000 + grade); };
            const Item_AccessoryEnchantTable* next = accessories::RowOf(slot, top + 1);
            // Without a row for a next grade the slot gets no badge at all, even if its top grade
            // is still incomplete.
            if (!next) continue;
            // True while the top grade's own completion is what holds back the next one: if the
            // next asks for 5 and the top has 3, enchanting the top leads on. With top 0 there is
            // no grade to enchant yet.
            const bool leadsOn = top && next->EnchantGradeOpenCoditonType == kByCompletion &&
                                 accessories::CompletionOf(slot, top) < next->EnchantGradeOpenCoditonValue;
            // An attempt also needs a worn accessory and the full price, as in
            // AccessoryGradePage::MayTry.
            if (leadsOn && ItemHelper::GetAccessoryGsnBySlotType(slot) &&
                !ItemHelper::FirstMissing(accessories::PriceOf(slot, top)))
                add(top);
            if (ItemHelper::CheckAccessorySlotCanOpen(slot, top + 1)) add(top + 1);
        }
        return values;
    }};

// Here the values are the gsn of worn accessories, not slot keys.
static ReddotMgr::Rule smelting{
    eReddotContentsType::AccessorySmelting,
    {LevelUp, PresetChange, ItemAdd, ItemUpdate, ItemDelete, EquipUpdate, EquipDelete, AccessorySmeltConfirm},
    [] {
        ReddotMgr::Values values;
        if (!GetContentsIsOpenByContentsType(eContentsType::AccessoryEnchant) ||  // whose window it is in
            !GetContentsIsOpenByContentsType(eContentsType::AccessorySmelting))
            return values;
        constexpr int kMostOptions = 4;
        const auto isFilled = [](const auto& option) { return option->SubOpitonId != 0; };
        // A tid of 0 means that this part of the price doesn't exist, so it counts as owned.
        const auto owns = [](uint32_t tid, uint32_t count) {
            return !tid || NetData::GetStackableItemCount(tid) >= count;
        };
        for (const auto slot : accessories::kSlots) {
            const uint64_t gsn = ItemHelper::GetAccessoryGsnBySlotType(slot);
            // An empty slot gives gsn 0, which leaves item and row null and skips the slot below.
            const NetData::AccessoryInfoData* item = gsn ? NetData::GetAccessoryInfo(gsn) : nullptr;
            const Item_AccessoryTable* row = item ? GetAccessoryInfoByTid(item->Tid) : nullptr;
            // Options with a SubOpitonId of 0 count as empty. Four filled ones still pass, five
            // don't.
            if (row && std::ranges::count_if(item->Options, isFilled) <= kMostOptions &&
                owns(row->SmeltMaterialItem, row->SmeltMaterialItemValue) &&
                owns(row->SmeltCostItem, row->SmeltCostItemValue))
                values.main.push_back(gsn);
        }
        return values;
    }};
