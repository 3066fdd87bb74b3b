/*
 * Collects the player's consent, stores it and then leads on to the login panel. Both confirm
 * buttons end in OnClickBtn_Close, one directly and one after ticking everything, and that method
 * checks the two required toggles again before it stores anything. The notice toggles are optional
 * and only change what is remembered.
 */
#include "gamedata/lookups/Config.h"
#include "login/Doors.h"
#include "platform/storage/StoredSettings.h"
#include "startup/content/Pages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using platform::StoredSettings;

// What the player agrees to before the first sign-in: two things that must be, and two kinds of notices.
class UITermsservice : public UIBasePanel {
public:
    UITermsservice() : UIBasePanel({.form = Form::Dialog, .width = 640}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        DimmedType = eDimmedType::None;
        isMutePrevButton = true;
        // Any change runs Refresh, which lets agreeBtn be pressed only while both required toggles
        // are on.
        for (ui::Toggle* toggle : {&terms, &privacy, &pushDay, &pushNight})
            toggle->OnChange(ui::Sound::Tab, [this](bool) { Refresh(); });
        detailBtn1.OnClick(ui::Sound::Select, [] { OpenPage(config::TermsAddress); });
        detailBtn2.OnClick(ui::Sound::Select, [] { OpenPage(config::PrivacyAddress); });
        allConfirmBtn.OnClick(ui::Sound::Press, [this] {
            // This ticks the two optional notices as well, so they are stored as agreed to.
            for (ui::Toggle* toggle : {&terms, &privacy, &pushDay, &pushNight}) toggle->SetOn(true);
            constexpr double kLook = 0.5;  // at what was ticked
            After(kLook, "ToggleBtnEvent", [this] { OnClickBtn_Close(); });
        });
        agreeBtn.OnClick(ui::Sound::Press, [this] { OnClickBtn_Close(); });
    }

    void Refresh() override { agreeBtn.SetInteractable(terms.IsOn() && privacy.IsOn()); }

private:
    // The address depends on the player's country, so it is looked up at each click.
    static void OpenPage(uint32_t configRow) {
        ShowPage(GameCoreGroupLowData::GetConfigValue3ByCountryType(configRow));
    }

    // Consent is the presence of the key: a refusal deletes it, so it reads the same as never
    // having been asked.
    static void Remember(const char* key, bool on) {
        if (on)
            StoredSettings::SetText(key, "Ok");
        else
            StoredSettings::Delete(key);
    }

    void OnClickBtn_Close() {
        // Needed although agreeBtn is disabled without both: the other button gets here half a
        // second after its click, and a required toggle may have been turned off meanwhile.
        if (!terms.IsOn() || !privacy.IsOn()) return;
        Remember("Termsservice", true);
        Remember("pushDay", pushDay.IsOn());
        Remember("pushNight", pushNight.IsOn());
        // Written out before the login panel opens, so the consent is stored by the time sign-in
        // can begin.
        StoredSettings::Save();
        UIMgr::OpenPanel<UILoginPanel>();
        Close();
    }

    ui::Text TextTitle{this, "TextTitle", "CommonUI_1890"};
    ui::Toggle terms{this, "terms", "CommonUI_1891"};
    ui::Button detailBtn1{this, "termsBtn", "CommonUI_0152"};
    ui::Toggle privacy{this, "privacy", "CommonUI_1892"};
    ui::Button detailBtn2{this, "privacyBtn", "CommonUI_0152"};
    ui::Toggle pushDay{this, "pushDay", "CommonUI_1893"};
    ui::Toggle pushNight{this, "pushNight", "CommonUI_1894"};
    ui::Button allConfirmBtn{this, "allConfirmBtn", "CommonUI_1895"};
    ui::Button agreeBtn{this, "agreeBtn", "CommonUI_1866"};
};
static PanelFactory<UITermsservice> factory;
