/*
 * Offers two ways from one small dialog: open ControlKeyPopup and close itself, or, after a yes/no
 * question, set the shared key set back to its defaults. It keeps no state of its own.
 */
#include "client/settings/ControlKeySetData.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "ui/doors/Settings.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using GameCoreGroupLowData::GetLocaleByTid;

// Leads to the list of keys, or puts all back.
class ControlKeySettingPopup : public UIBasePanel {
    ui::Text titleText{this, "titleText", "Option_0619"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text descText{this, "descText", "Option_0620"};
    ui::Button keyResetBtn{this, "keyResetBtn", "Option_0622"};
    ui::Button keyListBtn{this, "keyListBtn", "Option_0621"};

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        CloseOnDimClick();
        descText.SetRole(Role::Message);
        keyListBtn.OnClick(ui::Sound::Toggle, [this] {
            UIMgr::OpenPanel<ControlKeyPopup>();
            Close();
        });
        keyResetBtn.OnClick(ui::Sound::Toggle, [this] {
            // Nothing is reset until the player says yes. The answer works on the global key set,
            // so it captures nothing of this dialog.
            UIPopUp::SetPopup(GetLocaleByTid("Option_0624"), PopUpBtnStyle::YESNO,
                              {this, [] {
                                   NetClientData::g_ControlKeySetData.SetDefault();
                                   UIMgr::Say(said::AllReset);
                               }});
        });
    }

public:
    // The members above are private by default. The constructor can't be, as PanelFactory is no
    // friend of this class.
    ControlKeySettingPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
};
static PanelFactory<ControlKeySettingPopup> factory;
