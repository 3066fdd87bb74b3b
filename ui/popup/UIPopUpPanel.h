/*
 * Declares the panel behind plain and cost questions. UIPopUp fills it through one of the
 * Set...PopupData methods, and the style stored then decides which callback a yes calls and
 * whether closing counts as no.
 */
#pragma once
#include "ui/kit/ButtonComponent.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/popup/UIPopUp.h"

// POPUP answers through NormalConfirmCB, the two cost styles through CostConfirmCB, which also
// hears whether the player owns enough.
enum class PopUpStyle : uint8_t { POPUP, CostPOPUP, CostNeedPOPUP };

// A question or a message, perhaps with what it costs. Filled by UIPopUp.
class UIPopUpPanel : public UIBasePanel {
public:
    UIPopUpPanel();

    void AwakeInit() override;
    void Close(float delayTime = 0) override;

    void SetNormalPopupData(std::string_view contentsText, PopUpBtnStyle type, UIPopUp::Action confirmCb,
                            UIPopUp::Action cancelCb);
    void SetCostPopupData(std::string_view contentsText, const UIPopUp::Cost& cost, UIPopUp::CostAction confirmCb,
                          UIPopUp::Action cancelCb);
    void SetNeedCostPopupData(std::string_view contentsText, const UIPopUp::Cost& cost, uint64_t needCnt,
                              UIPopUp::CostAction confirmCb, UIPopUp::Action cancelCb);
    void SetBtnStr(std::string_view confirm_btn_str, std::string_view cancel_btn_str);
    // For popups that darken what lies behind them.
    void ActiveLocalDim(bool isActive);

    bool isNotDimClickEvent = false;  // a tap beside it doesn't close it

    // ShowButtons shows either this form, with its single button, or twoBtnForm.
    ui::Group onBtnForm{this, "onBtnForm"};
    ButtonComponent onBtnComp{onBtnForm, "onBtnComp", "Bu_CommonUI_1014"};
    ui::Group twoBtnForm{this, "twoBtnForm"};
    ButtonComponent twoBtnYesComp{twoBtnForm, "twoBtnYesComp", "Bu_CommonUI_1014"};
    ui::Button twoBtnNoComp{twoBtnForm, "twoBtnNoComp", "Bu_CommonUI_1015"};
    ui::Button Btn_Close{this, "Btn_Close"};
    ui::Text titleText{this, "titleText"};
    ui::Group imageTextForm{this, "imageTextForm"};
    ui::Icon image{imageTextForm, "image"};
    ui::Text countText{imageTextForm, "countText"};

private:
    void ClearData();
    void ShowButtons(PopUpBtnStyle type);
    void ShowCost(const UIPopUp::Cost& cost, uint64_t needed, std::string_view counts);
    void OnClickBtn_Yes();
    void OnClickBtn_No();

    // At most one of the two confirm callbacks is set, as each fill clears both first.
    UIPopUp::Action NormalConfirmCB, CancelCB;
    UIPopUp::CostAction CostConfirmCB;
    // 0 means no item, which counts as owned.
    uint32_t SelectItemTid = 0;
    // Matters only while SelectItemTid isn't 0; ClearData leaves it as it is.
    uint64_t NeedItemCount = 0;
    PopUpStyle ShowPopUpStyle = PopUpStyle::POPUP;
    bool isShowNotEnoughItemCountMsg = false;
};

// Adds nothing but a type of its own, with its own factory, so that UIPopUp can open cost
// questions separately from plain ones.
class UIPopUpMoneyPanel : public UIPopUpPanel {};
class UIPopUpSmaillNotiPanel : public UIPopUpPanel {};
