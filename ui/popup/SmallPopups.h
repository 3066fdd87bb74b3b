/*
 * Declares three panels built on UIBasePanel: two questions that keep the asker's callbacks until
 * a button is pressed, and a help text that has none. Open the panel first, then hand it its
 * contents; a question without its callbacks has nobody to answer.
 */
#pragma once
#include "ui/panel/UIBasePanel.h"
#include "ui/popup/UIPopUp.h"

// A question with a box to tick, such as not to ask again today.
class UICheckPopup : public UIBasePanel {
public:
    UICheckPopup();
    void AwakeInit() override;
    void SetData(std::string_view mainText, std::string_view checkBoxText,
                 UIPopUp::Bound<void(bool isChecked)> positiveCB, UIPopUp::Action negativeCB);

    ui::Text mainText{this, "mainText"};
    ui::Toggle checkBox{this, "checkBox"};
    ui::Button NoComp{this, "NoComp", "Bu_CommonUI_1015"}, YesComp{this, "YesComp", "Bu_CommonUI_1014"};

private:
    // Filled by SetData and emptied by the press that uses them, so a question is answered at most
    // once.
    UIPopUp::Bound<void(bool)> m_positiveCallback;
    UIPopUp::Action m_negativeCallback;
};

class UIHelpPanel : public UIBasePanel {
public:
    UIHelpPanel();
    void AwakeInit() override;
    void SetContentsText(std::string_view titleText, std::string_view contentsText);

    ui::Text helpPanelTitleText{this, "titleText"}, contentsText{this, "contentsText"};
    ui::Button closeBtn{this, "closeBtn"};
};

// A question under a title of its own.
class UITitleMovePopup : public UIBasePanel {
public:
    UITitleMovePopup();
    void AwakeInit() override;
    // An empty OkText or NoText stands for the button's usual label.
    void SetPopup(std::string_view titleText, std::string_view contentsText, PopUpBtnStyle type, UIPopUp::Action OkCB,
                  UIPopUp::Action NoCB, std::string_view OkText, std::string_view NoText);

    ui::Text TitleText{this, "TitleText"}, ContentsText{this, "ContentsText"};
    ui::Button NoButton{this, "NoButton", "Bu_CommonUI_1015"}, OkButton{this, "OkButton", "Bu_CommonUI_1014"};

private:
    UIPopUp::Action OKCallBack, NOCallBack;
};
