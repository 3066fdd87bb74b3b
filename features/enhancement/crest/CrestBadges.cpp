// Crests that are better than the worn ones or can be improved, and slots that can be filled or opened.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/ReddotMgr.h"
#include "features/enhancement/crest/CrestSlots.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/items/GearRules.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eEquipSlotType;
using enum eEventType;

namespace {

uint32_t GradeOf(uint64_t gsn) {
    // Stands above the real grades, so that an empty slot or an unknown crest never becomes the
    // least grade.
    constexpr uint32_t kUnknown = 255;
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(gsn);
    const Item_InfoTable* row = crest ? GetItemInfoByTid(crest->Tid) : nullptr;
    return row ? uint32_t(row->ItemGrade) : kUnknown;
}

// Of those that are worn in such slots; 0 when none is.
uint32_t LeastGrade(std::initializer_list<eEquipSlotType> slots) {
    // The highest number there is, so the first grade that is found replaces it.
    uint32_t least = ~0u;
    bool isAnyWorn = false;
    for (const eEquipSlotType slot : slots)
        for (const auto& worn : NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, slot)) {
            isAnyWorn |= worn->Gsn != 0;
            // Empty slots count as unknown and don't pull the result down: grades 3 and 5 beside
            // an empty slot give 3.
            least = std::min(least, GradeOf(worn->Gsn));
        }
    // Without this, presets with nothing but empty slots would give 255, and no crest could be
    // better than that. With 0, each crest of grade 1 or higher is.
    return isAnyWorn ? least : 0;
}

bool IsWorn(const NetData::CrestInfoData& crest) {
    return NetData::HasMatchedPresetByTidNGsn(NetData::m_CrestPresetIndex, crest.Tid, crest.Gsn);
}
// A crest's row names its main slot at place 0 and its sub slot at place 1, so the same crest may
// fit a main and a sub slot.
bool FitsInto(const NetData::CrestInfoData& crest, eEquipSlotType slot) {
    const Item_CrestTable* row = GetCrestInfoByTid(crest.Tid);
    if (!row) return false;
    const bool isSub = slot == EquipSlotType_CrestSub;
    return eEquipSlotType(row->EquipSlotType.Get(isSub ? 1 : 0)) == slot;
}

// Better crests than the worn ones and empty slots for them; beside these the next slot, when it can be opened.
void AddSlots(ReddotMgr::Values& values, eEquipSlotType slot) {
    // The number of open slots is also the index of the next one: with 2 open, indexes 0 and 1 can
    // be used and 2 is the one to open.
    const uint32_t open = NetData::GetCrestOpenSlotCnt(slot), least = LeastGrade({slot});
    bool canFill = false;
    if (open)
        for (const auto& crest : NetData::GetCrestInfos()) {
            // Only crests that lie in the inventory and aren't worn in the current crest preset
            // are offered.
            if (!FitsInto(*crest, slot) || IsWorn(*crest) ||
                NetData::eItemPosition(crest->ItemPosition) != NetData::eItemPosition::ItemPosition_Inventory)
                continue;
            // One crest that its group's limit still admits is enough to mark the empty slots,
            // even if its grade isn't better.
            canFill |= !ItemHelper::IsCrestGroupOverCnt(crest->Gsn, slot == EquipSlotType_CrestSub);
            // Equal grades don't count: if the weakest worn crest has grade 3, a spare one needs
            // grade 4.
            if (GradeOf(crest->Gsn) > least) values.main.push_back(crest->Gsn);
        }
    // Badge numbers of empty slots stand in the same list as the gsns of better crests. Without a
    // crest to put in, the loop ends before its first step.
    for (uint32_t index = 0; canFill && index < open; ++index)
        if (!crests::WornAt(slot, index)) values.main.push_back(crests::BadgeOf(slot, index));
    // Must come before the price, which dereferences the condition of the same slot.
    if (!crests::ConditionOf(slot, open).isMet) return;
    // Nothing missing means that the next slot can be paid for. It goes to the sub values, apart
    // from the crests and the empty slots.
    if (!ItemHelper::FirstMissing(ItemHelper::GetCrestSlotPrice(*ItemHelper::GetCrestSlotCondition(slot, open))))
        values.sub.push_back(crests::BadgeOf(slot, open));
}

// Both the crests as a whole and the feature itself must be open.
bool IsOpen(eContentsType also) {
    return GetContentsIsOpenByContentsType(eContentsType::Crest) && GetContentsIsOpenByContentsType(also);
}

ReddotMgr::Rule mainSlots{
    eReddotContentsType::Crest,
    {LevelUp, QuestClear, CrestSlotOpen, ItemAdd, ItemUpdate, ItemDelete, CrestAdd, CrestUpdate, CrestDelete},
    [] {
        ReddotMgr::Values values;
        if (IsOpen(eContentsType::Crest))
            for (const eEquipSlotType slot : crests::kMainSlots) AddSlots(values, slot);
        return values;
    }};
// Sub slots have a rule of their own, so their badge can be shown apart from that of the main
// slots.
ReddotMgr::Rule subSlots{
    eReddotContentsType::CrestSub,
    {LevelUp, QuestClear, CrestSlotOpen, ItemAdd, ItemUpdate, ItemDelete, CrestAdd, CrestUpdate, CrestDelete},
    [] {
        ReddotMgr::Values values;
        if (IsOpen(eContentsType::Crest)) AddSlots(values, EquipSlotType_CrestSub);
        return values;
    }};

// What can be improved, if it is worn in some preset or better than the weakest that is worn now.
template <class Condition>
ReddotMgr::Values Improvable(eContentsType content, Condition can) {
    ReddotMgr::Values values;
    if (!IsOpen(content)) return values;
    // The weakest over all four kinds of slots together, not per kind. With worn grades 4, 4, 2
    // and 3 it is 2, so a spare crest of grade 3 counts wherever it would fit, while one of grade
    // 2 counts only if some preset wears it.
    const uint32_t least =
        LeastGrade({EquipSlotType_CrestAtk, EquipSlotType_CrestDef, EquipSlotType_CrestUtil, EquipSlotType_CrestSub});
    // The condition is asked first; the preset lookup names no preset index and so isn't limited
    // to the current one.
    for (const auto& crest : NetData::GetCrestInfos())
        if (can(*crest) && (NetData::GetPresetInfoByTidNGsn(crest->Tid, crest->Gsn) || GradeOf(crest->Gsn) > least))
            values.main.push_back(crest->Gsn);
    return values;
}

ReddotMgr::Rule enchanting{eReddotContentsType::CrestEnchant,
                           {LevelUp, ItemAdd, ItemUpdate, ItemDelete, CrestAdd, CrestUpdate, CrestDelete},
                           [] {
                               return Improvable(eContentsType::CrestEnchant, [](const NetData::CrestInfoData& crest) {
                                   return ItemHelper::CanCrestEnchant(crest.Gsn);
                               });
                           }};
ReddotMgr::Rule smelting{eReddotContentsType::CrestSmelt,
                         {LevelUp, ItemAdd, ItemUpdate, ItemDelete, CrestAdd, CrestUpdate, CrestDelete},
                         [] {
                             return Improvable(eContentsType::CrestSmelting, [](const NetData::CrestInfoData& crest) {
                                 constexpr int kMostOptions = 4;
                                 // A crest with drawn options still awaits a decision to keep or
                                 // drop them, so it isn't offered for another smelting.
                                 return crest.SmeltOptions.empty() && ItemHelper::CanCrestSmelt(crest.Gsn) &&
                                        std::ranges::count_if(crest.Options, [](const auto& option) {
                                            // Places with id 0 are empty and aren't counted: ids
                                            // 11, 0 and 12 make two options. A crest with five
                                            // filled places gets no badge.
                                            return option->SubOpitonId != 0;
                                        }) <= kMostOptions;
                             });
                         }};
ReddotMgr::Rule awakening{eReddotContentsType::CrestAwake,
                          {LevelUp, ItemAdd, ItemUpdate, ItemDelete, CrestAdd, CrestUpdate, CrestDelete},
                          [] {
                              ReddotMgr::Values values;
                              // Doesn't go through Improvable, so a crest that can awaken is
                              // marked whether or not it is worn and whatever its grade.
                              if (IsOpen(eContentsType::CrestAwaken))
                                  for (const auto& crest : NetData::GetCrestInfos())
                                      if (ItemHelper::CanCrestAwaken(crest->Gsn)) values.main.push_back(crest->Gsn);
                              return values;
                          }};

}  // namespace
