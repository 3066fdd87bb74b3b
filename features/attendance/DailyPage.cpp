/*
 * Runs the attendance page where the player checks in by hand and may have to buy the attendance
 * first. Show keeps the row, fills the texts and days and ends in ShowButtons, which alone decides
 * what can be pressed. Take sends the check-in and shows what came; Buy asks in a popup and sends
 * the purchase on a yes. Both requests go through the same OneRequest, and ShowButtons holds both
 * buttons off while it is busy.
 */
#include "client/model/items/Items.h"
#include "client/model/shop/Passes.h"
#include "client/requests/Contents.h"
#include "features/attendance/DailyPages.h"
#include "features/attendance/Doors.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Attend_RewardTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "rules/events/Attendance.h"
#include "ui/actions/Purchases.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/popup/UIRewardPopup.h"

using namespace GameCoreGroupLowData;

static const ui::LayoutFile layouts[] = {{"UIDaily_Daily", R"(
    fill      0,0     row 20  side days
)"},
                                         {"UIDaily_Daily.side", R"(
    size      300x0   section
    top       0,16    TitleLabel~text.card 270x30
    top       0,48    TitleDateLabel~text.muted.centre 270x22
    top       0,76    InfomationLabel~text.muted.centre 260x64
    top       0,140   row 12  DailyRewardSlot FinalRewardSlot
    bottom    0,70    totalRewardBtn~button.blue 260x42
    bottom    0,18    RewardGetButton~button.gold 260x46
    bottom    0,18    DailyBuyButton~button.gold 260x46
)"},
                                         {"UIDaily_Daily.days", R"(
    fill      0,0     -~section
    fill      18,18   column 0  Scroll
)"}};

UIDaily_Daily::UIDaily_Daily(ui::Node* parent, const char* name) : View(parent, name) {
    Scroll.SetCell({104, 120});
    Scroll.SetColumns(0);
    Scroll.SetSpacing(8);
    totalRewardBtn.OnClick(ui::Sound::Press, [this] {
        if (event) UIMgr::OpenPanel<UIDailyCheckRewardInfoPopup>(uint32_t(event->TID));
    });
    RewardGetButton.OnClick(ui::Sound::Press, [this] { Take(); });
    DailyBuyButton.OnClick(ui::Sound::Press, [this] { Buy(); });
}

void UIDaily_Daily::Show(const Attend_InfoTable& row) {
    // exchange hands back the row shown before, so this is true for the first Show and for another
    // attendance, but false when the same one is refreshed.
    const bool isOther = std::exchange(event, &row) != &row;
    TitleLabel.Set(GetLocaleByTid(row.TabName));
    TitleDateLabel.Set(GetLocaleByTid(row.PeriodDes));
    InfomationLabel.Set(GetLocaleByTid(row.GuideDes));
    auto rewards = UIDailyHelper::DaysOf(row);
    DailyRewardSlot.ShowEachDay(row);
    FinalRewardSlot.Show(row, rewards.empty() ? nullptr : rewards.back(), "CommonUI_0211");
    if (!rewards.empty()) rewards.pop_back();  // it stands apart
    // Read before the call below, because the callback there moves the list away and the order in
    // which arguments are evaluated isn't fixed.
    const int count = int(rewards.size());
    Scroll.SetScrollItems(
        count,
        [&row, rewards = std::move(rewards)](int at, UIDaily_Daily_DailyRewardSlot& slot) {
            slot.Show(row, rewards[size_t(at)]);
        },
        false);
    // Only for another attendance, so a refresh doesn't move the player's place. The days taken
    // are also the index of the next day: after 3 it goes to index 3, which is day 4. With 6 cells
    // and 7 days taken it stops at 5, and with no cells at 0.
    if (isOther) Scroll.ScrollToCell(std::min(int(Attendance::DaysTaken(row)), std::max(0, count - 1)));
    UIMgr::CreateReddotObject(&RewardGetButton, {eReddotContentsType::DailyCheck}, {row.TID});
    ShowButtons();
}

void UIDaily_Daily::ShowButtons() {
    if (!event) return;
    // An attendance that needn't be bought counts as bought; for the others, having its entry is
    // the proof.
    const bool isBought = !Attendance::IsToBuy(*event) || NetData::HaveAccountAttendanceInfos(event->TID);
    RewardGetButton.SetActive(isBought);
    RewardGetButton.SetInteractable(!asking && Attendance::CanCheckIn(*event));
    const Shop_InfoTable* product = GetShopInfoTableByID(event->Shop);
    // When it isn't bought and the shop has no row for it, neither button shows.
    DailyBuyButton.SetActive(!isBought && product);
    if (isBought || !product) return;
    const uint32_t item = product->BuyCostItem.Get(0), price = product->BuyCostItemCnt.Get(0);
    DailyBuyButton.SetImage(item);
    DailyBuyButton.SetCountText(price);
    DailyBuyButton.SetInteractable(!asking && event->BuyStateType);
    // Too little of the item doesn't keep the button from being pressed; Buy's popup deals with
    // that, and nothing is sent unless it reports enough.
    DailyBuyButton.ExternalEvent_SetOnOff(NetData::GetStackableItemCount(item) >= price);
}

// The stamp falls first.
static platform::Routine ShowTaken(std::vector<ui::ItemFace> rewards) {
    constexpr double kStamp = 0.8;
    // The rewards come by value, so the list lives in the coroutine during the wait.
    co_await platform::Seconds(kStamp);
    UIRewardPopup::Show({}, std::string(GetLocaleByTid("CommonUI_1154")), std::move(rewards), RewardType::DailyReward);
}

void UIDaily_Daily::Take() {
    asking.Run([this] { return MClient::OnReqAccountAttendance(event->TID); },
               [](const auto& reply) {
                   // This only shows what came; the items are added to the player's data by the
                   // handler of ResAccountAttendance.
                   if (!reply || reply->RewardItems.empty()) return;
                   std::vector<ui::ItemFace> faces;
                   for (const auto& item : reply->RewardItems) faces.push_back(ui::FaceOfItem(item->Tid, item->Cnt));
                   platform::Routines::Start(ShowTaken(std::move(faces)));
               });
}

void UIDaily_Daily::Buy() {
    // A zero BuyStateType is treated like a missing product: no popup, no request.
    const Shop_InfoTable* product = event->BuyStateType ? GetShopInfoTableByID(event->Shop) : nullptr;
    if (!product) return;
    const uint32_t item = product->BuyCostItem.Get(0);
    // The product and the item go into the answer as plain numbers, so the purchase is the one the
    // popup asked about, even if another attendance shows by then.
    UIPopUp::SetCostPopup(GetLocaleByTid("CommonUI_1152"),
                          {.itemTid = item, .itemCnt = product->BuyCostItemCnt.Get(0), .isNotEnoughItemCountMsg = true},
                          {Life(), [this, tid = uint32_t(product->TID), item](bool isEnough) {
                               if (isEnough) asking.Run([=] { return UILogic::BuyAndTell(tid, 1, item, false); });
                           }});
}
