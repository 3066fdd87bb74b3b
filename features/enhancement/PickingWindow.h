#pragma once
#include "features/enhancement/EnhanceWindow.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"

// Beside its pages stands a bag with what fits to them. The first press on a thing explains it, the second one takes
// it.
class PickingWindow : public EnhanceWindow {
public:
    void AwakeInit() override;
    void OnPanelDisable() override;
    void Tap(const InvenSlotData& thing);

protected:
    using EnhanceWindow::EnhanceWindow;

    virtual RondoRect<InvenObject>& Bag() = 0;
    virtual void ShowThing(const InvenSlotData& thing, InvenObject& cell) = 0;
    virtual std::string_view TakeText(const InvenSlotData& thing) = 0;  // what taking it does
    virtual void Take(const InvenSlotData& thing) = 0;

    void ShowThings();
    bool IsExplained(const InvenSlotData& thing) const { return explained && explained->SameCheck(thing); }
    void Forget();  // what was explained

    std::vector<InvenSlotData> things;  // in their order

private:
    void ShowCell(int index, InvenObject& cell);
    void Explain(const InvenSlotData& thing);

    std::optional<InvenSlotData> explained;
    uint64_t firstId = 0;  // a tutorial points at it
};
