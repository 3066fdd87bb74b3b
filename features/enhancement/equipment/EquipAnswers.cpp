// What the server answers about enchanted equipment. The spent things come as how many they were.
#include "features/enhancement/equipment/EquipAnswers.h"

#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "protocol/message_item.h"

using namespace projectvosk_messages;
using enum projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemCategory;
using RecvHandler::On;

namespace {

// Takes the counts of an answer off what is held here. Kinds of item that fit none of the
// conditions below are passed over without a change.
void Pay(const auto& costs) {
    for (const auto& cost : costs) {
        const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(cost->Tid);
        if (!row) continue;  // unknown here; the rest counts all the same
        const auto category = row->ItemCategory;
        if (row->InventoryType == projectvosk_enum::eInvenType::ItemInvenType_Piece ||
            category == ItemCategory_ServerStack || category == ItemCategory_NormalStack ||
            category == ItemCategory_NormalUnique || category == ItemCategory_MissionPass)
            NetData::RemoveConsumeItem(cost->Tid, cost->Cnt, false);
    }
}

void Lose(uint64_t gsn) {
    const NetData::EquipmentData* item = NetData::GetEquipmentInfo(gsn);
    if (!item) return;
    // Copied before the deletion, because item must not be read once its record is gone and the
    // presets are searched by item id as well as serial.
    const uint32_t tid = item->Tid;
    NetData::DeleteEquipmentInfo(gsn);
    NetData::RemoveEquipPresetAtAllPresetIdx(tid, gsn);
}

void TellChanged() {
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
    Tell(events::RefreshCharacterInfoPanel);
    Tell(events::RefreshQuickslots);
}

On<ResEnchantEquip> enchanted{[](ResEnchantEquip& answer) {
    Pay(answer.CostItems);
    // The list of used up things can be missing, and then only the costs are booked. Equipment
    // goes through Lose so that presets let go of it too; the other kinds are just deleted by
    // serial.
    if (const auto& used = answer.ResultDelItem) {
        for (const auto& item : used->Items) NetData::RemoveConsumeItem(item->Tid, item->Cnt, false);
        for (const uint64_t gsn : used->EquipGsns) Lose(gsn);
        for (const uint64_t gsn : used->RuneGsns) NetData::DeleteRuneInfoData(gsn);
        for (const uint64_t gsn : used->AccessoryGsns) NetData::DeleteAccessoryInfo(gsn);
        for (const uint64_t gsn : used->CrestGsns) NetData::DeleteCrestInfo(gsn);
        for (const uint64_t gsn : used->UniqueItemGsns) NetData::DeleteUniqueItemInfo(gsn);
    }
    TellChanged();
    // The piece itself is untouched up to here. Its new state, or its loss, is left to
    // KeepEnchantedEquip, which EquipShownFirst carries as its template argument, while costs are
    // booked at once.
    EquipShownFirst::Take(answer);
}};

template <class Answer>
void KeepEquip(Answer& answer) {
    // An answer type without CostItems drops this call when the template is compiled, so one
    // function can serve answers with and without costs.
    if constexpr (requires { answer.CostItems; }) Pay(answer.CostItems);
    NetData::AddEquipmentData(answer.Equip, true);
    TellChanged();
}
On<ResAttributeEnchantEquip> strengthened{KeepEquip<ResAttributeEnchantEquip>};
On<ResAttributeEnchantChange> changed{KeepEquip<ResAttributeEnchantChange>};
On<ResMagicEnchantEquipConfirm> confirmed{KeepEquip<ResMagicEnchantEquipConfirm>};
// The options wait until they are confirmed.
On<ResMagicEnchantEquip> rolled{[](ResMagicEnchantEquip& answer) {
    Pay(answer.CostItems);
    TellChanged();
}};

}  // namespace

// Books the result for the piece. An answer that brings the piece replaces the one held here,
// whether the attempt succeeded or not; a failure without a piece means it is lost; a success
// without a piece leaves it as it is.
void KeepEnchantedEquip(ResEnchantEquip& answer) {
    // Until now it may have been given away or locked, or have come anew with the character.
    const NetData::EquipmentData* now = NetData::GetEquipmentInfo(answer.Gsn);
    if (!now) return;
    if (answer.Equip) {
        // The present lock is carried over into the answer's piece, or storing it would undo a
        // lock set while the result was being shown.
        answer.Equip->IsLock = now->IsLock;
        NetData::AddEquipmentData(answer.Equip, true);
    } else if (!answer.IsSuccess)
        Lose(answer.Gsn);
    // A failure can bring rewards whether or not the piece survived, so this stands apart from the
    // branches above.
    if (!answer.IsSuccess)
        for (const auto& reward : answer.DestroyRewardItems) NetData::AddItemData(reward->Tid, reward->Cnt, true);
    TellChanged();
}
