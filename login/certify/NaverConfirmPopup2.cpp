/*
 * Explains the proof of identity with numbers from the game's configuration and shows how much of
 * the grace period is left. The confirm button opens UICertifyPanel on top of this popup, which
 * stays and listens for the end of the attempt. When the player has been certified, it asks the
 * server to register that and closes. A routine renews the remaining time once a minute, counted
 * from the creation of the account.
 */
#include <algorithm>
#include <cmath>

#include "client/model/session/Account.h"
#include "client/requests/Lobby.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/ConfigTable.h"
#include "login/Doors.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using platform::DateTime;
using platform::TimeSpan;

namespace {

TimeSpan GracePeriod() {
    return TimeSpan::FromSeconds(GameCoreGroupLowData::ConfigNumber(config::CertificationPeriod));
}

std::string TimeLeftText(TimeSpan left) {
    // Hours 2 and minutes 5 give CommonUI_0257 with both numbers, 0 and 12 give CommonUI_0214 with
    // 12, and 0 and 0 give CommonUI_0036, the text for the last minute.
    if (left.Hours() > 0) return GetLocaleFormatByTid("CommonUI_0257", left.Hours(), left.Minutes());
    return GetLocaleFormatByTid(left.Minutes() > 0 ? "CommonUI_0214" : "CommonUI_0036", left.Minutes());
}

}  // namespace

// Tells a player in the world what the proof of identity is for, and leads to it.
class NaverConfirmPopup2 : public UIBasePanel {
public:
    NaverConfirmPopup2() : UIBasePanel({.form = Form::Dialog, .width = 560}) {
        CloseButton.SetRole(Role::Secondary);
        ConfirmButton.SetRole(Role::Primary);
        mainDecText.SetRole(Role::Message);
        for (ui::Text* text : {&firstDecText, &secondDecText, &LimitTimeText}) text->SetRole(Role::Note);
    }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // Rounded down, so a period of 36.5 hours is told as 36.
        const double hours = std::floor(GracePeriod().TotalHours());
        const ConfigTable* gains = GameCoreGroupLowData::GetConfigByTid(config::UncertifiedGains);
        firstDecText.Set(GetLocaleFormatByTid("CommonUI_2031", hours));
        // Without the configuration row, or with no value in it, the text gets 1.
        secondDecText.Set(GetLocaleFormatByTid(
            "CommonUI_2039", hours, gains && !gains->ConfigValue_2.empty() ? double(gains->ConfigValue_2[0]) : 1));
        CloseButton.OnClick(ui::Sound::Close, [this] { Close(); });
        // False means that cancelling there closes that panel without signing the player out.
        ConfirmButton.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UICertifyPanel>(false); });
        Listen(events::CertificationEnd, [this] {
            // The event also follows an attempt that failed, so the step has to be checked.
            if (NetData::CurCertificationStep != CertificationStep::NAVER) return;
            MClient::OnReqCertificationPass();
            Close();
        });
    }
    void LateInit() { Run(ShowTimeLeft(), "TimeLeft"); }

private:
    Routine ShowTimeLeft() {
        // Hidden first, so the label stays away when the creation date can't be read.
        LimitTimeText.SetActive(false);
        const auto created = DateTime::Parse(NetData::AccountCreateDT);
        if (!created) co_return;
        const DateTime limit = *created + GracePeriod();
        constexpr double kMinute = 60;
        // The text is set before the first wait, so it shows at once. The conditions are looked at
        // again once a minute, so the label can outlast the limit, or the player's certification,
        // by up to that long.
        for (; limit > ServerTime::Now() && NetClientData::NeedThirdPartySignByIngame();
             co_await platform::Seconds(kMinute)) {
            LimitTimeText.SetActive(true);
            LimitTimeText.Set(std::string(GetLocaleByTid("CommonUI_1428")) + TimeLeftText(limit - ServerTime::Now()));
        }
        LimitTimeText.SetActive(false);
    }

    ui::Text titleText{this, "titleText", "CommonUI_0809"};
    ui::Text mainDecText{this, "mainDecText", "CommonUI_2029"};
    ui::Text firstDecText{this, "firstDecText"};
    ui::Text secondDecText{this, "secondDecText"};
    ui::Text step01Text{this, "step01Text", "CommonUI_2033"};
    ui::Text step01DecText{this, "step01DecText", "CommonUI_2036"};
    ui::Text step02Text{this, "step02Text", "CommonUI_2034"};
    ui::Text step02DecText{this, "step02DecText", "CommonUI_2037"};
    ui::Text step03Text{this, "step03Text", "CommonUI_2035"};
    ui::Text step03DecText{this, "step03DecText", "CommonUI_2038"};
    ui::Text LimitTimeText{this, "LimitTimeText"};
    ButtonComponent CloseButton{this, "CloseButton", "CommonUI_0815"};
    ButtonComponent ConfirmButton{this, "ConfirmButton", "CommonUI_0774"};
};
static PanelFactory<NaverConfirmPopup2> factory;
