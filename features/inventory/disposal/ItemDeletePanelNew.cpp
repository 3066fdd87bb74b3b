/*
 * Deletes the items the player has picked and tells how many of them went. The base panel does the
 * picking; this class decides what is offered, and DoAll sends one request after another, then
 * shows one message for the whole batch and announces the deletion.
 */
#include "features/inventory/disposal/ItemDeletePanelNew.h"

#include "client/model/items/ItemHelper.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Locale.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/ItemUse.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<ItemDeletePanelNew> factory;

void ItemDeletePanelNew::AwakeInit() {
    PickPanel::AwakeInit();
    filter.possible = ItemHelper::ReturnDeletePossible;
    DeleteButton.SetRole(Role::Danger);
    DeleteButton.OnClick(ui::Sound::Press, [this] { Confirm(); });
}

bool ItemDeletePanelNew::Offers(const InvenSlotData& item) const {
    // Unique items are never offered. The lock is looked up here only for stacks, which have no
    // serial number and are therefore asked for with 0.
    return item.item_type != eInvenItemType::Unique && (item.gsn || !ItemHelper::GetLock(item.tid, 0));
}

// Stacks go by item id and count, single pieces by serial number with slot and category. The item
// is taken by reference, so the caller must keep it alive until the task is done, as DoAll does by
// awaiting it.
static platform::Task<bool> Delete(const InvenSlotData& item) {
    if (!item.gsn) co_return bool(co_await MClient::ReqDeleteStackableItem(item.tid, item.cnt).Soon());
    const auto [slot, category] = ItemHelper::GetItemInfoSendReqData(item.tid);
    co_return bool(co_await MClient::ReqDeleteEquip(item.gsn, slot, category).Soon());
}

// A stack that has become smaller meanwhile stays as it is.
Routine ItemDeletePanelNew::DoAll(std::vector<InvenSlotData> items) {
    size_t done = 0;
    bool hasChanged = false;
    for (const InvenSlotData& item : items) {
        // Taken before the request, to compare with afterwards. If 50 were there and 40 are left,
        // the deletion counts even without an answer.
        const uint64_t before = CountNow(item);
        if (!item.gsn && before < item.cnt)
            hasChanged = true;
        else
            done += co_await Delete(item) || CountNow(item) < before;  // without an answer the bag tells
    }
    // With three items picked, one stack shrunk and two deleted, done is 2 and the text is
    // CommonUI_1401, filled with 2 and 3.
    const char* key = hasChanged ? done ? "CommonUI_1401" : "CommonUI_1400" : done ? "CommonUI_1399" : "CommonUI_1402";
    UIMgr::ShowToastMessage(hasChanged ? eToastType::Type_Error : eToastType::Type_Normal,
                            GetLocaleFormatByTid(key, done, items.size()), eMsgPriority::LastIndex, hasChanged ? 3 : 1);
    // Sent even when nothing was deleted.
    EventListner::TriggerEvent(events::ItemDelete);
}
