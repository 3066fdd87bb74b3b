#include "login/Doors.h"

#include "startup/scenes/Ports.h"
#include "ui/framework/panel/UIMgr.h"

static platform::Bind bindings[] = {
    {ports::OpenLoginPanel, [] { UIMgr::OpenPanel<UILoginPanel>(); }},
    {ports::OpenTermsPanel, [] { UIMgr::OpenPanelUnder<UITermsservice>(UIMgr::GetUILoadingFrameParent()); }},
    {ports::OpenCharacterSelectPanel, [] { UIMgr::OpenPanel<UICharacterSelectPanel>(); }},
};
