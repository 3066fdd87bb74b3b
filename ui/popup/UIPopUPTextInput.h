#pragma once
#include "ui/panel/UIBasePanel.h"
#include "ui/popup/UIPopUp.h"

// Asks for a line of text.
class UIPopUPTextInput : public UIBasePanel {
public:
    UIPopUPTextInput();
    void AwakeInit() override;
    // With defaultUsePlaceHolder an empty field stands for the text that shows in it.
    void SetData(std::string_view notiText, std::string_view placeholderText,
                 UIPopUp::Bound<void(std::string text)> callback, bool defaultUsePlaceHolder);
    void SetPopupBtn(std::string_view notiBtn, std::string_view cancelBtn);

    ui::Text notiText{this, "notiText"};
    ui::InputField inputText{this, "inputText"};
    ui::Button cancelButton{this, "cancelButton", "Bu_CommonUI_1015"},
        notiButton{this, "notiButton", "Bu_CommonUI_1014"};

private:
    void OnClickNoti();
    UIPopUp::Bound<void(std::string)> callbackFunc;
    std::string placeholderText;
    bool defaultUsePlaceHolderText = false;
};

// Begins with the text that it proposes.
class UIPopUpTeleportPanel : public UIPopUPTextInput {
public:
    void SetDataTeleport(std::string_view notiText, std::string_view placeholderText,
                         UIPopUp::Bound<void(std::string text)> callback);
};
