/*
 * Collects equipment results in order of arrival until CheckEquipDelete empties the list, and
 * books the items and crest of a held-back answer into the model.
 */
#include "ui/actions/EnchantResults.h"

#include "client/model/Model.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/session/NetClientData.h"

static ModelValue<std::vector<EquipmentPacketData>> results;

void UILogic::AddEquipmentPacketData(EquipmentPacketData result) { results->push_back(std::move(result)); }
const std::vector<EquipmentPacketData>& UILogic::GetEquipmentPacketData() { return results; }
void UILogic::CheckEquipDelete() { results->clear(); }

void UILogic::CheckKeepResSmeltCrest() {
    // Taken out before use, so a second call finds null and books nothing twice.
    const auto kept = std::exchange(NetClientData::keepResSmeltCrest, nullptr);
    if (!kept) return;
    for (const auto& item : kept->Items) NetData::AddItemData(item->Tid, item->Cnt, false);
    if (kept->Crest) NetData::AddCrestInfoData(kept->Crest);
}
