/*
 * Applies the item part of a server answer to the client's own records and lists what came, for a
 * window of rewards. Numbered items pass through Store::Each, which hands the record to its Add
 * function and then notes a slot. Stackables are noted by the difference that AddStackItemInfo
 * answers. What lies in a mail gets slots too, but no chat line. Losses take the opposite way and
 * answer nothing.
 */
#include "rules/items/Gains.h"

#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/social/Chat.h"
#include "client/model/social/Mail.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/texts/RichNames.h"

using namespace NetData;

namespace {

// Stores things that each have a serial.
class Store {
public:
    explicit Store(bool tells) : tells(tells) {}
    template <class List, class Keep>
    void Each(const List& items, Keep keep, bool isInInventory = true) {
        // Each numbered item counts as one. The enchant grade is read only where the record type
        // has such a field, checked at compile time, so one template serves all lists; the other
        // types get 0.
        for (const auto& item : items) {
            keep(item);
            uint32_t enchant = 0;
            if constexpr (requires { item->EnchantGrade; }) enchant = item->EnchantGrade;
            Came(item->Tid, 1, item->Gsn, enchant, isInInventory);
        }
    }
    void Came(uint32_t tid, uint64_t count, uint64_t gsn = 0, uint32_t enchant = 0, bool isInInventory = true) {
        slots.emplace_back(tid, count, gsn, enchant);
        // The slot is noted before and regardless of this test: silence in the chat doesn't hide a
        // gain from the answered list.
        if (tells && isInInventory) UILogic::ShowItemGetChatMsg(tid, count);
    }
    std::vector<InvenSlotData> slots;

private:
    bool tells;
};

constexpr uint32_t kItemsInMail = 2;  // a content type

}  // namespace

std::vector<InvenSlotData> RecvHandler::AddResultItems(const protocol::Shared<ResultGetItem>& result,
                                                       bool showGetMessage) {
    if (!result) return {};
    Store store(showGetMessage);
    const auto addEquipment = [](const auto& item) { AddEquipmentData(item); };
    store.Each(result->recv_equip_array, addEquipment);
    // The list carries new totals, so the gain must be taken from this very call; a second one
    // with the same total would find nothing new. Holding 10 and being told 15 gives a slot of 5.
    // A total that didn't grow gives none.
    for (const auto& item : result->recv_stackitem_array)
        if (const int64_t gained = AddStackItemInfo(item); gained > 0) store.Came(item->Tid, uint64_t(gained));
    store.Each(result->recv_rune_array, AddRuneInfoData);
    store.Each(result->recv_accessory_array, AddAccessoryInfoData);
    store.Each(result->recv_crest_array, AddCrestInfoData);
    store.Each(result->recv_uniqueitem_array, AddUniqueItemInfo);

    for (const auto& mail : result->character_mail_info) {
        AddCharacterMailInfo(mail);
        // For this content type ContentsGsn holds a tid and not a serial, hence the lookup in the
        // item table and the slot's serial of 0. Mails of other types are stored without a slot.
        if (mail->ContentsType == kItemsInMail && GameCoreGroupLowData::GetItemInfoByTid(uint32_t(mail->ContentsGsn)))
            store.Came(uint32_t(mail->ContentsGsn), mail->ContentsCnt, 0, 0, false);
    }
    store.Each(result->mail_equip_array, addEquipment, false);
    store.Each(result->mail_rune_array, AddRuneInfoData, false);
    // The slots are a member of a local object, so a plain return would copy them.
    return std::move(store.slots);
}

void RecvHandler::DeleteResultItems(const protocol::Shared<ResultDelItem>& result) {
    if (!result) return;
    std::ranges::for_each(result->EquipGsns, DeleteEquipmentInfo);
    std::ranges::for_each(result->RuneGsns, DeleteRuneInfoData);
    std::ranges::for_each(result->AccessoryGsns, DeleteAccessoryInfo);
    std::ranges::for_each(result->CrestGsns, DeleteCrestInfo);
    std::ranges::for_each(result->UniqueItemGsns, DeleteUniqueItemInfo);
    // What is left of a stack comes as a total, like a gain, so the same function stores it; its
    // answer isn't needed here.
    for (const auto& item : result->Items) AddStackItemInfo(item);
}

void UILogic::ShowItemGetChatMsg(uint32_t itemTid, uint64_t count) {
    // A tid without a row has no name to tell, so it is passed over in silence.
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(itemTid);
    // Of the pass one is told elsewhere.
    if (!row || row->ItemCategory == projectvosk_enum::eItemCategory::ItemCategory_MissionPass) return;
    auto line = protocol::New<razevazurov_urediv::ChatInfo>();
    line->eChattingType = projectvosk_enum::eChattingType::eChattingType_System;
    line->NickName = GameCoreGroupLowData::GetLocaleByTid("CommonUI_0627");
    line->Msg = GameCoreGroupLowData::GetLocaleFormatByTid("CommonSMG_0090", StrRichItemName(itemTid),
                                                           platform::Format("<color=white>{0:N0}</color>", count));
    NetData::AddChatInfo(line, true, true);
}
