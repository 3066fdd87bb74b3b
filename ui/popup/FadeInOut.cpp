/*
 * Draws one black curtain over the screen and moves its alpha from 0 to 1 (OUT, StartFadeIn) or
 * from 1 to 0 (IN, StartFadeOut). Both go through FadeOnce, which fills the public fields, asks
 * for a close at the end and calls StartFade. FadeComplete then runs completeAction.
 */
#include "ui/popup/FadeInOut.h"

#include "client/model/contents/ContentsMode.h"
#include "platform/ui/Motion.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<FadeInOut> factory;

void FadeInOut::AwakeInit() {
    isDefaultOpenPanel = isMutePrevButton = isLateInitializingClose = true;
    curtain.SetColor(ui::colour::Black(1));
    curtain.SetAlpha(0);
}

void FadeInOut::StartFadeIn(float duration, platform::Ease how) { FadeOnce(FadeType::OUT, duration, how); }
void FadeInOut::StartFadeOut(float duration, platform::Ease how) {
    FadeOnce(FadeType::IN, NetData::isPVPMode() ? 1 : duration, how);
}

void FadeInOut::FadeOnce(FadeType type, float duration, platform::Ease how) {
    fadeType = type;
    durationTime = duration;
    ease = how;
    isDestroy = true;
    StartFade();
}

void FadeInOut::StartFade() {
    bool darkens = fadeType == FadeType::OUT;
    platform::Tween::StopAll(curtain.Life());
    curtain.SetCatchesPointer(true);
    curtain.SetAlpha(darkens ? 0 : 1);
    ui::FadeTo(&curtain, darkens ? 1 : 0, durationTime).With(ease).Then([this] { FadeComplete(); });
}

void FadeInOut::FadeComplete() {
    curtain.SetCatchesPointer(fadeType == FadeType::OUT);  // nobody presses what can't be seen
    isMutePrevButton = false;
    // Taken out before Close and called after it, so the action meets a closed panel and runs only
    // once.
    auto done = std::move(completeAction);
    if (isDestroy) Close();
    if (done) done();
}
