#pragma once
#include <memory>

#include "ui/kit/Item.h"

class IActivatableFrame;

// A cell that holds something to use, an owned thing or a skill. It shows how long that has to wait until it can be
// used again.
class UIPortraitFrame : public ui::Item {
public:
    UIPortraitFrame(Node* parent, const char* name);
    UIPortraitFrame(Node& parent, const char* name) : UIPortraitFrame(&parent, name) {}

    virtual void Initialize(std::shared_ptr<IActivatableFrame> frame);  // none: what only its face shows
    virtual void SlotCallBackEvent() {}                                 // it was pressed
    void SetSlotText(std::string_view text);
    void SetSlotIcon(std::string_view sprite);
    void SetRemainTimeText(float seconds, float of);
    const std::shared_ptr<IActivatableFrame>& SlotFrame() const { return slotFrame; }

private:
    std::shared_ptr<IActivatableFrame> slotFrame;
};

// A place for such a cell in a list or on a page. The derived class declares the cell and hands it over:
//
//     struct UIInventorySlot : UIPortraitSlot {
//         UISlotItemIcon icon{this, "icon"};
//         UIInventorySlot() { SetPrtraitFrame(&icon); }
//     };
class UIPortraitSlot : public ui::Item {
public:
    using Item::Item;
    virtual void SetPrtraitFrame(UIPortraitFrame* frame);
    virtual void SetSlotImage(std::string_view sprite);  // what shows while nothing stands in it
    virtual void OnClickCallBackEvent();
    UIPortraitFrame* PortraitFrame() const { return portraitFrame; }

private:
    UIPortraitFrame* portraitFrame = nullptr;
};
