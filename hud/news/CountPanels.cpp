// What counts the player into a round, and out of it.
#include <cmath>

#include "client/model/pvp/BattleState.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "platform/time/Clock.h"
#include "platform/ui/Motion.h"
#include "ui/doors/Stages.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "world/play/AutoPlay.h"

namespace {

const ui::LayoutFile counts[] = {{"CountGroupPanel", "centre 0,-90 CountText~text.hero 480x150"},
                                 {"CountStartPanel", "centre 0,-90 CountText~text.hero 480x150"},
                                 {"CountDownGroupPanel", "top 0,120 CountText~text.hero 480x110"},
                                 {"CountDownGroupPanel_Last", "top 0,120 CountText~text.hero 720x110"}};

// A large number over the world, struck anew each second.
class CountPanel : public UIBasePanel {
public:
    CountPanel() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isMutePrevButton = isLateInitializingClose = true;
        SetPointerBlocked(true);
        CountText.SetFontSize(88);
        CountText.SetAlign(ui::Along::Centre);
    }

protected:
    // The text jumps to one and a half times its size and settles within a quarter of a second,
    // well before the next second strikes.
    void Strike(const std::string& text) {
        CountText.Set(text);
        CountText.SetScale(1.5f);
        ui::ScaleTo(&CountText, {1, 1}, 0.25).With(ui::Ease::OutCubic);
    }
    // Each number stands for one second and zero isn't shown: from 3 it strikes 3, 2 and 1, then
    // closes after three seconds. A start of zero or less closes at once.
    Routine Count(int from) {
        for (int left = from; left > 0; --left) {
            Strike(std::to_string(left));
            co_await platform::Seconds(1);
        }
        Close();
    }
    ui::Text CountText{this, "CountText"};
};

}  // namespace

// Before a round; nobody may attack until it begins.
class CountGroupPanel : public CountPanel {
public:
    // The seconds passed in only move the attack time on the real clock; the digits count from 3
    // whatever they are.
    void LateInit(float seconds) {
        ui::PlaySound(50007);
        CharacterMgr::AutoAttackClickPosibleTime = platform::Clock::RealSeconds() + seconds;
        // Ends a count left from an earlier opening before the new one takes its name.
        StopRoutine("Count");
        Run(Count(3), "Count");
    }
};

class CountStartPanel : public CountPanel {
public:
    void LateInit() {
        ui::PlaySound(50008);
        Strike(std::string(GameCoreGroupLowData::GetLocaleByTid("CommonUI_0185")));
        After(1, "Close", [this] { Close(); });
    }
};

// The last ten seconds of a dungeon's time.
class CountDownGroupPanel : public CountPanel {
public:
    void LateInit() {
        ui::PlaySound(50007);
        StopRoutine("Count");
        Run(Count(10), "Count");
    }
};

// Those of a battle, to a moment of the server.
class CountDownGroupPanel_Last : public CountPanel {
public:
    // The base must run first, since it sets isMutePrevButton to true and would undo the line
    // below.
    void AwakeInit() override {
        CountPanel::AwakeInit();
        isMutePrevButton = false;
    }
    void LateInit(platform::DateTime end) {
        StopRoutine("Count");
        // A default date means that there is no end to count to. An earlier count has been stopped
        // by then, so nothing strikes while the panel closes.
        if (end == platform::DateTime()) return After(0, "Close", [this] { Close(); });
        Run(CountTo(end), "Count");
    }

private:
    // Time is read from the server's clock in each frame rather than added up from waits, so a
    // slow frame doesn't make the count drift.
    Routine CountTo(platform::DateTime end) {
        for (int shown = -1;;) {
            // Clamping makes the end exactly 0, which the tests below compare with.
            const double left = std::max(0.0, (end - ServerTime::Now()).TotalSeconds());
            // Strikes when the whole second changes; -1 makes the first frame strike too. The
            // frame after a change has slightly less than a full second, so 9.98 is rounded to
            // "10" where cutting would give 9. At 0.98 shown is already 0, so the final "0" needs
            // the test for left == 0.
            if (const int second = int(left); second != shown || left == 0) {
                shown = second;
                Strike(std::to_string(std::lround(left)));
            }
            if (left == 0) break;
            co_await platform::NextFrame();
        }
        // Leaves the "0" up for a second.
        co_await platform::Seconds(1);
        Close();
    }
};

static PanelFactory<CountGroupPanel> group;
static PanelFactory<CountStartPanel> start;
static PanelFactory<CountDownGroupPanel> down;
static PanelFactory<CountDownGroupPanel_Last> last;

static platform::Bind countdown{ports::OpenRoundCountdown,
                                [](float seconds) { UIMgr::OpenPanel<CountGroupPanel>(seconds); }};
