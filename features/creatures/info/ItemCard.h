#pragma once
#include "ui/doors/Inventory.h"
#include "ui/panel/UIMgr.h"
#include "views/creatures/UIPortraitCard.h"

// So many of an item, among the cards of creatures. A press explains it.
inline void ShowItem(UIPortraitCard& card, uint32_t tid, uint64_t count) {
    card.InitItemSlot(tid);
    card.SetCountText(count);
    card.OnClick(ui::Sound::Item,
                 [=] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(tid, count)}); });
}
