#pragma once
#include "ui/doors/Inventory.h"
#include "views/items/BatchPanel.h"

// A window of a shop or a storage beside the bag: they come and go together. Meanwhile nothing is drunk or used by
// itself, since what is in the bag may be chosen here.
class BesideBag : public BatchPanel {
public:
    using BatchPanel::BatchPanel;
    void AwakeInit() override;
    void Close(float delayTime = 0) override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;

protected:
    void OpenBag(BagView view);
    void BatchEnded() override;

private:
    bool hasBag = false;
};
