#pragma once
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/UIBtnCntTrigger.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/popup/UIPopUp.h"

// Lets the player choose a count, and shows what it costs.
class UICountSetPopup : public UIBasePanel {
public:
    // Where the count may lie, and what one costs. Without a cost the count is free.
    struct Range {
        uint64_t minCnt = 1, maxCnt = 1, defaultCnt = 1;
        uint32_t costItemTid = 0;
        uint64_t EACost = 0;
        bool okBtnChange = true;                         // confirm looks off while the player owns too little
        platform::Callback<uint64_t()> haveCntFuc = {};  // otherwise the player's count of the cost item
    };

    UICountSetPopup();
    void AwakeInit() override;
    void Close(float delayTime = 0) override;
    void Init(std::string_view text, Range range, UIPopUp::CountAction possitiveCb, UIPopUp::Action negativeCb = {});

    uint64_t CurCnt() const { return curCnt; }
    uint64_t TotalCost() const;  // the largest number when it would be larger still

    ui::Text mainText{this, "mainText"}, curCntText{this, "curCntText"};
    ui::Button btnPlus{this, "btnPlus"}, btnMinus{this, "btnMinus"};
    ui::Button clearBtn{this, "clearBtn", "CommonUI_0181"}, maxBtn{this, "maxBtn", "CommonUI_0149"};
    ui::Button keyPadBtn{this, "keyPadBtn"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"};
    ButtonComponent okBtn{this, "okBtn", "CommonUI_0027"};
    ui::Group costGroup{this, "costGroup"};
    ui::Icon costItemIcon{costGroup, "costItemIcon"};
    ui::Text totalCostText{costGroup, "totalCostText"};

private:
    void SetCurCnt(uint64_t to);
    void PlusBtn();
    void MinusBtn();
    void OnClick_Ok();
    uint64_t Owned() const;

    UIBtnCntTrigger triggerPlus{btnPlus, [this] { PlusBtn(); }};
    UIBtnCntTrigger triggerMinus{btnMinus, [this] { MinusBtn(); }};
    Range range;
    uint64_t curCnt = 1;
    UIPopUp::CountAction possitiveCb;
    UIPopUp::Action negativeCb;
};
