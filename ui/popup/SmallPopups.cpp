/*
 * Fills three small panels with text and, for the two that ask something, turns a button press
 * into one call of the asker's callback. AwakeInit wires the buttons, and SetData or SetPopup
 * later supplies the texts and callbacks that the wiring looks up when pressed. Each answer takes
 * its callback out, closes the panel and only then calls.
 */
#include "ui/popup/SmallPopups.h"

#include "ui/panel/PanelFactory.h"

static PanelFactory<UICheckPopup> checkFactory;
static PanelFactory<UIHelpPanel> helpFactory;
static PanelFactory<UITitleMovePopup> titleFactory;

// ---- a box to tick

UICheckPopup::UICheckPopup() : UIBasePanel({.form = Form::Message, .width = 480}) { mainText.SetRole(Role::Message); }

void UICheckPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    // Nothing happens on a tick but the sound; the state is read when yes is pressed.
    checkBox.OnChange(ui::Sound::Toggle, [](bool) {});
    YesComp.OnClick(ui::Sound::Press, [this] {
        // Called before Close, a callback that opens this popup again would have its new question
        // closed straight away.
        auto confirm = std::move(m_positiveCallback);
        bool isChecked = checkBox.IsOn();
        Close();
        confirm(isChecked);
    });
    NoComp.OnClick(ui::Sound::Close, [this] {
        auto cancel = std::move(m_negativeCallback);
        Close();
        cancel();
    });
}

void UICheckPopup::SetData(std::string_view question, std::string_view choice, UIPopUp::Bound<void(bool)> positiveCB,
                           UIPopUp::Action negativeCB) {
    mainText.Set(question);
    checkBox.Set(choice);
    m_positiveCallback = std::move(positiveCB);
    m_negativeCallback = std::move(negativeCB);
}

// ---- help

UIHelpPanel::UIHelpPanel() : UIBasePanel({.form = Form::Dialog, .width = 560}) {
    helpPanelTitleText.SetRole(Role::Title);
}

void UIHelpPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
}

void UIHelpPanel::SetContentsText(std::string_view title, std::string_view text) {
    helpPanelTitleText.Set(title);
    contentsText.Set(text);
}

// ---- a title

UITitleMovePopup::UITitleMovePopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {
    TitleText.SetRole(Role::Title);
    ContentsText.SetRole(Role::Message);
}

void UITitleMovePopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    // The action is passed as a pointer to the member because the members are still empty here:
    // the press reads whatever SetPopup has stored by then.
    auto wire = [this](ui::Button& button, uint32_t sound, UIPopUp::Action UITitleMovePopup::*action) {
        button.OnClick(sound, [this, action] {
            auto call = std::move(this->*action);
            Close();
            call();
        });
    };
    wire(OkButton, ui::Sound::Press, &UITitleMovePopup::OKCallBack);
    wire(NoButton, ui::Sound::Close, &UITitleMovePopup::NOCallBack);
}

void UITitleMovePopup::SetPopup(std::string_view title, std::string_view text, PopUpBtnStyle type, UIPopUp::Action OkCB,
                                UIPopUp::Action NoCB, std::string_view OkText, std::string_view NoText) {
    TitleText.Set(title);
    ContentsText.Set(text);
    OKCallBack = std::move(OkCB);
    NOCallBack = std::move(NoCB);
    // Either branch sets the label, so wording from an earlier question can't remain.
    OkText.empty() ? OkButton.SetKey("Bu_CommonUI_1014") : OkButton.Set(OkText);
    NoText.empty() ? NoButton.SetKey("Bu_CommonUI_1015") : NoButton.Set(NoText);
    // YESNO shows both buttons and OK just the first; with another style neither is shown.
    OkButton.SetActive(type == PopUpBtnStyle::OK || type == PopUpBtnStyle::YESNO);
    NoButton.SetActive(type == PopUpBtnStyle::YESNO);
}
