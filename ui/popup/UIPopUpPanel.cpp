/*
 * Shows a message or a question, with or without a cost, and reports the answer through callbacks.
 * Each of the three fill methods starts with ClearData, stores its callbacks and style, and sets
 * up the buttons; the cost ones share ShowCost. An answer takes the callbacks out, clears the
 * panel, closes it and only then calls them, so a callback can ask the next question in the same
 * panel. Closing in another way goes through Close, which decides by the style whether that counts
 * as no.
 */
#include "ui/popup/UIPopUpPanel.h"

#include "client/model/items/Items.h"
#include "gamedata/lookups/Locale.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/PanelManager.h"
#include "ui/panel/Ports.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIPopUpPanel> factory;
static PanelFactory<UIPopUpMoneyPanel> moneyFactory;
static PanelFactory<UIPopUpSmaillNotiPanel> smallFactory;

static bool Owns(uint32_t itemTid, uint64_t count) {
    // No item or a count of 0 is always affordable. Owning exactly the count is enough: 5 of 5
    // passes, 4 of 5 doesn't.
    return itemTid == 0 || count == 0 || NetData::GetStackableItemCount(itemTid) >= count;
}

UIPopUpPanel::UIPopUpPanel() : UIBasePanel({.form = Form::Message, .width = 460}) { titleText.SetRole(Role::Message); }

void UIPopUpPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    onBtnComp.OnClick(ui::Sound::Press, [this] { OnClickBtn_Yes(); });
    twoBtnYesComp.OnClick(ui::Sound::Press, [this] { OnClickBtn_Yes(); });
    twoBtnNoComp.OnClick(ui::Sound::Close, [this] { OnClickBtn_No(); });
    Btn_Close.OnClick(ui::Sound::Close, [this] { Close(); });
    OnDimClick([this] {
        // The flag is read at the tap, so it can be set after the panel has opened.
        if (!isNotDimClickEvent) Close();
    });
    ui::MarkForTutorial(*this, {.tag = "popupmoney_info"});
    for (ButtonComponent* button : {&onBtnComp, &twoBtnYesComp})
        ui::MarkForTutorial(*button, {.tag = "popupmoney_btn_ok"});
    ClearData();
    ShowButtons(PopUpBtnStyle::OK);
}

void UIPopUpPanel::ClearData() {
    titleText.Set("");
    countText.Set("");
    NormalConfirmCB = {};
    CancelCB = {};
    CostConfirmCB = {};
    SelectItemTid = 0;
    // Each fill resets these, so a caller that wants isNotDimClickEvent or isBlockPrevBtn must set
    // it after filling the popup.
    isShowNotEnoughItemCountMsg = isNotDimClickEvent = isBlockPrevBtn = false;
    image.SetActive(false);
    Btn_Close.SetActive(false);
    for (ButtonComponent* button : {&onBtnComp, &twoBtnYesComp}) {
        // Undoes the names from SetBtnStr and the off look from ShowCost, which would otherwise
        // carry over into the next question.
        button->SetKey("Bu_CommonUI_1014");
        button->ExternalEvent_SetOn();
    }
    twoBtnNoComp.SetKey("Bu_CommonUI_1015");
}

void UIPopUpPanel::ShowButtons(PopUpBtnStyle type) {
    // Another style leaves the buttons as they were.
    if (type != PopUpBtnStyle::OK && type != PopUpBtnStyle::YESNO) return;
    onBtnForm.SetActive(type == PopUpBtnStyle::OK);
    twoBtnForm.SetActive(type == PopUpBtnStyle::YESNO);
}

void UIPopUpPanel::SetNormalPopupData(std::string_view contentsText, PopUpBtnStyle type, UIPopUp::Action confirmCb,
                                      UIPopUp::Action cancelCb) {
    ClearData();
    titleText.Set(contentsText);
    NormalConfirmCB = std::move(confirmCb);
    CancelCB = std::move(cancelCb);
    ShowPopUpStyle = PopUpStyle::POPUP;
    ShowButtons(type);
}

void UIPopUpPanel::SetCostPopupData(std::string_view contentsText, const UIPopUp::Cost& cost,
                                    UIPopUp::CostAction confirmCb, UIPopUp::Action cancelCb) {
    ClearData();
    titleText.Set(contentsText);
    CostConfirmCB = std::move(confirmCb);
    CancelCB = std::move(cancelCb);
    ShowPopUpStyle = PopUpStyle::CostPOPUP;
    ShowCost(cost, cost.itemCnt,
             cost.isShowMyCostItem
                 ? platform::Format("{0:N0}/{1:N0}", NetData::GetStackableItemCount(cost.itemTid), cost.itemCnt)
                 : platform::Format("{0:N0}", cost.itemCnt));
}

void UIPopUpPanel::SetNeedCostPopupData(std::string_view contentsText, const UIPopUp::Cost& cost, uint64_t needCnt,
                                        UIPopUp::CostAction confirmCb, UIPopUp::Action cancelCb) {
    ClearData();
    titleText.Set(contentsText);
    CostConfirmCB = std::move(confirmCb);
    CancelCB = std::move(cancelCb);
    ShowPopUpStyle = PopUpStyle::CostNeedPOPUP;
    // The text takes its first number from the cost: an itemCnt of 3 and a needCnt of 5 show
    // "3/5". Colour and confirm go by the count that NetData reports.
    ShowCost(cost, needCnt, platform::Format("{0:N0}/{1:N0}", cost.itemCnt, needCnt));
}

void UIPopUpPanel::ShowCost(const UIPopUp::Cost& cost, uint64_t needed, std::string_view counts) {
    SelectItemTid = cost.itemTid;
    NeedItemCount = needed;
    isShowNotEnoughItemCountMsg = cost.isNotEnoughItemCountMsg;
    Btn_Close.SetActive(cost.show_cancel_btn);
    ui::ShowItem(image, cost.itemTid);
    bool enough = Owns(cost.itemTid, needed);
    countText.Set(needed ? counts : GetLocaleByTid("CommonUI_0183"));
    countText.SetColor(enough ? ui::colour::kText : ui::colour::kBad);
    ShowButtons(cost.type);
    // It only looks off: pressed, it tells what is missing.
    ButtonComponent& confirm = cost.type == PopUpBtnStyle::OK ? onBtnComp : twoBtnYesComp;
    // While short, the button looks off only if isEnoughCntBtnActive is false.
    confirm.ExternalEvent_SetOnOff(enough || cost.isEnoughCntBtnActive);
    SetBtnStr(cost.confirm_btn_str, cost.cancel_btn_str);
}

void UIPopUpPanel::SetBtnStr(std::string_view confirm_btn_str, std::string_view cancel_btn_str) {
    // An empty string keeps the default name that ClearData has set.
    if (!confirm_btn_str.empty()) twoBtnYesComp.Set(confirm_btn_str);
    if (!cancel_btn_str.empty()) twoBtnNoComp.Set(cancel_btn_str);
}

void UIPopUpPanel::ActiveLocalDim(bool isActive) {
    DimmedType = isActive ? eDimmedType::Normal : eDimmedType::None;
    PanelManager::Get().SettleBackground();
}

// The callbacks leave before the popup closes: one may fill this popup anew.
void UIPopUpPanel::OnClickBtn_Yes() {
    auto confirm = std::move(NormalConfirmCB);
    auto confirmCost = std::move(CostConfirmCB);
    // Must come before ClearData, which sets SelectItemTid to 0 and would make Owns true. Asking
    // again here also counts what the player gained or spent while the popup was open.
    bool isCost = ShowPopUpStyle != PopUpStyle::POPUP, enough = Owns(SelectItemTid, NeedItemCount);
    bool tell = isCost && !enough && isShowNotEnoughItemCountMsg;
    // This empties CancelCB too, so the Close below doesn't report a no after a yes.
    ClearData();
    Close();
    if (tell) UIMgr::Refuse("CommonUI_1017");
    if (!isCost)
        confirm();
    else if (!confirmCost(enough))
        return;
    // Reached after each plain confirm, but after a cost confirm only if calling its callback
    // returned true.
    ports::CallTutorialInputData(ports::kTutorialButton, "Popupmoney_Btn_Ok");
}

void UIPopUpPanel::OnClickBtn_No() {
    // Taken out before ClearData and called here directly, so the no button works for cost
    // questions as well, and Close finds nothing left to call.
    auto cancel = std::move(CancelCB);
    ClearData();
    Close();
    cancel();
}

// However a question is closed, that counts as no. One that costs something has its cancel button for that.
void UIPopUpPanel::Close(float delayTime) {
    auto cancel = ShowPopUpStyle == PopUpStyle::POPUP ? std::move(CancelCB) : UIPopUp::Action();
    // Emptied before the base class closes, so a second Close can't report the same no again.
    CancelCB = {};
    UIBasePanel::Close(delayTime);
    cancel();
}
