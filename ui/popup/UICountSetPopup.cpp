/*
 * Keeps a count within its range and shows what that many cost. Buttons, held buttons and the
 * keypad all end in SetCurCnt, the one place that clamps the count and brings texts and buttons
 * into line with it. Confirming compares what is owned with the total once more before it answers.
 */
#include "ui/popup/UICountSetPopup.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Format.h"
#include "ui/kit/ItemLook.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"

static PanelFactory<UICountSetPopup> factory;

constexpr uint32_t kUpSound = ui::Sound::Up, kDownSound = ui::Sound::Down, kPressSound = ui::Sound::Close,
                   kCloseSound = ui::Sound::Press;

UICountSetPopup::UICountSetPopup() : UIBasePanel({.form = Form::Message, .width = 540}) {
    mainText.SetRole(Role::Message);
}

void UICountSetPopup::AwakeInit() {
    // No sound is given here, because PlusBtn and MinusBtn play theirs only when the count really
    // moves.
    btnPlus.OnClick([this] { PlusBtn(); });
    btnMinus.OnClick([this] { MinusBtn(); });
    clearBtn.OnClick(kDownSound, [this] { SetCurCnt(range.minCnt); });
    maxBtn.OnClick(kUpSound, [this] { SetCurCnt(range.maxCnt); });
    keyPadBtn.OnClick(kPressSound, [this] {
        UIPopUp::SetKeyPadPopup(range.maxCnt, {this, [this](uint64_t count) { SetCurCnt(count); }}, curCnt,
                                range.minCnt);
    });
    cancelBtn.OnClick([this] {
        auto cancel = std::move(negativeCb);
        Close();
        cancel();
    });
    okBtn.OnClick(kPressSound, [this] { OnClick_Ok(); });
}

void UICountSetPopup::Close(float delayTime) {
    ui::PlaySound(kCloseSound);
    // Lets go of whatever the function had captured.
    range.haveCntFuc = {};
    UIBasePanel::Close(delayTime);
}

void UICountSetPopup::Init(std::string_view text, Range to, UIPopUp::CountAction confirm, UIPopUp::Action cancel) {
    mainText.Set(text);
    range = std::move(to);
    // std::clamp needs its lower bound not to exceed the upper one. A most of 0 with a least of 1
    // becomes 1.
    range.maxCnt = std::max(range.maxCnt, range.minCnt);
    possitiveCb = std::move(confirm);
    negativeCb = std::move(cancel);
    costGroup.SetActive(range.costItemTid != 0);
    ui::ShowItem(costItemIcon, range.costItemTid);
    // Comes last, since it reads the range to work out the cost.
    SetCurCnt(range.defaultCnt);
}

uint64_t UICountSetPopup::Owned() const {
    // The function given in the range wins over the player's own items. A free count owns 0 and
    // costs 0, which passes as enough.
    return range.haveCntFuc    ? range.haveCntFuc()
           : range.costItemTid ? NetData::GetStackableItemCount(range.costItemTid)
                               : 0;
}

uint64_t UICountSetPopup::TotalCost() const {
    uint64_t total;
    // 30 at 10 each give 300; a product beyond 64 bits becomes the largest number, so it can't
    // pass for a small cost.
    return __builtin_mul_overflow(curCnt, range.EACost, &total) ? UINT64_MAX : total;
}

void UICountSetPopup::SetCurCnt(uint64_t to) {
    curCnt = std::clamp(to, range.minCnt, range.maxCnt);
    curCntText.Set(platform::Format("{0:N0}", curCnt));
    btnPlus.SetInteractable(curCnt < range.maxCnt);
    btnMinus.SetInteractable(curCnt > range.minCnt);

    bool enough = Owned() >= TotalCost();
    totalCostText.Set(platform::Format("{0:N0}", TotalCost()));
    totalCostText.SetColor(enough ? ui::colour::kText : ui::colour::kBad);
    okBtn.ExternalEvent_SetOnOff(!range.okBtnChange || enough);  // it still tells what is missing
}

void UICountSetPopup::PlusBtn() {
    if (curCnt >= range.maxCnt) return;
    ui::PlaySound(kUpSound);
    SetCurCnt(curCnt + 1);
}
void UICountSetPopup::MinusBtn() {
    if (curCnt <= range.minCnt) return;
    ui::PlaySound(kDownSound);
    SetCurCnt(curCnt - 1);
}

void UICountSetPopup::OnClick_Ok() {
    if (Owned() < TotalCost()) {
        ports::ShowGetItemContentsLinkPanel(range.costItemTid);
        UIMgr::Refuse(said::NotEnoughForThatMany);
        return;
    }
    // Reached only when the cost is covered, so a refusal keeps the callback for another try. It
    // is taken out before Close and called after it.
    auto confirm = std::move(possitiveCb);
    uint64_t count = curCnt;
    Close();
    confirm(count);
}
