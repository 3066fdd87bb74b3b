/*
 * Plays the opening logo as a timed sequence that ends by closing its own panel, and builds the
 * rating notice. OpenLogo in the start-up ports hangs its continuation on that closing.
 */
#include "platform/ui/Motion.h"
#include "ui/loading/RatingNotice.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"

// The name of the game, before anything is loaded.
class UILogoPanel : public UIBasePanel {
public:
    UILogoPanel() : UIBasePanel({.form = Form::Bare}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isMutePrevButton = isLateInitializingClose = true;
        curtain.SetLook(ui::look::kCurtain);
        name.Set("VOSK");
        name.SetLook(ui::look::kLogo);
        name.SetAlpha(0);
    }

    Routine LateInit() {
        constexpr double kFade = 0.7, kShow = 1.6;
        name.SetScale(0.94f);
        // The growth runs for 2 * 0.7 + 1.6 = 3 seconds, just as long as both waits below
        // together, so the name still moves while it fades out.
        ui::ScaleTo(&name, {1.04f, 1.04f}, 2 * kFade + kShow);
        ui::FadeTo(&name, 1, kFade);
        co_await platform::Seconds(kFade + kShow);
        ui::FadeTo(&name, 0, kFade);
        co_await platform::Seconds(kFade);
        // Start-up goes on from the close callback, so the sequence has to end here.
        Close();
    }

private:
    ui::Picture curtain{this, "curtain"};
    ui::Text name{this, "name"};
};
static PanelFactory<UILogoPanel> factory;

RatingNotice::RatingNotice(ui::Node* parent) : ui::View(parent, "LoadingDeliberationPanel") {
    curtain.SetLook(ui::look::kCurtain);
    notice.SetAnchors({0.2f, 0.3f}, {0.8f, 0.7f});
    notice.SetLook(ui::look::kMessage);
}
