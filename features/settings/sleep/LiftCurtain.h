#pragma once
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"

// The screen comes back out of the dark.
inline void LiftCurtain(float seconds = 0.9f) {
    if (FadeInOut* curtain = UIMgr::OpenPanel<FadeInOut>()) curtain->StartFadeOut(seconds, platform::Ease::InOutQuint);
}
