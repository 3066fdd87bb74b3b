/*
 * Shows how long the account may still go without proving its holder, and opens the popup for it.
 * Refresh works out the deadline and starts a routine that renews the text every five seconds;
 * Update does the text and also answers whether the proof is still owed, on which both the routine
 * and the button depend.
 */
#include "hud/states/UIHudCertification.h"

#include "client/model/session/Account.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "hud/panel/OpensPanel.h"
#include "platform/base/Log.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Events.h"

class NaverConfirmPopup2;

namespace {

const ui::LayoutFile layout{"UIHudCertification", R"(
    size          110x40
    left          0,0     row 8  Btn_Naver@38 timeText
)"};

}  // namespace

void UIHudCertification::Wire() {
    const auto certify = [this] {
        // Asks anew at the click, so the popup doesn't open for a proof given in the meantime.
        if (Update()) UIMgr::OpenPanel<NaverConfirmPopup2>();
    };
    Btn_Naver.SetActive(UIMgr::HasPanel<NaverConfirmPopup2>());
    Btn_Naver.OnClick(ui::Sound::Press, certify);
    Listen(events::HudCertificationPassRefresh, certify);
}

void UIHudCertification::Refresh(HUDType type) {
    // Stopped and hidden first, so each early return below leaves no old routine or text behind.
    Stop();
    SetActive(false);
    if (type != HUDType::InField || !NetClientData::NeedThirdPartySignByIngame()) return;
    const auto created = platform::DateTime::Parse(NetData::AccountCreateDT);
    if (!created) return platform::Log::Warning("Hud", "the account's age can't be read");
    // The period is in seconds and counts from the account's creation, not from the login.
    deadline = created->AddSeconds(GameCoreGroupLowData::ConfigNumber(config::CertificationPeriod));
    SetActive(true);
    Update();
    panel.Every(5, "Certification", [this] {
        if (!Update()) Stop();
    });
}
void UIHudCertification::Stop() { panel.StopRoutine("Certification"); }

bool UIHudCertification::Update() {
    const bool isOwed = NetClientData::NeedThirdPartySignByIngame();
    if (!isOwed) SetActive(false);
    const platform::TimeSpan left = deadline - ServerTime::Now();
    timeText.SetColor(left.ticks > 0 ? ui::colour::kText : ui::colour::kBad);
    // Past the deadline the minutes are held at 0 instead of going negative. So 45 minutes left
    // take CommonUI_0214, while 30 seconds left or a missed deadline take CommonUI_0036.
    const int minutes = left.ticks > 0 ? left.Minutes() : 0;
    if (const int hours = left.Hours(); hours >= 1)
        timeText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0257", hours, minutes));
    else
        timeText.Set(
            GameCoreGroupLowData::GetLocaleFormatByTid(minutes < 1 ? "CommonUI_0036" : "CommonUI_0214", minutes));
    return isOwed;
}
