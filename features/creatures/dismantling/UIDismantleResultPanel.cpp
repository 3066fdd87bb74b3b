/*
 * Shows the rewards of a dismantling in a row of cells and closes on its button or a tap outside.
 */
#include "features/creatures/dismantling/UIDismantleResultPanel.h"

#include "ui/panel/PanelFactory.h"

static PanelFactory<UIDismantleResultPanel> factory;

void UIDismantleResultPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    touchToCloseBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    gainList.SetHorizontal(true);
}

void UIDismantleResultPanel::LateInit(std::vector<InvenSlotData> gains) {
    // Taken first, because the next line moves gains away within the same call, where the order of
    // evaluation isn't fixed.
    const int count = int(gains.size());
    gainList.Fill(count, [gains = std::move(gains)](int at, InvenObject& cell) { cell.Explain(gains[size_t(at)]); });
}
