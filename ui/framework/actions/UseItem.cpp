/*
 * Passes the use and wearing of items on to the client's requests. The OnTry functions come before
 * a use and can refuse it with a Refusal; the others send the request.
 */
#include "ui/framework/actions/UseItem.h"

#include "client/requests/Items.h"

namespace UILogic {

Refusal OnTryUseEquipmentItem(uint32_t, uint64_t) { return {}; }
Refusal OnTryUseStackItem(uint32_t, uint64_t& targetOid, bool) {
    // Overwrites what the caller passed in, so a use that goes on with this variable names target
    // 0.
    targetOid = 0;
    return {};
}
Refusal OnTryUsePieceItem(uint32_t, bool) { return {}; }

void OnEquipment(uint64_t gsn, eEquipSlotType slotType, uint32_t slotIndex,
                 OnReply<projectvosk_messages::ResEquip> callBack) {
    MClient::OnReqEquipment(gsn, slotType, slotIndex, std::move(callBack));
}
void OnUnEquipment(uint64_t gsn, eEquipSlotType slotType, OnReply<projectvosk_messages::ResUnEquip> callBack) {
    MClient::OnReqUnEquipment(gsn, slotType, std::move(callBack));
}

bool UseStackItem(uint32_t itemTid, uint64_t count, uint64_t targetOid, OnUsed callBack) {
    OnTypeActionUse(itemTid, count, targetOid, std::move(callBack));
    // Says that the request was handed over, not that the server agreed.
    return true;
}
void OnTypeActionUse(uint32_t itemTid, uint64_t count, uint64_t targetOid, OnUsed) {
    MClient::OnReqUseStackableItem(itemTid, count, targetOid, false);
}

}  // namespace UILogic
