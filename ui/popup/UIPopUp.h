#pragma once
#include <string>

#include "startup/core/Popup.h"

class UIPopUpPanel;

// Asks and tells the player. Each of these fills one popup; calling it again while that popup shows replaces what it
// asks, and the earlier callbacks are dropped.
//
//     UIPopUp::SetPopup(text, PopUpBtnStyle::YESNO, {this, [this] { Leave(); }});
namespace UIPopUp {

using platform::Bound;
using Action = Bound<void()>;
using CountAction = Bound<void(uint64_t count)>;
using CostAction = Bound<void(bool isEnough)>;  // whether the player owns what it costs

UIPopUpPanel* SetPopup(std::string_view contentsText, PopUpBtnStyle type, Action OkCB = {}, Action NoCB = {});
UIPopUpPanel* SetReadyPopup();  // a feature that isn't there yet

struct Cost {
    uint32_t itemTid = 0;
    uint64_t itemCnt = 0;
    PopUpBtnStyle type = PopUpBtnStyle::YESNO;
    bool isNotEnoughItemCountMsg = false;  // tell the player when confirm is pressed while short
    bool show_cancel_btn = false;          // a close button in the corner
    bool isEnoughCntBtnActive = true;      // otherwise confirm looks off while short
    bool isShowMyCostItem = false;         // the owned count before the cost
    std::string confirm_btn_str{}, cancel_btn_str{};
};
void SetCostPopup(std::string_view contentsText, const Cost& cost, CostAction OkCB, Action NoCB = {});
// Shows the cost's count as owned, and beside it what is needed.
void SetNeedCostPopup(std::string_view contentsText, const Cost& cost, uint64_t needCnt, CostAction OkCB,
                      Action NoCB = {});

void SetTitlePopup(std::string_view titleText, std::string_view contentsText, PopUpBtnStyle type, Action OkCB = {},
                   Action NoCB = {}, std::string_view OkText = {}, std::string_view NoText = {});
void SetInputPopup(std::string_view mainText, std::string_view placeholderText, Bound<void(std::string text)> callback,
                   bool defaultUsePlaceHolder = false);
void SetCheckBoxPopup(std::string_view maintext, std::string_view checkBoxtext, Bound<void(bool isChecked)> positiveCb,
                      Action negativeCb = {});

void SetCountAndCostPopup(std::string_view mainText, uint64_t maxCnt, uint64_t defaultCnt, uint32_t costItemTid,
                          uint64_t EACost, CountAction possitiveCb, Action negativeCb = {});
void SetCountPopup(std::string_view mainText, uint64_t maxCnt, uint64_t defaultCnt, CountAction possitiveCb,
                   Action negativeCb = {});
void SetNpcShopCountPopup(std::string_view mainText, uint64_t minCnt, uint64_t maxCnt, uint64_t defaultCnt,
                          CountAction possitiveCb, Action negativeCb = {});
void SetKeyPadPopup(uint64_t maxCnt, CountAction Cb, uint64_t curCnt = 1, uint64_t minValue = 1);

}  // namespace UIPopUp
