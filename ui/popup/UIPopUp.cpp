/*
 * Opens the popups that ask the player something and passes each its texts, limits and callbacks.
 * Each function goes through OpenFor, which opens the panel and, for a question whose callback has
 * an owner, starts a routine that closes the panel once that owner is gone. Only then are the
 * callbacks moved into the panel, which calls them itself. If the panel doesn't open, the
 * callbacks are dropped uncalled.
 */
#include "ui/popup/UIPopUp.h"

#include "gamedata/lookups/Locale.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UICountSetPopup.h"
#include "ui/popup/UIKeyPadPopup.h"
#include "ui/popup/UIPopUPTextInput.h"
#include "ui/popup/UIPopUpPanel.h"

// Opens a question for as long as whoever asks is there to hear the answer. What only tells something stays.
template <class Popup, class Answer>
static PanelOf<Popup> OpenFor(const Answer& answer, PopUpBtnStyle style = PopUpBtnStyle::YESNO) {
    const PanelOf<Popup> popup = UIMgr::OpenPanel<Popup>();
    if (!popup) return popup;
    // The panel may still show an earlier question. Its watch must end even if the new one needs
    // none, or the panel would close when the earlier asker goes.
    popup->StopRoutine("Asker");
    // Callers that pass no style count as YESNO, so text, check box, count and keypad questions
    // are watched too. Only the confirming callback's owner matters, not that of the cancel
    // callback.
    if (answer.Owner() && style == PopUpBtnStyle::YESNO)
        popup->Every(0.1, "Asker", [popup = popup.Base(), asker = platform::Ref(answer.Owner())] {
            // Ten times a second: as long as the asker lives and the popup shows, there is nothing
            // to do.
            if (asker && popup->isActiveObj()) return;
            popup->StopRoutine("Asker");
            // Reached with the popup still showing only if the asker is gone; a popup that the
            // player closed just loses its watch.
            if (popup->isActiveObj()) popup->Close();
        });
    return popup;
}

UIPopUpPanel* UIPopUp::SetPopup(std::string_view contentsText, PopUpBtnStyle type, Action OkCB, Action NoCB) {
    // OpenFor must read the owner of OkCB here, before the next line moves the callback away.
    auto popup = OpenFor<UIPopUpPanel>(OkCB, type);
    // Without a panel this is skipped and the function returns null, so a caller that uses the
    // result has to check it.
    if (popup) popup->SetNormalPopupData(contentsText, type, std::move(OkCB), std::move(NoCB));
    return popup;
}

UIPopUpPanel* UIPopUp::SetReadyPopup() {
    return SetPopup(GameCoreGroupLowData::GetLocaleByTid("CommonUI_1016"), PopUpBtnStyle::OK);
}

void UIPopUp::SetCostPopup(std::string_view contentsText, const Cost& cost, CostAction OkCB, Action NoCB) {
    if (auto popup = OpenFor<UIPopUpMoneyPanel>(OkCB, cost.type))
        popup->SetCostPopupData(contentsText, cost, std::move(OkCB), std::move(NoCB));
}

void UIPopUp::SetNeedCostPopup(std::string_view contentsText, const Cost& cost, uint64_t needCnt, CostAction OkCB,
                               Action NoCB) {
    if (auto popup = OpenFor<UIPopUpMoneyPanel>(OkCB, cost.type))
        popup->SetNeedCostPopupData(contentsText, cost, needCnt, std::move(OkCB), std::move(NoCB));
}

void UIPopUp::SetTitlePopup(std::string_view titleText, std::string_view contentsText, PopUpBtnStyle type, Action OkCB,
                            Action NoCB, std::string_view OkText, std::string_view NoText) {
    if (auto popup = OpenFor<UITitleMovePopup>(OkCB, type))
        popup->SetPopup(titleText, contentsText, type, std::move(OkCB), std::move(NoCB), OkText, NoText);
}

void UIPopUp::SetInputPopup(std::string_view mainText, std::string_view placeholderText,
                            Bound<void(std::string)> callback, bool defaultUsePlaceHolder) {
    if (auto popup = OpenFor<UIPopUPTextInput>(callback))
        popup->SetData(mainText, placeholderText, std::move(callback), defaultUsePlaceHolder);
}

void UIPopUp::SetCheckBoxPopup(std::string_view maintext, std::string_view checkBoxtext, Bound<void(bool)> positiveCb,
                               Action negativeCb) {
    if (auto popup = OpenFor<UICheckPopup>(positiveCb))
        popup->SetData(maintext, checkBoxtext, std::move(positiveCb), std::move(negativeCb));
}

static void AskCount(std::string_view text, UICountSetPopup::Range range, UIPopUp::CountAction confirm,
                     UIPopUp::Action cancel) {
    // Every count question shares this one panel, so a second one replaces the first.
    if (auto popup = OpenFor<UICountSetPopup>(confirm))
        popup->Init(text, std::move(range), std::move(confirm), std::move(cancel));
}

void UIPopUp::SetCountAndCostPopup(std::string_view mainText, uint64_t maxCnt, uint64_t defaultCnt,
                                   uint32_t costItemTid, uint64_t EACost, CountAction possitiveCb, Action negativeCb) {
    AskCount(mainText, {.maxCnt = maxCnt, .defaultCnt = defaultCnt, .costItemTid = costItemTid, .EACost = EACost},
             std::move(possitiveCb), std::move(negativeCb));
}

void UIPopUp::SetCountPopup(std::string_view mainText, uint64_t maxCnt, uint64_t defaultCnt, CountAction possitiveCb,
                            Action negativeCb) {
    // The fields not named here keep the defaults of Range.
    AskCount(mainText, {.maxCnt = maxCnt, .defaultCnt = defaultCnt}, std::move(possitiveCb), std::move(negativeCb));
}

void UIPopUp::SetNpcShopCountPopup(std::string_view mainText, uint64_t minCnt, uint64_t maxCnt, uint64_t defaultCnt,
                                   CountAction possitiveCb, Action negativeCb) {
    AskCount(mainText, {.minCnt = minCnt, .maxCnt = maxCnt, .defaultCnt = defaultCnt}, std::move(possitiveCb),
             std::move(negativeCb));
}

void UIPopUp::SetKeyPadPopup(uint64_t maxCnt, CountAction Cb, uint64_t curCnt, uint64_t minValue) {
    // Cb may run more than once: with a minValue of 5, confirming 3 calls it and leaves the keypad
    // open, and confirming 6 then closes the keypad and calls it a last time. Cancelling calls
    // nothing.
    if (auto popup = OpenFor<UIKeyPadPopup>(Cb)) popup->Init(maxCnt, std::move(Cb), curCnt, minValue);
}
