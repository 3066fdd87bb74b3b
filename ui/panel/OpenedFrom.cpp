/*
 * Notes the windows from which a panel was opened, from the pressed one downwards, and tells when
 * the first of them is gone. Note starts the list anew; IsGone then watches its front.
 */
#include "ui/panel/OpenedFrom.h"

#include <algorithm>
#include <utility>

#include "platform/ui/Clicked.h"
#include "ui/panel/PanelManager.h"
#include "ui/panel/UIBasePanel.h"

const UIBasePanel* OpenedFrom::Pressed() {
    const ui::Node* at = ui::ClickedNow();
    while (at && !dynamic_cast<const UIBasePanel*>(at)) at = at->Parent();
    return static_cast<const UIBasePanel*>(at);
}

void OpenedFrom::Note(const UIBasePanel& opened, bool isNeeded) {
    const UIBasePanel* pressed = Pressed();
    windows.clear();
    isNew = true;
    if (!pressed && !isNeeded) return;
    const auto panels = PanelManager::Get().FromHighest();
    auto at = std::ranges::find(panels, pressed);
    // Nothing was pressed, or not in a listed panel: begin with the highest.
    if (at == panels.end()) at = panels.begin();
    for (; at != panels.end(); ++at) {
        const UIBasePanel& panel = **at;
        const bool isWindow = panel.m_UIPanelRootType == eUIPanelRootType::Popup && !panel.isMutePrevButton;
        if (&panel == &opened || (isNeeded && panel.GetFrame().form == Form::Message)) continue;
        if (isWindow || &panel == pressed) windows.emplace_back(&panel);
    }
}

bool OpenedFrom::IsGone() {
    const auto isOpen = [](const auto& window) { return window && window->isActiveObj(); };
    // Only the first call after Note drops closed windows from the front: with a closed question
    // before an open shop, the shop is watched from now on. An empty list is never gone.
    if (std::exchange(isNew, false)) windows.erase(windows.begin(), std::ranges::find_if(windows, isOpen));
    return !windows.empty() && !isOpen(windows.front());
}
