/*
 * Draws a pass with its steps, the points to the next one and a button for each price, and sells
 * it. Show reads the pass into state, from which the list, the last step, the gauge and the prices
 * are drawn. ScrollToOpenStep and Buy use what Show stored, so Show comes first. Buy checks the
 * offer again, asks the player to confirm and only then runs the purchase. TakePassRewards stands
 * apart from the view and claims rewards one after another.
 */
#include "views/rewards/PassView.h"

#include <algorithm>
#include <cmath>

#include "client/model/items/Items.h"
#include "client/model/shop/Passes.h"
#include "client/requests/Contents.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/shop/Buying.h"
#include "ui/actions/Purchases.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// The size in PassStepSlot's layout repeats these numbers, so both have to change together.
static constexpr ui::Vector2 kStep{92, 210};
static const ui::LayoutFile layouts[] = {{"PassStepSlot", R"(
    size      92x210
    top       0,0     normalReward@76
    fill      0,102   column 0  link~gauge.thin
    centre    0,0     orderText~badge.dark 34x20
    bottom    0,0     premiumReward@76
)"},
                                         {"PassView", R"(
    fill      0,0     column 16  head track - foot
)"},
                                         {"PassView.head", R"(
    size      0x56    section
    left      20,0    row 10  stepCaption~text.caption stepText~text.amount
    left      230,0   row 10  pointCaption~text.caption pointText~text.value
    right     20,0    pointGauge~gauge 300x14
)"},
                                         {"PassView.track", R"(
    size      0x290   section
    fill      16,14   row 14  titles steps last
)"},
                                         {"PassView.last", R"(
    size      110x262
    top       0,0     lastTitle~text.muted.centre 110x18
    top       0,19    lastStep
)"},
                                         {"PassView.titles", R"(
    size      96x210
    top       0,18    normalTitle~text.muted.centre 96x40
    bottom    0,18    premiumTitle~text.muted.centre 96x40
)"},
                                         {"PassView.foot", R"(
    size      0x50
    left      0,0     row 12  buyBtn~button.blue 240x46
    right     0,0     takeAllBtn~button.gold 200x46
)"}};

void PassStepSlot::Show(const Record_MissionPassGroup& step) {
    const auto show = [](RewardCell& cell, const Record_MissionPassNewSlot& slot) {
        using enum ePassRewardSlotState;
        const Pass_RewardTable& row = *slot.LowPassReward;
        cell.Show(row.TID, InvenSlotData(row.NormalReward, row.NormalRewardCnt),
                  slot.RewardState == Clear         ? RewardCell::State::Taken
                  : slot.RewardState == PremiumLock ? RewardCell::State::Locked
                  : slot.RewardState == Possible    ? RewardCell::State::Waiting
                                                    : RewardCell::State::Later);
    };
    show(normalReward, step.NormalSlotRecord);
    show(premiumReward, step.PremiumSlotRecord);
    // The normal slot alone decides this; the premium one may be locked whatever the points are.
    const bool isReached = step.NormalSlotRecord.RewardState != ePassRewardSlotState::NotPossible;
    orderText.Set(Format("{0}", step.Order));
    orderText.SetColor(isReached ? ui::colour::kGold : ui::colour::kSoft);
    // The link is the way from the step before, which the first one doesn't have.
    link.SetActive(!step.isFirstOrder);
    link.Set(isReached ? 1 : 0);
}

void PassStepList::OnLaidOut() {
    constexpr float kBetween = 6;  // as in all lists
    const float room = LaidSize().x + kBetween;
    // Widens the steps until a whole number of them fills the width. At 500, room is 506 and 506 /
    // 98 rounds down to 5, so each gets 101.2 - 6 = 95.2, and five of those with four gaps of 6
    // make 500. A list narrower than one step still counts one, which shrinks to fit and keeps the
    // divisor above zero.
    SetCell({room / std::max(1.f, std::floor(room / (kStep.x + kBetween))) - kBetween, kStep.y});
    RondoHorizontalRect::OnLaidOut();
}

PassView::PassView(ui::Node* parent, const char* name, const char* askKey, const char* boughtKey)
    : View(parent, name), askKey(askKey), boughtKey(boughtKey) {
    steps.SetCell(kStep);
    steps.SetSpacing(0);
    steps.SetPadding({0, 0, 0, 14});  // for its scroll bar
    // The button's place is also the index of its price in the shop row, which Buy relies on.
    for (size_t at = 0; at < size_t(buyBtn.size()); ++at)
        buyBtn[int(at)].OnClick(ui::Sound::Press, [this, at] { Buy(at); });
}

void PassView::Show(const Pass_InfoTable& pass, bool isOpen) {
    state = PassSteps(pass);
    // ShowPrices and Buy look up this product, so a pass that isn't open doesn't hand them its
    // shop entry.
    product = isOpen ? uint32_t(pass.Shop) : 0;
    const bool hasSteps = !state.steps.empty();
    // The last step is drawn apart in lastStep, so 30 steps give a list of 29.
    const int count = hasSteps ? int(state.steps.size()) - 1 : 0;
    // The cells read state when they are filled, so it and the count must change together.
    steps.SetScrollItems(
        count, [this](int at, PassStepSlot& slot) { slot.Show(state.steps[size_t(at)]); }, false);
    for (ui::Node* part : {static_cast<ui::Node*>(&track), static_cast<ui::Node*>(&head)}) part->SetActive(hasSteps);
    // ShowPoints and lastStep take the last element, which an empty pass doesn't have.
    if (hasSteps) {
        lastStep.Show(state.steps.back());
        ShowPoints();
    }
    ShowPrices();
}

void PassView::ScrollToOpenStep() {
    int open = -1, taken = 0;
    for (const Record_MissionPassGroup& step : state.steps)
        for (const auto* slot : {&step.NormalSlotRecord, &step.PremiumSlotRecord}) {
            // The first step with something to take wins. Without one it is the last step already
            // taken, or else the start.
            if (slot->RewardState == ePassRewardSlotState::Possible && open < 0) open = step.OrderIndex;
            if (slot->RewardState == ePassRewardSlotState::Clear) taken = step.OrderIndex;
        }
    // The last step isn't in the list: with 29 cells, an index of 29 stops at 28. An empty list
    // gives 0.
    steps.ScrollToCell(std::min(open < 0 ? taken : open, std::max(0, steps.Count() - 1)));
}

// The gauge runs out on the way to the next step, and is full when there is none.
void PassView::ShowPoints() {
    const Record_MissionPassGroup& last = state.steps.back();
    const Record_MissionPassGroup *next = state.Next(), &step = next ? *next : last;
    const uint32_t need = step.GetPassStepNeedPoint(true);
    const bool isOver = !next && !state.StepOf(state.points);
    // When all is reached, missing is set to the whole need, which fills the gauge and shows the
    // need twice, as in 500 / 500. Otherwise 120 missing of 500 shows 120 and a gauge of 0.24.
    const uint32_t missing = isOver ? need : state.PointsMissing(step);
    pointCaption.SetKey(isOver ? "PassUI_AllReached" : "PassUI_PointsToGo");
    stepText.Set(Format("{0} / {1}", step.Order, last.Order));
    pointText.Set(isOver ? Format("{0:N0} / {0:N0}", need) : Format("{0:N0}", missing));
    // A step that needs no points shows a full gauge instead of dividing by zero.
    pointGauge.Set(need ? float(missing) / float(need) : 1);
}

void PassView::ShowPrices() {
    const Shop_InfoTable* row = GetShopInfoTableByID(product);
    for (size_t at = 0; at < size_t(buyBtn.size()); ++at) {
        ButtonComponent& button = buyBtn[int(at)];
        // Items and counts are separate columns, and the shorter one limits the buttons: three
        // items with two counts offer two.
        const bool isOffered = row && !state.isOwned && row->BuyType == ShopHelper::kPaid &&
                               at < std::min(row->BuyCostItem.size(), row->BuyCostItemCnt.size());
        button.SetActive(isOffered);
        if (!isOffered) continue;
        const uint32_t item = row->BuyCostItem[at], price = row->BuyCostItemCnt[at];
        button.SetNameText(GetLocaleByTid("CommonUI_0101"));
        button.SetImage(item);
        button.SetCountText(price);
        // Too little of the item changes only this state. The button can still be pressed, and Buy
        // then tells the player why it refuses.
        button.ExternalEvent_SetOnOff(NetData::GetStackableItemCount(item) >= price);
        button.SetInteractable(!asking);
    }
}

void PassView::Buy(size_t price) {
    const Shop_InfoTable* row = GetShopInfoTableByID(product);
    // Checked again at the press, since the pass may have been bought or replaced after the
    // buttons were drawn.
    if (!row || state.isOwned || price >= row->BuyCostItem.size()) return;
    const uint32_t item = row->BuyCostItem[price], count = row->BuyCostItemCnt.Get(price);
    if (NetData::GetStackableItemCount(item) < count) return UIMgr::Refuse("CommonUI_1151");
    // The product and the item are copied into the answer, because Show may have moved the view to
    // another pass while the popup was open.
    UIPopUp::SetCostPopup(GetLocaleByTid(askKey), {.itemTid = item, .itemCnt = count},
                          {Life(), [this, tid = product, item](bool isEnough) {
                               if (!isEnough) return;
                               asking.Run([=] { return UILogic::BuyAndTell(tid, 1, item, false); },
                                          [this](bool isBought) {
                                              // A view made without boughtKey shows no message of
                                              // its own.
                                              if (isBought && boughtKey)
                                                  UIMgr::ShowToastMessage(eToastType::Type_Normal,
                                                                          GetLocaleByTid(boughtKey),
                                                                          eMsgPriority::LastIndex, 3);
                                          });
                           }});
}

// Takes the list by value, as the coroutine goes on after the caller's argument may be gone. It
// returns what came before the first refusal, so a run that stops early still reports its gains.
platform::Task<std::vector<InvenSlotData>> TakePassRewards(uint32_t pass, std::vector<uint32_t> rewards) {
    std::vector<InvenSlotData> came;
    for (const uint32_t reward : rewards) {
        // An error in the reply ends the run. A reply that is missing without one ends it only if
        // GetServerPassRewardId still gives something for this reward; otherwise it counts as
        // taken.
        const auto reply = co_await MClient::OnReq_PassReward(pass, reward).Soon();
        // A lost answer doesn't mean that nothing was taken.
        if (!reply && (reply.error || NetData::GetServerPassRewardId(reward))) break;
        const Pass_RewardTable* row = GetPassRewardByTid(reward);
        if (!row) continue;
        // Rewards of the same item are added up: 100 and later 50 make one entry of 150.
        const auto same = std::ranges::find(came, uint32_t(row->NormalReward), &InvenSlotData::tid);
        if (same != came.end())
            same->cnt += row->NormalRewardCnt;
        else
            came.emplace_back(row->NormalReward, row->NormalRewardCnt);
    }
    co_return came;
}
