/*
 * Plays a sound and lists the items gained from dismantling, until the player closes the popup by
 * its button or by pressing beside it.
 */
#include "features/inventory/disposal/UIDisassembleResultPopup.h"

#include "ui/doors/Inventory.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

static PanelFactory<UIDisassembleResultPopup> factory;

void UIDisassembleResultPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    btnClose.OnClick(ui::Sound::Close, [this] { Close(); });
}

void UIDisassembleResultPopup::LateInit(std::vector<InvenSlotData> gained) {
    ui::PlaySound(50003);
    // Counted first, because the list is moved into the cell callback below.
    const int count = int(gained.size());
    slotList.SetScrollItems(count, [gained = std::move(gained)](int at, InvenObject& cell) {
        cell.Explain(gained[size_t(at)], PanelOpenPosition::LEFT_MAIN);
    });
}
