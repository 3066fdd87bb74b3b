/*
 * Shows an attendance whose days move a pass forward, sends the day's check-in and prepares the
 * taking of the pass's rewards. Show keeps the row in event and fills the head and the pass view;
 * the buttons and CheckIn then work from that row. The take-all button doesn't run the taking
 * itself: it makes the routine and hands it to the action set with OnTake.
 */
#include "client/model/shop/Passes.h"
#include "client/requests/Contents.h"
#include "features/attendance/DailyPages.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/events/Attendance.h"
#include "rules/items/Gains.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIRewardPopup.h"

using namespace GameCoreGroupLowData;

static const ui::LayoutFile layouts[] = {{"UIDaily_Pass", R"(
    fill      0,0     column 14  head pass
)"},
                                         {"UIDaily_Pass.head", R"(
    size      0x64
    left      4,-16   row 16  TitleText~text.card PeriodDesText~text.muted
    left      4,16    GuideDesText~text.muted 700x22
    right     50,0    row 10  TodayLoginTime~text.caption TodayLoginTimeText~text.amount
    right     0,0     helpButton=help@36
)"}};

UIDaily_Pass::UIDaily_Pass(ui::Node* parent, const char* name) : View(parent, name) {
    helpButton.OnClick(ui::Sound::Press, [this] {
        // This pass has a help text of its own; all others share the second one.
        constexpr uint32_t kFirstPass = 1001;
        if (event)
            UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(
                platform::Format("{0} {1}", GetLocaleByTid(event->TabName), GetLocaleByTid("CommonUI_0576")),
                GetLocaleByTid(event->Pass == kFirstPass ? "EventHelp_01_0001" : "EventHelp_02_0001"));
    });
    pass.takeAllBtn.OnClick(ui::Sound::Press, [this] {
        const auto* attendance = event ? NetData::GetNetAttendanceData(event->TID) : nullptr;
        // Without attendance data there is no list of rewards to ask for, and without an action
        // nobody to hand the routine to.
        if (!attendance || !take) return;
        // Captures nothing, as the closure is gone after this statement. The pass and the rewards
        // go in as parameters that the coroutine keeps, so it doesn't depend on the page or on the
        // row it shows later.
        take([](uint32_t pass, std::vector<uint32_t> rewards) -> platform::Routine {
            const auto came = co_await TakePassRewards(pass, std::move(rewards));
            // When nothing came there are no chat lines and no popup.
            if (came.empty()) co_return;
            std::vector<ui::ItemFace> faces;
            for (const InvenSlotData& item : came) {
                UILogic::ShowItemGetChatMsg(item.tid, item.cnt);
                faces.push_back(ui::FaceOfItem(item));
            }
            UIRewardPopup::Show({}, std::string(GetLocaleByTid("CommonUI_1154")), std::move(faces),
                                RewardType::DailyReward);
        }(event->Pass, NetData::PassRewardTID(*attendance)));
    });
}

void UIDaily_Pass::Show(const Attend_InfoTable& row, bool isOpening) {
    event = &row;
    const auto* attendance = NetData::GetNetAttendanceData(row.TID);
    TitleText.Set(GetLocaleByTid(row.TabName));
    PeriodDesText.Set(GetLocaleByTid(row.PeriodDes));
    GuideDesText.Set(GetLocaleByTid(row.GuideDes));
    TodayLoginTimeText.Set(platform::Format("{0}", attendance ? uint32_t(attendance->AttendanceStreakCnt) : 0u));
    const Pass_InfoTable* steps = GetPassInfoTableByTid(row.Pass);
    pass.SetActive(steps);
    // A row without a known pass still shows its head, with the pass view switched off.
    if (!steps) return;
    pass.Show(*steps, row.BuyStateType);
    pass.takeAllBtn.SetInteractable(Attendance::HasPassReward(row));
    UIMgr::CreateReddotObject(&pass.takeAllBtn, {eReddotContentsType::DailyCheck}, {row.TID});
    if (isOpening) pass.ScrollToOpenStep();
}

void UIDaily_Pass::CheckIn() {
    if (!event) return;
    // Comes before the check for a due day, so the player gets this message even when there is
    // nothing to check in for.
    if (!event->BuyStateType) return UIMgr::Refuse("CommonUI_1589");
    if (!Attendance::IsDue(*event)) return;
    asking.Run([this] { return MClient::OnReqAccountAttendance(event->TID); },
               [this, asked = event](const auto&) {
                   // If the page went from one pass to another during the request, the other one
                   // has its turn now. BuyStateType is tested here because CheckIn would answer a
                   // zero with a message that the player didn't ask for. With the row unchanged
                   // nothing more is sent, so a failed request isn't repeated from here.
                   if (event != asked && event->BuyStateType) CheckIn();  // another pass shows by now
               });
}
