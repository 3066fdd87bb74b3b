/*
 * Shows a dialog that asks for a typed word before an account deletion goes ahead. The port at the
 * end opens it and hands over a callback, which runs only after the confirm button is pressed.
 * Deleting is left to that callback; the dialog itself just closes and calls it.
 */
#include "gamedata/lookups/Locale.h"
#include "platform/ui/InputField.h"
#include "startup/platform/Ports.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

// Asks before everything is gone. Only who types the word can go on.
class PopUpDeleteAccount : public UIBasePanel {
public:
    PopUpDeleteAccount() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}

    void LateInit() { inputField.Focus(); }

    // Set by the opener after OpenPanel has returned, so AwakeInit and LateInit can't use it yet.
    platform::Bound<void()> okCb;

    ui::Text titleText{this, "titleText", "CommonUI_2065"};
    ui::Text noticeLocaleText{this, "noticeLocaleText"};
    ui::Text inputLocaleText{this, "inputLocaleText"};
    ui::InputField inputField{this, "inputField", "CommonUI_2075"};
    ui::Text warningLocaleText{this, "warningLocaleText"};
    ui::Button cancleBtn{this, "cancleBtn", "Option_0625"};
    ButtonComponent confirmBtn{this, "confirmBtn", "Option_0626"};

private:
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        for (ui::Text* text : {&noticeLocaleText, &inputLocaleText, &warningLocaleText}) text->SetRole(Role::Message);
        noticeLocaleText.Set(std::string(GetLocaleByTid("CommonUI_2066")) + "\n" +
                             std::string(GetLocaleByTid("CommonUI_2067")));
        inputLocaleText.Set(GetLocaleByTid("CommonUI_2068"));
        warningLocaleText.Set(GetLocaleByTid("CommonUI_2069"));
        inputField.OnChange([this] { OnOffConfirmBtn(); });
        // Sets the button for the field's initial content, before any change has been reported.
        OnOffConfirmBtn();
        cancleBtn.OnClick(ui::Sound::Close, [this] { Close(); });
        confirmBtn.OnClick(ui::Sound::Press, [this] {
            // Moved into a local before Close, so the call doesn't depend on the popup's members
            // any more. Cancelling closes without calling it.
            const auto confirmed = std::move(okCb);
            Close();
            confirmed();
        });
    }
    // The text must equal the localized word exactly, so a different case or an extra space keeps
    // the button disabled.
    void OnOffConfirmBtn() { confirmBtn.SetInteractable(inputField.Value() == GetLocaleByTid("CommonUI_2076")); }
};
static PanelFactory<PopUpDeleteAccount> factory;

static const platform::Bind binds[] = {{ports::AskAccountDeletion, [](platform::Bound<void()> confirmed) {
                                            // If the panel can't be opened, the callback is
                                            // dropped and nothing is confirmed.
                                            if (auto popup = UIMgr::OpenPanel<PopUpDeleteAccount>())
                                                popup->okCb = std::move(confirmed);
                                        }}};
