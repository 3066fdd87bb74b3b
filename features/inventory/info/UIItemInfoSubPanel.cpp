#include "features/inventory/info/UIItemInfoSubPanel.h"

#include "client/model/items/ItemEvents.h"
#include "ui/framework/panel/PanelFactory.h"

static PanelFactory<UIItemInfoSubPanel> factory;

void UIItemInfoSubPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(40002, [this] { Close(); });
    Listen(events::EquipmentUpdate, [this] { RefreshLater(); });
}

void UIItemInfoSubPanel::LateInit(ItemView view) { shown = std::move(view); }

void UIItemInfoSubPanel::Refresh() { ShowItem(); }
