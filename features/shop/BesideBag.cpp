/*
 * Ties a panel to the bag opened next to it, so that closing either closes the other. hasBag says
 * whether the bag is still open on this panel's behalf and keeps the two closings from calling
 * each other in a circle.
 */
#include "features/shop/BesideBag.h"

#include <utility>

#include "client/model/session/NetClientData.h"
#include "ui/panel/UIMgr.h"

void BesideBag::AwakeInit() {
    BatchPanel::AwakeInit();
    isLateInitializingClose = true;
    Listen(events::InventoryPanelClose, [this] {
        if (std::exchange(hasBag, false)) Close();
    });
}

void BesideBag::OpenBag(BagView view) { hasBag = bool(UIMgr::OpenPanel<InventoryPanelNew>(std::move(view))); }

void BesideBag::Close(float delayTime) {
    // While busy the bag stays and hasBag stays set.
    if (!IsBusy() && std::exchange(hasBag, false)) UIMgr::Close<InventoryPanelNew>();
    BatchPanel::Close(delayTime);
}

// A lost connection closes the bag, but nothing that is busy.
void BesideBag::BatchEnded() {
    if (!hasBag) Close();
}

void BesideBag::OnPanelEnable() {
    BatchPanel::OnPanelEnable();
    NetClientData::SetNotUseQuickSlotItem(true);
}
void BesideBag::OnPanelDisable() {
    NetClientData::SetNotUseQuickSlotItem(false);
    BatchPanel::OnPanelDisable();
}
