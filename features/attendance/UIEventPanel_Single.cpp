// The present for a first purchase: three days of rewards.
#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Contents.h"
#include "features/attendance/DayCell.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Attend_RewardTable.h"
#include "gamedata/rows/Event_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "rules/events/Attendance.h"
#include "rules/events/GameEvents.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestBatch.h"
#include "ui/doors/Shop.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

// The first-purchase dialog with its badge. Claiming has two stages, both behind the same button:
// while the charge quest is RewardReady the button takes the quest's reward, and once the quest is
// complete it checks in for a day. Days leads from the event to its attendance row, and Refresh
// draws a slot for each day from that row, the quest state and the number of days taken. Requests
// go through asking, whose callback asks for a redraw.
class UICashShopPanel;

namespace {

// Null when there is no such event or its attendance row is not found. Refresh then closes the
// dialog, and Receive sends no check-in.
const Attend_InfoTable* Days() {
    const Event_InfoTable* event = GameEvents::GetFirstPurchase();
    return event ? GetAttendInfo(event->Attend) : nullptr;
}

ReddotMgr::Rule waiting{eReddotContentsType::Event_Firstcharge,
                        {TimeUpdate, LevelUp, QuestUpdate, DailyCheckAdd, DailyCheckDelete},
                        [] {
                            ReddotMgr::Values values;
                            // A quest of 0 ends the test at once. Otherwise the badge shows in two
                            // cases: the quest's reward is ready, or the quest is complete and a
                            // day can be checked in. A character that has not bought gets no
                            // badge, even if the account still has days left.
                            const uint32_t quest = GameEvents::GetChargeQuest();
                            // The days are the account's, but each character buys for itself.
                            if (quest && (UIQuestHelper::GetQuestState(quest) == eQuestState::RewardReady ||
                                          (UIQuestHelper::isComplete(quest) && Attendance::CanCheckIn(*Days()))))
                                values.main.push_back(quest);
                            return values;
                        }};

// The names in the layout are those the members of the slot below are built with, so a rename has
// to be made in both places.
const ui::LayoutFile layout{"UIEventPanel_Single_Slot", R"(
    size      0x96    plate
    left      18,0    dayText~text.card 80x30
    left      112,0   rewards 300x70
    right     18,0    stateText~text.value 210x44
)"};

// A day, and what is in its box.
struct UIEventPanel_Single_Slot : ui::View {
    UIEventPanel_Single_Slot() {
        rewards.SetCell({62, 62});
        stateText.SetAlign(ui::Along::Right);
    }
    // Order counts from 1. With one day taken, day 1 is taken, day 2 is open if the purchase was
    // made and a check-in is possible now, and day 3 is neither.
    void Show(const Attend_InfoTable& row, const Attend_RewardTable& day, bool isBought) {
        const uint32_t taken = Attendance::DaysTaken(row);
        const bool isTaken = day.Order <= taken,
                   isOpen = isBought && day.Order == taken + 1 && Attendance::CanCheckIn(row);
        dayText.Set(GetLocaleFormatByTid("CommonUI_0216", day.Order));
        // Hidden in one case: bought, but the day's turn has not come. The last key in the next
        // line is therefore seen just by those who have not bought.
        stateText.SetActive(isTaken || isOpen || !isBought);
        stateText.SetKey(isTaken ? "CommonUI_0194" : isOpen ? "CommonUI_1752" : "CommonUI_1751");
        stateText.SetColor(isOpen ? ui::colour::kGold : isTaken ? ui::colour::kGood : ui::colour::kMute);
        // The day's reward is a box. The first function value of the box names a shop group, and
        // the products of that group are shown as its content; without a box the group is 0.
        const Item_NormalTable* box = GetItemNormalByTid(day.NormalReward);
        const auto goods = GetShopProductListTablesByGroup(box ? box->ItemFunctionValue.Get(0) : 0);
        // The list and both flags are captured by value, so the cells can be filled after this
        // call has returned.
        rewards.Fill(int(goods.size()), [=](int at, RewardCell& cell) {
            const Shop_ProductListTable& item = *goods[size_t(at)];
            cell.Show(item.TID, InvenSlotData(item.ItemID, item.ItemCount),
                      isTaken  ? RewardCell::State::Taken
                      : isOpen ? RewardCell::State::Waiting
                               : RewardCell::State::Locked);
        });
    }

    ui::Text dayText{this, "dayText"};
    RondoHorizontalRect<RewardCell> rewards{this, "rewards"};
    ui::Text stateText{this, "stateText"};
};

}  // namespace

class UIEventPanel_Single : public UIBasePanel {
public:
    UIEventPanel_Single() : UIBasePanel({.form = Form::Dialog, .width = 720}) { periodText.SetRole(Role::Message); }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        CloseOnDimClick();
        // The dialog closes if the shop really opened; otherwise it stays, and the player is not
        // left with nothing.
        chargeBtn.OnClick(ui::Sound::Press, [this] {
            if (UIMgr::OpenPanel<UICashShopPanel>()) Close();
        });
        receiveBtn.OnClick(ui::Sound::Press, [this] { Receive(); });
        UIMgr::CreateReddotObject(&receiveBtn, {eReddotContentsType::Event_Firstcharge});
        // The two events cover the two stages: a day checked in, and a change of the quest record.
        RefreshOn(events::DailyCheckUpdateByRedDot, events::QuestNetRecordUpdate);
    }

    void Refresh() override {
        const Event_InfoTable* event = GameEvents::GetFirstPurchase();
        const Attend_InfoTable* row = Days();
        // A row is found only through an event, so past this line event is not null either.
        if (!row) return Close();
        const bool isBought = UIQuestHelper::isComplete(event->ClearQuest);
        const auto days = UIDailyHelper::DaysOf(*row);
        periodText.Set(GetLocaleByTid(event->PeriodDes));
        // The row pointer, the days and the flag are copied into the lambda, which may outlive
        // this call.
        slotList.Fill(int(days.size()),
                      [=](int at, UIEventPanel_Single_Slot& slot) { slot.Show(*row, *days[size_t(at)], isBought); });
        // Bought, but the quest's reward not yet taken. isBought is still false then, since it
        // stands for the completed quest.
        const bool isWaiting = UIQuestHelper::GetQuestState(event->ClearQuest) == eQuestState::RewardReady;
        // Neither flag set shows the button to the shop; either one shows the button to receive.
        // So the two are never seen together.
        chargeBtn.SetActive(!isBought && !isWaiting);
        receiveBtn.SetActive(isBought || isWaiting);
        // Stays visible but cannot be pressed while a request runs or when today's day has already
        // been taken.
        receiveBtn.SetInteractable(!asking && (isWaiting || Attendance::CanCheckIn(*row)));
    }

    void Close(float delayTime = 0) override {
        // Once no charge quest is left the HUD has to look at its icons again. Sitting in Close,
        // this also covers the case where Refresh closes the dialog.
        if (!GameEvents::GetChargeQuest()) ::Tell(events::CheckHudIcons);
        UIBasePanel::Close(delayTime);
    }

private:
    // Whoever has just bought something gets what its quest gives, and with it the first day.
    void Receive() {
        // Quest and row are read anew at the press, not taken from the last redraw. The quest's
        // reward goes first; a check-in is sent only when none is ready.
        const uint32_t quest = GameEvents::GetChargeQuest();
        const Attend_InfoTable* row = Days();
        if (UIQuestHelper::GetQuestState(quest) == eQuestState::RewardReady)
            asking.Run([=] { return UIQuestHelper::TakeQuestReward(quest); });
        else if (row)
            asking.Run([=] { return MClient::OnReqAccountAttendance(row->TID); });
    }

    ui::Text title1Text{this, "titleText", "CommonUI_1137"};
    ui::Text periodText{this, "periodText"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::List<UIEventPanel_Single_Slot> slotList{this, "slotList"};
    ui::Button chargeBtn{this, "chargeBtn", "CommonUI_1137"}, receiveBtn{this, "receiveBtn", "CommonUI_0109"};
    // The button's state depends on asking, so the callback has to ask for a redraw to bring it up
    // to date.
    OneRequest asking{[this] { RefreshLater(); }};
};
static PanelFactory<UIEventPanel_Single> factory;
