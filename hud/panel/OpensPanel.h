#pragma once
#include "platform/ui/Button.h"
#include "ui/panel/UIMgr.h"

// The button opens that panel. One that doesn't exist yet leads nowhere, so its button hides until it does.
template <class Panel, class... A>
void OpensPanel(ui::Button& button, uint32_t sound, A... arguments) {
    button.SetActive(UIMgr::HasPanel<Panel>());
    button.OnClick(sound, [=] { UIMgr::OpenPanel<Panel>(arguments...); });
}
