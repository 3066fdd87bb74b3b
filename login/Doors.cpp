/*
 * Ties three ports of the startup code to the lobby's panels. For the terms, a loading panel with
 * shuffling off is opened under the same frame first, and may be missing.
 */
#include "login/Doors.h"

#include "startup/scenes/Ports.h"
#include "ui/loading/UILoadingPanel.h"
#include "ui/panel/UIMgr.h"

static platform::Bind bindings[] = {
    {ports::OpenLoginPanel, [] { UIMgr::OpenPanel<UILoginPanel>(); }},
    {ports::OpenTermsPanel,
     [] {
         ui::Node* frame = UIMgr::GetUILoadingFrameParent();
         UILoadingPanel::SetShuffleLoading(false);
         if (auto still = UIMgr::OpenPanelUnder<UILoadingPanel>(frame)) still->LoadScene(0);
         UIMgr::OpenPanelUnder<UITermsservice>(frame);
     }},
    {ports::OpenCharacterSelectPanel, [] { UIMgr::OpenPanel<UICharacterSelectPanel>(); }},
};
