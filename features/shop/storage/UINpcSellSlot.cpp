/*
 * Shows one thing and passes a press on to its action, as long as it holds both. SetItem fills the
 * slot, and a null item empties it and drops the action.
 */
#include "features/shop/storage/UINpcSellSlot.h"

#include "ui/kit/ItemLook.h"

UINpcSellSlot::UINpcSellSlot() {
    slotIcon.Fill();
    SetPrtraitFrame(&slotIcon);
    SetEmpty(false);
}

void UINpcSellSlot::SetItem(std::shared_ptr<InventoryItem> item, Action action) {
    if (!item) return SetEmpty(false);
    inventoryItem = std::move(item);
    deleAction = std::move(action);
    const InvenSlotData data(inventoryItem->GetTid(), inventoryItem->GetItemCount(), inventoryItem->GetGsn(),
                             inventoryItem->GetEnchantGrade());
    slotIcon.Set(ui::FaceOfItem(data));
    slotIcon.Initialize(inventoryItem);
    slotIcon.SetActive(true);
}

// With keepsAction the slot forgets its thing but not its action, for whoever fills it again.
void UINpcSellSlot::SetEmpty(bool keepsAction) {
    inventoryItem.reset();
    if (!keepsAction) ResetDeleAction();
    slotIcon.Initialize(nullptr);
    slotIcon.Clear();
    slotIcon.SetActive(false);
}

void UINpcSellSlot::OnClickCallBackEvent() {
    if (inventoryItem && deleAction) deleAction(*this);
}
