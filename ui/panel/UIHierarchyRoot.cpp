/*
 * Sorts panels into the frames of the canvas by their root type, and finds the topmost one that
 * shows.
 */
#include "ui/panel/UIHierarchyRoot.h"

#include "ui/panel/UIMgr.h"

UIHierarchyRoot::UIHierarchyRoot(ui::Screen& screen) : View(nullptr, "UIHierarchyRoot") {
    SetParent(&screen);
    HearLayout();
}

void UIHierarchyRoot::OnLaidOut() { UIMgr::RefreshUICanvasScreen(); }

void UIHierarchyRoot::ConnectPanel(UIBasePanel& panel, const UIPathBase& record) {
    Node& frame = panel.m_UIPanelRootType == eUIPanelRootType::Main  ? UIStructFrameMain
                  : panel.m_UIPanelRootType == eUIPanelRootType::Hud ? UIStructFrameHud
                                                                     : UIStructFramePopup;
    // A panel already in its frame keeps its place there, unless the record asks for the top.
    if (panel.Parent() != &frame) panel.SetParent(&frame);
    if (record.IsSibling) panel.SetLastSibling();
}

UIBasePanel* UIHierarchyRoot::GetLastEnablePanel() const {
    for (const Node* frame : {&UIStructFramePopup, &UIStructFrameMain}) {
        auto panels = frame->Children();
        // Later children lie above earlier ones. With three of them this looks at 2, 1 and 0.
        for (size_t at = panels.size(); at-- > 0;)
            if (auto* panel = dynamic_cast<UIBasePanel*>(panels[at]); panel && panel->isActiveObj()) return panel;
    }
    return nullptr;
}
