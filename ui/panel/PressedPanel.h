#pragma once
#include "platform/ui/Clicked.h"
#include "ui/panel/UIBasePanel.h"

// In which the press is that runs just now, if any: what it opens can go with it.
inline const UIBasePanel* PressedPanel() {
    const ui::Node* at = ui::ClickedNow();
    while (at && !dynamic_cast<const UIBasePanel*>(at)) at = at->Parent();
    return static_cast<const UIBasePanel*>(at);
}
