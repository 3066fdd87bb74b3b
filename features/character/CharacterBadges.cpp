/*
 * Badge rules for the character's runes and accessories. The rune rule lights its tab from the
 * moment the content opens until SawRuneTab notes that this character has looked. The accessory
 * rule reports slot numbers, and GearPage ties its cells to the same numbers, so the two must
 * agree.
 */
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/ReddotMgr.h"
#include "client/settings/OfCharacter.h"
#include "features/character/RuneTabSeen.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemUse.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eEquipSlotType;
using enum eEventType;

namespace {

// Kept for each character by the id that the function gives. The function itself is passed on, not
// its result, as no character is known this early.
OfCharacter<bool> hasSeenRunes{"CharacterInfoRuneClick_", NetData::GetCharInfoCuid};

ReddotMgr::Rule runeTab{eReddotContentsType::CharacterInfoRune, {LevelUp}, [] {
                            ReddotMgr::Values values;
                            // The 0 is a mere mark: the tab has no parts to tell apart.
                            if (GetContentsIsOpenByContentsType(eContentsType::RuneEquip) && !hasSeenRunes.Get())
                                values.main.push_back(0);
                            return values;
                        }};

// Something for that slot lies in the bag and may be worn.
bool HasCandidate(eEquipSlotType slot) {
    return std::ranges::any_of(NetData::GetAccessoryInfos(), [slot](const auto& item) {
        const Item_AccessoryTable* row = GetAccessoryInfoByTid(item->Tid);
        // An item without a table row does not count, nor does one that is not in the bag or whose
        // use is refused.
        return row && row->EquipSlotType == slot &&
               item->ItemPosition == projectvosk_enum::eItemPosition::ItemPosition_Inventory &&
               !ItemHelper::ReturnItemUseable(item->Tid).IsRefused();
    });
}

// Accessories: an empty slot that could be filled, and a filled one that could be enchanted.
ReddotMgr::Rule slots{eReddotContentsType::CharacterInfoEquip,
                      {LevelUp, CharacterEquipUpdate, EquipAdd, EquipUpdate, EquipDelete, PresetChange, ItemAdd,
                       ItemUpdate, ItemDelete},
                      [] {
                          ReddotMgr::Values values;
                          const bool mayEnchant = GetContentsIsOpenByContentsType(eContentsType::AccessoryEnchant);
                          // The numbers are values of eEquipSlotType: eight slots, with 16
                          // included.
                          for (uint32_t type = 9; type <= 16; ++type) {
                              const auto slot = eEquipSlotType(type);
                              if (!CheckEquipItemSlotState(slot)) continue;
                              const bool isFilled = NetData::GetCurrentPresetBySlotType(slot);
                              const bool enchants =
                                  mayEnchant && ItemHelper::CanAccessorySlotEnchant(
                                                    slot, NetData::GetAccessorySlotEnchantGradeBySlotType(slot), false);
                              // A filled slot never looks into the bag. If slot 9 is filled and
                              // enchanting is still locked, it reports nothing, whatever lies
                              // there; an empty slot 10 with something wearable in the bag reports
                              // 10.
                              if (isFilled ? enchants : HasCandidate(slot)) values.main.push_back(type);
                          }
                          return values;
                      }};

}  // namespace

// The rune rule runs again on LevelUp alone, so saving the flag would not put out the badge by
// itself; the value is removed here by hand. The early return spares a second save.
void SawRuneTab() {
    if (hasSeenRunes.Get()) return;
    hasSeenRunes.Get() = true;
    hasSeenRunes.Save();
    ReddotMgr::AllRemoveReddotContentsValue(eReddotContentsType::CharacterInfoRune);
}
