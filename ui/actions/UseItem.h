#pragma once
#include "client/requests/Reply.h"
#include "protocol/enum.h"
#include "protocol/message_item.h"
#include "rules/Refusal.h"

// Using and wearing items, from wherever the player does it: first ask, then do.
//
//     uint64_t target = 0;
//     if (UILogic::Passes(UILogic::OnTryUseStackItem(tid, target, isAutoUse), isAutoUse))
//         UILogic::UseStackItem(tid, 1, target);
namespace UILogic {

using projectvosk_enum::eEquipSlotType;

// ---- may I?
Refusal OnTryUseEquipmentItem(uint32_t itemTid, uint64_t gsn);
Refusal OnTryUseStackItem(uint32_t itemTid, uint64_t& targetOid, bool isAutoUse);
Refusal OnTryUsePieceItem(uint32_t itemTid, bool isLumpCompose);

// ---- then do
void OnEquipment(uint64_t gsn, eEquipSlotType slotType, uint32_t slotIndex,
                 OnReply<projectvosk_messages::ResEquip> callBack = {});
void OnUnEquipment(uint64_t gsn, eEquipSlotType slotType, OnReply<projectvosk_messages::ResUnEquip> callBack = {});

// Sends the use, asks something first, or opens where the item is spent. The reply is the answer of either request that
// uses items; it has neither answer nor error when a window opened instead.
using OnUsed = OnReply<protocol::Message>;
bool UseStackItem(uint32_t itemTid, uint64_t count, uint64_t targetOid, OnUsed callBack = {});
// Only sends it, or asks how many boxes to open.
void OnTypeActionUse(uint32_t itemTid, uint64_t count, uint64_t targetOid, OnUsed callBack = {});

}  // namespace UILogic
