#pragma once
#include "platform/base/Bound.h"
#include "ui/doors/Classes.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// The character has its new class. The first time, its reward is offered when this closes.
class UIClassChangeComplete : public UIBasePanel {
public:
    UIClassChangeComplete() : UIBasePanel({.form = Form::Message, .width = 420}) {}
    void AwakeInit() override;
    void LateInit(uint32_t characterTid);
    void Close(float delayTime = 0) override;

    ui::Icon classIcon{this, "classIcon"};
    ui::Text classNameText{this, "title"}, classDescText{this, "mainText", "CommonSMG_0033"};
    ui::Button closebtn{this, "okBtn", "CommonUI_0027"};

private:
    void OfferReward();
    uint32_t shown = 0;
};

// What the first change to a second class brings.
class UIClassChangeRewardPopup : public UIBasePanel {
public:
    UIClassChangeRewardPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(uint32_t classType);
    void Refresh() override;

    ui::Text titleText{this, "title", "ClassUp_0010"}, mainText{this, "mainText", "ClassUp_0024"};
    RondoRect<InvenObject> rewards{this, "rewardScroll"};
    ui::Button canelButton{this, "cancelBtn", "CommonUI_0026"}, okButton{this, "okBtn", "CommonUI_0276"};

private:
    void QuestReward();
    uint32_t classType = 0;
};
template <>
struct OpenArgs<UIClassChangeRewardPopup> : Takes<uint32_t> {};  // the class's type
