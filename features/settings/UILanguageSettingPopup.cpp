/*
 * Lets the player pick one of two languages and puts the choice into effect without leaving the
 * program. Confirming runs Ask, which closes the popup if there is nothing to change and otherwise
 * puts a yes/no question. The answer runs the change: set the language, load its texts, then close
 * the panels, redraw the captions and log out to the characters. When the load fails, the former
 * language is set again and a refusal is shown.
 */
#include "client/requests/Ports.h"
#include "core/UILanguageSettingHelper.h"
#include "gamedata/loading/Loading.h"
#include "gamedata/lookups/Locale.h"
#include "ui/kit/Tabs.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using GameCoreGroupLowData::GetLocaleByTid;

// The place here is the place in languageChoice: 0 is KR, 1 is TW. The keys given in AwakeInit,
// and the comparison that selects 0 or 1 there, rely on the same order.
static constexpr eLocaleLanguage kLanguages[] = {eLocaleLanguage::KR, eLocaleLanguage::TW};

// Another language holds at once for captions; the rest follows on the list of characters, where all is made anew.
class UILanguageSettingPopup : public UIBasePanel {
public:
    UILanguageSettingPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}

    ui::Text TitleText{this, "TitleText", "CommonUI_0829"};
    ui::Choice languageChoice{this, "languageChoice"};
    ui::Button CancelButton{this, "CancelButton", "CommonUI_0832"}, ConfimButton{this, "ConfimButton", "CommonUI_0833"};

private:
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        languageChoice.SetKeys({"CommonUI_0830", "CommonUI_0831"});
        languageChoice.SelectSilent(UILanguageSettingHelper::GetCurrentLocaleLanguage() == eLocaleLanguage::TW);
        CancelButton.OnClick(ui::Sound::Press, [this] { Close(); });
        ConfimButton.OnClick(ui::Sound::Press, [this] { Ask(); });
    }
    static bool IsFighting() {
        const bool isFighting = ports::GetMainPlayer().isInBattle;
        if (isFighting) UIMgr::Refuse("CommonSMG_0097");
        return isFighting;
    }
    void Ask() {
        const eLocaleLanguage to = kLanguages[languageChoice.Selected()];
        // The same language is tested first, so confirming without a change in the middle of a
        // fight closes quietly, with no refusal. IsFighting shows its own message.
        if (to == UILanguageSettingHelper::GetCurrentLocaleLanguage() || IsFighting()) return Close();
        // Holds the chosen language by value and nothing of the popup, so the lambda itself does
        // not read the popup once the panels are closed.
        const auto change = [to] {
            // A fight may have begun while the question stood open, so it is tested once more.
            if (IsFighting()) return;
            // Kept before the switch, because a failed load has to lead back to it.
            const eLocaleLanguage from = UILanguageSettingHelper::GetCurrentLocaleLanguage();
            UILanguageSettingHelper::SetLocaleLanguage(to);
            if (GameCoreGroupLowData::OnLoadCurrentLocaleData()) {
                UIMgr::PanelsAllClose();  // what they show besides captions is made anew at the next opening
                ui::RefreshTextKeys();
                return ports::LogOutToCharacters({});
            }
            UILanguageSettingHelper::SetLocaleLanguage(from);
            UIMgr::Refuse("Settings_LanguageMissing");
        };
        UIPopUp::SetTitlePopup(GetLocaleByTid("CommonUI_0834"), GetLocaleByTid("CommonUI_0835"), PopUpBtnStyle::YESNO,
                               {this, change}, {}, GetLocaleByTid("CommonUI_0836"), GetLocaleByTid("CommonUI_0832"));
    }
};
static PanelFactory<UILanguageSettingPopup> factory;
