/*
 * Declares the keypad popup: Init sets range and callback, and confirm reads the number through
 * CurrentCount.
 */
#pragma once
#include "ui/kit/NumberPad.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/popup/UIPopUp.h"

// A number, typed digit by digit.
class UIKeyPadPopup : public UIBasePanel {
public:
    UIKeyPadPopup();
    void AwakeInit() override;
    void Init(uint64_t maxCount, UIPopUp::CountAction possitiveCb, uint64_t currentCount = 1, uint64_t minValue = 1);
    uint64_t CurrentCount() const { return pad.Value(); }

    NumberPad pad{this, "pad"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void OnCallbackAction();

    // Confirming less than this calls possitiveCb but keeps both the callback and the open popup.
    uint64_t minValue = 1;
    UIPopUp::CountAction possitiveCb;
};
