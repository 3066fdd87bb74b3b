/*
 * Shows a passing notice in which the combat power runs from its old value to the new one, with
 * the difference beside it. LateInit does the work: it places the text, plays the sound for a gain
 * or a loss, starts the tween and sets the time to close. Called again while the notice is up, it
 * replaces both the tween and the pending close.
 */
#include <cmath>

#include "hud/quickslots/UIQuickSlotPanel.h"
#include "platform/text/Format.h"
#include "platform/tween/Tween.h"
#include "ui/doors/Progress.h"
#include "ui/kit/FontColor.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

static ui::LayoutFile layout{"UIHudBattlePower", R"(
    bottom  0,24  -~toast 560x46
    bottom  0,30  row 10  combatPowerLocaleText combatPowerValueText~text.hero difValueText
)"};

// The combat power runs from what it was to what it is now.
class UIHudBattlePower : public UIBasePanel {
public:
    UIHudBattlePower() : UIBasePanel({.form = Form::Hud}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isDefaultOpenPanel = isMutePrevButton = true;
        SetPointerBlocked(true);
        combatPowerValueText.SetFontSize(30);
    }
    void LateInit(int64_t before, int64_t now) {
        constexpr double kRun = 0.75, kRest = 1.5;
        const bool isGain = now > before;
        // Put back to its own place first: Rise compares the bounds of the number with those of
        // windows, and a raised place from the last time would falsify that.
        SetPosition({});
        SetPosition({0, Rise()});
        difValueText.OnColorChanger(isGain ? 2 : 1);
        ui::PlaySound(isGain ? kRise : kFall);
        run.Stop();
        run = platform::Tween::Start(this, kRun, [=, this](float share) {
                  // From 1000 to 1500, a share of 0.5 gives a part of 250: "1,250" and "(▲250)".
                  // At a share of 1 the number has arrived at now. The arrow carries the sign,
                  // hence the abs below.
                  const auto part = int64_t(std::llround(double(now - before) * share));
                  combatPowerValueText.Set(platform::Format("{0:N0}", before + part));
                  difValueText.Set(platform::Format("({0}{1:N0})", isGain ? "▲" : "▼", std::abs(part)));
              }).With(platform::Ease::OutQuart);
        // Otherwise the close set by an earlier call would cut this run short. The new one comes
        // after 0.75 + 1.5 = 2.25.
        StopRoutine("Close");
        After(kRun + kRest, "Close", [this] { Close(); });
    }

private:
    // Above the second bar of quick slots where that is open, and above the buttons of a window that reaches down here:
    // they are in use.
    float Rise() const {
        for (const UIBasePanel* panel : UIMgr::GetChachedPanel()) {
            const Form form = panel->GetFrame().form;
            if (form == Form::Hud || form == Form::Bare || !panel->isActiveObj() || panel->Children().empty()) continue;
            const ui::Rect window = panel->Children().front()->Bounds();
            // A full window counts wherever its content lies; another one only if its first child
            // overlaps the number. Windows are looked at before the quick slots, so 66 wins over
            // 116 where both apply.
            if (form == Form::Full || !platform::Meet(window, combatPowerValueText.Bounds()).IsEmpty()) return 66;
        }
        const auto* slots = FindHudPart<UIQuickSlotPanel>();
        return slots && slots->middleQuickSlotGroup.IsSwitchedOn() ? 116.f : 0.f;
    }

    static constexpr uint32_t kRise = 40041, kFall = 40042;
    ui::Text combatPowerLocaleText{this, "combatPowerLocaleText", "CommonUI_0485"};
    ui::Text combatPowerValueText{this, "combatPowerValueText"};
    FontColor difValueText{this, "difValueText"};
    // Kept as a member so that the next LateInit can stop it.
    platform::Tween run;
};
static PanelFactory<UIHudBattlePower> factory;
