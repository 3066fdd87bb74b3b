#pragma once
#include "ui/kit/UIBtnCntTrigger.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/popup/UIPopUp.h"

// A number, typed digit by digit.
class UIKeyPadPopup : public UIBasePanel {
public:
    UIKeyPadPopup();
    void AwakeInit() override;
    void Init(uint64_t maxCount, UIPopUp::CountAction possitiveCb, uint64_t currentCount = 1, uint64_t minValue = 1);
    uint64_t CurrentCount() const { return currentCount; }

    ui::Text keyPadText{this, "keyPadNumText"};
    ui::Button btnMinus{this, "btnMinus"}, btnPlus{this, "btnPlus"};
    ui::Many<ui::Button, 9> digits{this, "digits"};  // 1 to 9
    ui::Button deleteBtn{this, "eraseDigit"}, zeroBtn{this, "zeroDigit"}, maxBtn{this, "allDigits"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void PressKeyPad(int digit);
    void DeleteBtn();
    void Step(int by);
    void Show(uint64_t count, bool typing);
    void OnCallbackAction();

    UIBtnCntTrigger triggerPlus{this, btnPlus, [this] { Step(1); }}, triggerMinus{this, btnMinus, [this] { Step(-1); }};
    uint64_t currentCount = 1, maxCount = 1, minValue = 1;
    bool isTyping = false;  // the next digit follows those that show, instead of beginning anew
    UIPopUp::CountAction possitiveCb;
};
