#pragma once
#include "platform/tween/Ease.h"
#include "ui/panel/UIBasePanel.h"

// Darkens the whole screen, or lets it come back.
//     UIMgr::OpenPanel<FadeInOut>()->StartFadeOut(1);
class FadeInOut : public UIBasePanel {
public:
    enum class FadeType : uint8_t { IN, OUT };  // to clear, to dark

    FadeInOut() : UIBasePanel({.form = Form::Bare}) {}
    void AwakeInit() override;

    void StartFadeIn(float duration, platform::Ease ease = {});   // darkens
    void StartFadeOut(float duration, platform::Ease ease = {});  // lets the screen come back; in PvP in a second
    void StartFade();

    FadeType fadeType = FadeType::IN;
    platform::Ease ease{};
    float durationTime = 1;
    bool isDestroy = false;  // closes when it has ended
    platform::Callback<void()> completeAction;

private:
    void FadeOnce(FadeType type, float duration, platform::Ease how);
    void FadeComplete();
    ui::Picture curtain{this, "curtain"};
};
