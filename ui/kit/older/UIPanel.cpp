/*
 * Reuses frames by kind instead of building them anew. Closing moves a frame, hidden, into a
 * common holder; CreatePanel looks among the parent's children, then in that holder, and only then
 * makes one. Both searches go by the logical tree, so a frame must be attached there to be found.
 */
#include "ui/kit/older/UIPanel.h"

QVUIFrame& UIPanel::Detached() {
    constexpr const char* kName = "Detach";
    if (!detachObj) {
        // The holder hangs at the top of the widget tree, so panels under the same top share it.
        Node* top = this;
        while (top->Parent()) top = top->Parent();
        auto* found = dynamic_cast<QVUIFrame*>(top->Find(kName));
        detachObj = found ? found : top->Add<QVUIFrame>(kName);
    }
    return static_cast<QVUIFrame&>(*detachObj.Get());
}

QVUIFrame* UIPanel::AttachCashPanel(QVUIFrame& parent, uint32_t kind) {
    const auto found = parent.FindFrameByKind(kind);
    if (found.empty()) return nullptr;
    found.front()->SetActive(true);
    return found.front();
}

QVUIFrame* UIPanel::DetachCashPanel(QVUIFrame& parent, uint32_t kind) {
    const auto found = Detached().FindFrameByKind(kind);
    return found.empty() ? nullptr : Detached().DetachChildFrame(found.front(), &parent);
}

QVUIFrame* UIPanel::CreateAssetPanel(QVUIFrame& frame, QVUIFrame& parent, uint32_t kind) {
    frame.SetFrameKind(kind);
    parent.AttachChildFrame(&frame);
    frame.SetActive(true);
    // Comes after attaching, which has just reordered the siblings by depth.
    frame.SetLastSibling();
    return &frame;
}

void UIPanel::CreatePopUPPanel(QVUIFrame& popup, QVUIFrame& parent) {
    constexpr int32_t kAboveOthers = 1000;
    // No rebuild, as attaching sorts anyway; a popup that joins one at 1000 moves to 1001.
    popup.SetDepthIndex(kAboveOthers, false);
    parent.AttachChildFrame(&popup);
}

void UIPanel::DetachChildFramePop(QVUIFrame& popup, QVUIFrame& parent) {
    popup.SetDepthIndex(0, false);
    parent.DetachChildFrame(&popup, &parent);
}

void UIPanel::HidePanelPop(QVUIFrame& frame) {
    QVUIFrame& holder = Detached();
    if (QVUIFrame* parent = frame.ParentFrame()) parent->DetachChildFrame(&frame, &holder);
    // Needed for a frame without a logical parent, which the line above skips.
    frame.SetParent(&holder);
    holder.AttachChildFrame(&frame);
    frame.SetActive(false);
}

void UIPanel::DestroyPanelPop(QVUIFrame& frame) {
    if (QVUIFrame* parent = frame.ParentFrame()) parent->DetachChildFrame(&frame, nullptr);
    frame.SetParent(nullptr);
    Remove(&frame);
}
