// Check-ins and passes. They belong to the account, whichever of its characters comes.
#include <algorithm>

#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Attend_RewardTable.h"
#include "gamedata/rows/Event_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "gamedata/rows/Pass_RewardTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Resets.h"
#include "practice/game/events/Attendances.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/shop/Limits.h"
#include "practice/game/shop/Purchase.h"
#include "practice/game/social/Mails.h"
#include "protocol/message_contents.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using razevazurov_urediv::AccountAttendanceInfo;
using razevazurov_urediv::ServerPassInfo;
using razevazurov_urediv::StackableItemCountInfo;
using enum eServerErrorCode;

namespace {

// Dates are kept in milliseconds, so a day is 86,400,000 of them.
constexpr int64_t kDay = 24 * 3600 * 1000ll;

Attendances& Of(Player& player) { return player.account->kept.Get<Attendances>(); }

// Null means that the account doesn't take part in this attendance. checkIn tells by it what must
// still be bought.
AccountAttendanceInfo* Find(Player& player, uint32_t tid) {
    const auto& days = Of(player).days;
    const auto known = std::ranges::find_if(days, [=](const auto& each) { return each->AttendanceTid == tid; });
    return known == days.end() ? nullptr : known->Get();
}
// A full month begins anew; the days in a row go on.
void BeginMonth(AccountAttendanceInfo& attendance) {
    constexpr uint32_t kMonth = 30;
    // A full count stays at 30 until the next reset. Were it cleared on the same day, CameToday
    // would see a count of zero and let the account come a second time.
    if (attendance.AttendanceCnt == kMonth && HasReset(eResetTimeType::Day, attendance.LastAttendsanceDt))
        attendance.AttendanceCnt = 0;
}
// From now on the account takes part.
AccountAttendanceInfo& Begin(Player& player, uint32_t tid) {
    // Beginning twice does no harm: a known record comes back with its days untouched, so logins,
    // purchases and quests may all call this.
    if (AccountAttendanceInfo* known = Find(player, tid)) return *known;
    auto& attendance = protocol::Add(Of(player).days);
    attendance.AttendanceTid = tid;
    attendance.AttendanceCnt = attendance.AttendanceStreakCnt = 0;
    attendance.LastAttendsanceDt = kNoDate;
    player.Remember();
    return attendance;
}
// Copies the record, so an answer keeps the state of this moment even if the kept record changes
// afterwards.
template <class Record>
Shared<Record> Now(const Record& record) {
    return Shared<Record>(new Record(record));
}

// Another day on which the account came.
void Count(AccountAttendanceInfo& attendance) {
    // Moves the last visit on by a day and asks whether a reset has passed since. Who came on
    // Monday is taken as of Tuesday: on Tuesday none has passed and the row goes on, on Wednesday
    // one has and it starts again at 1. This must be asked before the date is overwritten below.
    const bool isInARow = !HasReset(eResetTimeType::Day, attendance.LastAttendsanceDt + kDay);
    attendance.AttendanceCnt = attendance.AttendanceCnt + 1;
    attendance.AttendanceStreakCnt = isInARow ? attendance.AttendanceStreakCnt + 1 : 1;
    attendance.LastAttendsanceDt = Accounts::Now();
}
bool CameToday(const AccountAttendanceInfo& attendance) {
    // A record just begun has a count of zero and never counts as a visit, whatever its date says.
    return attendance.AttendanceCnt && !HasReset(eResetTimeType::Day, attendance.LastAttendsanceDt);
}
// Days are counted from 1, so callers pass the count so far plus one. Null when the group has
// nothing for that day.
const Attend_RewardTable* RewardOf(const Attend_InfoTable& row, uint32_t day) {
    for (const uint32_t tid : GetAttendInfoRewardTids(row.RewardGroup))
        if (const auto* reward = GetAttendRewardInfo(tid); reward && reward->Order == day) return reward;
    return nullptr;
}
// What a day brings. Only stacks can be told of and sent: otherwise it is nothing, before anything was given.
std::vector<Gain> GainsOf(const Attend_InfoTable& row, uint32_t day) {
    const Attend_RewardTable* reward = RewardOf(row, day);
    if (!reward) return {};
    // A day can bring two things: its own reward, and one that the attendance gives daily. Unused
    // places have a zero for item or count and are dropped.
    std::vector<Gain> gains{{reward->NormalReward, reward->NormalRewardCnt}, {row.DailyRewardItem, row.DailyRewardCnt}};
    std::erase_if(gains, [](const Gain& gain) { return !gain.tid || !gain.count; });
    // If nothing is left after dropping, this holds too and the list goes back empty. Callers have
    // one case to test for all reasons.
    return std::ranges::all_of(gains, IsStack, &Gain::tid) ? gains : std::vector<Gain>{};
}

// Some attendances take it for a check-in that one is there. What the day brings comes by mail, for all characters of
// the account.
void CountDays(Player& player, Owner to) {
    constexpr uint32_t kMail = 3;
    for (const Attend_InfoTable* row : GetAttendInfoList()) {
        if (!row->AttendType || !IsOfferedOn(uint32_t(player.serverId), row->ServerApplyGroup, NoServers::Everywhere))
            continue;
        AccountAttendanceInfo& attendance = Begin(player, row->TID);
        // Makes it harmless to call this as often as one likes: at login, on each tick and from
        // checkIn.
        if (CameToday(attendance)) continue;
        const std::vector<Gain> gains = GainsOf(*row, attendance.AttendanceCnt + 1);
        // A day that brings nothing isn't counted either, so it stays open and is tried again on
        // the next call.
        if (gains.empty()) continue;
        // One letter for each gain, so a day with a daily item besides its reward sends two.
        for (const Gain& gain : gains) SendMail(to, {.mail = kMail, .item = gain.tid, .count = gain.count});
        Count(attendance);
        player.Remember();
    }
}
LoginGain atLogin{[](Player& player) { CountDays(player, {player.server, *player.character}); }};
// For those who are in the game when the day changes, and so don't pass through a login. Most runs
// find everybody counted already.
Tick atReset{10, [](PracticeServer& server, double) {
                 for (Player* player : server.game.Players()) CountDays(*player, *player);
             }};

LoginAnswer tell{[](Player& player, ResCharacterLogin& answer) {
    constexpr uint8_t kBought = 2;
    // What must be bought gets no record here, and its absence is what makes checkIn refuse. An
    // attendance with a pass begins for everybody, even if its type is the bought one.
    for (const Attend_InfoTable* row : GetAttendInfoList())
        if (row->BuyType != kBought || row->Pass) Begin(player, row->TID);
    const Attendances& all = Of(player);
    // Before the answer is filled, so that the client is shown an empty month and not a full one
    // when a new day has come.
    for (const auto& attendance : all.days) BeginMonth(*attendance);
    answer.listAccountAttendanceInfo = all.days;
    answer.listServerPassInfo = all.passes;
    answer.listServerPassRewardId = all.rewards;
}};

// ---- days

// What a gift box holds is shown in its place, and comes out at once. One with anything but stacks stays closed.
std::vector<Gain> Unpacked(const Gain& gain) {
    const Item_NormalTable* box = GetItemNormalByTid(gain.tid);
    // Anything but a gift box is its own content, which also ends the recursion.
    if (!box || box->ItemFunctionType != projectvosk_enum::eItemFunctionType::ItemFunctionType_GiftBox) return {gain};
    std::vector<Gain> all;
    for (const Shop_ProductListTable* held : GetShopProductListTablesByGroup(box->ItemFunctionValue.Get(0))) {
        // Leaves the whole box closed, also when earlier entries were stacks: what was gathered so
        // far is dropped, and nothing has been given yet.
        if (!IsStack(held->ItemID)) return {gain};
        // Counts multiply on the way down: two boxes with three smaller ones of five coins each
        // give 2 * 3 * 5 = 30 coins. A smaller box that can't be opened comes out as itself.
        std::ranges::copy(Unpacked({held->ItemID, held->ItemCount * gain.count}), std::back_inserter(all));
    }
    return all.empty() ? std::vector{gain} : all;
}

// Points add up and are never spent, since takeStep compares the total with what a step needs. The
// first points create the record. What is returned is a copy for the answer.
Shared<ServerPassInfo> AddPoints(Player& player, uint32_t passTid, uint32_t points) {
    auto& passes = Of(player).passes;
    const auto known = std::ranges::find_if(passes, [=](const auto& each) { return each->pass_id == passTid; });
    ServerPassInfo& pass = known == passes.end() ? protocol::Add(passes) : **known;
    pass.pass_id = passTid;
    pass.pass_progress = pass.pass_progress + points;
    return Now(pass);
}

On<ReqAccountAttendance> checkIn{[](Player& player, auto& request, auto& answer) {
    const Attend_InfoTable* row = GetAttendInfo(request.attendance_tid);
    Require(row, Attendance_DataNotFound);
    Require(IsOfferedOn(uint32_t(player.serverId), row->ServerApplyGroup, NoServers::Everywhere),
            Attendance_NoServerApplyGroup);
    Require(row->BuyStateType, Attendance_NotCondition);
    // These aren't taken by hand. The request counts whatever is still open, for all attendances
    // of this kind, and asking again on the same day just tells the same state.
    if (row->AttendType) CountDays(player, player);
    AccountAttendanceInfo* attendance = Find(player, row->TID);
    // No record was begun at login, by a purchase or by a quest, so it has to be bought first.
    Require(attendance, Attendance_ShouldBuy);
    answer.AccountAttendance = Now(*attendance);
    if (row->AttendType) return;
    // Before the count is used below: after a full month the 30 becomes 0, so today is day 1 and
    // not day 31. It leaves the count alone if the account came today, so the check that follows
    // still refuses.
    BeginMonth(*attendance);
    Require(!CameToday(*attendance), Attendance_Already);
    if (row->Pass) {
        // With a pass, the daily count is a number of points and not of items, and nothing goes
        // into the bag.
        answer.PassInfo = AddPoints(player, row->Pass, row->DailyRewardCnt);
    } else {
        const std::vector<Gain> gains = GainsOf(*row, attendance->AttendanceCnt + 1);
        // Refuses before anything is given or counted, so the day isn't lost.
        Require(!gains.empty(), Attendance_NotCondition);
        // The answer lists what really went into the bag: the content of an opened box, not the
        // box.
        for (const Gain& gain : gains)
            for (const Gain& each : Unpacked(gain)) {
                GiveStack(player, each.tid, each.count);
                auto& told = protocol::Add(answer.RewardItems);
                told.Tid = each.tid;
                told.Cnt = each.count;
            }
    }
    // Comes after the rewards, because GainsOf works out the day from the count before this visit.
    Count(*attendance);
    answer.AccountAttendance = Now(*attendance);
    player.Remember();
}};

// Buying only begins the record, with no days in it. That is enough for checkIn to find it, and
// the first day can be taken at once.
Purchase unlock{[](Player& player, const Shop_InfoTable& product, uint32_t, ResShopBuy& answer) {
    for (const Attend_InfoTable* row : GetAttendInfoList())
        if (row->Shop == product.TID) answer.RewardAccountAttendance = Now(Begin(player, row->TID));
}};

// ---- passes

On<ReqPassReward> takeStep{[](Player& player, auto& request, auto& answer) {
    const Pass_InfoTable* pass = GetPassInfoTableByTid(request.PassTid);
    const Pass_RewardTable* reward = GetPassRewardByTid(request.PassRewardTid);
    // Both ids come from the request, so the step must also belong to the group of this very pass.
    // Otherwise points of one pass would open steps of another.
    Require(pass && reward && reward->Group == pass->RewardGroup && reward->NormalReward, Attendance_DataNotFound);
    Attendances& all = Of(player);
    const auto progress =
        std::ranges::find_if(all.passes, [&](const auto& each) { return each->pass_id == pass->TID; });
    // Without a record no points were earned yet, which still allows steps that need none.
    const uint32_t points = progress == all.passes.end() ? 0 : uint32_t((*progress)->pass_progress);
    Require(points >= reward->PassStepTotalPoint, Attendance_NotCondition);
    // Steps of type zero are free, the others need the pass to be bought. This is asked when a
    // step is taken, so buying late also opens the steps reached before.
    Require(!reward->PassRewardType || HasBought(player, pass->Shop), Attendance_ShouldBuy);
    // The list of taken steps is what keeps each from being given twice. All checks stand before
    // GiveStack, so a refusal changes nothing.
    Require(std::ranges::find(all.rewards, reward->TID) == all.rewards.end(), Attendance_Already);
    GiveStack(player, reward->NormalReward, reward->NormalRewardCnt);
    all.rewards.push_back(reward->TID);
    answer.PassRewardTid = reward->TID;
    auto& gain = protocol::Add(answer.RewardItems);
    gain.Tid = reward->NormalReward;
    gain.Cnt = reward->NormalRewardCnt;
    player.Remember();
}};

// A finished quest can do two things: begin the attendance of an event that waits for it, and
// bring points to passes.
QuestDone points{[](Player& player, const Quest_InfoTable& quest, ResQuestComplete& answer) {
    for (const Event_InfoTable* event : GetEventInfoList())
        if (event->Attend && event->ClearQuest == quest.TID)
            answer.RewardAccountAttendance = Now(Begin(player, event->Attend));
    for (const Pass_InfoTable* pass : GetPassInfoTableList()) {
        // Compares groups and not ids, so every quest that shares a group with one listed in the
        // pass counts as its mission.
        const bool isMission = std::ranges::any_of(pass->PassQuest, [&](uint32_t first) {
            const Quest_InfoTable* row = GetQuestInfo(first);
            return row && row->Group == quest.Group;
        });
        uint32_t sum = 0;
        // Only rewards in the pass's own point item count. Two of them worth 20 and 30 become one
        // entry of 50 in the answer.
        for (const Quest_RewardTable* reward : GetQuestRewardInfos(quest.Reward))
            if (isMission && reward->RewardItem == pass->PassPointItem) sum += reward->Value;
        if (sum) answer.reward_server_pass.push_back(AddPoints(player, pass->TID, sum));
    }
}};

}  // namespace
