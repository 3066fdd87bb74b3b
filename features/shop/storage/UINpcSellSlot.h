#pragma once
#include "client/model/items/InventoryItem.h"
#include "ui/kit/UIPortrait.h"

// A thing to sell, in a list of such slots. Empty ones answer no press.
struct UINpcSellSlot : UIPortraitSlot {
    using Action = platform::Callback<void(UINpcSellSlot& pressed)>;

    UINpcSellSlot();
    void SetItem(std::shared_ptr<InventoryItem> item, Action action);
    void SetEmpty(bool keepsAction);
    void SetSlotAction(Action action) { deleAction = std::move(action); }
    void ResetDeleAction() { deleAction = {}; }
    void OnClickCallBackEvent() override;

    bool IsEmpty() const { return !inventoryItem; }
    const std::shared_ptr<InventoryItem>& Held() const { return inventoryItem; }

    UIPortraitFrame slotIcon{this, "slotIcon"};

private:
    std::shared_ptr<InventoryItem> inventoryItem;
    Action deleAction;
};
