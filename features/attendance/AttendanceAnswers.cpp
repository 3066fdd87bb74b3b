// What the server answers to a check-in, and to whoever takes the reward of a pass.
#include "client/model/Login.h"
#include "client/model/items/Items.h"
#include "client/model/shop/Passes.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Contents.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Pass_RewardTable.h"
#include "protocol/message_contents.h"
#include "rules/events/Attendance.h"
#include "rules/items/Gains.h"
#include "startup/core/GameCoreManager.h"

using namespace projectvosk_messages;
using RecvHandler::On;

namespace {

// Both tell what came, not what there is: one that comes a second time brings nothing.
On<ResAccountAttendance> checkedIn{[](ResAccountAttendance& answer) {
    if (!answer.AccountAttendance) return;
    const uint32_t attendance = answer.AccountAttendance->AttendanceTid;
    const auto* known = NetData::GetAccountAttendanceInfo(attendance);
    if (known && known->AttendanceCnt == answer.AccountAttendance->AttendanceCnt) return;  // it was told already
    NetData::AddAccountAttendanceInfo(answer.AccountAttendance);
    if (answer.PassInfo) {
        NetData::ServerPassInfoDataAdd(answer.PassInfo);
    } else {
        for (const auto& item : answer.RewardItems) {
            UILogic::ShowItemGetChatMsg(item->Tid, item->Cnt);
            NetData::AddItemData(item->Tid, item->Cnt, true);
        }
    }
    Tell(events::DailyCheckUpdateByRedDot, eRedDotContentsUpdateType::Delete, attendance);
}};

On<ResPassReward> passReward{[](ResPassReward& answer) {
    if (!NetData::GetServerPassRewardId(answer.PassRewardTid)) return;
    NetData::AddServerPassRewardId(answer.PassRewardTid);
    if (const Pass_RewardTable* row = GameCoreGroupLowData::GetPassRewardByTid(answer.PassRewardTid))
        for (const auto& item : answer.RewardItems) NetData::AddItemData(item->Tid, row->NormalRewardCnt, true);
    Tell(events::DailyCheckUpdateByRedDot, eRedDotContentsUpdateType::Delete, answer.PassRewardTid);
}};

// Some count the days by themselves, also for who stays into the next one.
void AskForCounted() {
    using Attendance::Counting;
    for (const Attend_InfoTable* row : GameCoreGroupLowData::GetAttendInfoList())
        if (Attendance::CountingOf(*row) != Counting::None && NetData::GetAccountAttendanceInfo(row->TID) &&
            Attendance::DaysLeft(*row))
            MClient::OnReqAccountAttendance(row->TID);
}
struct CountedDays : Immortal<CountedDays> {
    void Listen() override {
        constexpr double kUntilTheServerIsThere = 3;  // in the new day, too
        EventListner::RegisterListner(
            events::NewDay,
            {this, [] { GameCoreManager::instance()->After(kUntilTheServerIsThere, "CountedDays", AskForCounted); }});
    }
};
LoginHook begin{LoginHook::After, [](auto&) { CountedDays::instance(); }};

}  // namespace
