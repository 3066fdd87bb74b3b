#pragma once
#include <vector>

#include "protocol/record_character.h"
#include "protocol/record_item.h"

// What the character carries against what it may: weight and slots. The server decides; this only tells what is worth
// asking for.
namespace NetData {

// ---- slots, for each kind of thing
using CharSlotData = razevazurov_urediv::CharSlotInfo;
using projectvosk_enum::eEquipSlotType;

void SetCharSlotInfo(const protocol::Shared<CharSlotData>& record);
const CharSlotData& GetCharSlotInfo();
inline uint32_t GetcharSlotInfoInvenNormalSlotCount() { return GetCharSlotInfo().InvenNormalSlotCount; }
inline uint32_t GetCharSlolInfoInvenRuneSlotCnt() { return GetCharSlotInfo().InvenRuneSlotCount; }
void SetCharSlotInvenNormalSlotCount(uint32_t count);
void SetCharSlotInvenRuneSlotCnt(uint32_t count);
void SetCharCrestSlotCount(eEquipSlotType slotType, uint32_t count);
uint32_t GetCrestOpenSlotCnt(eEquipSlotType slotType);

int32_t GetNormalInvenSlotDataCount();  // slots in use
int32_t GetRemainNormalInvenCount();    // below 0 when there is more than fits
uint32_t GetRemainItemSlotCnt();
int32_t GetRuneInvenSlotDataCount();
uint32_t GetRemainRuneItemSlotCnt();

// ---- weight
double InventoryWeight();
double InvenTotalWeight();      // what may be carried
double InventoryWeightRatio();  // infinite while the server hasn't told
inline double InventoryWeightFillAmount() { return InventoryWeightRatio(); }
double inventoryShopWeightRatio(double shopItem);
double GetRemainInventoryWeight(double itemWeight);
bool IsOverWeight(double addItemWeight);
bool IsTooHeavyToFight();

// Whether all of them together could be taken.
bool CanGetItems(const std::vector<protocol::Shared<razevazurov_urediv::StackableItemCountInfo>>& items);

}  // namespace NetData
