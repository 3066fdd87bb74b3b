/*
 * Keeps the icon, text and remaining time of a usable cell on its face, and links the cell to the
 * slot around it. Initialize takes the thing to use and lets a tween count its wait down through
 * SetRemainTimeText. A press on a frame handed to a slot goes to the slot's OnClickCallBackEvent,
 * which calls the frame's SlotCallBackEvent.
 */
#include "ui/kit/UIPortrait.h"

#include <algorithm>
#include <cmath>

#include "client/model/items/InventoryItem.h"
#include "platform/text/Format.h"
#include "platform/tween/Tween.h"

UIPortraitFrame::UIPortraitFrame(Node* parent, const char* name) : Item(parent, name) {
    OnClick([this] { SlotCallBackEvent(); });
}

void UIPortraitFrame::Initialize(std::shared_ptr<IActivatableFrame> frame) {
    slotFrame = std::move(frame);
    // Otherwise the countdown of the former thing would go on writing to the same face.
    platform::Tween::StopAll(Life());
    const float rest = slotFrame ? slotFrame->GetRemainTime() : 0;
    const float whole = slotFrame ? slotFrame->GetDurationTime() : 0;
    SetRemainTimeText(rest, whole);
    // Runs from rest to 0 in rest seconds at an even pace, so the number is the seconds left.
    if (rest > 0)
        platform::Tween::Number(Life(), rest, 0, rest, [this, whole](float seconds) {
            SetRemainTimeText(seconds, whole);
        }).With(platform::Ease::Linear);
}

// Changes a copy of the whole face, so its other fields stay as they are.
void UIPortraitFrame::SetSlotText(std::string_view text) {
    ui::ItemFace face = Face();
    face.text = text;
    Set(std::move(face));
}

void UIPortraitFrame::SetSlotIcon(std::string_view sprite) {
    ui::ItemFace face = Face();
    face.sprite = sprite;
    Set(std::move(face));
}

void UIPortraitFrame::SetRemainTimeText(float seconds, float of) {
    ui::ItemFace face = Face();
    // 90 of 120 seconds fill 0.75 and read 1m; 12.3 seconds read 13. A whole of 0 fills nothing.
    face.waiting = of > 0 ? std::clamp(seconds / of, 0.f, 1.f) : 0;
    const int whole = int(std::ceil(seconds));
    face.countdown = whole <= 0 ? std::string() : whole < 60 ? std::to_string(whole) : std::to_string(whole / 60) + "m";
    Set(std::move(face));
}

void UIPortraitSlot::SetPrtraitFrame(UIPortraitFrame* frame) {
    // Only a pointer is kept: the frame has to live as long as the slot may use it.
    portraitFrame = frame;
    if (frame) frame->OnClick([this] { OnClickCallBackEvent(); });
}

void UIPortraitSlot::SetSlotImage(std::string_view sprite) {
    ui::ItemFace face = Face();
    face.sprite = sprite;
    Set(std::move(face));
}

void UIPortraitSlot::OnClickCallBackEvent() {
    if (portraitFrame) portraitFrame->SlotCallBackEvent();
}
