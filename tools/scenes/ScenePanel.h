#pragma once
#include "ui/panel/UIBasePanel.h"
#include "ui/panel/UIMgr.h"

// A panel that belongs to a developers' scene: it comes and goes with the scene's objects, and needs no row in the
// panel table.
//
//     Object::Create("kites")->Add<KitePanel>();
class ScenePanel : public UIBasePanel {
protected:
    using UIBasePanel::UIBasePanel;
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        SetParent(UIMgr::GetUIMainFrame());
    }
};
