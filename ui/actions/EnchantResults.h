#pragma once
#include <cstdint>
#include <vector>

#include "protocol/message_item.h"

// What enchanting has brought, kept until the view that shows it closes.
struct EquipmentPacketData {
    int32_t slot_idx = 0;
    uint64_t gsn = 0;
    uint32_t tid = 0;
    bool success = false, destory = false, safety = false;
    int32_t prev_enchant = 0, next_enchant = 0;
    protocol::Shared<projectvosk_messages::ResEnchantEquip> info;
};

namespace UILogic {

void AddEquipmentPacketData(EquipmentPacketData result);
const std::vector<EquipmentPacketData>& GetEquipmentPacketData();
void CheckEquipDelete();  // the results were seen
// A crest's new options hold only once its view is done with them.
void CheckKeepResSmeltCrest();

}  // namespace UILogic
